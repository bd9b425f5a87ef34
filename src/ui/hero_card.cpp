/*
 * Builds a hero's sprite in one of four kinds: the sprite itself is the rim, and figure, face,
 * flag and marks are its children. create() and build() pick the rim and then either call
 * buildCard() or lay a head together; a fragment starts from a finished head and swaps its rim.
 * Only buildCard() sets figure_ and icon_, on which the battle actions rest, so these need a full
 * card. The effects add children or run actions on a sprite already built.
 */
#include "ui/hero_card.h"

#include "data/hero_book.h"
#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "player/card_system.h"
#include "player/fragments.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/pictures.h"

#include <algorithm>
#include <cmath>

using namespace eng;

// The hero is entered in the book only after build() has succeeded, so one without a rim gives
// null and leaves no entry.
Ref<LHearCard> LHearCard::create(Kind kind, int hero, int breakthroughs) {
  auto card = make<LHearCard>();
  if (!card->build(kind, hero, breakthroughs)) return nullptr;
  YHeroillustrationSystem::shareYHeroillustrationSystem()->findHeroCard(hero);
  return card;
}
Ref<LHearCard> LHearCard::createCard(int hero, int breakthroughs) { return create(Card, hero, breakthroughs); }
Ref<LHearCard> LHearCard::createHead(int hero, int breakthroughs) { return create(Head, hero, breakthroughs); }
Ref<LHearCard> LHearCard::createHeadMem(int hero, int breakthroughs) { return create(MemberHead, hero, breakthroughs); }
Ref<LHearCard> LHearCard::createHeadCap(int hero, int breakthroughs) { return create(LeaderHead, hero, breakthroughs); }

static KCardInfo& rowOf(int hero) { return *KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero); }

bool LHearCard::build(Kind kind, int hero, int breakthroughs) {
  kind_ = kind;
  hero_ = hero;
  cascade(true, true);
  // A head of a hero whose quality is below 1 takes its rim from the last digit of his number:
  // hero 10253 with quality 0 gets bigRim3.png. A full card keeps the quality and can fall back on
  // 000.png.
  const int quality = rowOf(hero).getCardQuality(), rim = quality < 1 && kind != Card ? hero % 10 : quality;
  static constexpr const char* rims[] = {"box_out_", "bigRim", "bigRim", "leader_box_out_"};
  auto frame = findPicture(fmt("card_hero/%s%d.png", rims[kind], rim));
  if (!frame && kind == Card) frame = findPicture("card_hero/000.png");
  if (!frame) return false;
  setFrame(frame);

  const auto [w, h] = size();
  if (kind == Card) {
    buildCard(quality, breakthroughs);
  } else {
    const auto face = pictureOr(fmt("image_hero_head/head_%d.jpg", hero), "image_hero_head/head_000.jpg");
    const bool leader = kind == LeaderHead;
    put(this, face, {.at = {w / 2, h / 2 + (leader ? 0 : D(1))}, .z = -1, .scale = leader ? 1.15f : 1});
    if (kind == Head) addKindIcon({.at = {w, D(3)}, .anchor = {.8f, 0}, .z = 1, .scale = .7f});
  }

  if (breakthroughs < 1 || breakthroughs > 9) return true;
  const Place corner =
      kind == Card ? Place{.at = {D(12), h - D(5)}, .z = 11} : Place{.at = {D(7), h - D(7)}, .z = 11, .scale = .75f};
  // Three breakthroughs share a background: 1 to 3 give 1, 4 to 6 give 2, 7 to 9 give 3.
  auto* badge = put(this, picture(fmt("card_breaktrough_bg_%d.png", (breakthroughs + 2) / 3)), corner);
  badge->cascade(true, true);
  put(badge, picture(fmt("card_breaktrough_number_%d.png", breakthroughs)),
      {.at = {badge->size().w / 2, badge->size().h / 2 + D(2)}});
  return true;
}

// Folds the other camps into 4: 5 or -1 becomes 4, while 0 to 3, 7 and 8 stay.
static int campOf(const KCardInfo& row) {
  const int camp = row.getCardIngroup();
  return (camp >= 0 && camp <= 3) || camp == 7 || camp == 8 ? camp : 4;
}

