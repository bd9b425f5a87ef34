/*
 * Keeps the places of one side in a battle, tells skills whom they find there, and moves others up
 * when a place falls empty. A death climbs step by step: a place sets its fallen card aside and
 * lets the next one behind him fight, and once nobody is left it tells the side, which looks for
 * relief, then for the friend, and tells the law when no card remains. Skills choose by index in
 * the list of places, so each replacement or removal there changes whom later skills find.
 */
#include "battle/simulation/side.h"

#include "battle/simulation/manager.h"

#include <algorithm>

using namespace eng;

// A place

YCardPositionSystem::YCardPositionSystem(YArraySystem& side, const YArrayPositionNode& node, int orderId)
    : PositionIsBoss(node.PositionIsBoss), side_(side) {
  // All cards of one place share its order number, since they fight one after another.
  for (auto& card : node.cardNodes) cards_.push_back(make<YCardSystem>(*this, card, orderId));
}

// Wakes the card that is now in front. With notify the passive effects are refreshed first and his
// initial blood is recorded after that, so the order of the two calls matters. A place without
// cards still refreshes the others.
void YCardPositionSystem::newCardSystemLogic(bool notify) {
  auto* card = getCardSystem();
  if (card) card->setUpdate(true);
  if (!notify) return;
  side_.battle().law().refreshPassiveEffect();
  if (card) card->recordInitialBlood();
}

// The card is put among the dead before it is erased, so that a reference to it is still held
// while its death is being handled. A second call for the same card finds nothing and returns.
void YCardPositionSystem::notifyCardDead(YCardSystem& card) {
  const auto found = std::ranges::find(cards_, &card, &Ref<YCardSystem>::get);
  if (found == cards_.end()) return;
  dead_.push_back(*found);
  cards_.erase(found);
  if (cards_.empty()) side_.notifyCardPositionSystemDead(*this);
  else newCardSystemLogic(true);
}

void YCardPositionSystem::leave() {
  for (auto& card : cards_) card->leave();
}

// The side

YArraySystem::YArraySystem(YGameManager& battle, const YArraySystemNode& node, bool isEnemy, int number)
    : battle_(battle), isEnemy_(isEnemy) {
  // Each side of a kind starts five numbers after the one before. A place without cards from the
  // fourth on gives its number back: for side 1 the first three get 5, 6 and 7, and if the fourth
  // is empty, whatever follows it gets 8. A null place still uses up its number.
  int order = 5 * number;
  for (int i = 0; i <= YArraySystemNode::friendPlace; i++, order++) {
    const auto& place = node.positionNodes[size_t(i)];
    if (!place) continue;
    if (place->cardNodes.empty() && i >= 3) { // the first three stay free
      order--;
      continue;
    }
    auto made = make<YCardPositionSystem>(*this, *place, order);
    if (i == YArraySystemNode::friendPlace) friend_ = made;
    else places_.push_back(made);
  }
  // Pets and relief all get the same number, the one after the last place.
  for (auto& pet : node.ArrPet) pets_.push_back(make<YCardPositionSystem>(*this, pet, order));
  for (auto& place : node.ArrRelief) relief_.push_back(make<YCardPositionSystem>(*this, place, order));
}

// The list is made anew and leaves out gaps, so an index in it is not the index of a place.
// Callers can go through it while the places themselves change.
Targets YArraySystem::cards() const {
  Targets result;
  for (auto& place : places_)
    if (auto* card = place->getCardSystem()) result.push_back(card);
  return result;
}

Targets YArraySystem::getSurplusCard() const {
  Targets result = cards();
  for (auto& place : relief_)
    if (auto* card = place->getCardSystem()) result.push_back(card);
  return result;
}
// Gives at most one for each place, the first who fell there. Places that still fight are asked
// too, because somebody may have stepped forward from behind the fallen.
Targets YArraySystem::getDeadCard() const {
  Targets result;
  for (auto* places : {&places_, &relief_, &gone_})
    for (auto& place : *places)
      if (auto* card = place->getDeadCardSystem()) result.push_back(card);
  return result;
}

int YArraySystem::getPostionSystemPosition(const YCardPositionSystem& place) const {
  const auto found = std::ranges::find(places_, &place, &Ref<YCardPositionSystem>::get);
  return found == places_.end() ? -1 : int(found - places_.begin());
}

