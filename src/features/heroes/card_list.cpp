/*
 * Shows heroes as a list and carries the player's choice from the first tap to its result, while
 * HeroChoice supplies the rules of each kind. Taps change chosen_, and showChoice() then brings
 * marks, closed rows and counters into line with it. The confirm button leads through confirm(),
 * askAll() and finish(), which hands the cards to the hub or to the callback of the opener.
 * Notices from the servers come back through refresh(), which redraws either the rows or just
 * their contents. chosen_ outlives a change of tab, while cards_ holds the rows of the tab that
 * shows.
 */
#include "heroes/card_list.h"

#include "data/texts.h"
#include "engine/io/notices.h"
#include "heroes/card_row.h"
#include "heroes/detail.h"
#include "heroes/header_panel.h"
#include "heroes/hub.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "player/equipment_system.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/guide_hooks.h"
#include "ui/hero_card.h"
#include "ui/toggles.h"

#include <algorithm>

using namespace eng;

static auto* hub() { return LHeroCardListController::shareHeroCardListController(); }
static auto* teams() { return WHeroTeamManager::shareWHeroTeamManager(); }

// Turns the argument of the screen table into a choice. The two words and the empty value are
// tested first, and what is left is read as numbers. A plain 2 gives the member at place 2 of the
// StageMode team, and a list of 0 and 7 gives the captain of team 7.
static Ref<Node> open(const Value& about) {
  if (about == Value("sell")) return make<LCardListShow>(HeroChoice{.kind = HeroChoice::Sell, .limit = 30});
  if (!about || about == Value("tavern")) return make<LCardListShow>(HeroChoice{});
  const List* both = about.list();
  const int place = both ? both->number(0) : about.number();
  const int team = both ? both->number(1) : teams()->getTeamId(StageMode);
  if (place == 0) return make<LCardListShow>(HeroChoice{.kind = HeroChoice::Captain, .team = team});
  return make<LCardListShow>(HeroChoice{.kind = HeroChoice::Member, .limit = 4, .team = team, .place = place});
}
static const screens::Row row("LCardListShow", open);

// What sets the lists apart, in the order of HeroChoice::Kind.
static const auto& kindOf(HeroChoice::Kind kind) {
  static constexpr char heroes[] = "title_select_hero.png", tavern[] = "title_hero_tavern.png";
  static const struct {
    const char* title;
    tShowStyle detail; // of a hero whose picture is tapped
    bool remembers;    // the place where the player has left the list
    int done = 0;      // the step of the guide that waits for the choice
  } kinds[] = {
      {tavern, kShowStyleOwnCard, false},
      {"title_sell.png", kShowStyleOwnSelect, false},
      {"title_select_captain.png", kShowStyleOwnCard, false},
      {heroes, kShowStyleOwnCard, false},
      {heroes, kShowStyleOwnView, true, 55},
      {heroes, kShowStyleOwnSelect, true, 1066},
      {heroes, kShowStyleOwnView, true, 99},
      {heroes, kShowStyleOwnView, true, 66},
      {heroes, kShowStyleOwnView, false},
      {heroes, kShowStyleOwnView, true},
      {heroes, kShowStyleOwnView, true},
      {heroes, kShowStyleOwnView, true},
      {heroes, kShowStyleOwnView, true},
      {heroes, kShowStyleOwnView, true},
      {heroes, kShowStyleSkillLink, false},
      {heroes, kShowStyleOwnView, false},
      {tavern, kShowStyleOwnSelect, true},
  };
  // The kind is used as the index without a check, so a new kind needs its row at the same
  // position. A row that names no guide step gets 0.
  return kinds[kind];
}