void LHearCard::buildCard(int quality, int breakthroughs) {
  const auto [w, h] = size();
  put(this, picture("card_hero/card_box_in.png"), {.at = {w / 2 - D(.5f), h / 2}});

  // Unlike on the badge, the ninth breakthrough has a tier to itself: 4 to 6 give 1, 7 and 8 give
  // 2, 9 gives 3. Only qualities 4, 7 and 8 show it; others keep the plain flag of their quality,
  // where 0 uses flag 1.
  const int tier = breakthroughs < 4 ? 0 : breakthroughs < 7 ? 1 : breakthroughs < 9 ? 2 : 3;
  const bool richer = tier && (quality == 4 || quality == 7 || quality == 8);
  if (richer)
    put(this, picture(fmt("card_hero/flag_breakthroughtfly_%d.png", tier)),
        {.at = {w / 2 + D(.5f), D(10)}, .anchor = {.5f, 0}});
  put(this,
      picture(richer ? fmt("card_hero/flag_breakthrought_%d.png", tier)
                     : fmt("card_hero/flag%d.png", std::max(quality, 1))),
      {.at = {w / 2 + D(.5f), D(6)}, .anchor = {.5f, 0}});
  put(this, tryPicture(fmt("card_hero/camp_%d.png", campOf(rowOf(hero_)))), {.at = {w / 2, D(20)}, .z = 1});

  figure_ = put(this, pictureOr(fmt("image_hero_card/card_%d.png", hero_), "image_hero_card/card_000.png"),
                {.at = figurePlace(), .z = 5});
  // Added without a place at first, because iconPlace() reads the height of icon_, which must be
  // set by then.
  icon_ = addKindIcon({.anchor = {1, .3f}, .z = 10});
  icon_->setAt(iconPlace());
}

// Camps 4 and 8 show the camp itself on the shield, the others the card type, so camp 5 gets
// card_icon_4.png.
Node* LHearCard::addKindIcon(const Place& place) {
  auto& row = rowOf(hero_);
  const int camp = campOf(row);
  auto* shield = put(this, picture("card_hero/card_icon_box.png"), place);
  shield->cascade(true, true);
  put(shield, tryPicture(fmt("card_hero/card_icon_%d.png", camp == 8 || camp == 4 ? camp : row.getCardType())),
      {.at = {shield->size().w / 2 - D(1), shield->size().h / 2 + D(1)}});
  return shield;
}

Ref<LHearCard> LHearCard::createHeadFragmentWithFragmentId(int fragment) {
  const auto info =
      KFragmentSystem::shareKFragmentSystem()->getFragmentInfoModelByFragmentSerialNum(fragment)->getFragmentInfo();
  return createHeadFragmentWithHeroId(info->getCardSerialNum(), info->getPartId());
}

Ref<LHearCard> LHearCard::createHeadFragmentWithHeroId(int hero, int part) {
  auto card = createHead(hero);
  if (!card) return nullptr;
  const auto* recipe = KFragmentSystem::shareKFragmentSystem()->getCompoundFragmentInfoByCardSerialNum(hero);
  const int pieces = recipe ? int(recipe->getFragmentArr().size()) : 0;
  // Taken before the rim is swapped, so the parts below are placed by the size of the whole one.
  const auto [w, h] = card->size();
  if (auto cracked = findPicture(fmt("card_hero/fragment_frame_%d_%d.png", rowOf(hero).getCardQuality(), pieces)))
    card->setFrame(cracked);
  put(card.get(), tryPicture(fmt("card_hero/fragment_show_%d.png", pieces)), {.at = {w / 2 + D(1), h / 2 + D(1.5f)}});
  if (part < 1 || part > 8) return card;
  auto* corner = put(card.get(), picture("fragment_jiaobiao_di.png"), {.at = {w - D(15), h - D(15)}});
  corner->cascade(true, true);
  put(corner, picture(fmt("fragment_jiaobiao_%d.png", part)), {.at = corner->middle()});
  return card;
}

// A new level replaces the display of the last one. level_ is weak because clear() in setMakeUp()
// drops the children behind its back.
void LHearCard::setLevel(int level, bool showMax) {
  if (level < 1) return;
  if (level_) level_->remove();
  auto* shown = put(this, make<Node>(), {.at = {size().w / 2, D(kind_ == Card ? 15 : 13)}, .z = kind_ == Card ? 2 : 0});
  shown->cascade(true, true);
  level_ = shown;
  if (kind_ == Card) { // over the flag, whose colour may be that of the text
    return outline(put(shown, text(fmt("Lv.%d", level), D(12), {.font = "Helvetica-Bold"})), D(1));
  }
  const bool leader = kind_ == LeaderHead;
  put(shown, picture("bg_card_level.png"), {.scale = leader ? 1.3f : 1.13f});

  const bool beside = kind_ == Head; // the mark of his kind, in the right corner
  if (showMax && rowOf(hero_).getCardLevelLimit() <= level) {
    put(shown, picture("card_level_lvMax.png"), {.at = {beside ? -D(7) : 0, 0}, .scale = beside ? .9f : 1.1f});
    return;
  }
  const float middle = beside ? -D(5) : 0, scale = beside ? 1 : 1.1f;
  auto* sign = put(shown, picture("card_level_lv.png"), {.anchor = {0, .5f}, .scale = scale});
  const Size cell{std::floor(D(6)), std::floor(D(8.5f))};
  auto* number = put(shown, digits(std::to_string(level), "other/card_level_number.png", cell), {.anchor = {1, .5f}});
  // Centres sign and number as a pair: a sign 20 wide at scale 1.1 and a number 18 wide make half
  // 20, so the sign runs from -20 to 2 and the number from 2 to 20 around the middle.
  const float half = (sign->size().w * scale + number->size().w) / 2;
  sign->setAt({middle - half, 0});
  number->setAt({middle + half, 0});
}

