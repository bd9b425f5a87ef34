/*
 * Shows the player's bag, and the same screen lets him choose pieces for selling, wearing,
 * strengthening and other uses. EquipChoice says which use it is: it supplies the lists, the limit
 * and the callbacks, and a limit of 0 means looking only. A tap goes through tapCell, which asks
 * refusal and changes chosen_; showChoice then brings marks, hero and counts up to date, and
 * confirm acts on the choice. When the bag changes, refresh reads the lists anew and finds the
 * chosen pieces again by their ids.
 */
#include "equipment/bag.h"

#include "data/texts.h"
#include "equipment/bag_cells.h"
#include "equipment/detail.h"
#include "equipment/dialogs.h"
#include "equipment/prop_detail.h"
#include "heroes/header_panel.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/badge.h"
#include "ui/guide_hooks.h"
#include "ui/labels.h"
#include "ui/scroll_board.h"
#include "ui/toggles.h"

#include <algorithm>

using namespace eng;
using Kind = EquipChoice::Kind;

// The argument picks the use: "sell", a list of hero and slot for dressing him, or anything else
// for browsing. The slot asked for comes first, because dress fills them in this order. With slot
// 2 asked for and 0 and 4 free, the slots are 2, 0, 4.
static const screens::Row row("KEquipPack", [](const Value& about) {
  if (about == Value("sell")) return make<KEquipPack>(EquipChoice{.kind = Kind::Sell});
  const List* dressed = about.list();
  if (!dressed) return make<KEquipPack>();
  const auto* hero = dressed->at(0).as<KCardInfoModel>();
  EquipChoice choice{.kind = Kind::Dress, .card = hero->getCardId(), .slots = {dressed->number(1)}};
  for (int slot = 0; slot < int(hero->cardEquips.size()); slot++) // then the other free ones
    if (!hero->cardEquips[size_t(slot)] && slot != choice.slots[0]) choice.slots.push_back(slot);
  return make<KEquipPack>(choice);
});

static const screens::Row room("KExpandEquipPack", [] { return make<KExpandEquipPack>(Call<void()>()); });

static auto* requests() { return KEquipConnectionServer::shareKEquipConnectionServer(); }
// The hero is looked up by id at each use and can be missing, so callers must check for null.
static KCardInfoModel* heroOf(const EquipChoice& about) {
  return KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(about.card);
}

static const char* titleOf(const EquipChoice& about) {
  switch (about.kind) {
  case Kind::BasicRecipes: return "title_base_equipment.png";
  case Kind::AdvancedRecipes: return "title_senior_equipment.png";
  case Kind::GodRecipes: return "title_god_equipment.png";
  case Kind::MaterialRecipes: return about.library ? "title_material.png" : "title_material_synthetise.png";
  case Kind::Synthesize: return "title_equipment_synthetise.png";
  default: return "title_my_bag.png";
  }
}

// The order must match that of the pages in addBoard, where a tab's number is its page. For
// browsing and selling, the third name belongs to the page of props, which is added after those of
// equipment.
static std::vector<std::string> tabsOf(Kind kind) {
  switch (kind) {
  case Kind::Browse:
  case Kind::Sell: return {"s2_equip", "s2_material", "s2_item"};
  case Kind::BasicRecipes: return {"s2_tittle_0_0", "s2_tittle_0_1", "s2_tittle_0_2"};
  case Kind::AdvancedRecipes: return {"s2_normal", "s2_tittle_1_1", "s2_tittle_1_2"};
  case Kind::GodRecipes: return {"s2_tittle_2_0", "s2_tittle_2_1", "s2_tittle_2_2"};
  case Kind::MaterialRecipes: return {};
  case Kind::Synthesize: return {"s2_basic", "s2_advanced", "s2_god"};
  default: return {"s2_all", "s2_basic", "s2_advanced"};
  }
}

// The base is initialised before about_, so the title is read before the choice is moved away. In
// the body readLists must come first: choose searches the lists, and addBoard makes a page for
// each.
KEquipPack::KEquipPack(EquipChoice about) : FramedScreen(titleOf(about)), about_(std::move(about)) {
  first_ = put(this, text("", D(9)), {.at = DP(24, 45), .anchor = {0, .5f}, .z = 5});
  second_ = put(this, text("", D(9)), {.at = DP(24, 35), .anchor = {0, .5f}, .z = 5});
  // Browsing moves this line down, since second_ holds the bag's limit there.
  page_ = put(this, text("", D(9)), {.at = DP(24, about_.kind == Kind::Browse ? 25 : 35), .anchor = {0, .5f}, .z = 5});
  readLists();
  choose(idsOf(about_.preselected));
  addBoard();
  addButtons();
  showCounts();
  KEquipSystem::shareKEquipSystem()->registerNotificationList(this);
  requests()->registerNotificationList(this);
}

