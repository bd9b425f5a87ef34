/*
 * Turns a reward into an icon with its rim and name. shown() picks a helper by the kind of reward
 * and gets back a Shown with picture, name and rim; build() then assembles these in a sprite.
 * TDropIcon takes the result as it is and keeps the name and the reward, while RIconDropVisible
 * lets the shop's data replace the picture and the rim. A Shown without a picture means that there
 * is nothing to draw, and both check this before they call build().
 */
#include "ui/reward_icon.h"

#include "data/texts.h"
#include "player/card_system.h"
#include "player/equipment_system.h"
#include "player/fragments.h"
#include "ui/equipment_icon.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/pictures.h"

#include <algorithm>

using namespace eng;

namespace {

// Above 0, rim is the number in the rim's file name.
struct Shown {
  Ref<Sprite> picture;
  std::string name;
  int rim = 1; // 0: brings its own, -1: has none, and a size of its own
};

// Balances, and the prizes of single events.
Shown plain(int type) {
  static constexpr struct {
    int type;
    const char *picture, *name;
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
      {DropSmeltHeap, "icon_item/reward_item_27.jpg", "Z-210"},
      {DropMarking, "normal_marking_icon.jpg", "B-421"},
      {DropGoddessTear, "icon_item/reward_item_59.jpg", "Z-840"},
      {DropBurningFruit, "icon_item/reward_item_58.jpg", "Z-841"},
      {DropBurningVolume, "icon_item/reward_item_60.jpg", "Z-842"},
      {DropGoldChest, "icon_item/reward_item_7.jpg", "金宝箱"},
      {DropSilverChest, "icon_item/reward_item_8.jpg", "银宝箱"},
      {DropCopperChest, "icon_item/reward_item_9.jpg", "铜宝箱"},
  };
  for (auto& kind : kinds)
    if (kind.type == type) return {picture(kind.picture), told(kind.name)};
  // Kinds that aren't listed end up here without a picture; TDropIcon::createWithInfo then gives
  // null, and RewardBoard leaves the reward out.
  return {};
}

Shown bossRank() {
  const Sheet sheet("worldboss.plist"); // the sprite keeps its picture
  // With -1 build() takes the size of this picture instead of that of a rim.
  return {picture("worldboss_rank_reward.png"), words("Z-620"), -1};
}

Shown hero(int serial, int level) {
  auto head = LHearCard::createHead(serial);
  if (head) {
    head->setLevel(level, true);
    // This scale lasts, because build() hands it on when it places the picture.
    head->setScale(.9f);
  }
  return {head, KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(serial)->getCardName(), 0};
}

Shown fragment(int serial) {
  auto head = LHearCard::createHeadFragmentWithFragmentId(serial);
  if (head) head->setScale(.9f);
  const auto kind = KFragmentSystem::shareKFragmentSystem()->getFragmentInfoModelByFragmentSerialNum(serial);
  return {head, kind->getFragmentInfo()->getFragmentName(), 0};
}

Shown pet(int serial) {
  auto& row = *KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(serial);
  auto animal = pictureOr(fmt("image_pet_card/pet_%d.png", serial), "image_pet_card/pet_000000.png");
  animal->setScale(.45f);
  // At least 1, since 0 and -1 have meanings of their own for build().
  return {animal, row.getCardName(), std::max(row.getCardQuality(), 1)};
}

Shown prop(int serial) {
  auto* row = KEquipSystem::shareKEquipSystem()->getRewardItemList()->getRewardItemInfoBySerialNum(serial);
  // Without a row there is no picture either, which lets a shop fall back on its own iconPath.
  if (!row) return {};
  return {tryPicture("icon_item/" + row->getIconFileName()), row->getRewardItemName(), row->getQuality()};
}

Shown shown(const YDropNode& reward) {
  const int serial = reward.getDropThingNumber();
  // Kinds with a table of their own are looked up by serial number; the rest need only their type
  // and go to plain().
  switch (reward.getDropType()) {
  case DropCard: return hero(serial, reward.getDropThingLevel());
  case DropFragment: return fragment(serial);
  case DropEquip:
  case DropEquipToo:
    return {LEquipShow::create(serial),
            KEquipSystem::shareKEquipSystem()->getEquipInfoFromListByEquipSerialNum(serial)->getEquipName(), 0};
  case DropProp: return prop(serial);
  case DropPet: return pet(serial);
  case DropBossRank: return bossRank();
  default: return plain(reward.getDropType());
  }
}

void build(Sprite& icon, const Shown& shown) {
  // Loaded even if it won't be shown, because its size is that of the icon. For 0 and -1 this is
  // smallRim1.
  auto rim = picture(fmt("card_hero/smallRim%d.png", std::max(shown.rim, 1)));
  icon.cascade(true, true);
  icon.setSize(shown.rim < 0 ? shown.picture->size() : rim->size());
  // Passing on the picture's own scale keeps the .9 of heads and the .45 of pets.
  put(&icon, shown.picture, {.at = icon.middle(), .scale = shown.picture->scale()});
  // Added after the picture, so that it lies on top. Rim 4 shows smallRim4.png, while 0 and -1 add
  // none.
  if (shown.rim > 0) put(&icon, rim, {.at = icon.middle()});
}

} // namespace

Ref<TDropIcon> TDropIcon::createWithInfo(Ref<YDropNode> reward) {
  const auto face = shown(*reward);
  // The caller has to expect null here, unlike with RIconDropVisible, which gives an empty sprite.
  if (!face.picture) return nullptr;
  auto icon = make<TDropIcon>();
  icon->setIconName(face.name);
  icon->setDropNode(reward);
  build(*icon, face);
  return icon;
}

Ref<RIconDropVisible> RIconDropVisible::createWithInfo(const RIconInfor& info, bool greyed) {
  auto icon = make<RIconDropVisible>();
  // Depends on the order of tDropType: whatever comes after DropSingularity stays empty, even
  // where shown() knows a picture.
  if (info.type > DropSingularity) return icon;
  // The colour goes in as the level, which hero() writes on the card; the count of 1 isn't shown.
  auto face = shown(*make<YDropNode>(info.type, info.thing, info.color, 1));
  // A prop without a row gets the shop's picture and no name. Its rim starts as 1, so the colour
  // can still replace it below.
  if (!face.picture && info.type == DropProp) face = {tryPicture("icon_item/" + info.iconPath), ""};
  if (!face.picture) return icon;
  const bool turnsGrey = info.type == DropCard || info.type == DropEquip || info.type == DropProp;
  // Only the picture is tinted; the rim that build() adds keeps its colours.
  if (greyed && turnsGrey) face.picture->setColor({150, 150, 150});
  const bool soul = info.type == DropCardCore || info.type == DropSingularity;
  const bool known = (info.color >= 1 && info.color <= 6) || info.color == 8;
  // A rim of 0 stays, as heads and equipment bring their own. Otherwise colours 1 to 6 and 8
  // choose the rim, and others, such as 7, get rim 1.
  if (face.rim) face.rim = soul ? 0 : known ? info.color : 1;
  build(*icon, face);
  return icon;
}