// The plain pointers to the old children must be reset, since build() sets them anew for a full
// card only. Breakthroughs are passed as 0 and the level is not restored, so the badge is gone and
// the caller has to set the level again.
void LHearCard::setMakeUp() {
  clear();
  figure_ = icon_ = nullptr;
  build(kind_ == Card ? Head : Card, hero_, 0);
}

void LHearCard::addTurn() { run(turnIn()); }

Action LHearCard::flopAnimation(float seconds) {
  return turnOver(seconds,
                  {this, [this] {
                     for (int i = 0; i < count(); i++) childAt(i)->setVisible(false);
                     // The thousands digit of his number picks the back: for 23456, 3456 / 1000
                     // gives 3.
                     setPicture(fmt(kind_ == Card ? "xiongmao%d.png" : "headxiongmao%d.png", hero_ % 10000 / 1000));
                   }});
}

// The tag lets stopRepTurn() end the breathing alone. Growing by 1.04 and then by 1 / 1.04 comes
// back to the same scale, so the cycles do not drift.
static constexpr int breathing = 6001;
void LHearCard::addRepTurn() { run(forever(seq(scaleBy(.7f, 1.04f), scaleBy(.7f, 1 / 1.04f))).tag(breathing)); }
void LHearCard::stopRepTurn() { stopActions(breathing); }

void LHearCard::makeRay() {
  put(this, picture("card_hero/hero_ray.png"), {.at = middle(), .z = -10, .scale = .3f})
      ->run(seq(scaleTo(.8f, 1), fadeOut(.8f), removeSelf()));
}

static constexpr int cincture = 5003;
void LHearCard::makeCincture() {
  put(this, picture("card_hero/cardList_hero_kuang.png"),
      {.at = {size().w / 2 + D(1), size().h / 2 + D(1)}, .z = -10, .tag = cincture, .turn = 180});
}
void LHearCard::stopCincture() {
  if (Node* rim = child(cincture)) rim->remove();
}

// The node has to stand on one of the four corners; elsewhere it gets no action.
void LHearCard::makeCinctureAction(Node* node) {
  const float right = size().w - D(5), top = size().h - D(3);
  std::vector<Vec> corners{{4, 6}, {right, 6}, {right, top}, {4, top}};
  const auto start = std::ranges::find(corners, node->at());
  if (start == corners.end()) return;
  // Puts the next corner first and the node's own last, so the loop closes where it began: from
  // {right, 6} it goes to {right, top}, {4, top}, {4, 6} and back, one second for each side.
  std::rotate(corners.begin(), start + 1, corners.end());
  std::vector<Action> way;
  for (Vec corner : corners) way.push_back(moveTo(1, corner));
  node->run(forever(seq(way)));
}

void LHearCard::makeGetMeRay() {
  if (kind_ != Card) put(this, picture("card_hero/bigRim4_ray.png"), {.at = middle()})->run(pulse(.8f, .8f));
}

void LHearCard::decorate(std::string_view head, std::string_view leader, const Place& place) {
  if (kind_ != Card) put(this, picture(kind_ == LeaderHead ? leader : head), place);
}
void LHearCard::makeSnow() {
  decorate("card_hero/hero_snow.png", "card_hero/hero_cap_snow.png", {.at = middle(), .z = 10});
}
void LHearCard::makeBianPao() {
  decorate("card_hero/hero_yuandan.png", "card_hero/hero_cap_yuandan.png",
           {.at = {size().w - D(10), size().h - D(kind_ == LeaderHead ? 2 : 1)}, .anchor = {.5f, 1}, .z = 10});
}
void LHearCard::makeChunjieBianPao() {
  decorate("card_hero/hero_chunjie.png", "card_hero/hero_cap_chunjie.png",
           {.at = {size().w - D(10), size().h - D(kind_ == LeaderHead ? 2 : 1)}, .anchor = {.5f, 1}, .z = 10});
}
