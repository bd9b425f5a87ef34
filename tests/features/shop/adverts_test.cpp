/*
 * Touches the shop's adverts and notes the pages this opens: a swipe opens none, and a tap opens
 * the advert that showed when the finger came down, however long it stays.
 */
#include "shop/adverts.h"

#include "navigation/main_scene.h"
#include "navigation/screens.h"

using namespace eng;

TEST_F(MainScene, OnlyATapOpensTheAdvertThatShows) {
  std::vector<std::string> opened;
  // Notes the first value handed to the page and gives back no layer, so nothing comes to lie over
  // the adverts.
  const screens::Row page("LNoticeLayer", [&](const Value& about) -> Ref<Node> {
    opened.emplace_back(about.list()->at(0).text());
    return nullptr;
  });
  auto* adverts = put(rig.scene(), make<CCScrollViewX>(), {.at = {}, .anchor = {}, .z = 2000});
  const Vec middle = adverts->middle();
  const auto touch = [&](Vec way, double seconds) {
    rig.down(middle);
    rig.step(.1, int(seconds * 10));
    rig.move(middle + way);
    rig.up();
    rig.step(.1, 10);
  };
  touch({0, 20}, 0);
  EXPECT_TRUE(opened.empty()) << "a swipe upwards";
  touch({}, 0);
  touch({}, 8);
  ASSERT_EQ(opened.size(), 2u);
  EXPECT_EQ(opened[0], opened[1]) << "it turned below the finger";
}
