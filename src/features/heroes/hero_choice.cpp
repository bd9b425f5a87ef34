/*
 * Works out which heroes a list shows, in what order, and who is chosen already when it opens.
 * HeroChoice::rows() asks the hub for the cards of one type, takes out those that the purpose
 * forbids, and strings sorted groups together with joined(), so the order of its arguments is the
 * order on the screen. HeroChoice::preselected() gives the choice to start from, and for LinkSub
 * rows() puts it at the head. The helpers work on copies, so that the hub's own list stays as it
 * is; only drop() changes the list that it is given.
 */
#include "heroes/hero_choice.h"

#include "data/config.h"
#include "heroes/hub.h"
#include "ui/guide_hooks.h"

#include <algorithm>

static KCardSystem* system() { return KCardSystem::shareKCardSystem(); }
static LHeroCardListController* hub() { return LHeroCardListController::shareHeroCardListController(); }

// By the groups of the table of heroes. Those from 4 to 6 are no fighters, but are there to be used up or sold.
static CardList groups(const CardList& cards, std::initializer_list<int> wanted) {
  CardList result;
  // The outer loop runs over the wanted groups, so the result follows their order and keeps the
  // order of the cards within each. Cards of a group that is not named are left out.
  for (int group : wanted)
    std::ranges::copy_if(cards, std::back_inserter(result),
                         [=](auto& card) { return card->getCardInfo()->getCardIngroup() == group; });
  return result;
}
static CardList without(CardList cards, std::initializer_list<int> groups) {
  std::erase_if(cards, [&](auto& card) {
    return std::ranges::find(groups, card->getCardInfo()->getCardIngroup()) != groups.end();
  });
  return cards;
}
static void drop(CardList& cards, const std::string& id) {
  std::erase_if(cards, [&](auto& card) { return card->getCardId() == id; });
}
static CardList notLent(CardList cards) {
  // Only LinkedToOther is taken out here. LinkSub is stricter and keeps none but NotLinked.
  std::erase_if(cards, [](auto& card) { return card->getLinkedState() == KCardInfoModel::LinkedToOther; });
  return cards;
}
static CardList by(const CardList& cards, tCardAttributeType type, tSortOrder order = Ascending) {
  return KCardSystem::sortCardInfoModelList(cards, type, order);
}
static CardList of(const CardList& cards, tCardAttributeType type, int value) {
  return KCardSystem::getCardInfoModelListByStrainer(cards, type, std::to_string(value));
}
static CardList joined(std::initializer_list<CardList> lists) {
  CardList result;
  for (auto& list : lists) result.insert(result.end(), list.begin(), list.end());
  return result;
}

// Cards that may be used up: neither protected nor in a team.
static CardList spare(CardList cards) {
  std::erase_if(cards, [](auto& card) { return card->getCardIsProtect() == 1; });
  for (auto& id : WHeroTeamManager::shareWHeroTeamManager()->getAllTeamHeros()) drop(cards, id);
  return cards;
}
// The last sort is the main one: quality decides, and level orders those of equal quality. This
// needs a sort that leaves equals in their order; swapping the two calls would make level the main
// key.
static CardList weakestFirst(const CardList& cards) { return by(by(cards, CardLevel), CardQuality); }

static bool neverBreaksThrough(const eng::Ref<KCardInfoModel>& card) {
  const int serial = card->getCardInfo()->getCardSerialNum();
  return serial == 2022114 || serial == 2024114 || serial == 2026114;
}
static CardList breakable(const CardList& cards) {
  auto fourth = of(cards, CardQuality, 4);
  // The three serials are looked for among quality 4 alone; qualities 8 and 7 are not asked. Cards
  // of other qualities do not get into the list at all.
  std::erase_if(fourth, neverBreaksThrough);
  return joined({of(cards, CardQuality, 8), of(cards, CardQuality, 7), fourth});
}

// Heroes whose skills can be linked.
static CardList linkable(CardList cards) {
  std::erase_if(cards, [](auto& card) { return card->getCardInfo()->getCardQuality() < 4; });
  return without(cards, {4, 5, 6});
}
static CardList strongestFirst(const CardList& cards) {
  return by(by(cards, CardLevel, Descending), CardQuality, Descending);
}

// While the guide shows how to link skills, the hero that it speaks of.
static KCardInfoModel* guidedMaster() {
  if (guideHooks.getGuideSerialNum() <= 0) return nullptr;
  const int serial = config::num("Guide_of_Chain_Train_Main_Card_id");
  for (auto& link : KSkillSystem::shareKSkillSystem()->getSkillLinkArr()) {
    auto* card = system()->getCardInfoModelFromListByCardId(link->getCardId());
    if (!card) return nullptr;
    // The hero sought has his first link taken and his second still free; the id "0" marks a free
    // one.
    if (card->getCardInfo()->getCardSerialNum() == serial && link->links[0].cardId != "0" &&
        link->links[1].cardId == "0")
      return card;
  }
  return nullptr;
}

static CardList masters(const CardList& cards) {
  CardList first, rest = notLent(linkable(cards));
  // Heroes of the stage team come first, in the order of the team. The inner loop runs over a
  // copy, because drop() erases from rest while the loop is under way.
  for (auto& id : WHeroTeamManager::shareWHeroTeamManager()->getTeam(StageMode).heroes)
    for (auto& card : CardList(rest))
      if (card->getCardId() == id) {
        first.push_back(card);
        drop(rest, id);
      }
  rest = strongestFirst(rest);
  // The guided hero goes before all others, but only if he is still in rest: one from the stage
  // team has been moved to first already and keeps his place there.
  if (auto* guided = guidedMaster(); guided && std::ranges::count(rest, guided)) {
    first.insert(first.begin(), guided);
    drop(rest, guided->getCardId());
  }
  return joined({first, rest});
}

