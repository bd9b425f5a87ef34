// What the player may choose beside those whom he has chosen, and what he is told and asked about them.
#include "data/texts.h"
#include "heroes/hero_choice.h"
#include "heroes/hub.h"
#include "player/coins.h"
#include "player/user.h"

#include <algorithm>
#include <array>

static int leadership() { return KUserInformationModel::shareKUserInformationModel()->getImperium(); }

bool contains(const CardList& cards, const KCardInfoModel& card) {
  // The id decides, because two model objects can stand for the same hero.
  return std::ranges::any_of(cards, [&](auto& one) { return one->getCardId() == card.getCardId(); });
}

// What the rest of a team takes: the captain beside his members, and they beside him.
static int leadershipOfOthers(const HeroChoice& about, const CardList& but) {
  const auto& heroes = WHeroTeamManager::shareWHeroTeamManager()->getTeamById(about.team).heroes;
  int used = 0;
  // Place 0 is the captain. For a Member choice the comparison lets just that place through, for a
  // Captain choice all the others. Places whose id finds no card add nothing.
  for (size_t i = 0; i < heroes.size(); i++)
    if (auto* card = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(heroes[i]);
        card && (i == 0) == (about.kind == HeroChoice::Member) && !contains(but, *card))
      used += card->getCardModelImperiumNeed();
  return used;
}
static int leadershipOf(const CardList& chosen) {
  int used = 0;
  for (auto& card : chosen) used += card->getCardModelImperiumNeed();
  return used;
}

static int devourCost(size_t count) {
  // Without a hero to be raised the cost is 0, so coins then close no row.
  const auto* hero = LHeroCardListController::shareHeroCardListController()->getGoUpHero();
  return hero ? hero->getCardEatCost(int(count)) : 0;
}

int HeroChoice::worth(const CardList& chosen) const {
  int worth = 0;
  for (auto& card : chosen) worth += card->getCardModelTotalPrice();
  // The rate is applied to the sum and the fraction dropped once, at the end.
  return kind == Contribute ? int(float(worth) * rate) : worth;
}

bool HeroChoice::isFull(const CardList& chosen) const {
  // A contribution is full as soon as its worth reaches the allowance, even if the limit on heroes
  // leaves room. An empty choice is never full by worth, not even with an allowance of 0.
  if (kind == Contribute && !chosen.empty() && worth(chosen) >= allowance()) return true;
  // A limit of 1 never counts as full, which keeps the other rows open for a replacement.
  return limit > 1 && int(chosen.size()) >= limit;
}

std::string_view HeroChoice::lackFor(const KCardInfoModel& card, const CardList& chosen) const {
  switch (kind) {
  case Captain:
  case Member: {
    const auto& heroes = WHeroTeamManager::shareWHeroTeamManager()->getTeamById(team).heroes;
    // A hero who is in the team already stays open as captain, whatever leadership is left.
    if (kind == Captain && std::ranges::count(heroes, card.getCardId())) return {};
    // The captain chosen so far is left out, since the next one would take his place, but chosen
    // members add up. With 50 leadership, a captain of 12 and chosen members of 20, 18 remain: a
    // hero who needs 18 is open, one who needs 19 is closed.
    const int used = leadershipOfOthers(*this, {}) + (kind == Captain ? 0 : leadershipOf(chosen));
    return card.getCardModelImperiumNeed() > leadership() - used ? "employ_lack_leadership.png" : "";
  }
  case Devour:
    // Asks for the price of one hero more than are chosen: with three chosen, the cost of four.
    // With none chosen all rows stay open.
    return !chosen.empty() && KCoinSystem::shareKCoinSystem()->getCoin() < devourCost(chosen.size() + 1)
               ? "cardUpgrade_lack_coin.png"
               : "";
  default: return {};
  }
}