void KEquipPack::addBoard() {
  static constexpr int cellsOfPart = 20;
  auto* frame = addFrame(54, 212, 287);
  auto* slider = put(frame, KSlider::create(), {.at = {frame->size().w - D(6), frame->size().h / 2}, .z = 11});
  slider->setSize({slider->size().w, frame->size().h - D(20)});
  board_ = put(frame, KScrollBoard::create({D(276), frame->size().h - D(2)}, slider), {.at = DP(2, 1)});
  board_->setEmptyNote("A-404");
  const Size cell = DS(137, 69);
  // The pages hold no pieces but ask tabs_ for count and cells, so after a change of the lists a
  // reload is enough. The number of tabs is fixed here, however.
  for (int tab = 0; tab < int(tabs_.size()); tab++)
    board_->addPage(cell, {this, [=, this] { return int(tabs_[size_t(tab)].size()); }},
                    {this, [=, this](int index) { return equipCell(tab, index); }}, cellsOfPart);
  if (about_.kind == Kind::Browse || about_.kind == Kind::Sell)
    board_->addPage(cell, {this, [this] { return int(props_.size()); }}, {this, &KEquipPack::propBox}, cellsOfPart);

  // Stays null when the kind has no tab names, as with recipes for materials; the callback below
  // allows for that.
  WMenuToggle* toggles = nullptr;
  if (const auto names = tabsOf(about_.kind); !names.empty()) {
    toggles = addTabs(names);
    toggles->setTarget(this, [this](LButton* tab) { board_->gotoPage(tab->tag()); });
  }
  // Keeps tabs and page number in step with the board, however the page was turned. Parts count
  // from 0, so part 0 of 3 reads as 1 of 3, and an empty page still reads as 1 of 1.
  board_->setTurned({this, [=, this] {
                       if (toggles) toggles->setSelectedMenuItem(board_->getPage());
                       page_->setText(words("L-120", board_->getPart() + 1, std::max(board_->getPartCount(), 1)));
                     }});
}

void KEquipPack::addButtons() {
  const auto add = [this](const char* caption, float x, Call<void()> tapped) {
    put(this, captioned(caption, DS(88, 39), std::move(tapped)), {.at = DP(x, 35), .z = 5});
  };
  if (about_.kind == Kind::Browse) {
    add("btn_sell_normal.png", 169, [] { pushScreen(make<KEquipPack>(EquipChoice{.kind = Kind::Sell})); });
    add("btn_expand_pack_normal.png", 259, {this, [this] { put(this, make<KExpandEquipPack>(Call<void()>())); }});
  } else if (about_.limit() > 0) {
    add("btn_confirm_normal.png", 259, {this, &KEquipPack::confirm});
  }
}

// The hero who is to wear the choice shows over the upper bar.
void KEquipPack::onEnter() {
  FramedScreen::onEnter();
  // The answer arrives in rewardItemListNotification, which refreshes the lists; until then the
  // props already known are shown.
  if (about_.kind == Kind::Browse || about_.kind == Kind::Sell) requests()->protocol_227_rewardItemList();
  auto* hero = about_.kind == Kind::Dress ? heroOf(about_) : nullptr;
  if (hero && !hero_) {
    // The panel hangs on the tab bar's controller and not on this screen, so it would outlast the
    // screen if onExit did not remove it.
    hero_ = put(LTabBarController::shareLTabBarController(), make<WHeaderCardRecommd>(hero), {.z = 15});
    showChoice();
  }
}

void KEquipPack::onExit() {
  if (hero_) hero_->remove();
  FramedScreen::onExit();
}

// What is shown

