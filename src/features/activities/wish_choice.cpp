/*
 * Shows the offers on a board with three pages, one for each kind, and lets the player pick one or
 * trade a candle for others. Both the first request and a later one end in told(), which sorts the
 * answer into wishes_ and reloads the board. The cells are built from wishes_ when the board asks
 * for them. A choice goes to the server, and once it is settled the screen closes and calls
 * changed_, so that its opener can ask how things stand. The candle count is kept up by the
 * belongings as well as by each answer.
 */
#include "activities/wish_choice.h"

#include "data/texts.h"
#include "engine/text/digits.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/follow.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/equipment_icon.h"
#include "ui/labels.h"
#include "ui/reward_icon.h"
#include "ui/scroll_board.h"
#include "ui/toggles.h"

using namespace eng;

using Wishes = WPrayDesireConnectServer;
static Wishes* wishes() { return Wishes::shareWPrayDesireConnectServer(); }
static constexpr int candle = 500006;

// The order matters: countCandles() writes to candles_ and told() reloads board_, so board and
// foot have to exist before the belongings are followed and the first request goes out.
WPrayDesireObjectsLayer::WPrayDesireObjectsLayer(Call<void()> changed)
    : DetailPage("title_select_reward_obj.png"), changed_(std::move(changed)) {
  addBoard();
  addFoot();
  followBelongings(this, &WPrayDesireObjectsLayer::countCandles);
  request(false);
}

void WPrayDesireObjectsLayer::addBoard() {
  const char* captions[][2] = {{"btn_title_card_unselected.png", "btn_title_card_selected.png"},
                               {"btn_title_equip_unselected..png", "btn_title_equip_selected..png"},
                               {"btn_title_props_unselected.png", "btn_title_props_selected.png"}};
  auto* tabs =
      put(body, WMenuToggle::createWithBackground("bg_title_second.png", DS(270, 25), -128), {.at = DP(156, 394)});
  for (int kind = 0; kind < 3; kind++)
    tabs->addMenuItem(DP(46 + 87 * float(kind), 11.5f), captions[kind][0], captions[kind][1], kind);

  auto* frame = put(body, insetFrame(DS(270, 275)), {.at = DP(156, 375), .anchor = {.5f, 1}});
  auto* slider = put(frame, KSlider::create(), {.at = DP(264, 137.5f)});
  slider->setSize({slider->size().w, D(262)});
  board_ = put(frame, KScrollBoard::create(DS(256, 271), slider), {.at = DP(3, 2)});
  board_->setEmptyNote("B-503");
  // The functions refer to the vectors inside wishes_ and keep no copy. That holds because the
  // array is a member and never moves: told() may clear and refill the vectors, but must not
  // replace them by others elsewhere.
  for (auto& kind : wishes_) {
    // The first vector holds the heroes. Their cells are 130 high for a plate of 129, the others
    // 122 for one of 121, so a change in cellOf() has to be made here too.
    const float height = &kind == wishes_.data() ? 130 : 122; // heroes are higher
    board_->addPage(
        DS(83, height), [&kind] { return int(kind.size()); },
        {this, [this, &kind](int index) { return cellOf(kind[size_t(index)]); }}, 40);
  }
  // Board and tabs follow each other: turning the board marks the tab, touching a tab turns the
  // board.
  board_->setTurned({this, [this, tabs] { tabs->setSelectedMenuItem(board_->getPage()); }});
  tabs->setTarget(this, [this](LButton* tab) { board_->gotoPage(tab->tag()); });
}

void WPrayDesireObjectsLayer::addFoot() {
  put(body, captioned("btn_title_refresh.png", DS(90, 40), {this, &WPrayDesireObjectsLayer::askForOthers}),
      {.at = DP(225, 60)});
  put(body, fitted(words("B-637"), D(12), DS(130, 16), {.color = {210, 200, 140}}), {.at = DP(70, 90)});
  auto* slot = put(body, picture("skill_equipment_slot.png"), {.at = DP(70, 55)});
  auto* button = put(slot, LMenu::create(slot->size()), {.at = slot->middle()});
  button->setSprite(LEquipShow::create(candle));
  button->setTarget([] { overlayScreen(screen("KEquipDetail", candle)); });
  // Lies above the icon in the slot, at its lower right corner. It starts empty and countCandles()
  // fills it at once.
  candles_ = put(slot, text("", D(14)), {.at = {slot->size().w - D(6), D(12)}, .anchor = {1, .5f}, .z = 5});
  countCandles();
}