HeroChoice::Counts HeroChoice::counts(const CardList& chosen, int shown) const {
  const int count = int(chosen.size()), left = limit - count;
  switch (kind) {
  case Browse: return {words("B-099", shown), words("B-162", KCardSystem::shareKCardSystem()->getCardPackLimit())};
  case Sell: return {words("B-100", worth(chosen)), words("B-163", left)};
  case Contribute: {
    const int most = allowance();
    // The worth shown is capped at the allowance, as no more than that is credited.
    return {words("Z-843", std::min(worth(chosen), most), most), words("B-163", left)};
  }
  case Captain:
  case Member: {
    // The chosen are excluded from the first sum and added by the second, so a member who is
    // picked as captain counts once.
    const int used = leadershipOfOthers(*this, chosen) + leadershipOf(chosen);
    return {words("B-101", used, leadership()), words("B-164", leadership() - used)};
  }
  case Devour: return {words("B-103", left), words("B-165", devourCost(chosen.size()))};
  case Immolation:
  case PushTower:
  case MultiSwar:
  case LinkSub: return {words("B-103", left), {}};
  case LinkMaster: return {};
  default: return {words("B-102", count), {}};
  }
}

// Gives the text that explains why the choice cannot go on, or null if it can. An empty choice is
// valid for Member and LinkSub. The other checks look at the first card alone.
const char* HeroChoice::refusal(const CardList& chosen) const {
  if (chosen.empty()) return kind == Member || kind == LinkSub ? nullptr : "B-104";
  const auto& card = *chosen[0];
  const auto& hero = *card.getCardInfo();
  switch (kind) {
  case Evolve:
    // The evolved form is looked up under the next serial number, and without an entry there the
    // hero cannot evolve.
    return KCardSystem::shareKCardSystem()->getEvolutionInfoByCardSerialNum(hero.getCardSerialNum() + 1) ? nullptr
                                                                                                         : "B-014";
  case Breakthrough: return card.getCardStrengthLev() < 9 ? nullptr : "B-340";
  case Equip: {
    const auto& piece = *equip->getEquipInfo();
    // The first failed check decides the message: six pieces worn, then quality, then level.
    if (card.getEquipNumFromCardModel() > 5) return "B-023";
    if (hero.getCardQuality() < piece.getEquipQualityNeed()) return "B-055";
    return card.getCardLevel() < piece.getEquipLevNeed() ? "B-441" : nullptr;
  }
  default: return nullptr;
  }
}

// About good ones, those with equipment, both, those who lend skills, and those who are lent some.
static std::array<const char*, 5> warnings(HeroChoice::Kind kind) {
  switch (kind) {
  case HeroChoice::Sell: return {"B-093", "B-094", "B-095", "B-435", "B-436"};
  case HeroChoice::Devour: return {"B-096", "B-097", "B-098", "B-437", "B-438"};
  case HeroChoice::Immolation: return {"B-166", "B-167", "B-168", "B-439", "B-440"};
  case HeroChoice::BreakthroughMaterial: return {nullptr, "B-443", "B-443", "B-437", "B-438"};
  case HeroChoice::Contribute: return {"A-400", "A-401", "A-402", "B-435", "B-436"};
  // Gives five null entries, so these kinds ask nothing.
  default: return {};
  }
}

std::vector<const char*> HeroChoice::questions(const CardList& chosen) const {
  const auto any = [&](auto is) { return std::ranges::any_of(chosen, is); };
  constexpr int teachers = 5; // a group that is there to be devoured
  // More than three stars make a hero good, except that devouring one of the group of teachers
  // needs no warning for it.
  const bool good = any([&](auto& card) {
    const auto& hero = *card->getCardInfo();
    return hero.getCardStarLevel() > 3 && !(kind == Devour && hero.getCardIngroup() == teachers);
  });
  const bool dressed = any([](auto& card) { return card->getEquipNumFromCardModel() > 0; });
  const auto about = warnings(kind);
  std::vector<const char*> questions;
  // The index is 0 for good alone, 1 for dressed alone and 2 for both. A sale of a good hero and
  // another with equipment thus asks "B-095" once, not two questions.
  if (good || dressed) questions.push_back(about[good && dressed ? 2 : dressed]);
  if (any([](auto& card) { return card->getLinkedState() == KCardInfoModel::LinkedToOther; }))
    questions.push_back(about[3]);
  if (any([](auto& card) { return card->getLinkedState() == KCardInfoModel::OwnLink; })) questions.push_back(about[4]);
  // Entries without a text are dropped, so askAll() gets no null and goes straight to finish()
  // when nothing is left.
  std::erase(questions, nullptr);
  return questions;
}
