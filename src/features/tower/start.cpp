/*
 * Shows one of two pages under a tab strip, either the state of the tower run or the ranking. The
 * strip and the empty page node are made once; showTab() then clears the page and builds the
 * chosen one afresh, so nothing drawn on it outlasts a change. The run page takes its figures from
 * the manager while it is drawn, and a notice has it drawn again when they may have changed.
 */
#include "tower/start.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "engine/text/digits.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "tower/controller.h"
#include "tower/ranking.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/tab_strip.h"

using namespace eng;

static const screens::Row row("RPushTowerStartLayer", [] { return make<RPushTowerStartLayer>(); });

// The order is that of the pictures given to the strip, and the initial 0 of tab_ is Battle.
enum Tab { Battle, Rank };

RPushTowerStartLayer::RPushTowerStartLayer()
    : HeldSheet("PushTower.plist"), FramedScreen("push_tower_start_title.png") {
  auto* tabs = put(this,
                   tabStrip({{"push_tower_start_menu_battle.png", "push_tower_start_menu_battle_select.png"},
                             {"push_tower_start_menu_rank.png", "push_tower_start_menu_rank_select.png"}}),
                   {.at = {size().w / 2, size().h - D(46)}, .z = 5});
  tabs->setTarget(this, [this](LButton* tab) {
    tab_ = tab->tag();
    showTab();
    if (tab_ == Battle) ZPushTowerManager::getInstance()->lookAround();
  });
  page_ = put(body, make<Node>());
  page_->setSize(body->size());
  // Without the test a notice would also tear down and rebuild an open ranking.
  notices::on(this, "PTPuahJump180", [this] {
    if (tab_ == Battle) showTab();
  });
  // Comes last, so that page and observer are there for a notice that follows from it.
  ZPushTowerManager::getInstance()->lookAround();
}

void RPushTowerStartLayer::showTab() {
  page_->clear();
  tab_ == Battle ? showRun() : showRanking();
}

void RPushTowerStartLayer::showRanking() {
  put(page_, make<RPushTowerRankLayer>(),
      {.at = {page_->size().w / 2, D(20) - CCPDefine::extraHeight() / 2}, .anchor = {.5f, 0}});
}

// Pictures and numbers in a row, whose middle lies at a place.
static void putRow(Node* parent, const std::vector<Ref<Node>>& parts, Vec at) {
  // Starts one gap below zero, since n parts have n - 1 gaps: three parts of D(10) give -3 + 3 *
  // 13 = 36, and the row begins 18 left of the middle.
  float width = -D(3);
  for (auto& part : parts) width += part->size().w + D(3);
  float x = at.x - width / 2;
  for (auto& part : parts) {
    put(parent, part, {.at = {x, at.y}, .anchor = {0, .5f}});
    x += part->size().w + D(3);
  }
}

void RPushTowerStartLayer::showRun() {
  const auto& run = ZPushTowerManager::getInstance()->run();
  auto* board = put(page_, picture("tpush_tower_diban1.png"), {.at = {page_->size().w / 2, D(72)}, .anchor = {.5f, 0}});
  const float middle = board->size().w / 2;
  put(board, picture("push_tower_reword.png"), {.at = {middle, board->size().h - D(9)}, .anchor = {.5f, 1}});
  putRow(board,
         {picture("push_tower_start_today_his_pre.png"),
          digits(fmt("%d", run.getTodayLevs()), "other/push_tower_today_num.png", DS(15, 19)),
          picture("push_tower_start_today_his_back.png")},
         {middle, D(124)});

  const Color gold{255, 240, 80}, blue{100, 255, 245};
  const auto putRecord = [&](const char* name, int floor, float y) {
    putRow(board, {picture(name), text(words("Z-300", floor), D(11), {})}, {middle, D(y)});
    // Colours the child added last, so the text has to stay the last part of the row.
    board->childAt(board->count() - 1)->setColor(gold);
  };
  putRecord("push_tower_start_3_his_jilu.png", run.getHistoryLev(), 85);
  putRecord("push_tower_start_3_coninue_his.png", run.getTopStar(), 62);
  put(board, text(words("B-537", run.getRemainingTimes()), D(11)), {.at = {middle, D(39)}, .color = blue});

  const bool begins = run.getIsDead() || !run.gethadSelectedBasicBuff();
  put(page_,
      captioned(begins ? "push_tower_start_pushtower.png" : "push_tower_start_button_conti_push.png", DS(120, 40),
                {this,
                 [] {
                   // Asks the manager again at the press, as the run may have changed since the
                   // page was drawn.
                   auto* tower = ZPushTowerManager::getInstance();
                   if (tower->run().getRemainingTimes() > 0) tower->beginInterfaceToNewInterface();
                   else alert("B-538");
                 }}),
      {.at = {page_->size().w / 2, D(46)}});
}