// Up to three places share the first table. With four places index 3 stands in row 2, with five
// places index 2 stands in row 1.
int YArraySystem::getCardPositionType(const YCardPositionSystem& place) const {
  static constexpr int rows[][5] = {{0, 0, 1}, {0, 1, 1, 2}, {0, 0, 1, 1, 2}}; // of up to three places, four and five
  const int at = getPostionSystemPosition(place), count = int(places_.size());
  return at < 0 || count > 5 ? -1 : rows[std::max(count, 3) - 3][at];
}

// Whom skills find

bool YArraySystem::getCardIsInLeft(const YCardSystem& card) const {
  const int at = getPostionSystemPosition(card.place());
  switch (places_.size()) {
  case 1: return true;
  case 2: return at == 0;
  case 3:
  case 5: return at >= 0 && at % 2 == 0;
  case 4: return at == 0 || at == 1 || at == 3;
  default: return false;
  }
}

// The left strikes index 0 and the right index 1, but with one or four places everybody strikes
// index 0. If that place is empty, the first card in order of places is taken, and null is
// returned only when the side has none.
YCardSystem* YArraySystem::getShortAttackPosition(bool inLeft) const {
  const size_t count = places_.size(), near = inLeft || count == 1 || count == 4 ? 0 : 1;
  auto* found = near < count ? places_[near]->getCardSystem() : nullptr;
  const Targets others = found ? Targets() : cards();
  return others.empty() ? found : others.front(); // nobody is safe behind a gap
}

YCardSystem* YArraySystem::getShortAttackEnemy(const YCardSystem& attacker) const {
  return convergedCard ? convergedCard : getShortAttackPosition(attacker.side().getCardIsInLeft(attacker));
}

// Reads one number, then cuts the text after the next comma, or wholly when there is none: "2,4"
// becomes "4" and then ends. The first number out of range stops the search: with three places
// "1,4,2" finds only the first. Free places are passed over.
Targets YArraySystem::getLongAttackPosition(std::string_view places) const {
  Targets result;
  while (!places.empty()) {
    const int place = toInt(places);
    if (place < 1 || place > int(places_.size())) break;
    if (auto* card = places_[size_t(place - 1)]->getCardSystem()) result.push_back(card);
    places.remove_prefix(std::min(places.size(), std::min(places.find(','), places.size() - 1) + 1));
  }
  return result;
}

// Takes out one drawn card after another until count are left, so the rest stay in order of
// places. Two out of five cost three draws; when no more than count stand there, nothing is drawn.
Targets YArraySystem::getRandomAttackPosition(int count) const {
  Targets result = count > 0 ? cards() : Targets();
  while (int(result.size()) > count)
    result.erase(result.begin() +
                 battle_.getBattleReportManager().draw(int(result.size()), YBattleReportManager::Targets));
  return result;
}

// Free places come last, and may take the place of somebody in the count.
Targets YArraySystem::least(int count, float (YCardSystem::*share)() const) const {
  std::vector<std::pair<float, YCardSystem*>> all;
  for (auto& place : places_) {
    auto* card = place->getCardSystem();
    all.emplace_back(card ? (card->*share)() : 101, card);
  }
  // The order among equals depends on these swaps: shares of .5, .5 and .3 for a, b and c come out
  // as c, b, a. A stable sort would give c, a, b, and a skill for two would reach somebody else.
  for (size_t i = 0; i + 1 < all.size(); i++)
    for (size_t j = i + 1; j < all.size(); j++)
      if (all[i].first > all[j].first) std::swap(all[i], all[j]);
  Targets result;
  for (size_t i = 0; i < std::min(size_t(std::max(count, 0)), all.size()); i++)
    if (all[i].second) result.push_back(all[i].second);
  return result;
}

// Puts himself first and then up to count others. One more is asked for because he may be among
// the weakest: with count 2 three are fetched, and the size check drops the third if he was not.
Targets YArraySystem::getSmallBloodAndSelfPosition(YCardSystem& self, int count) const {
  Targets result{&self};
  if (count <= 0) return result;
  for (auto* card : getSmallBloodPosition(count + 1))
    if (card != &self && int(result.size()) <= count) result.push_back(card);
  return result;
}

