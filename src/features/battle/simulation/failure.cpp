// What a lost battle shows of the player's line-up, and which guide would help him.
#include "battle/simulation/settlement.h"
#include "data/config.h"
#include "navigation/guide.h"
#include "player/card_system.h"
#include "player/levels.h"
#include "player/user.h"

#include <algorithm>

using namespace eng;

// The player's own cards. Monsters and those of friends do not count.
static std::vector<KCardInfoModel*> ownCards(const YArraySystemNode& side) {
  std::vector<KCardInfoModel*> cards;
  for (auto* node : side.getTeamArr())
    if (auto* card = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(node->getCardId()))
      cards.push_back(card);
  return cards;
}

static bool isOpen(const char* feature) {
  // Without a limit_grade, the number stored for the feature itself is the level it needs.
  const int level = config::num(feature, "limit_grade", config::num(feature));
  return KExpLevelSystem::shareKExpLevelSystem()->getLevel() >= level;
}

// Heroes of strength bear the first blows best.
static bool hasOtherHeroAtFront(const YArraySystemNode& side) {
  // With 3 or 5 places the first two are the front, otherwise just the first. The first card found
  // there decides: if place 0 is empty and place 1 holds a card of type 1, the answer is false.
  const int places = side.getPosSysCount(), front = places == 3 || places == 5 ? 2 : 1;
  for (int i = 0; i < front; i++)
    if (auto* card = side.cardAt(i)) return card->getCardType() != 1;
  return true;
}

// Returns the first guide in the list that would help and that the player has not finished, or 0
// when there is none. The order of the list is therefore the order of preference.
int judgeFailGuideInsert(const YGameInitDataNode& setUp) {
  const auto& side = setUp.selfArrayNode;
  const auto cards = ownCards(side);
  // What remains of the player's leadership once the needs of his own cards are taken off.
  int leadership = KUserInformationModel::shareKUserInformationModel()->getImperium();
  int pieces = 0;
  for (auto* card : cards) {
    leadership -= card->getCardModelImperiumNeed();
    // A piece with the id "0" counts as an empty slot, like a missing one.
    pieces +=
        int(std::ranges::count_if(card->cardEquips, [](auto& piece) { return piece && piece->getEquipId() != "0"; }));
  }
  const auto some = [&](auto fits) { return std::ranges::any_of(cards, fits); };
  const auto lacksLevels = [](auto* card) { return !card->isGotLevelLimit(); };
  const auto lacksSkills = [](auto* card) {
    return card->getCardInfo()->getCardIngroup() <= 3 &&
           std::any_of(card->cardSkills.begin(), card->cardSkills.begin() + 3,
                       [](auto& skill) { return !skill || skill->getSkillSerialNum() == 0; });
  };
  // With 20 leadership left and 4 places guide 11 applies; with 5 places it does not, and 18 is
  // the one that can still point to the leadership left over.
  const std::pair<int, bool> guides[] = {
      {11, side.getPosSysCount() < 5 && leadership > 15},
      {12, isOpen("Config_of_HeroUpgrade") && some(lacksLevels)},
      {13, !side.positionNodes[YArraySystemNode::friendPlace]},
      {14, hasOtherHeroAtFront(side)},
      {15, isOpen("Config_of_HeroSkill") && some(lacksSkills)},
      {16, isOpen("Config_of_Item") && pieces <= 5},
      {18, leadership > 5},
  };
  for (auto [kind, helps] : guides)
    if (helps && KPlayerGuideSystem::shareKPlayerGuideSystem()->getGuideFinishState(kind) == 0) return kind;
  return 0;
}
