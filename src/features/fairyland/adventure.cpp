/*
 * Builds the pop-up for one of three adventures out of a stretched middle, a head and a foot. The
 * enemy's content is complete at once, while task and trader ask the server and fill panels_ when
 * the answer comes. Buttons either send a request or lead to another screen, and they close the
 * pop-up through leave(), which reports the reason to told_ once. The shared fairyland state is
 * told when an adventure is over, and its notifications close the pop-up if the adventure ends
 * elsewhere.
 */
#include "fairyland/adventure.h"

#include "data/config.h"
#include "data/texts.h"
#include "fairyland/goods.h"
#include "fairyland/stage_info.h"
#include "navigation/chat_hooks.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/hooks.h"
#include "support/layout.h"
#include "tasks/tasks.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/price.h"
#include "ui/reward_icon.h"

using namespace eng;

static YNetManager* net() { return YNetManager::shareYNetManager(); }

PAdventureAlertView::PAdventureAlertView(TOLLGATETYPE kind, Told told)
    : Modal(-128, 128), kind_(kind), told_(std::move(told)) {
  // Indexed by the distance from StageAdventure, so the order must be that of the adventure kinds:
  // stage, task, trader.
  static constexpr const char* titles[] = {"fairyland_adventure_stage_btn.png", "fairyland_adventure_task_btn.png",
                                           "mystery_trader_btn.png"};
  const int rows = kind == TraderAdventure ? 3 : 1;
  const Size area = LTabBarController::shareLTabBarController()->getWindowSize();
  const Vec centre{area.w / 2, area.h / 2 + D(80)};
  auto side = slice("fairyland_bg_middle.png");
  // The middle grows with its rows: 63 high for one, 235 for the trader's three. Head and foot are
  // then placed from its half height.
  side->setSize({side->size().w, D(86 * float(rows) - 23)});
  middle_ = put(this, side, {.at = centre + Vec{1, 0}});
  const float half = middle_->size().h / 2;
  auto* head = put(this, picture("fairyland_bg_up.png"));
  head->setAt(centre + Vec{0, half + head->size().h / 2 - D(2)});
  put(head, picture(titles[kind - StageAdventure]), {.at = head->middle() + DP(0, 10)});
  foot_ = put(this, picture("fairyland_bg_down.png"));
  foot_->setAt(centre - Vec{0, half + foot_->size().h / 2 - D(2)});
  put(this, LMenu::create("fairyland_cancle_btn.png"),
      {.at = head->at() + Vec{head->size().w / 2 - D(30), head->size().h / 2 - D(55)}, .z = 100})
      ->setTarget([this] { leave(Closed); });

  panels_ = put(this, make<Node>(), {.z = 1});
  fairyland()->registerNotificationList(this);
  const Vec at = foot_->middle();
  if (kind == TraderAdventure) {
    // Later only closes the pop-up and the trader stays. Sending him away needs the server and
    // ends the adventure.
    addButton("fairyland_buy_later.png", at - DP(40, 0), [this] { leave(Closed); });
    addButton("fairyland_forgive_buy.png", at + DP(40, 0), {this, &PAdventureAlertView::sendAway});
  } else if (kind == StageAdventure) {
    addText(words("B-200"));
    addButton("fairyland_challenge_btn.png", at, [this] {
      leave(Left, [] { pushScreen(make<PStageInfoView>(config::num("SecretPlace_Special_Stageid"), StageAdventure)); });
    });
  }
  askContent();
}

void PAdventureAlertView::askContent() {
  // The foot of a task stays empty until this answer, as its buttons depend on the progress. Since
  // again_ can ask once more, the answers have to replace what they find rather than add to it.
  if (kind_ == TaskAdventure) net()->ask(402, {}, {this, &PAdventureAlertView::showTask});
  if (kind_ == TraderAdventure) net()->ask(406, {}, {this, &PAdventureAlertView::showGoods});
}

// The way out for all buttons. `then` runs last, so that a new screen opens after the pop-up has
// gone.
void PAdventureAlertView::leave(End end, const Call<void()>& then) {
  // Closing may release the last other reference while this method still runs.
  const Ref<Node> keep(this);
  // Must come before endAdventure(), which notifies the listeners: still registered, the pop-up
  // would find its adventure gone and enter leave() a second time.
  fairyland()->removeFromNotificationList(this);
  if (end == Over) fairyland()->endAdventure(kind_);
  // Emptied before the call and before closing, so that onExit() cannot report Closed on top of
  // the true reason.
  std::exchange(told_, {})(end);
  closeScreen(this);
  then();
}

// Also by the back key.
void PAdventureAlertView::onExit() {
  Modal::onExit();
  // After leave() told_ is empty and this does nothing. It counts when the pop-up goes without
  // leave().
  std::exchange(told_, {})(Closed);
}