// The title is looked up before about is moved from, because the base class is initialised first.
// chosen_ reads about_, which therefore has to stay declared ahead of it.
LCardListShow::LCardListShow(HeroChoice about, int tab)
    : FramedScreen(kindOf(about.kind).title), about_(std::move(about)), chosen_(about_.preselected()) {
  hub()->readDateCardList(); // equipment and talents have changed the order, too
  if (kindOf(about_.kind).remembers) place_ = hub()->listPlaces[about_.kind];
  // A tab that the caller names wins over the remembered one, but the scroll positions that were
  // remembered stay.
  if (tab != Remembered) place_.tab = tab;
  auto* tabs = addTabs({"s2_all", "s2_strength", "s2_agile", "s2_brains"});
  tabs->setSelectedMenuItem(place_.tab);
  tabs->setTarget(this, [this](LButton* tab) {
    // The place must be kept before showTab() runs: keepPlace() files it under place_.tab, which
    // showTab() overwrites.
    keepPlace();
    showTab(tab->tag());
  });
  table_ = addList(54, 212);
  table_->setIndicatorScaleX(1.3f);
  table_->setTapSound(true);
  table_->setEmptyNote(about_.kind == HeroChoice::LinkSub ? "B-446" : "B-389");
  // The table gets functions and no copy of the cards, so it reads whatever readRows() has put
  // into cards_ by then.
  table_->setRows({this, [this] { return int(cards_.size()); }},
                  {this, [this](int index) { return rowOf(cards_[index]); }});
  table_->setTableViewDelegate(this);
  table_->setSelectedCount(about_.kind == HeroChoice::Browse ? 0 : about_.limit);
  table_->setIsCellTouch0Selected(about_.kind == HeroChoice::LinkMaster);
  table_->setCanCancelOne(about_.kind == HeroChoice::LinkSub);
  first_ = put(this, text("", D(9)), {.at = DP(22, 45), .anchor = {0, .5f}, .z = 5});
  second_ = put(this, text("", D(9)), {.at = DP(22, 33), .anchor = {0, .5f}, .z = 5});
  addButtons();
  // Comes after the labels and buttons, because it ends in showChoice(), which writes to both
  // counters and, for a captain, to confirm_.
  showTab(place_.tab);

  KCardConnectionServer::shareKCardConnectionServer()->registerNotificationList(this);
  notices::on(this, "zHeroEquipmentChanged", [this] {
    if (isDone()) closeScreen(this);
    else refresh(&LCardListShow::showCards);
  });
  for (const char* changed : {"zSkillUpdateChanged", "SkillLinkFresh"})
    notices::on(this, changed, [this] { refresh(&LCardListShow::showCards); });
  if (about_.kind == HeroChoice::Captain || about_.kind == HeroChoice::Member)
    notices::on(this, "W_Change_TeamHero_Notification", [this](const Value& result) {
      // A first number of 0 closes the list. After any other the list stays open and the player
      // can choose again.
      if (result.list()->number(0) == 0) closeScreen(this);
    });
  if (about_.kind == HeroChoice::LinkMaster || about_.kind == HeroChoice::LinkSub) {
    KSkillConnectionServer::shareKSkillConnectionServer()->registerNotificationList(this);
    KPlayerGuideSystem::shareKPlayerGuideSystem()->setDelegate(this);
  }
  if (about_.kind == HeroChoice::LinkMaster) {
    // The list is registered above before it asks for the links. The answer arrives in
    // skillLinkListNotification(), which reads the rows anew.
    KSkillConnectionServer::shareKSkillConnectionServer()->protocol_248_skillLinkList();
    notices::on(this, "K_Change_SkillLink_Notification", [this] { refresh(&LCardListShow::showRows); });
  }
}

Ref<LTableViewCell> LCardListShow::rowOf(const Ref<KCardInfoModel>& card) const {
  // These rows are no LHeroTableCell, so the casts in showCards() and showLacks() pass over them.
  if (about_.kind == HeroChoice::LinkMaster) return linkedSkillsRow(*card);
  return make<LHeroTableCell>(card, about_);
}

// Somebody wears the piece, or it has gone.
bool LCardListShow::isDone() const {
  if (about_.kind != HeroChoice::Equip) return false;
  // The piece is looked up again by its id, because about_.equip is what the opener handed in and
  // may be out of date.
  auto* piece = KEquipSystem::shareKEquipSystem()->getEquipInfoModelFromListByEquipId(about_.equip->getEquipId());
  return !piece || piece->isWorn();
}

