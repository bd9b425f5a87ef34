#include "ui/reward_icon.h"

#include "data/texts.h"
#include "player/card_system.h"
#include "player/equipment_system.h"
#include "ui/equipment_icon.h"
#include "ui/hero_card.h"
#include "ui/pictures.h"

#include <algorithm>

using namespace eng;

namespace {

struct Shown {
  Ref<Sprite> picture;
  std::string name;
  int rim = 1; // 0: brings its own
};

// Balances, and the prizes of single events.
Shown plain(int type) {
  static constexpr struct {
    int type;
    const char *picture, *name;
    int rim = 1;
  } kinds[] = {
      {DropCoin, "reward_jin4.jpg", "T-004"},
      {DropPrepaid, "reward_zuan4.jpg", "T-005"},
      {DropVigor, "reward_huoli1.jpg", "B-553"},
      {DropCardCore, "normal_ghost_icon.png", "B-674"},
      {DropActiveDegree, "speccial_liveDegree_icon.png", "B-675"},
      {DropSmelt, "icon_item/reward_item_26.jpg", "Z-210"},
      {DropRareSmelt, "icon_item/reward_item_25.jpg", "Z-211"},
      {DropSingularity, "special_ghost_icon.png", "B-678"},
      {DropEnergy, "reward_tili1.jpg", "B-554"},
      {15, "icon_item/reward_item_27.jpg", "Z-210"},
      {DropMarking, "normal_marking_icon.jpg", "B-421"},
      {DropGoddessTear, "icon_item/reward_item_59.jpg", "Z-840"},
      {DropBurningFruit, "icon_item/reward_item_58.jpg", "Z-841"},
      {DropBurningVolume, "icon_item/reward_item_60.jpg", "Z-842"},
      {99, "worldboss_rank_reward.png", "Z-620", 0},
  };
  for (auto& kind : kinds)
    if (kind.type == type) return {picture(kind.picture), words(kind.name), kind.rim};
  return {};
}

Shown chest(const char* picture, const char* name) { return {eng::picture(picture), name}; }

Shown hero(const YDropNode& reward) {
  const int serial = reward.getDropThingNumber();
  auto head = LHearCard::createHead(serial);
  if (head) {
    head->setLevel(reward.getDropThingLevel(), true);
    head->setScale(.9f);
  }
  return {head, KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(serial)->getCardName(), 0};
}

Shown pet(int serial) {
  auto& row = *KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(serial);
  auto animal = pictureOr(fmt("image_pet_card/pet_%d.png", serial), "image_pet_card/pet_000000.png");
  animal->setScale(.45f);
  return {animal, row.getCardName(), std::max(row.getCardQuality(), 1)};
}

Shown prop(int serial) {
  auto* row = KEquipSystem::shareKEquipSystem()->getRewardItemList()->getRewardItemInfoBySerialNum(serial);
  if (!row) return {};
  return {tryPicture("icon_item/" + row->getIconFileName()), row->getRewardItemName(), row->getQuality()};
}

Shown shown(const YDropNode& reward) {
  const int serial = reward.getDropThingNumber();
  switch (int(reward.getDropType())) {
  case DropCard: return hero(reward);
  case DropEquip:
  case DropEquipToo:
    return {LEquipShow::create(serial),
            KEquipSystem::shareKEquipSystem()->getEquipInfoFromListByEquipSerialNum(serial)->getEquipName(), 0};
  case DropProp: return prop(serial);
  case DropPet: return pet(serial);
  case 100: return chest("icon_item/reward_item_7.jpg", "金宝箱");
  case 101: return chest("icon_item/reward_item_8.jpg", "银宝箱");
  case 102: return chest("icon_item/reward_item_9.jpg", "铜宝箱");
  default: return plain(reward.getDropType());
  }
}

} // namespace

Ref<TDropIcon> TDropIcon::createWithInfo(Ref<YDropNode> reward) {
  const auto [picture, name, rim] = shown(*reward);
  if (!picture) return nullptr;
  auto icon = make<TDropIcon>();
  icon->cascade(true, true);
  icon->setIconName(name);
  icon->setDropNode(reward);
  auto border = rim ? eng::picture(fmt("card_hero/smallRim%d.png", rim)) : nullptr;
  const bool square = int(reward->getDropType()) != 99;
  icon->setSize(square ? eng::picture("card_hero/smallRim1.png")->size() : picture->size());
  const Vec middle{icon->size().w / 2, icon->size().h / 2};
  put(icon.get(), picture, {.at = middle, .scale = picture->scale()});
  put(icon.get(), border, {.at = middle});
  return icon;
}
