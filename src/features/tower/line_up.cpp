/*
 * Lets the player line up his heroes and pets before a battle of the tower and sends that line-up
 * off. It copies the ten places of the run, and arrange() draws from them the list that is on the
 * screen, where hidden places are left out. Dragging changes the shown list alone, and the battle
 * is started from it, so a new call of arrange() forgets what he has moved. Choosing heroes goes
 * back through the places and arranges anew; opening a place changes both lists and only draws
 * again.
 */
#include "tower/line_up.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "engine/io/sound.h"
#include "heroes/card_list.h"
#include "heroes/header_panel.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "team/pet_places.h"
#include "tower/controller.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/change_queue.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/locked_places.h"

#include <algorithm>

using namespace eng;

// A fallen hero keeps his object in the place, so a test for the hero alone is not enough: to this
// screen he is as good as an empty place.
static bool lives(const TowerPlace& place) { return place.hero && place.hero->getRemainingHP() > 0; }

// Health is a percentage here, so a hero newly put into a place starts whole, without the bonuses
// that an earlier entry had.
static TowerPlace fresh(const Ref<KCardInfoModel>& card) {
  auto hero = make<ZPushTowerHeroInfo>();
  hero->setCardInfoModel(card);
  hero->setRemainingHP(100);
  return {hero};
}

WStartGamePTLayer::WStartGamePTLayer() : FramedScreen("title_my_ranks.png") {
  LHeroCardListController::shareHeroCardListController()->listPlaces.erase(HeroChoice::PushTower);
  const auto& run = ZPushTowerManager::getInstance()->run();
  places_ = {run.places.begin(), run.places.end()};
  // The places are copies, but their heroes are the run's own objects, so this changes them there
  // too. It has to come before the living are counted, as -1 would pass for fallen.
  for (auto& place : places_)
    if (constexpr int notFought = -1; place.hero && place.hero->getRemainingHP() == notFought)
      place.hero->setRemainingHP(100);
  // With nobody alive he may choose on whatever floor he is; otherwise only when the last floor
  // passed is a multiple of ten, 0 included.
  const bool nobody = std::ranges::none_of(places_, lives);
  chooses_ = nobody || run.isTenthLev();

  auto* panel =
      put(body, slice("other/upgrade_evolve_background.png", DS(297, 240)), {.at = DP(160, 313), .anchor = {.5f, 1}});
  put(body, picture("drag_intruduction.png"), {.at = {D(160), panel->box().y - D(11)}, .anchor = {.5f, 0}});
  addButtons();
  pets_ = put(body, make<PetPlaces>(), {.z = 3});
  pets_->emptyTapped = {this, &WStartGamePTLayer::choosePets};
  // The number of the place is kept until the answer comes, since opened() has to know which one
  // was paid for.
  pets_->lockedTapped = {this, [this](int place) { unlockPetPlace(opening_ = place); }};
  pets_->show({run.pets.begin(), run.pets.end()});
  // Both ways end in arrange(), which must run once before anything reads fighting(): while the
  // shown list is empty, that gives -5.
  if (nobody) recieveChooseHeroInfo(suggested(size_t(openPlaces())));
  else arrange();
  notices::on(this, "W_Open_Slot_Notification", &WStartGamePTLayer::opened);
  notices::on(this, towerRenewed, [] { ZPushTowerManager::getInstance()->bringUnseen(); });
}

// The heroes marked as chosen for the tower belong to a shared controller that outlives the
// screen, so they are cleared here. It is only peeked at, and may be gone.
WStartGamePTLayer::~WStartGamePTLayer() {
  if (auto* hub = LHeroCardListController::peekHeroCardListController())
    hub->choose(LHeroCardListController::PushTower, {});
}

// The button to the battle stands on the right beside the two others, and in the middle when it is
// alone.
void WStartGamePTLayer::addButtons() {
  const auto add = [this](const char* caption, float x, void (WStartGamePTLayer::*tapped)()) {
    put(body, captioned(caption, DS(92, 40), {this, tapped}), {.at = DP(x, 22), .anchor = {.5f, 0}});
  };
  if (chooses_) add("btn_title_choose_hero.png", 60, &WStartGamePTLayer::chooseHero);
  if (chooses_) add("btn_title_change_pet.png", 160, &WStartGamePTLayer::choosePets);
  add("btn_1_battlefield_normal.png", chooses_ ? 260 : 160, &WStartGamePTLayer::goToNext);
}

// Counts what is not locked, whether a hero stands there, has fallen there or nobody does.
int WStartGamePTLayer::openPlaces() const { return int(std::ranges::count(places_, false, &TowerPlace::locked)); }