// The piece that the hero is to wear shows over the upper bar.
void LCardListShow::onEnter() {
  FramedScreen::onEnter();
  // The panel hangs on the tab bar and not on this screen, so it would stay behind if onExit() did
  // not remove it. The test of piece_ prevents a second one when the screen is entered again.
  if (about_.kind == HeroChoice::Equip && !piece_)
    piece_ = put(LTabBarController::shareLTabBarController(), make<WHeaderEquipRecommd>(*about_.equip), {.z = 15});
}

void LCardListShow::onExit() {
  if (piece_) piece_->remove();
  auto* hub = LHeroCardListController::peekHeroCardListController(); // none at logout
  if (hub && kindOf(about_.kind).remembers) {
    keepPlace();
    hub->listPlaces[about_.kind] = place_;
  }
  FramedScreen::onExit();
}

// A list of links gets no button and a list to browse gets two that lead elsewhere, so confirm_
// stays null in both. all_ is set for Sell and Immolation alone, which is why showChoice() tests
// it.
void LCardListShow::addButtons() {
  const auto add = [this](const char* caption, float x, void (LCardListShow::*tapped)()) {
    return put(this, captioned(caption, DS(88, 39), {this, tapped}), {.at = DP(x, 35), .z = 5});
  };
  if (about_.kind == HeroChoice::LinkMaster) return;
  if (about_.kind == HeroChoice::Browse) {
    add("btn_sell_normal.png", 172, &LCardListShow::openSale);
    add("btn_expand_tavern_normal.png", 260, &LCardListShow::expand);
    return;
  }
  confirm_ = add("btn_confirm_normal.png", 260, &LCardListShow::confirm);
  if (about_.kind == HeroChoice::Sell || about_.kind == HeroChoice::Immolation)
    all_ = add("btn_select_white.png", 172, &LCardListShow::selectAll);
}

// What is shown.

void LCardListShow::showTab(int tab) {
  place_.tab = tab;
  // The position is taken out first and applied after the rows of the new tab are read. Its x
  // holds a page and its y the offset of the table's node.
  const Vec at = place_.at[tab];
  readRows();
  table_->setPage(int(at.x));
  table_->setNodePosY(at.y);
  showChoice();
}

// The page is stored one lower than getPage() tells, in the form that setPage() is given by
// showTab(): 3 is kept as 2.
void LCardListShow::keepPlace() { place_.at[place_.tab] = {float(table_->getPage() - 1), table_->getNode()->at().y}; }

void LCardListShow::refresh(void (LCardListShow::*show)()) {
  // Rows of links cannot redraw themselves in place, so for them each request becomes a full
  // reload.
  if (about_.kind == HeroChoice::LinkMaster) show = &LCardListShow::showRows;
  after(show == &LCardListShow::showRows ? "rows" : "cards", 0, {this, show});
}

void LCardListShow::readRows() {
  cards_ = about_.rows(place_.tab);
  // Each chosen card is exchanged for the present model with the same id. Those that no longer
  // exist come back as null and are dropped, so the rules never count a hero who has gone.
  for (auto& card : chosen_) // which may have gone, or come anew
    card = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(card->getCardId());
  std::erase(chosen_, nullptr);
}

void LCardListShow::showRows() {
  readRows();
  table_->reLoadData();
  showChoice();
}

void LCardListShow::showCards() {
  // The index of a row is also its index in cards_. An index without a cell of the right type is
  // skipped.
  for (int i = 0; i < int(cards_.size()); i++)
    if (auto* row = as<LHeroTableCell>(table_->getTableViewCellAtIndex(i))) row->show();
  showChoice();
}