Ref<Node> KEquipPack::equipCell(int tab, int index) {
  // This is a reference of its own, held by the callbacks, so the piece lives on when the lists
  // are replaced under an open cell.
  const auto equip = tabs_[size_t(tab)][size_t(index)];
  auto cell = make<EquipCell>(*equip, about_);
  cell->mark(isChosen(*equip));
  cell->setTarget(this, [=, this](LButton* cell) {
    guideDid({1079});
    const bool free = guideHooks.getGuideSerialNum() != 1099; // it points at the button below
    board_->setDragging(free);
    board_->setVerticalDragging(free);
    // Without a limit there is nothing to choose, so the whole cell opens the details; otherwise
    // it changes the choice and the icon alone opens them.
    if (about_.limit() == 0) openDetail(equip, cell->toWorld(cell->middle()));
    else tapCell(equip);
  });
  cell->icon->setTarget(this, [=, this](LButton* icon) { openDetail(equip, icon->toWorld(icon->middle())); });
  return cell;
}

Ref<Node> KEquipPack::propBox(int index) {
  const auto prop = props_[size_t(index)];
  auto cell = propCell(*prop);
  // When selling, props can be looked at but take no taps.
  if (about_.kind == Kind::Sell) {
    cell->setTouchSpecially(false);
    cell->setTouchEnabled(false);
  }
  cell->setTarget([prop] { overlayScreen(make<KRewardItemDetail>(prop)); });
  return cell;
}

void KEquipPack::openDetail(const Ref<KEquipInfoModel>& equip, Vec from) {
  static constexpr int choosingCell = 1079;
  if (guideHooks.getGuideSerialNum() == choosingCell) return;
  auto* wearer = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(equip->getEquipAdscriptionCardId());
  const auto kind = about_.kind == Kind::Browse ? EquipInBag : about_.isRecipes() ? EquipRecipe : EquipToView;
  overlayScreen(make<KEquipDetail>(wearer, equip, from, kind));
  guideDid({80, 1005, 119, 1015});
}

// Replaces the lists under chosen_. When something is chosen, choose must follow, or the marks go
// by objects that are no longer listed.
void KEquipPack::readLists() {
  tabs_ = about_.tabs();
  props_ = EquipChoice::props();
}

void KEquipPack::refresh() {
  after("refresh", 0, {this, [this] {
                         // The ids are taken before the lists are replaced, and choose then looks
                         // them up in the new ones. A chosen piece that has left the bag drops out
                         // here.
                         const auto chosen = idsOf(chosen_);
                         readLists();
                         choose(chosen);
                         const int page = board_->getPage(), part = board_->getPart();
                         board_->reloadData(page);
                         // Reloading the page alone is not enough when the player stands in a
                         // later part, so that part is loaded again after it.
                         if (part > 0) board_->reloadData(page, part);
                         showChoice();
                       }});
}

void KEquipPack::showChoice() {
  for (int tab = 0; tab < int(tabs_.size()); tab++)
    for (int i = 0; i < int(tabs_[size_t(tab)].size()); i++)
      if (auto* cell = as<EquipCell>(board_->getItem(tab, i))) cell->mark(isChosen(*tabs_[size_t(tab)][size_t(i)]));
  auto* hero = hero_ ? heroOf(about_) : nullptr;
  // The choice is tried on a copy, so the hero himself stays unchanged until the player confirms.
  if (hero) hero_->resetInfo(*KCardSystem::shareKCardSystem()->copyCardInfoModel(*hero, chosen_));
  showCounts();
}

void KEquipPack::showCounts() {
  const auto* bag = KEquipSystem::shareKEquipSystem();
  // How many may still be chosen: with a limit of 10 and 3 chosen, 7.
  const int more = about_.limit() - int(chosen_.size());
  switch (about_.kind) {
  case Kind::Browse:
    first_->setText(words("K-018", bag->getEquipNum()));
    return second_->setText(words("Z-822", bag->getEquipPackLimit()));
  case Kind::Sell: return first_->setText(words("K-017", worth(), more));
  case Kind::Fuse: return first_->setText(words("B-595", more));
  case Kind::Contribute:
    // The worth is turned into guild points by the rate: 500 at a rate of 0.5 show as 250, next to
    // the allowance.
    return first_->setText(words("B-596", int(float(worth()) * about_.rate), about_.allowance(), more));
  case Kind::Dress: return first_->setText(words("B-597"));
  default: return;
  }
}

// The choice

bool KEquipPack::isChosen(const KEquipInfoModel& equip) const {
  // Compares objects, not ids, which is why the choice has to be found again after the lists are
  // read anew.
  return std::ranges::any_of(chosen_, [&](auto& chosen) { return chosen.get() == &equip; });
}