// The team of the campaign, and then the best of the others.
CardList WStartGamePTLayer::suggested(size_t count) {
  // A place of the campaign without a hero is skipped, so the list has no gaps. With 7 places open
  // and 5 heroes in the campaign, the 2 best of the others follow.
  auto* hub = LHeroCardListController::shareHeroCardListController();
  CardList chosen;
  for (int place = 0; place < 5; place++)
    if (auto* card = hub->getRanks(place)) chosen.push_back(card);
  for (auto& card : KCardSystem::sortCardInfoModelList(hub->getAllCardArray(), CardRating, Descending)) {
    // Cards of the groups 4 to 6 are left out, as are those linked to another card and those
    // already taken from the campaign.
    const bool fights = card->getCardInfo()->getCardIngroup() < 4 || card->getCardInfo()->getCardIngroup() > 6;
    if (fights && card->getLinkedState() != KCardInfoModel::LinkedToOther && !contains(chosen, *card))
      chosen.push_back(card);
  }
  // Cut only, never lengthened: a player with few cards would otherwise get empty entries.
  chosen.resize(std::min(chosen.size(), count));
  return chosen;
}

// Heroes.

void WStartGamePTLayer::recieveChooseHeroInfo(const CardList& heroes) {
  // Here the number counts open places only, so a locked one uses up no hero. If the fifth place
  // alone is locked, the fifth hero goes to the sixth place, the first of the relief. Open places
  // beyond the list are emptied, and heroes beyond the open places are dropped.
  for (size_t place = 0; auto& one : places_) {
    if (one.locked) continue;
    one = place < heroes.size() ? fresh(heroes[place]) : TowerPlace{};
    place++;
  }
  arrange();
}

// Of three, four and five who fight: the lines on the ground, and their places. Those of the relief are always the
// same.
struct Formation {
  float lines;
  std::vector<Vec> places;
};
// Found by the number of fighters less 3, so the order of the entries matters, and each needs as
// many places as its number says.
static const Formation formations[] = {{222, {{58, 215}, {260, 215}, {163, 190}}},
                                       {234, {{160, 262}, {58, 215}, {260, 215}, {160, 180}}},
                                       {236, {{123, 262}, {195, 262}, {58, 215}, {260, 215}, {160, 180}}}};
static const std::vector<Vec> reliefPlaces{{50, 135}, {105, 125}, {160, 115}, {215, 125}, {270, 135}};

// The first three places are always there, the next two only for heroes who stand in them.
void WStartGamePTLayer::arrange() {
  // With a living hero in the fourth place and none in the fifth, nine are shown: four who fight
  // and the five of the relief. From there on a place of the relief has different numbers in the
  // two lists.
  shown_.clear();
  for (int place = 0; auto& one : places_) {
    if (place < 3 || place >= relief || lives(one)) shown_.push_back(one);
    place++;
  }
  // Hidden places count as well if they are open. With 10 open and 7 alive, 3 are free, and
  // goToNext() asks before it leaves them so.
  free_ = openPlaces() - int(std::ranges::count_if(places_, lives));
  showHeroes();
}

void WStartGamePTLayer::showHeroes() {
  // arrange() shows three to five fighters, which gives the entries 0 to 2.
  const auto& formation = formations[fighting() - 3];
  if (lines_) lines_->remove();
  lines_ = put(body, picture(fmt("other/my_team_%d_line.png", fighting())), {.at = DP(160, formation.lines)});
  // The queue is made anew each time, so the old one has to go first, or both would lie over each
  // other and take touches.
  if (queue_) queue_->remove();
  auto* queue = put(body, make<WChangeQueueLayer>(Rect{D(50.5f), D(121.5f), D(214), D(145)}), {.z = 2});
  queue_ = queue;
  queue->setTouchedObjectScaleValue(.55f);
  queue->setTouchEffectInEmptyObject(true);
  std::vector<WQueueObjectInfo> slots;
  for (int place = 0; auto& one : shown_) {
    const bool fights = place < fighting();
    const auto* card = lives(one) ? one.hero->getCardInfoModel().get() : nullptr;
    // The relief starts anew at 0: with four fighters, the shown place 6 is the third of the
    // relief.
    const Vec at = fights ? formation.places[size_t(place)] : reliefPlaces[size_t(place - fighting())];
    auto ground = groundOf(place);
    ground->setScale(fights ? 1 : .8f);
    slots.push_back(
        {.object = card ? LHearCard::createCard(card->getCardInfo()->getCardSerialNum(), card->getCardStrengthLev())
                        : nullptr,
         .fixed = !card,
         .closed = !card && !fights,
         .ground = as<Sprite>(ground.get()),
         .at = DP(at.x, at.y),
         .scale = fights ? .55f : .43f});
    place++;
  }
  queue->setQueueObjects(std::move(slots));
  // Only the shown list follows the drag. The cards have moved in the queue already, so nothing is
  // drawn again but the marks of the combinations, which depend on who fights.
  queue->exchanged = {this, [this](int from, int to) {
                        std::swap(shown_[size_t(from)], shown_[size_t(to)]);
                        markCombinations(*queue_.get(), fighters());
                      }};
  queue->tapped = {this, &WStartGamePTLayer::tap};
  markCombinations(*queue_.get(), fighters());
}

