#pragma once
// One thing that was won, wherever it was won:
//
//   for (auto& reward : YDropNode::read(answer, 2)) reward->getAwardLogic();
#include "engine/core/object.h"
#include "network/fields.h"
#include "support/property.h"

// clang-format off
enum tDropType : int {
  DropCoin = 1, DropPrepaid, DropVigor, DropCard, DropEquip, DropFragment, DropEquipToo, DropCardCore,
  DropActiveDegree, DropProp, DropSmelt, DropRareSmelt, DropSingularity, DropEnergy, DropSmeltHeap, DropPet, DropMarking = 18,
  DropGoddessTear, DropBurningFruit, DropBurningVolume, DropGuildContribution,
  // Prizes that are only shown.
  DropBossRank = 99, DropGoldChest, DropSilverChest, DropCopperChest,
};
// clang-format on

class YDropNode : public eng::Object {
public:
  YDropNode(int type, int thingNumber, int thingLevel, int thingCount, int luckyFlag = 0)
      : DropType_(tDropType(type)), DropThingNumber_(thingNumber), DropThingLevel_(thingLevel),
        DropThingCount_(thingCount), LuckyObject_(luckyFlag == 1) {}

  // The rewards of an answer from one field on: type, thing, level and count, and after battles whether it was luck.
  enum Width { Plain = 4, WithLuck = 5 };
  static std::vector<eng::Ref<YDropNode>> read(const Fields& answer, int from, Width width = Plain);

  void getAwardLogic() const;  // adds it to the player's balances; things come with pushes of their own
  void addAwardDetail() const; // describes it in a pop-up

  PROP(tDropType, DropType)
  PROP(int, DropThingNumber) // the serial of a card, a piece of equipment, a prop …
  PROP(int, DropThingLevel)
  PROP(int, DropThingCount)
  PROP(bool, LuckyObject)
};
