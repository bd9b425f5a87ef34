/*
 * Offers a set of heroes, lets the player mark one and sends that choice. Each offer arrives
 * through requestHeroList and showOffer, which refill heroes_, the fee and the countdown; cell
 * then draws the board from heroes_ and chosen_. Marking a hero changes only chosen_ on this
 * screen, and nothing is sent before confirmSelectAction. The lottery system learns of the new
 * hero only after a good answer.
 */
#include "lottery/lucky_choice.h"

#include "data/texts.h"
#include "engine/text/digits.h"
#include "lottery/system.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/card_system.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/countdown.h"
#include "ui/guide_hooks.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/number_slot.h"
#include "ui/scroll_board.h"

#include <algorithm>

using namespace eng;

static constexpr const char* shortage = "CHoose_Lucky_Hero_Prepaid_Shortage";

WSelectLuckyHeroLayer::WSelectLuckyHeroLayer(int chosen) : FramedScreen("title_lucky_Hero.png"), chosen_(chosen) {
  auto* frame = addFrame(94, 206, 284);
  auto* slider = put(frame, KSlider::create(), {.at = {frame->size().w - D(6), frame->size().h / 2}, .z = 11});
  slider->setSize({slider->size().w, frame->size().h - D(20)});
  board_ = put(frame, KScrollBoard::create({D(268), frame->size().h - D(4)}, slider), {.at = DP(4, 2)});
  board_->addPage(DS(67, 100), {this, [this] { return int(heroes_.size()); }}, {this, &WSelectLuckyHeroLayer::cell});

  price_ = put(this, make<NumberSlot>("mozuan.png", 60, "0"), {.at = DP(79, 80)});
  put(this, captioned("btn_title_refresh.png", DS(90, 40), {this, &WSelectLuckyHeroLayer::refreshAction}),
      {.at = DP(79, 52)});
  put(this, captioned("btn_confirm_normal.png", DS(90, 40), {this, &WSelectLuckyHeroLayer::confirmSelectAction}),
      {.at = DP(233, 52)});
  auto* time = put(this, text("", D(10)), {.at = DP(160, 24), .color = Color{166, 166, 166}});
  // The first callback rewrites the text with the seconds left; the second asks for the list
  // again, so the offer renews itself while the screen stays open.
  left_ = put(this, make<Countdown>(Countdown::Shown{this,
                                                     [time](int64_t seconds) {
                                                       time->setText(words("Z-720") + " " + clockText(seconds));
                                                     }},
                                    Call<void()>{this, [this] { requestHeroList(); }}));
  requestHeroList();
}

void WSelectLuckyHeroLayer::requestHeroList(bool others) {
  // The parameter is 1 to exchange the heroes for others and 2 to get the present ones. Both
  // answers have the same form and go through showOffer.
  YNetManager::shareYNetManager()->ask(231, {others ? 1 : 2}, {this, [=, this](bool failed, const Fields& answer) {
                                                                 showOffer(answer.result(failed, 3), answer);
                                                               }});
}

void WSelectLuckyHeroLayer::showOffer(int result, const Fields& answer) {
  constexpr int tooFewDiamonds = 1;
  if (result == tooFewDiamonds) playerHooks.recharge(shortage);
  if (result != 0) return;
  // Field 1 sets the countdown, 2 is what is taken off the player's diamonds, 3 is the fee for the
  // next exchange, and the heroes follow from 4 until a field is missing: an answer whose last
  // field is 6 brings three. On any result but 0 the old offer stays untouched.
  left_->set(answer.num64(1));
  KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(-answer.num(2));
  fee_ = answer.num(3);
  price_->setText(fmt("%d", fee_));
  heroes_.clear();
  for (int i = 4; answer.has(i); i++) heroes_.push_back(answer.num(i));
  // A hero who is no longer offered loses his mark, so what is confirmed later is on the present
  // board or 0. This comes before the reload because cell compares with chosen_.
  if (!std::ranges::count(heroes_, chosen_)) chosen_ = 0;
  board_->reloadData(0);
}

Ref<Node> WSelectLuckyHeroLayer::cell(int index) {
  const int hero = heroes_[size_t(index)];
  auto cell = picture("fragment_layer_cell_bg.png");
  const float middle = cell->size().w / 2;
  const auto& name = KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero)->getCardName();
  put(cell.get(), heroName(name, D(10), D(50)), {.at = {middle, D(9)}});
  // Without a head picture the cell gets no button, so that hero is shown by name and luck but
  // cannot be marked.
  if (auto head = LHearCard::createHead(hero)) {
    auto* button = put(cell.get(), LMenu::create(cell->size()), {.at = cell->middle()});
    button->setSprite(head, {middle, D(56)});
    button->setTarget(this, [this, hero] { selectAction(hero); });
  }
  put(cell.get(),
      digits(fmt("%d", lotteries()->getLuckyValue(hero)), "other/number_1.png", {std::floor(D(11)), std::floor(D(15))}),
      {.at = {cell->size().w - D(4), D(24)}, .anchor = {1, 0}, .z = 3, .scale = .8f});
  // The mark is fixed when the cell is built; a change of chosen_ shows only after the board is
  // reloaded.
  if (hero == chosen_)
    put(cell.get(), picture("card_have_chosen_icon.png"),
        {.at = {0, cell->size().h}, .anchor = {0, 1}, .z = 9, .scale = .8f});
  return cell;
}

void WSelectLuckyHeroLayer::selectAction(int hero) {
  // Has to be worked out before chosen_ changes, as it also decides the guide step at the end. A
  // tap on the marked hero clears the mark: with 1237 chosen, tapping 1237 gives 0 and step 1110,
  // tapping another gives that hero and step 1106.
  const bool undone = hero == chosen_;
  chosen_ = undone ? 0 : hero;
  // The position is saved and put back around the reload, so the board stays where the player had
  // scrolled it.
  const float scrolled = board_->getContainerY();
  board_->reloadData(0);
  board_->setContainerY(scrolled);
  guideDid({undone ? 1110 : 1106});
}

void WSelectLuckyHeroLayer::refreshAction() {
  // Without a connection the fee is not asked about; the plain request for the present offer goes
  // out instead.
  if (!YNetManager::shareYNetManager()->isConnected()) return requestHeroList();
  ask(words("W-054", fee_), {this, [this] { requestHeroList(true); }});
}

void WSelectLuckyHeroLayer::confirmSelectAction() {
  YNetManager::shareYNetManager()->ask(232, {chosen_}, {this, &WSelectLuckyHeroLayer::confirmed});
}

void WSelectLuckyHeroLayer::confirmed(bool failed, const Fields& answer) {
  constexpr int notOffered = 1;
  const int result = answer.result(failed, 1);
  // The hero is not on offer any more: the player is told and gets a fresh list, and the screen
  // stays open for another choice.
  if (result == notOffered) {
    alert("W-055");
    requestHeroList();
  }
  if (result != 0) return;
  // The hero is taken from the answer, not from chosen_, and is stored before the screen closes.
  lotteries()->setLuckyHero(answer.num(1));
  closeScreen(this);
  guideDid({1107});
}