// Sorts the rows into chosen, closed and open ones, and a chosen row is never closed, so it can be
// given back. With a limit of 6 and 6 chosen, the others all close. With a limit of 1 they stay
// open, because a tap there replaces the choice.
void LCardListShow::showChoice() {
  std::vector<int> chosen, closed;
  const bool full = about_.isFull(chosen_);
  for (int i = 0; i < int(cards_.size()); i++) {
    if (contains(chosen_, *cards_[i])) chosen.push_back(i);
    else if (full || !about_.lackFor(*cards_[i], chosen_).empty()) closed.push_back(i);
  }
  table_->setSelectedArray(chosen);
  table_->setNoClickOtherArray(closed);
  showLacks();
  showCounts();
  if (all_) all_->setSprite(picture(clears_ ? "btn_cancel_select.png" : "btn_select_white.png"));
  // confirm_ exists here, since addButtons() makes it for a captain. Other kinds leave the button
  // on and let refusal() answer.
  if (about_.kind == HeroChoice::Captain) confirm_->setTouchEnabled(!chosen_.empty());
}

// Runs on its own when the table updates, too, because setLack() has an effect only on rows that
// have a veil at that moment.
void LCardListShow::showLacks() {
  for (int i = 0; i < int(cards_.size()); i++)
    if (auto* row = as<LHeroTableCell>(table_->getTableViewCellAtIndex(i)))
      row->setLack(about_.lackFor(*cards_[i], chosen_));
}

void LCardListShow::showCounts() {
  const auto counts = about_.counts(chosen_, int(cards_.size()));
  first_->setText(counts.first);
  second_->setText(counts.second);
}

// The choice.

void LCardListShow::tableCellTouched(LTableView*, LTableViewCell*, unsigned index) {
  const auto card = cards_[index];
  if (about_.kind == HeroChoice::LinkMaster) {
    guideDid({1089});
    return openDetail(card);
  }
  // With a limit of 1 the old choice is cleared first, so the new card always fits. With a higher
  // limit a tap beyond it adds nothing, and showChoice() puts the marks of the table right again.
  if (about_.limit == 1) chosen_.clear(); // also one of another tab
  if (int(chosen_.size()) < about_.limit) chosen_.push_back(card);
  guideDid({1047, 58, 65, 98, 1091});
  showChoice();
}

void LCardListShow::tableCellNoTouched(LTableView*, LTableViewCell*, unsigned index) {
  // Compared by id, since readRows() may have put another model object for the same hero into
  // chosen_.
  std::erase_if(chosen_, [&](auto& card) { return card->getCardId() == cards_[index]->getCardId(); });
  showChoice();
}

void LCardListShow::tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell* row, unsigned index) {
  for (int step : {1047, 58, 65, 98, 1091}) // they ask for a tap on the row
    if (guideHooks.getGuideSerialNum() == step) return;
  if (auto* head = as<LHearCard>(row->getImageView())) head->addTurn();
  openDetail(cards_[index]);
}

// The list stands still while the guide points at its first row, and without one there is nothing to show.
void LCardListShow::guideEndNotification(int next) {
  constexpr int master = 1089, lender = 1091;
  // A tap on a row reports these steps: 1089 in the list of links, 1091 in the other lists. Any
  // other step lets the table scroll again.
  const bool points = next == master || next == lender;
  table_->setTouchMoved(!points);
  if (points && cards_.empty()) after(0, [] { KPlayerGuideSystem::shareKPlayerGuideSystem()->stop(); });
}

void LCardListShow::openDetail(const Ref<KCardInfoModel>& card) {
  overlayScreen(screen("GCardInforUI", list({card, kindOf(about_.kind).detail})));
}

// All white cards that fit, or none of them.
void LCardListShow::selectAll() {
  // Works as a switch: clears_ tells whether the next tap takes white cards or gives them back.
  // Giving back also drops white cards tapped by hand or chosen in another tab, and leaves the
  // other colours. With a limit of 30, 28 chosen and five more white cards on show, the first two
  // are added.
  const auto white = [](auto& card) { return card->getCardInfo()->getCardQuality() == 1; };
  if (std::ranges::none_of(cards_, white)) {
    clears_ = false;
    alert("L-138");
  } else if (clears_) {
    clears_ = false;
    std::erase_if(chosen_, white);
  } else {
    clears_ = true;
    for (auto& card : cards_)
      if (white(card) && !contains(chosen_, *card) && int(chosen_.size()) < about_.limit) chosen_.push_back(card);
  }
  showChoice();
}