CardList HeroChoice::rows(int type) const {
  const CardList& all = hub()->getCardArray(tCardTypeTag(type));
  const auto ranked = [&] { return hub()->filterRanks(all, kind == Member ? place : -1); };
  switch (kind) {
  case Browse: return ranked();
  case Sell:
  case Contribute: {
    const auto cards = spare(all);
    // Group 5 can be sold but not contributed, so for Contribute an empty list stands in its
    // place.
    return joined({by(groups(cards, {6}), CardPrice, Descending), by(groups(cards, {4}), CardQuality),
                   weakestFirst(groups(cards, {1, 2, 3, 8, 7})),
                   kind == Sell ? by(groups(cards, {5}), CardQuality) : CardList()});
  }
  case Captain:
  case PushTower:
  case MultiSwar: return notLent(ranked());
  case Member: {
    auto cards = notLent(ranked());
    const auto& heroes = WHeroTeamManager::shareWHeroTeamManager()->getTeamById(team).heroes;
    // The first of the team is not offered as a member, and preselected() skips him likewise by
    // starting at 1. The other members stay in the rows, since they are the ones preselected.
    if (!heroes.empty()) drop(cards, heroes[0]);
    return cards;
  }
  case GoUp:
  case Equip: {
    auto cards = without(ranked(), {5, 6});
    // Whoever is chosen to be used up cannot also be raised or dressed. Devour keeps the other
    // half of this rule by dropping the hero who is to go up.
    for (auto& card : hub()->getChosen(LHeroCardListController::Devour)) drop(cards, card->getCardId());
    return cards;
  }
  case Devour: {
    auto cards = spare(all);
    if (auto* hero = hub()->getGoUpHero()) drop(cards, hero->getCardId());
    return joined({by(groups(cards, {5}), CardLickExp, Descending), by(groups(cards, {4}), CardLickExp, Descending),
                   weakestFirst(groups(cards, {1, 2, 3, 7, 8})), by(groups(cards, {6}), CardQuality)});
  }
  case Evolve: {
    const auto cards = without(ranked(), {4, 5, 6});
    // The same test is used twice, first for those who can evolve and then for the others, so the
    // second part only moves down and nobody is lost.
    return joined({KCardSystem::getCardInfoModelListByStrainer(cards, CardCanEvolve, "", KeepMatching),
                   KCardSystem::getCardInfoModelListByStrainer(cards, CardCanEvolve, "", KeepOthers)});
  }
  case Skill: return without(ranked(), {4, 5, 6});
  case Immolation: return by(spare(all), CardQuality);
  case Breakthrough: return breakable(ranked());
  case BreakthroughMaterial: {
    if (!hero) return {};
    const auto cards = of(spare(all), CardSerial, hero->getCardInfo()->getCardSerialNum());
    auto ordered = hub()->filterRanks(cards);
    // The hero has the serial that is asked for, so without this he could be offered as material
    // for himself.
    drop(ordered, hero->getCardId());
    return joined({of(ordered, CardQuality, 8), of(ordered, CardQuality, 7), of(ordered, CardQuality, 4)});
  }
  case LinkMaster: return masters(ranked());
  case LinkSub: {
    auto cards = linkable(ranked());
    drop(cards, master);
    // The present lender is dropped here because preselected() puts him back at the head below;
    // otherwise he could stand there twice. He comes back without passing the filters that follow,
    // which matters since he is linked.
    drop(cards, linked);
    if (serial) cards = of(cards, CardSerial, serial);
    std::erase_if(cards, [](auto& card) { return card->getLinkedState() != KCardInfoModel::NotLinked; });
    for (auto& id : WHeroTeamManager::shareWHeroTeamManager()->getAllTeamHeros()) drop(cards, id);
    return joined({preselected(), strongestFirst(cards)});
  }
  }
  return {};
}

CardList HeroChoice::preselected() const {
  CardList cards;
  switch (kind) {
  case Member: {
    const auto& heroes = WHeroTeamManager::shareWHeroTeamManager()->getTeamById(team).heroes;
    // The place that was tapped counts as free, so its hero is left out. With four in the team and
    // place 2, the heroes at 1 and 3 are returned. Ids for which no card is found are skipped.
    for (int i = 1; i < int(heroes.size()); i++)
      if (auto* card = system()->getCardInfoModelFromListByCardId(heroes[i]); card && i != place) cards.push_back(card);
    break;
  }
  case GoUp:
    if (auto* card = hub()->getGoUpHero()) cards.push_back(card);
    break;
  case Devour: return hub()->getChosen(LHeroCardListController::Devour);
  case Immolation: return hub()->getChosen(LHeroCardListController::Immolation);
  case PushTower: return hub()->getChosen(LHeroCardListController::PushTower);
  case MultiSwar: return hub()->getChosen(LHeroCardListController::MultiSwar);
  case LinkSub:
    if (auto* card = system()->getCardInfoModelFromListByCardId(linked)) cards.push_back(card);
    break;
  default:
    if (now) cards.push_back(now);
  }
  return cards;
}
