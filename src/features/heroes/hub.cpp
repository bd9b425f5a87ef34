/*
 * Holds the player's cards in sorted lists, rearranges the teams and remembers what has been
 * chosen for raising, selling and the like. The lists are sorted when somebody asks for them:
 * notifications just clear `sorted_`, and the next call of getCardArray() does the work. Choices
 * are kept as card ids and looked up when they are read, so a card that has gone in the meantime
 * drops out by itself.
 */
#include "heroes/hub.h"

#include "support/systems.h"

#include <algorithm>

using Ids = std::vector<std::string>;

static const systems::Hook clean(systems::Clean::HeroHub, LHeroCardListController::cleanController);

bool LHeroCardListController::init() {
  KCardConnectionServer::shareKCardConnectionServer()->registerNotificationList(this);
  return true;
}

static Ids idsOf(const CardList& cards) {
  Ids ids;
  for (auto& card : cards) ids.push_back(card->getCardId());
  return ids;
}
static KCardInfoModel* cardOf(const std::string& id) {
  return KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(id);
}

// The reference leads to the member list, which the next sorting clears and fills again. A caller
// that goes on working across changes needs a copy.
const CardList& LHeroCardListController::getCardArray(tCardTypeTag type) {
  if (!sorted_) readDateCardList();
  return cards_[type];
}

void LHeroCardListController::readDateCardList() {
  sorted_ = true;
  struct Entry {
    // Compared from left to right, with values negated where the larger one goes first. Of two
    // cards of quality 4, ratings 900 and 700 give -900 and -700, so the stronger one leads
    // whatever their levels are.
    std::array<int, 5> key;
    eng::Ref<KCardInfoModel> card;
  };
  std::vector<Entry> entries;
  const auto* cards = KCardSystem::shareKCardSystem();
  for (auto& card : cards->getCardInfoModelList())
    if (auto& hero = card->getCardInfo(); hero && cards->getCardList()->find(hero->getCardSerialNum()))
      entries.push_back({{-hero->getCardQuality(), -int(card->getCardModelTotalIntegratedSub()), -card->getCardLevel(),
                          hero->getCardType(), -hero->getCardSerialNum()},
                         card});
  std::ranges::stable_sort(entries, {}, &Entry::key);
  for (auto& list : cards_) list.clear();
  for (auto& [key, card] : entries) {
    cards_[AllTypes].push_back(card);
    const int type = card->getCardInfo()->getCardType();
    // The type is used as an index, so one outside 1 to 3 is kept out of the lists by type. Such a
    // card is still found in the list of all.
    if (type >= StrengthType && type <= IntelligenceType) cards_[type].push_back(card);
  }
}

CardList LHeroCardListController::filterRanks(const CardList& cards, int last) const {
  auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  Ids first = teams->getTeam(StageMode).heroes;
  // Moves one member behind the others of his team: with a, b, c, d and `last` 1 the order becomes
  // a, c, d, b. A place outside the team, such as the default -1, changes nothing.
  if (last >= 0 && last < int(first.size())) std::rotate(first.begin() + last, first.begin() + last + 1, first.end());
  for (auto& id : teams->getAllTeamHeros())
    if (std::ranges::find(first, id) == first.end()) first.push_back(id);
  CardList result, rest = cards;
  // A card that is found moves from `rest` to the result, so it cannot appear twice. Members that
  // are not in the given list are passed over, and the remaining cards keep the order they came
  // in.
  for (auto& id : first) {
    auto found = std::ranges::find(rest, id, [](auto& card) { return card->getCardId(); });
    if (found == rest.end()) continue;
    result.push_back(*found);
    rest.erase(found);
  }
  result.insert(result.end(), rest.begin(), rest.end());
  return result;
}

KCardInfoModel* LHeroCardListController::getRanks(int place) const {
  auto& heroes = WHeroTeamManager::shareWHeroTeamManager()->getTeam(StageMode).heroes;
  return place >= 0 && place < int(heroes.size()) ? cardOf(heroes[place]) : nullptr;
}

void LHeroCardListController::sendRanks(const CardList& cards, bool captain) {
  constexpr size_t places = 5;
  auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  Ids now = teams->getTeamById(getTempTeamId()).heroes, chosen = idsOf(cards);
  // Five places make the gaps visible while the team is rearranged; members whose card is gone
  // leave their place free.
  now.resize(places);
  for (auto& id : now)
    if (!cardOf(id)) id.clear();
  // A new captain takes place 0 and the former one leaves the team. The other members then count
  // as the chosen ones. With a, b, c and c as captain, b stays, the old place of c falls free, and
  // c, b is sent.
  if (captain) {
    if (chosen.empty()) return;
    now[0] = chosen[0];
    chosen.assign(now.begin() + 1, now.end());
    std::erase(chosen, now[0]);
    std::erase(chosen, "");
  }
  // Members that are still chosen keep their place and are struck from `chosen`, the others make
  // room. With a, b, c, d and the choice b, d, e, c goes and e takes the third place: a, b, e, d.
  for (size_t place = 1; place < places; place++)
    if (std::erase(chosen, now[place]) == 0) now[place].clear();
  for (auto& id : chosen) {
    // The search starts behind the captain, who is not replaced here. Cards for which no place is
    // left are not sent.
    auto free = std::find(now.begin() + 1, now.end(), "");
    if (free != now.end()) *free = id;
  }
  std::erase(now, "");
  // The request starts with the team's id, followed by the members without gaps.
  now.insert(now.begin(), std::to_string(getTempTeamId()));
  teams->changeTeamHeros(Fields(now));
}

bool LHeroCardListController::goUpHeroCard(const CardList& cards) {
  if (cards.empty()) return false;
  setGoUpHero(cards[0].get());
  // A hero cannot devour himself, so he is taken from those chosen for it. An empty choice leaves
  // the former hero in place.
  std::erase(chosen_[Devour], goUpHero_);
  return true;
}
KCardInfoModel* LHeroCardListController::getGoUpHero() const { return cardOf(goUpHero_); }
void LHeroCardListController::setGoUpHero(const KCardInfoModel* card) { goUpHero_ = card ? card->getCardId() : ""; }
void LHeroCardListController::removeGoUpHero() {
  goUpHero_.clear();
  chosen_[Devour].clear();
}

void LHeroCardListController::goUpHeroReady(Answer<> told) {
  // The id is captured when the request goes out. The new experience changes what the sort goes
  // by, so the lists are marked for sorting. The caller is told the code in either case, even when
  // the hero is gone.
  const auto raised = [=, this, id = goUpHero_](const CardRaised& done) {
    if (auto* hero = cardOf(id); hero && done.code == 0) { // the player may have chosen another one by now
      hero->setCardTotalExp(done.totalExp);
      chosen_[Devour].clear();
      sorted_ = false;
    }
    told(done.code);
  };
  KCardConnectionServer::shareKCardConnectionServer()->protocol_33_cardStrengthen(goUpHero_, idsOf(getChosen(Devour)),
                                                                                  {this, raised});
}

CardList LHeroCardListController::getChosen(Choice choice) const {
  CardList cards;
  for (auto& id : chosen_[choice])
    if (auto* card = cardOf(id)) cards.push_back(card);
  return cards;
}
void LHeroCardListController::choose(Choice choice, const CardList& cards) { chosen_[choice] = idsOf(cards); }

void LHeroCardListController::sellHeroCard(const CardList& cards) {
  // Just asks; the lists are marked as unsorted by the notification of the sale.
  KCardConnectionServer::shareKCardConnectionServer()->protocol_31_cardSale(idsOf(cards));
}
