/*
 * Shows alerts, dialogs, drawers, busy signs and prompts on pages of their own. The alerts, the
 * prompts and the starred busy layer show themselves, so their pages don't use the scene they are
 * given; the other parts are put into it by hand. Where several alerts stand together, one helper
 * moves them apart after they are made.
 */
#include "ui/alerts.h"
#include "page.h"
#include "ui/busy.h"
#include "ui/column.h"
#include "ui/dialog.h"
#include "ui/drawer.h"
#include "ui/prompt.h"

using namespace eng;

// Alerts one above the other: they stand lower or higher only here.
static void stack(std::initializer_list<Ref<GAlertView>> alerts) {
  // Three alerts stand at 160, 12 and -136.
  float y = 160;
  for (auto& alert : alerts) {
    alert->setAt(DP(0, y));
    y -= 148;
  }
}

static Page one("alerts 1", [](Scene*) {
  stack({alert("The bag is full."), ask("Something went wrong with the connection.", {}),
         GAlertView::create("What shall the hero learn next?", {{"Fire"}, {"Ice"}, {"Lightning strike"}})});
});
static Page two("alerts 2", [](Scene*) {
  // Four answers, a text without blanks to break at, and one that needs several lines.
  stack(
      {GAlertView::create("Which gate?", {{"North"}, {"East"}, {"South"}, {"West"}}),
       ask("你的背包已经满了，请先整理背包再继续战斗。强化装备可以提升英雄的攻击和防御，也可以把多余的装备分解成材料。",
           {}),
       ask("The servers will be down for maintenance from two to four o'clock. Rewards of running events are sent by "
           "mail, "
           "and all heroes who are on the road return to their guild hall before the gates are closed.",
           {})});
});
static Page three("alerts with a picture", [](Scene*) {
  auto opened = ask("Sell this item?", {});
  opened->addComponent(picture("button_bg_max.png"), "Sword");
});
static Page face("box face", [](Scene* scene) {
  put(scene, boxFace(DS(200, 120), {.5f, .5f}, {70, 90, 150}), {.at = DP(160, 240)});
});
static Page dialog("dialog", [](Scene* scene) {
  auto* box = put(scene, KBanlanceAlert::create(DS(260, 180), true), {.at = DP(160, 240)});
  put(box, text("Share your victory", D(14)), {.at = DP(130, 150)});
  // The box is 260 wide, so 70 and 190 lie 60 to either side of its middle, 130.
  box->addBtn(captioned("Share", DS(100, 39)), DP(70, 40), false);
  box->addBtn(captioned("Close", DS(100, 39)), DP(190, 40), true);
});
static Page stacked("drawer and column", [](Scene* scene) {
  keepSheets();
  put(scene,
      make<KDrawer>(DS(280, 220), D(260), 3,
                    [](int index) {
                      // Parts 0, 1 and 2 hold 3, 7 and 11 slots.
                      auto part = make<KDrawerContainer>(D(260), D(10), DS(52, 50), 4 * index + 3);
                      // Five in a row, with whole-number division for the row: slot 6 is in column
                      // 1 of row 1, at x 78 and 80 below the top.
                      for (int i = 0; i < 4 * index + 3; i++)
                        put(part.get(), picture("none_card_slot_small.png"),
                            {.at = {D(26 + 52 * float(i % 5)), part->size().h - D(30 + 50 * float(i / 5))},
                             .scale = .8f});
                      return part;
                    }),
      {.at = DP(20, 230)});
  std::vector<Ref<Node>> lines;
  for (auto line : {"A column", "of texts one below the other", "尽在其中"}) lines.push_back(text(line, D(13)));
  put(scene, TViewNode::createWithInfo(lines, TNodeAlignmentCenter, 6), {.at = DP(160, 130), .anchor = {.5f, .5f}});
});
static Page busy("busy", [](Scene*) {
  // The layer is shared, so one left by another page goes first.
  KLoadingLayer::cleanKLoadingLayer();
  KLoadingLayer::loadingStar();
});
static Page ring("busy ring", [](Scene* scene) { put(scene, make<KLoadingLayer>(KLoadingLayer::Ring)); });
static Page level("prompt level", [](Scene*) { LPromptBox::shareLPromptBox(120); });
static Page closed("prompt closed", [](Scene*) { LPromptBox::shareLPromptBox(-1); });