void PAdventureAlertView::fairylandNotification() {
  // Notifications come for changes of every sort, such as an opened bag, so only the absence of
  // this adventure closes it.
  if (!fairyland()->getAdventure(kind_).present) leave(Over);
}

Node* PAdventureAlertView::addButton(const char* caption, Vec at, Call<void()> tapped) {
  return put(foot_, captioned(caption, DS(kind_ == TaskAdventure ? 69 : 75, 35), std::move(tapped)), {.at = at});
}

Node* PAdventureAlertView::addPanel(int place) {
  auto panel = picture("push_tower_shop_item_sel.png");
  // Panels hang from their upper edge, each a panel's height below the one before. Place 0 begins
  // a little above the middle piece.
  const float top = middle_->at().y + middle_->size().h / 2 + D(23);
  return put(panels_, panel, {.at = {middle_->at().x - 1, top - panel->size().h * float(place)}, .anchor = {.5f, 1}});
}

void PAdventureAlertView::addText(const std::string& text) {
  const Size room = DS(160, 60);
  auto* panel = addPanel(0);
  const float middle = panel->size().h / 2;
  put(panel, picture(kind_ == TaskAdventure ? "adventure_task.png" : "adventure_tollgate.png"),
      {.at = {D(41), middle}, .scale = kind_ == TaskAdventure ? 1 : .9f});
  put(panel, fitted(text, D(12), room, {.box = {room.w, 0}}), {.at = {D(163), middle}});
}

void PAdventureAlertView::offerDiamonds() {
  ask("B-047", {this, [this] { leave(Left, [] { openShop("Fairyland_Prepaid_Shortage"); }); }});
}

// The task

// Leads to where it can be done. None for tasks that are done in the fairyland itself.
static Call<void()> wayTo(int type) {
  static constexpr struct {
    int type;
    const char* screen;
    int about = 0;
  } ways[] = {
      {1, "LHearUpgrade"},           {2, "WEvoleHeroLayer"},        {3, "YCardBreakthrough"}, {4, "GTechUpgradeUI"},
      {5, "ZHeroImmolationView", 0}, {6, "ZHeroImmolationView", 1}, {7, "GLotteryList"},      {8, "GFriendView"},
      {9, "GLotteryList"},           {13, "KEquipFusion"},          {15, "KEquipFusion", 1},  {16, "LPeckGiftsLayer"}};
  enum { Loudspeaker = 10, Diamonds, Wishes = 14, WishesPage = 3 };
  for (auto& way : ways)
    if (way.type == type) return [&way] { pushScreen(screen(way.screen, way.about ? Value(way.about) : Value())); };
  if (type == Diamonds) return [] { openShop("Fairyland_Task"); };
  if (type == Wishes) return [] { overlayScreen(screen("KWelfareLayer", int(WishesPage))); };
  if (type == Loudspeaker)
    return [] {
      playerHooks.homeMenu();
      chatHooks.open();
    };
  return {};
}

void PAdventureAlertView::showTask(bool failed, const Fields& answer) {
  if (answer.result(failed, 2) != 0) return;
  const auto* task = YTaskSystem::shareYTaskSystem()->getTaskInfoByTaskId(answer.num(1));
  // Checked before clearing, so an unknown task leaves the present content in place.
  if (!task) return;
  panels_->clear();
  foot_->clear();
  addText(task->getTaskName());
  addTaskButtons(*task, answer.num(2));
}

void PAdventureAlertView::addTaskButtons(const YTaskInfo& task, int progress) {
  const Vec at = foot_->middle();
  // A finished task offers nothing but its reward. setTaskDone() then keeps the adventure from
  // being ended by the clock before the reward is taken.
  if (progress >= task.getTaskValueA()) {
    addButton("fairyland_reveice_btn.png", at + DP(0, 2), [this] {
      fairyland()->takeTaskReward({this, [this](int code) {
                                     if (code == 0) leave(Over);
                                   }});
    });
    return fairyland()->setTaskDone();
  }
  constexpr int inFairyland = 12;
  const bool leads = task.getTaskType() != inFairyland;
  // With a way to go there are three buttons, at -70, 0 and 70 from the middle. Without one there
  // are two, at -40 and 40.
  const float y = at.y + D(13), finish = leads ? 0 : -40;
  if (leads) {
    auto* go = addButton("fairyland_go_done_btn.png", {at.x - D(70), y}, {this, [this, type = task.getTaskType()] {
                                                                            // Worked out at the tap. For a type without a way
                                                                            // the pop-up stays open.
                                                                            if (auto way = wayTo(type))
                                                                              leave(Left, way);
                                                                          }});
    put(foot_, text(fmt("%d/%d", progress, task.getTaskValueA()), D(11)), {.at = {go->at().x, D(18)}});
  }
  addButton("fairyland_done_now_btn.png", {at.x + D(finish), y},
            {this, [this] {
               fairyland()->finishTask({this, &PAdventureAlertView::taskFinished});
             }});
  addButton("fairyland_giveup_task_btn.png", {at.x + D(leads ? 70 : 40), y}, {this, &PAdventureAlertView::giveUpTask});
  // The price of finishing at once stands under its button, hence the same offset.
  put(foot_, make<NumberSlot>("mozuan.png", 48, fmt("%d", task.getTaskValueB()), "level_frame.png"),
      {.at = {at.x + D(finish), D(18)}});
}