// Piles are made anew with each list, so they are found again by their members.
void KEquipPack::choose(const std::vector<std::string>& ids) {
  // Ranks the ids in the order of choosing; a repeated id keeps its first rank. For c, a1, a2 the
  // ranks are 0, 1, 2. If a1 and a2 lie in one pile, that pile gets place 1 and a count of 2, and
  // the choice becomes c, then the pile.
  std::map<std::string, size_t> places;
  for (auto& id : ids) places.emplace(id, places.size());
  std::map<size_t, Ref<KEquipInfoModel>> found;
  for (auto& tab : tabs_)
    for (auto& equip : tab) {
      size_t first = places.size();
      int count = 0;
      auto look = [&](const KEquipInfoModel& one) {
        if (auto place = places.find(one.getEquipId()); place != places.end()) {
          first = std::min(first, place->second);
          count++;
        }
      };
      if (isPile(*equip)) std::ranges::for_each(equip->getMaterialArr(), [&](auto& one) { look(*one); });
      else look(*equip);
      if (!count) continue;
      equip->setChooseNum(count);
      // A piece listed in two tabs gets the same place twice; emplace keeps the first, so it is
      // chosen once.
      found.emplace(first, equip);
    }
  chosen_.clear();
  for (auto& [place, equip] : found)
    if (int(chosen_.size()) < about_.limit()) chosen_.push_back(equip);
}

int KEquipPack::worth() const {
  int worth = 0;
  // A pile counts by the number taken from it: 4 pieces at 30 are worth 120.
  for (auto& equip : chosen_) worth += equip->getFinalEquipPrice() * (isPile(*equip) ? equip->getChooseNum() : 1);
  return worth;
}

int KEquipPack::mostForGuild() const {
  static constexpr float parts = 10000;
  const int rate = int(about_.rate * parts);
  return rate < 1 ? 0 : about_.allowance() * int(parts * (1 / float(rate)));
}

// Why a piece cannot be chosen; none when it can.
const char* KEquipPack::refusal(const KEquipInfoModel& equip) const {
  static constexpr int levelForBaptism = 10;
  const KEquipInfo& row = *equip.getEquipInfo();
  // The answer is the key of a text, for alert. Where several reasons apply, the first one tested
  // is told: for dressing, the hero's quality comes before his level.
  switch (about_.kind) {
  case Kind::Dress: {
    const auto* hero = heroOf(about_);
    if (!hero) return "B-062";
    if (hero->getCardInfo()->getCardQuality() < row.getEquipQualityNeed()) return "B-055";
    return hero->getCardLevel() < row.getEquipLevNeed() ? "B-580" : nullptr;
  }
  case Kind::Strengthen:
    if (equip.getEquipStrengthenMaxLevel() < 1) return "B-601";
    if (!equip.getEquipCanStrengthen()) return "B-572";
    return equip.getStrengthenLevel() >= equip.getEquipStrengthenMaxLevel() ? "B-579" : nullptr;
  case Kind::Baptize:
    return equip.getEquipCanStrengthen() && equip.getStrengthenLevel() >= levelForBaptism ? nullptr : "B-602";
  case Kind::Purge: return equip.getEquipCanStrengthen() ? nullptr : "Z-739";
  // Refuses once the choice has reached the most, not when the new piece would pass it. With a
  // most of 600 and 550 chosen, a piece of 100 is still taken; confirm then asks about the
  // surplus. The first piece is never refused here.
  case Kind::Contribute: return !chosen_.empty() && worth() >= mostForGuild() ? "B-600" : nullptr;
  default: return nullptr;
  }
}

void KEquipPack::tapCell(const Ref<KEquipInfoModel>& equip) {
  // Taking back comes before the limit and refusal, so it works also when the choice is full.
  if (isChosen(*equip)) {
    std::erase(chosen_, equip);
    return showChoice();
  }
  // Where one piece is wanted, another tap replaces it. Dressing is the exception: with one slot
  // the player must first take the old piece back, and further taps do nothing.
  const bool replaces = about_.limit() == 1 && about_.kind != Kind::Dress;
  if (!replaces && int(chosen_.size()) >= about_.limit()) return;
  if (auto* why = refusal(*equip)) return void(alert(why));
  // For a pile the player is first asked how many. pile_ remembers its ids meanwhile, and
  // relustNumber completes the choice when the number comes.
  if (isPile(*equip)) {
    pile_.clear();
    for (auto& one : equip->getMaterialArr()) pile_.push_back(one->getEquipId());
    auto selector = LSelectLayer::create();
    selector->setDelegate(this);
    selector->setMaxNumber(countOf(*equip));
    selector->setNumber(countOf(*equip));
    return overlayScreen(selector);
  }
  if (replaces) chosen_.clear();
  chosen_.push_back(equip);
  showChoice();
}

