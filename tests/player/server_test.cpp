// The player's systems and the operator's server together.
#include "data/accounts.h"
#include "network/server_address.h"
#include "player/card_requests.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/game.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "player/vigor.h"
#include "shell/server/server.h"
#include "support/systems.h"

#include <thread>

using namespace std::chrono_literals;

namespace {
struct Play : Game, YNetManagerDelegate {
  Play() {
    eng::files::setPackage(PACKAGE);
    std::filesystem::remove_all(root + "/game_rec_default"); // the package has the true tables
    eng::setClock(nullptr);
    auto account = eng::make<WAccountData>();
    account->setGUID("1&somebody&token");
    account->saveDataWithArray();
    ServerConfig::setServerInfo("127.0.0.1", std::to_string(server.distributePort()));
    net->setSataSimulationMode(false);
    net->setDelegate(this);
    net->requestServerList();
  }
  void showNoticeBoard(const std::string&) override {}
  void showServerList(const std::vector<ServerInfoModel>&) override { net->connectGameConnectServer(); }
  void updateGameVersion(const std::string&, const std::string&) override {}
  void updateGameVersionunforce(const std::string&, const std::string&) override {}
  void updateGameResources(const Fields&) override {}
  void gameServerConnectSuccess(const std::string&) override {
    net->sendDataAndTestTimeout(1, YNetManager::loginFields(true));
    systems::Hook<systems::Load>::run();
  }
  template <class F> bool soon(F condition) {
    for (auto end = std::chrono::steady_clock::now() + 5s; std::chrono::steady_clock::now() < end;) {
      rig.step();
      if (condition()) return true;
      std::this_thread::sleep_for(1ms);
    }
    return false;
  }

  server::Server server{{.answers = ANSWERS, .data = root + "/server"}};
  YNetManager* net = YNetManager::shareYNetManager();
};
} // namespace

TEST_F(Play, LoadsWhatTheServerKeeps) {
  auto* bag = KEquipSystem::shareKEquipSystem();
  auto* user = KUserInformationModel::shareKUserInformationModel();
  auto* vigor = KVigorSystem::shareKVigorSystem();
  ASSERT_TRUE(soon([&] { return !bag->getRewardItemInfoModelList().empty(); }));
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 100000);
  EXPECT_EQ(user->getGuideFinishStateArr().size(), 39u);
  EXPECT_EQ(vigor->getCanBuyVigorCount(), 3);
  EXPECT_EQ(bag->getEquipPackLimit(), 35);
  ASSERT_FALSE(bag->getEquipInfoModelList().empty());
  for (auto& equip : bag->getEquipInfoModelList()) // as the tables say
    EXPECT_EQ(equip->getAPVal(), equip->getEquipInfo()->getAPVal()) << equip->getEquipId();

  vigor->rectifyVigor(-30);
  vigor->buyVigor();
  EXPECT_TRUE(soon([&] { return vigor->getCanBuyVigorCount() == 2; }));
  EXPECT_EQ(vigor->getVigor(), vigor->getVigorMaxLimit());
  EXPECT_EQ(KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), 5000 - 10);
}

TEST_F(Play, ChangesCardsWithTheServer) {
  auto* cards = KCardSystem::shareKCardSystem();
  auto* server = KCardConnectionServer::shareKCardConnectionServer();
  ASSERT_TRUE(soon([&] { return cards->getIsInited(); }));
  ASSERT_GE(cards->getCardInfoModelList().size(), 3u);
  eng::Ref<KCardInfoModel> grown = cards->getCardInfoModelList()[0];
  const std::string devoured = cards->getCardInfoModelList()[1]->getCardId(),
                    sold = cards->getCardInfoModelList()[2]->getCardId();
  server->protocol_33_cardStrengthen(grown->getCardId(), {devoured});
  server->protocol_31_cardSale({sold});
  EXPECT_TRUE(soon([&] {
    return !cards->getCardInfoModelFromListByCardId(devoured) && !cards->getCardInfoModelFromListByCardId(sold) &&
           KCoinSystem::shareKCoinSystem()->getCoin() == 100000 - 100 + 500;
  }));
}