// A locked place shows its sign, an open one of the relief its number from 1 to 5, and one of the
// fighters nothing more.
Ref<Node> WStartGamePTLayer::groundOf(int place) const {
  const bool locked = shown_[size_t(place)].locked;
  auto ground = picture(locked ? "none_card_slot_lock.png" : "none_card_slot_small.png");
  if (locked) put(ground.get(), picture("pushtower_no_open.png"), {.at = ground->middle(), .scale = 1.2f});
  else if (place >= fighting())
    put(ground.get(), fitted(words("Z-610", place - fighting() + 1), D(9), DS(48, 12)),
        {.at = ground->middle(), .color = Color{255, 211, 134}});
  return ground;
}

// An empty place stays in the list as null, so that each entry keeps the number of its place on
// the screen.
Fighters WStartGamePTLayer::fighters() const {
  Fighters fighters;
  for (int place = 0; place < fighting(); place++) {
    const auto& one = shown_[size_t(place)];
    fighters.push_back(lives(one) ? one.hero->getCardInfoModel().get() : nullptr);
  }
  return fighters;
}

// A living hero shows his details. Otherwise a locked place is offered for sale, and an empty one
// leads to the choice of heroes, but only when he may choose now.
void WStartGamePTLayer::tap(int place) {
  const auto& tapped = shown_[size_t(place)];
  if (lives(tapped)) return showHero(*tapped.hero);
  sound::effect("audio/tap.mp3");
  // Turns the shown number of a relief place into that of the ten: with four fighters, 6 becomes
  // 7. The result is 5 or more, which opened() relies on.
  if (tapped.locked) unlockHeroPlace(opening_ = place - fighting() + relief, openPlaces());
  else if (chooses_) chooseHero();
}

void WStartGamePTLayer::showHero(const ZPushTowerHeroInfo& hero) {
  const auto& card = hero.getCardInfoModel();
  auto panel = fighterDetail(card, fighters(), pets_->places());
  // The bonus raises the whole health, and the percentage is taken of that: 2000 with 10 percent
  // more is 2200, and with 50 left the panel shows 1100.
  const float whole = float(card->getCardModelBlood()) * (100 + float(hero.getHPBuff())) / 100;
  if (auto* detail = as<WHeaderCardDetail>(panel.get()))
    detail->setRemainBlood(int(whole * hero.getRemainingHP() / 100));
  overlayScreen(panel);
}

// The fallen are not marked as chosen. Whatever list comes back goes through
// recieveChooseHeroInfo(), which replaces the open places and gives each hero full health.
void WStartGamePTLayer::chooseHero() {
  CardList now;
  for (auto& place : places_)
    if (lives(place)) now.push_back(place.hero->getCardInfoModel());
  LHeroCardListController::shareHeroCardListController()->choose(LHeroCardListController::PushTower, now);
  pushScreen(make<LCardListShow>(HeroChoice{.kind = HeroChoice::PushTower,
                                            .limit = openPlaces(),
                                            .chosen = {this, &WStartGamePTLayer::recieveChooseHeroInfo}}));
}

void WStartGamePTLayer::choosePets() {
  // The button is missing when he cannot choose, but a touch on an empty place for a pet comes
  // here too.
  if (chooses_) pets_->choose();
}

// Places for heroes count from those of the relief on, so that no pet has the same number.
void WStartGamePTLayer::opened(const Value& answer) {
  // Without a place that waits, the notice is not for this screen. The number is taken out at
  // once, so that a second notice opens nothing more.
  if (!isPlaceOpen(answer) || opening_ < 0) return;
  const auto place = size_t(std::exchange(opening_, -1));
  if (place < relief) return pets_->openNext();
  // Both lists must learn it: with four fighters, place 7 is the shown 6. Then only the drawing is
  // renewed, as arrange() would undo what he has moved.
  places_[place].locked = shown_[place - relief + size_t(fighting())].locked = false;
  showHeroes();
}

// The battle.

void WStartGamePTLayer::goToNext() {
  // The question about free places comes only when he could still fill them; between the choices
  // he goes straight on.
  if (std::ranges::none_of(shown_, lives)) alert("B-508");
  else if (chooses_ && free_ > 0) ask("W-034", {this, &WStartGamePTLayer::starToBattle});
  else starToBattle();
}

// Writes twelve fields: five fighters, five of the relief and two pets. Where fewer than five
// fight, "0" fills the gap before the relief, so three fighters are followed by two of them. The
// fallen, empty and locked places are "0" too.
void WStartGamePTLayer::starToBattle() {
  Fields lineUp;
  for (int place = 0; place < int(shown_.size()); place++) {
    while (place == fighting() && lineUp.count() < relief) lineUp.add("0");
    const auto& one = shown_[size_t(place)];
    lineUp.add(lives(one) ? one.hero->getCardInfoModel()->getCardId() : "0");
  }
  for (auto& place : pets_->places()) lineUp.add(place.pet ? place.pet->getCardId() : "0");
  ZPushTowerManager::getInstance()->beginToBattle(lineUp);
}
