/*
 * Shows rewards in their many forms: icons, rows of goods, award alerts and coloured texts. Most
 * pages make a YDropNode from a type, a thing and a count, and hand it to the view they show.
 * Several award alerts go through one shared view and leave the scene unused. Sheets are kept
 * before the first picture is made.
 */
#include "ui/awards.h"
#include "data/texts.h"
#include "navigation/server_gift.h"
#include "page.h"
#include "ui/effects.h"
#include "ui/goods_row.h"
#include "ui/reward_icon.h"
#include "ui/rich_text.h"

using namespace eng;

namespace {

Page icons("rewards", [](Scene* scene) {
  keepSheets();
  int i = 0;
  for (auto [type, thing] : std::initializer_list<std::pair<int, int>>{
           {1, 0},         {2, 0},  {3, 0},  {4, 1028124}, {5, 130040}, {6, 10281243}, {8, 0},        {9, 0},
           {10, 31000001}, {11, 0}, {12, 0}, {13, 0},      {14, 0},     {15, 0},       {16, 3001321}, {18, 0},
           {19, 0},        {20, 0}, {21, 0}, {99, 0},      {100, 0},    {101, 0},      {102, 0}}) {
    auto icon = TDropIcon::createWithInfo(make<YDropNode>(type, thing, 12, 1));
    // A type without an icon is skipped before i moves on, so the grid has no gap.
    if (!icon) continue;
    // Five to a row: i = 7 is in column 2 of row 1, at 160, 350. The name below may be 60 wide,
    // just under the 62 between columns.
    const Vec at = DP(36 + 62 * float(i % 5), 430 - 80 * float(i / 5));
    put(scene, fitted(icon->getIconName(), D(8), DS(60, 10)), {.at = at - DP(0, 36)});
    put(scene, icon, {.at = at});
    i++;
  }
});

Page goods("goods", [](Scene* scene) {
  keepSheets();
  float y = 380;
  for (auto [type, thing] :
       std::initializer_list<std::pair<int, int>>{{2, 0}, {4, 1028125}, {5, 130050}, {10, 31000001}, {11, 0}}) {
    // Only the odd types, 5 and 11, pass 1 here.
    put(scene, JCCModel::create(make<YDropNode>(type, thing, 1, 300), type % 2), {.at = DP(49, y)});
    y -= 72;
  }
});

void award(Scene*, bool gained, const char* title) {
  keepSheets();
  auto reward = make<YDropNode>(4, 1028124, 1, 12);
  auto* view = LAwardAlertView::shareAwardAlertView();
  gained ? view->gainAlert(reward, title) : view->addAlert(reward, title);
}
Page plain("award 1", [](Scene* scene) { award(scene, false, ""); });
Page titled("award 2 with its reason", [](Scene* scene) { award(scene, false, "First victory of the day"); });
Page gained("award 3 for a task", [](Scene* scene) { award(scene, true, "Well done! ;@Thorin the red/1/2/3/"); });

Page gifts("award 3 of the guide", [](Scene*) {
  keepSheets();
  std::vector<Ref<YDropNode>> gifts;
  // Type, thing and count; the node takes the count last, after a 0.
  for (auto [type, thing, count] :
       std::initializer_list<std::array<int, 3>>{{5, 130001, 1}, {5, 130053, 4}, {5, 130015, 2}, {1, 0, 4000}})
    gifts.push_back(make<YDropNode>(type, thing, 0, count));
  LAwardAlertView::shareAwardAlertView()->addAlerts(gifts, words("A-403"));
});

Page shared("award 4 for everybody", [](Scene*) {
  keepSheets();
  PKingRewardAlertView::show({"Astrid Stormaxe the Great", 3, 1, 0, 0, 5000, 4, 1028124, 0, 1, 11, 0, 0, 20});
});

Page rich("coloured texts and small effects", [](Scene* scene) {
  keepSheets();
  float y = 430;
  // The third text has the signs @ and / without a colour behind them.
  for (auto text : {"Plain text only", "Win #50/255/200/0/ gold @today/0/255/0/!", "Mail to a@b.c costs 1/2 point",
                    "@赢得/255/120/120/五十金币"}) {
    // Measured with the same size 14 that it is drawn with, or half the width would not centre it
    // at 160.
    const Size size = FuctionSet::getRetSize(text, 14);
    FuctionSet::showRetSize(text, {D(160) - size.w / 2, D(y)}, scene, 14, 0, {230, 220, 200});
    y -= 24;
  }
  put(scene, picture("none_card_slot_small.png"), {.at = DP(80, 280)});
  put(scene, LMarquee::create(), {.at = DP(80, 280)})->setLessen();
  for (float x : {160.f, 240.f}) {
    auto* turning = put(scene, make<Node>(), {.at = DP(x, 280)});
    put(turning, picture("card_hero/card_back.png"), {.scale = .6f});
    turning->run(WFlopCardAnimation::createWithSprite(turning, picture("card_hero/box_out_4.png")));
  }
});

} // namespace
