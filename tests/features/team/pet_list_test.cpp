#include "team/pet_list.h"

#include "engine/io/notices.h"
#include "navigation/main_scene.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;

TEST_F(MainScene, ChoosesAmongThePetsThatAreStillThere) {
  auto* cards = KCardSystem::shareKCardSystem();
  const auto pet = [&](const char* serial) { return cards->createPetInfoModel(serial); };
  const CardList pets{pet("3002322"), pet("3005325"), pet("3001321")};
  cards->setPetInfoModelList(pets);
  std::vector<std::string> chosen;
  auto list = make<KPetListShow>(PetChoice{.limit = 2,
                                           .before = {pets[0]},
                                           .chosen =
                                               [&](const CardList& now) {
                                                 chosen.clear();
                                                 for (auto& one : now) chosen.push_back(one->getCardId());
                                               },
                                           .atOnce = true});
  main->setLayerNoVisible(list);
  rig.step();
  const auto tapRow = [&](int row) {
    rig.tap(main->getOffPoint() + Vec{130, 230 - 71 * float(row)});
    rig.settle();
  };
  tapRow(1);
  ASSERT_EQ(chosen.size(), 2u);
  const std::string second = chosen[1];
  tapRow(2);
  EXPECT_THAT(chosen, ElementsAre(pets[0]->getCardId(), second)) << "there is room for two";

  cards->setPetInfoModelList({pets[1], pets[2]}); // the first is gone
  notices::post("K_Pet_Shop_Exit_notification");
  tapRow(1);
  ASSERT_EQ(chosen.size(), 2u);
  EXPECT_EQ(chosen[0], second);
}
