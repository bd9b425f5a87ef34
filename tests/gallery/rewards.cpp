/*
 * Shows rewards as single icons, as rows with progress, as rows with captions and as a bag of
 * items. Each page calls sheets before it makes a picture. The two pages of rows add to one list
 * of rewards as they loop, so each row drawn holds more rewards than the row above it.
 */
#include "page.h"
#include "ui/reward_board.h"
#include "ui/reward_cell.h"
#include "ui/reward_icon.h"
#include "ui/scroll_board.h"

using namespace eng;

static void sheets() {
  keepSheets();
  for (auto sheet : {"button_bg_default.plist", "award_detail.plist"}) Sheet::keep(sheet);
}

static Page goods("shop icons", [](Scene* scene) {
  sheets();
  // Counts icons over both loops, so i / 2 is the column and each type has its grey icon under the
  // coloured one. Type 10 has i = 6 and 7: column 3, x = 220 and a count of 4.
  int i = 0;
  for (int type : {1, 4, 5, 10, 13})
    for (bool grey : {false, true}) {
      // Types 4 and 5 need the id of a certain thing; the others go with 0.
      const int thing = type == 4 ? 1028124 : type == 5 ? 130001 : 0;
      put(scene, RIconDropVisible::createWithInfo({tDropType(type), thing, 1 + i / 2, "reward_item_1.jpg"}, grey),
          {.at = DP(40 + 60 * float(i / 2), grey ? 320 : 400)});
      i++;
    }
});
static Page cells("reward rows", [](Scene* scene) {
  sheets();
  std::vector<Ref<YDropNode>> rewards;
  const std::pair<int, int> all[]{{1, 150000}, {2, 99999}, {99, 1}, {10, 5}, {8, 20}};
  float y = 455;
  int current = 37;
  for (auto [type, count] : all) {
    rewards.push_back(make<YDropNode>(type, 8, 1, count));
    // No row is drawn for two rewards, so the four rows hold 1, 3, 4 and 5.
    if (rewards.size() == 2) continue;
    put(scene,
        make<KRewardCell>(KRewardCellInfo{.background = "gift_list_bg.png",
                                          .name = "A strong team",
                                          .text = "Win so many battles in the northern mountains",
                                          .rewards = rewards,
                                          .current = current,
                                          .goal = current == 37 ? 99 : 120,
                                          .claim = [] {}}),
        {.at = DP(160, y - 56)});
    y -= 114;
    // The rows show 37 of 99, 64 of 120, 120 of 120 and -120 of 120: under way, reached and
    // negative.
    current = current == 37 ? 64 : current == 64 ? 120 : -120;
  }
});
static Page ranks("reward rows of ranks", [](Scene* scene) {
  sheets();
  std::vector<Ref<YDropNode>> rewards;
  std::vector<std::string> captions;
  float y = 440;
  for (int type : {1, 2, 8, 9, 11, 12, 13}) {
    rewards.push_back(make<YDropNode>(type, 0, 0, 0));
    // The caption is made after the reward is added, so the first is 5000 and the seventh 35000,
    // and both lists keep the same length.
    captions.push_back(std::to_string(rewards.size() * 5000));
    // Rows come at 1, 3, 5 and 7 rewards; only the first, at y = 440, gets the first of the two
    // pictures.
    if (rewards.size() % 2 == 0) continue;
    auto* row = put(scene, picture(y > 400 ? "rewards_cell_recieved.png" : "rewards_cell_have_recieved.png"),
                    {.at = DP(160, y - 43)});
    put(row, make<RewardBoard>(rewards, D(248), captions), {.at = DP(10, 5), .anchor = {0, 0}});
    y -= 90;
  }
});

// A bag: a grid of items on pages that turn sideways, each of them cut into parts.
static Page items("item board", [](Scene* scene) {
  sheets();
  // The slider comes first because the board takes it when it is created.
  auto* slider = put(scene, KSlider::create(), {.at = DP(300, 240)});
  slider->setSize(DS(8, 300));
  auto* bag = put(scene, KScrollBoard::create(DS(260, 300), slider), {.at = DP(30, 90)});
  for (int page = 0; page < 2; page++)
    bag->addPage(
        DS(52, 60), [] { return 60; },
        [](int index) { return TDropIcon::createWithInfo(make<YDropNode>(index % 3 + 1, 0, 0, 1)); }, 35);
  // Moves the content by the height of one cell, after both pages are in.
  bag->setContainerY(-D(60));
});