void KEquipPack::relustNumber(int number) {
  auto ids = idsOf(chosen_);
  // The first ones of the pile are taken, never more than it has. For a pile of five and the
  // number 3, three ids join those already chosen, and choose turns them back into one pile with a
  // count of 3.
  ids.insert(ids.end(), pile_.begin(), pile_.begin() + std::min<long>(number, long(pile_.size())));
  pile_.clear();
  choose(ids);
  showChoice();
}

// What becomes of it

void KEquipPack::confirm() {
  // An empty choice ends here, so the code below may use chosen_[0].
  if (chosen_.empty()) {
    switch (about_.kind) {
    case Kind::Sell: return void(alert("B-061"));
    case Kind::Dress: return void(alert("B-063"));
    case Kind::Repair: return void(alert("B-064"));
    case Kind::Contribute: return void(alert("B-592"));
    default: return void(alert("B-593"));
    }
  }
  switch (about_.kind) {
  case Kind::Sell: put(this, make<KSellEquipment>(idsOf(chosen_), Call<void()>())); return;
  case Kind::Dress: return dress();
  case Kind::Repair: {
    auto* wearer =
        KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(chosen_[0]->getEquipAdscriptionCardId());
    return overlayScreen(make<KEquipDetail>(wearer, chosen_[0], toWorld(middle()), EquipToRepair));
  }
  case Kind::Contribute:
    // Within the allowance the pieces go at once; above it the player is asked first, and the flag
    // tells the receiver that he agreed to the surplus.
    if (worth() <= mostForGuild()) return about_.given(chosen_, false);
    ask(words("B-219", about_.allowance()), {this, [this] { about_.given(chosen_, true); }});
    return;
  default: return finish(chosen_);
  }
}

// The first piece chosen goes to the first slot, the second to the next. Each is tested again
// against the hero as he is now, and one refusal stops them all before any request is made.
void KEquipPack::dress() {
  KInstallEquipment::Pieces pieces;
  for (size_t i = 0; i < std::min(chosen_.size(), about_.slots.size()); i++) {
    if (auto* why = refusal(*chosen_[i])) return void(alert(why));
    pieces.push_back({about_.slots[i], chosen_[i]->getEquipId()});
  }
  // The closure takes a copy of the choice, since a refresh may change chosen_ before the
  // installing is done.
  put(this, make<KInstallEquipment>(about_.card, pieces, Call<void()>{this, [this, worn = chosen_] { finish(worn); }}));
}

void KEquipPack::finish(const EquipList chosen) { // its own copy: who hears of it may change the bag
  // Closing may release the last other reference to this screen, so it holds itself until the end.
  // The receiver is told before the closing, while about_ is still there.
  Ref<Node> keep(this);
  about_.chosen(chosen);
  closeScreen(this);
  guideDid({1099});
}

// What changes meanwhile

void KEquipPack::equipListRefreshNotification(int kind) {
  static constexpr int fragments = 5;
  // Fragments are not among what is listed here, so a change of them alone needs no refresh.
  if (kind != fragments) refresh();
}

void KEquipPack::rewardItemListNotification(int result) {
  // Any other result leaves the props as they are on the screen.
  if (result == 0) refresh();
}

void KEquipPack::canSynthesizedNotification() {
  if (about_.isRecipes()) refresh();
}

void KEquipPack::timeOutRewardItemInfoNotification(int count) {
  if (about_.kind != Kind::Browse && about_.kind != Kind::Sell) return;
  // The badge is made with the first count and then kept: at 0 it is hidden, and a later count
  // shows it again.
  if (!expiring_)
    expiring_ = put(this, TNumberIcon::create(count), {.at = {size().w - D(24), size().h - D(36)}, .z = 13});
  expiring_->setNumber(count);
  expiring_->setVisible(count > 0);
}