// What becomes of it.

void LCardListShow::confirm() {
  // An empty choice passes refusal() for this kind, so an empty list has to be caught here.
  if (about_.kind == HeroChoice::LinkSub && cards_.empty()) return void(alert("B-446"));
  if (const char* reason = about_.refusal(chosen_)) return void(alert(reason));
  if (about_.kind == HeroChoice::Devour) guideDid({59});
  askAll(about_.questions(chosen_));
}

// Asks one question at a time. The first is taken off, and the rest travel by value in the
// callback, which calls this again. With two questions there are two dialogs, and finish() runs
// after the second has been agreed to.
void LCardListShow::askAll(std::vector<const char*> questions) {
  if (questions.empty()) return finish();
  const char* first = questions.front();
  questions.erase(questions.begin());
  ask(first, {this, [=, this] { askAll(questions); }});
}

void LCardListShow::finish() {
  using Hub = LHeroCardListController;
  const auto chosen = chosen_;        // a screen that hears of it may change the list
  if (about_.refusal(chosen)) return; // they have gone while the player was asked
  switch (about_.kind) {
  // The coins are noted before the request goes out, because cardSaleNotification() reads them
  // from sold_. The list stays open for the answer.
  case HeroChoice::Sell: sold_ = about_.worth(chosen); return hub()->sellHeroCard(chosen);
  case HeroChoice::Captain:
  case HeroChoice::Member:
    hub()->setTempTeamId(about_.team);
    return hub()->sendRanks(chosen, about_.kind == HeroChoice::Captain);
  case HeroChoice::Contribute: {
    const int most = about_.allowance();
    if (about_.worth(chosen) <= most) return about_.chosen(chosen);
    // Asks when the heroes are worth more than may still be credited: 1200 against an allowance of
    // 1000 names 1000 in the question, while exactly 1000 goes through at once.
    return void(ask(words("B-219", most), {this, [=, this] { about_.chosen(chosen); }}));
  }
  case HeroChoice::GoUp: hub()->goUpHeroCard(chosen); break;
  case HeroChoice::Devour: hub()->choose(Hub::Devour, chosen); break;
  case HeroChoice::Immolation: hub()->choose(Hub::Immolation, chosen); break;
  case HeroChoice::PushTower: hub()->choose(Hub::PushTower, chosen); break;
  case HeroChoice::MultiSwar: hub()->choose(Hub::MultiSwar, chosen); break;
  default: break;
  }
  about_.chosen(chosen);
  // These two wait for an answer before they close: Equip through isDone(), LinkSub through
  // openSkillLinkNotification().
  if (about_.kind != HeroChoice::Equip && about_.kind != HeroChoice::LinkSub) closeScreen(this);
  guideDid({kindOf(about_.kind).done});
}

// When the server refuses, the player may choose another one.
void LCardListShow::openSkillLinkNotification(int result) {
  if (about_.kind == HeroChoice::LinkSub && result == 0) closeScreen(this);
}

// Giving away, and room for more.

void LCardListShow::openSale() {
  // The tab is passed on, so that the sale opens on the same group of heroes as this list.
  pushScreen(make<LCardListShow>(HeroChoice{.kind = HeroChoice::Sell, .limit = 30}, place_.tab));
}

void LCardListShow::expand() { overlayScreen(screen("LExpandTavern")); }

void LCardListShow::cardSaleNotification(int code) {
  // Reads the sum and resets it in one step, so that a sale is announced once. Other open lists
  // hear the same notice, and their zero makes them ignore it.
  const int coins = std::exchange(sold_, 0);
  if (code != 0 || coins == 0) return;
  alert(words("B-004", coins));
  chosen_.clear();
  clears_ = false;
  // The old positions belong to a longer list, so all tabs start from the top again.
  place_.at = {};
  showTab(place_.tab);
}

// Cards that changed stay where they are; others that came or went move them.
void LCardListShow::cardListRefreshNotification(int kind) {
  constexpr int changed = 2;
  refresh(kind == changed ? &LCardListShow::showCards : &LCardListShow::showRows);
}
