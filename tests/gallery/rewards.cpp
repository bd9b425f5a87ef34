#include "page.h"
#include "ui/reward_cell.h"
#include "ui/reward_icon.h"

using namespace eng;

static void sheets() {
  keepSheets();
  for (auto sheet : {"button_bg_default.plist", "award_detail.plist"}) Sheet::keep(sheet);
}

static Page goods("shop icons", [](Scene* scene) {
  sheets();
  int i = 0;
  for (int type : {1, 4, 5, 10, 13})
    for (bool grey : {false, true}) {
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
    if (rewards.size() == 2) continue;
    put(scene,
        make<KRewardCell>(KRewardCellInfo{.background = "gift_list_bg.png",
                                          .name = "A strong team",
                                          .text = "Win so many battles in the northern mountains",
                                          .rewards = rewards,
                                          .current = current,
                                          .goal = current == 37 ? 99 : 120}),
        {.at = DP(160, y - 56)});
    y -= 114;
    current = current == 37 ? 64 : current == 64 ? 120 : -120;
  }
});