// The reward was already booked by the fairyland before this code arrives, so success only has to
// end the adventure.
void PAdventureAlertView::taskFinished(int code) {
  constexpr int tooFewDiamonds = 2;
  if (code == tooFewDiamonds) offerDiamonds();
  if (code == 0) leave(Over);
}

void PAdventureAlertView::giveUpTask() {
  ask("B-201", {this, [this] {
                  // The adventure ends only once the server has agreed. After a failed request the
                  // task stays as it was.
                  net()->ask(404, {}, {this, [this](bool failed, const Fields& answer) {
                                         if (answer.result(failed) == 0) leave(Over);
                                       }});
                }});
}

// The trader

void PAdventureAlertView::showGoods(bool failed, const Fields& answer) {
  if (answer.result(failed) != 0) return;
  panels_->clear();
  // addGoods() counts the unsold goods afresh. Without the reset a second answer would double the
  // number and the last purchase would not close the pop-up.
  goodsLeft_ = 0;
  int place = 0;
  // The answer holds pairs of a goods id and whether it is sold.
  for (auto& goods : answer.groups(1, 2)) addGoods(place++, goods.num(0), goods.flag(1));
}

void PAdventureAlertView::addGoods(int place, int id, bool sold) {
  const auto table = make<Table<PFairylandShpInfo>>("mystic_goods");
  const auto* goods = table->find(id);
  if (!goods) return; // its place stays free
  // Counted after the lookup, as goods without a row have no button that could ever bring the
  // number down.
  goodsLeft_ += !sold;
  auto* row = addPanel(place);
  const float middle = row->size().h / 2;
  const auto reward = goods->reward();
  if (auto icon = TDropIcon::createWithInfo(reward)) {
    auto* button = put(row, LMenu::create(icon->size()), {.at = {D(45), middle}});
    button->setSprite(icon);
    button->setTarget([reward] { reward->addAwardDetail(); });
  }
  const int count = reward->getDropThingCount();
  put(row, fittedName(count > 1 ? fmt("%s X%d", goods->getGoodsDis(), count) : goods->getGoodsDis(), D(12), D(104)),
      {.at = DP(130, 65)});
  const auto addPrice = [&](int price, float y) {
    return put(row, priceSlot(goods->getPriceType(), price, 59, "level_frame.png"), {.at = DP(124, y)});
  };
  // With an earlier price both are shown, the old one at 46 with a bar across it and the new one
  // at 26. A single price stands halfway, at 36.
  if (goods->getBefPrice() > 0) {
    auto* before = addPrice(goods->getBefPrice(), 46);
    put(row, picture("discount_tiao.png"), {.at = before->at()});
    addPrice(goods->getGoodsPrice(), 26);
  } else {
    addPrice(goods->getGoodsPrice(), 36);
  }
  auto* buy =
      put(row, captioned("btn_weird_buy.png", DS(60, 35)), {.at = {row->size().w - D(11), middle}, .anchor = {1, .5f}});
  // The button is held weakly because a new list can clear the rows while a purchase is under way.
  buy->setTarget(this, [this, id](LMenu* button) { this->buy(id, Weak<LMenu>(button)); });
  buy->setTouchEnabled(!sold);
}

void PAdventureAlertView::buy(int goods, Weak<LMenu> button) {
  fairyland()->buyGoods(goods, {this, [this, button](int code) {
                                  constexpr int tooPoor = 5;
                                  if (code == tooPoor) return offerDiamonds();
                                  if (refused(code, {nullptr, nullptr, "B-681", "Z-836"})) return;
                                  // Bought goods keep their row but can't be tapped again, as with
                                  // goods that came as sold.
                                  if (button) button->setTouchEnabled(false);
                                  // With three goods of which one came sold, the count starts at 2
                                  // and the second purchase ends the adventure.
                                  if (--goodsLeft_ == 0) leave(Over);
                                }});
}

void PAdventureAlertView::sendAway() {
  net()->ask(414, {}, {this, [this](bool failed, const Fields& answer) {
                         if (answer.result(failed) == 0) leave(Over);
                       }});
}