Targets YArraySystem::getCardSystemByType(int pet) const {
  // The index is the kind of pet, the text the types of heroes it strengthens: 6 keeps heroes of
  // types 1 and 3.
  static constexpr const char* types[] = {"", "1", "2", "3", "123", "12", "13", "23"};
  Targets result = cards();
  const std::string_view wanted = pet > 0 && pet < int(std::size(types)) ? types[pet] : "";
  std::erase_if(result,
                [=](auto* card) { return wanted.find(char('0' + card->getCardNode().getCardType())) == wanted.npos; });
  return result;
}

// Who steps in for the fallen

void YArraySystem::setInBattle() {
  // Nothing is refreshed or recorded here; startAllCardPassiveEffect records the initial blood
  // once the effects of all have started.
  for (auto& place : places_) place->newCardSystemLogic(false);
}

// Whoever steps in takes the same index, so nobody else moves. When nobody does, up to three
// places keep a gap, but four shrink to three, and those behind the gap change their index and
// perhaps their row.
void YArraySystem::notifyCardPositionSystemDead(YCardPositionSystem& place) {
  const auto found = std::ranges::find(places_, &place, &Ref<YCardPositionSystem>::get);
  if (found == places_.end()) return;
  // This reference keeps the place alive while its slot is overwritten, as the call comes from one
  // of its own methods. It joins the relief before the search, which passes over it because it has
  // no cards left.
  const Ref<YCardPositionSystem> fallen = *found;
  const bool tower = battle_.isPushTower();
  (tower ? relief_ : gone_).push_back(fallen);

  const auto relief = std::ranges::find_if(
      relief_, [](auto& one) { return one->getCardSystem() && one->getCardSystem()->getCardCurrentBlood() > 0; });
  if (tower && relief != relief_.end()) {
    *found = *relief;
    relief_.erase(relief);
    return (*found)->newCardSystemLogic(true);
  }
  if (friend_) {
    *found = std::exchange(friend_, nullptr);
    return (*found)->newCardSystemLogic(true);
  }
  // Few keep their places, more close their ranks.
  if (places_.size() <= 3) *found = make<YCardPositionSystem>(*this, YArrayPositionNode(), 0);
  else places_.erase(found);
  if (!haveCardSystem()) battle_.law().notifyArraySystemTotalDead(*this);
}

void YArraySystem::leave() {
  for (auto* places : {&places_, &pets_, &relief_})
    for (auto& place : *places) place->leave();
  if (friend_) friend_->leave();
}

// Converge

int YArraySystem::getCardCountInConvergeArea() const {
  return int(std::ranges::count_if(cards(), &YCardSystem::canJoin));
}

// Goes from the last place to the first over a list made beforehand, since a strike can lead to
// deaths that change the places. For the same reason each is asked only at his turn whether he is
// dead.
void YArraySystem::convergeAttack(const YCardSystem& target) {
  const Targets all = cards();
  for (auto card = all.rbegin(); card != all.rend(); ++card)
    if (!(*card)->isDead() && (*card)->canJoin()) (*card)->convergeAction(target);
}

// What always works

void YArraySystem::startAllCardPassiveEffect() {
  // Cards start from the last place to the first, then the pets add theirs, and only then is the
  // initial blood recorded. The flag is cleared with that, so later starts leave the record alone.
  const Targets all = cards();
  for (auto card = all.rbegin(); card != all.rend(); ++card) (*card)->startPassiveEffect();
  for (auto pet = pets_.rbegin(); pet != pets_.rend(); ++pet)
    if (auto* card = (*pet)->getCardSystem()) card->startPetAdditionEffect();
  if (std::exchange(recordsInitialBlood, false))
    for (auto* card : all) card->recordInitialBlood();
}

// Two rounds, so that the passive effects of all cards are gone before the first addition of a pet
// is taken away.
void YArraySystem::removeAllCardPassiveEffect() {
  const Targets all = cards();
  for (auto card = all.rbegin(); card != all.rend(); ++card) (*card)->removeAllPassiveEffect();
  for (auto card = all.rbegin(); card != all.rend(); ++card) (*card)->removePetAdditionEffect();
}

void YArraySystem::removeBuff() {
  for (auto* card : cards()) card->removeBuff();
}