// Each candle is an entry of its own among the equipment, so the length of the list is the number
// owned.
static int candles() { return int(KEquipSystem::shareKEquipSystem()->getArrOfEquipBySerialNum(candle).size()); }
// Reads as owned against needed: three candles give "3/1", none gives "0/1".
void WPrayDesireObjectsLayer::countCandles() { candles_->setText(fmt("%d/1", candles())); }

Ref<Node> WPrayDesireObjectsLayer::cellOf(const WPrayDesireInfo& wish) {
  auto cell = slice("praydesire_obj_bg.png", DS(82, wish.kind == WPrayDesireInfo::Heroes ? 129 : 121));
  const float middle = cell->size().w / 2, top = cell->size().h;
  const auto reward = wish.reward();
  // An offer brings either the name of a picture or the serial of a thing. In the second case
  // there may be no icon, hence the check before it is set.
  auto icon = wish.hasPicture() ? Ref<Node>(picture(wish.icon)) : Ref<Node>(TDropIcon::createWithInfo(reward));
  auto* face = put(cell.get(), LMenu::create(DS(54, 54)), {.at = {middle, top - D(33)}});
  if (icon) face->setSprite(icon);
  // The closure holds its own reference to the reward, so details can be opened whatever becomes
  // of the list.
  face->setTarget([reward] { reward->addAwardDetail(); });
  // A single thing goes without a number; two or more show their count.
  if (wish.count > 1)
    put(cell.get(), digits(fmt(":%d", wish.count), "other/number_1.png", DS(11, 15)),
        {.at = {middle, top - D(54)}, .anchor = {.5f, .5f}, .z = 3, .scale = .7f});
  put(cell.get(), fitted(words("A-173", wish.prayers), D(11), DS(74, 14), {.color = {255, 205, 10}}),
      {.at = {middle, D(46)}});
  // The id is copied, because wish refers into wishes_ and is gone as soon as told() clears the
  // lists.
  put(cell.get(), captioned("btn_title_select_obj.png", DS(74, 34), {this, [this, id = wish.id] { choose(id); }}),
      {.at = {middle, D(20)}});
  return cell;
}

void WPrayDesireObjectsLayer::request(bool anew) {
  wishes()->requestPrayDesireList(anew, {this, &WPrayDesireObjectsLayer::told});
}

void WPrayDesireObjectsLayer::told(const Wishes::Offers& offers) {
  // Comes before the code is looked at, so the count is right even when the request was refused.
  countCandles();
  if (offers.code != 0) return void(refused(offers.code, {"B-089", "K-013"})); // the present ones stay
  for (auto& kind : wishes_) kind.clear();
  // Kinds count from 1 and the array from 0: kind 2 goes to wishes_[1]. A kind of 0 or 4 has no
  // page and is left out instead of writing past the array.
  for (auto& wish : offers.wishes)
    if (wish.kind >= 1 && wish.kind <= int(wishes_.size())) wishes_[size_t(wish.kind - 1)].push_back(wish);
  // Reloads the page that is open, so new offers don't throw the player back to the heroes.
  board_->reloadData(board_->getPage());
}

void WPrayDesireObjectsLayer::askForOthers() {
  // With a candle the player has to agree before request(true) spends it. Without one the question
  // leads to the gifts screen instead, and nothing is sent.
  if (candles() > 0) ask("W-051", {this, [this] { request(true); }});
  else
    ask("B-195", [] {
      constexpr int things = 2;
      pushScreen(screen("LPeckGiftsLayer", things));
    });
}

void WPrayDesireObjectsLayer::choose(int id) {
  wishes()->selectPrayDesireObject(id, {this, [this](int code) {
                                          // Chosen and HasOne both close the screen, since either
                                          // way there is a wish for the opener to show. Gone means
                                          // that the list is out of date, so it is fetched again
                                          // without taking a candle. After Closed or a failure the
                                          // screen stays as it is.
                                          enum { Chosen, Closed, HasOne, Gone };
                                          refused(code, {"B-089", "W-052", "W-053"});
                                          if (code == Gone) return request(false);
                                          if (code != Chosen && code != HasOne) return;
                                          // Closing may drop the last reference to this screen,
                                          // and changed_ is one of its members. The extra
                                          // reference keeps both alive until the call is done.
                                          const Ref<Node> keep(this);
                                          closeScreen(this);
                                          changed_();
                                        }});
}
