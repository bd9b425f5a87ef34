// What the type of a hero's attack and of his armour mean for the damage that he deals and takes.
#include "data/config.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/text/label.h"
#include "navigation/detail_page.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/cards.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/rich_text.h"

#include <array>
#include <cmath>

using namespace eng;

namespace {

// The values are also the first index into types, own_ and tabs_, so they have to stay 0 and 1.
enum Side { Attack, Armour };
struct Type {
  const char *icon, *name;
};
// The first index is the Side, the second the type from 0, in the same order as the rows and
// columns in damage. The strings are parts of picture names: "kanji" leads to
// atk_detail_kanji_icon.png.
constexpr Type types[2][3] = {
    {{"kanji", "kanji_words_l"}, {"chuanci", "chuanci_words_l"}, {"mofa", "mofa_words_l"}},
    {{"shield1", "qingjia_words"}, {"shield2", "zhong1jia_words"}, {"shield3", "zhong4jia_words"}}};

// Per cent of the usual damage, as battles count it.
int damage(int attack, int armour) {
  static constexpr int usual[3][3] = {{80, 120, 90}, {120, 90, 80}, {90, 80, 120}};
  // Handed to the configuration as the value to use where it has none. Its keys count from 1:
  // attack 0 against armour 1 looks up "1-2" and falls back on 1.2, shown as 120.
  const float known = float(usual[attack][armour]) / 100;
  // Rounded, because a float product such as 100 * 1.2 may end just below the whole number, and
  // cutting it off would show 119.
  return int(std::lround(100 * config::real("Config_of_Attack_Defense", fmt("%d-%d", attack + 1, armour + 1), known)));
}

Ref<Sprite> part(std::string_view name) { return picture(fmt("atk_detail_%s.png", name)); }

// Tabs and frame are built once, while show and showHelp each clear content_ and fill it anew.
// side_ remembers the tab last shown, so that the help can lead back to it.
class KAtkDetailLayer : public DetailPage {
public:
  explicit KAtkDetailLayer(const KCardInfo& hero);

private:
  void show(Side side);
  void showHelp();
  LMenu* addBubble(std::string_view caption);
  Node* addType(Side side, int type, Vec at);

  const std::array<int, 2> own_; // types of the hero, from 0
  Node* content_;
  std::array<LButton*, 2> tabs_;
  Side side_ = Attack;
};

// Turns the card's numbering from 1 into an index from 0: 2 gives 1 and 3 gives 2. Everything
// else, 1 included, gives 0, so the result fits the tables of three.
int typeOf(int told) { return told == 2 || told == 3 ? told - 1 : 0; }

KAtkDetailLayer::KAtkDetailLayer(const KCardInfo& hero)
    : own_{typeOf(hero.getCardTypeOfAttack()), typeOf(hero.getCardTypeOfArmor())} {
  const Vec centre = body->middle();
  put(ground, fitted(words("A-111"), D(16), DS(200, 24)), {.at = {centre.x - D(4), ground->size().h - D(32)}});
  for (Side side : {Attack, Armour}) {
    const float x = side == Attack ? -65 : 65;
    put(body, part(side == Attack ? "atk_type_words" : "armour_type_words"), {.at = centre + DP(x, 155)});
    tabs_[side] = put(body, LButton::create(DS(60, 60)), {.at = centre + DP(x, 105)});
    tabs_[side]->setTarget([this, side] { show(side); });
    put(body, part(types[side][own_[side]].name), {.at = centre + DP(x, 72)});
  }
  auto* frame = put(body, insetFrame(DS(270, 260)), {.at = centre - DP(0, 85)});
  // Sits at the middle of the frame, so positions inside it count from there: negative x lies to
  // the left, negative y below.
  content_ = put(frame, make<Node>(), {.at = frame->middle(), .z = 11});
  // Comes last, as it needs both tabs and content_.
  show(Attack);
}

// The bubble belongs to content_ and goes with the next clear, so each view adds its own and gives
// it a target.
LMenu* KAtkDetailLayer::addBubble(std::string_view caption) {
  auto* bubble = put(content_, LMenu::create("atk_detail_talking_box.png"), {.at = DP(102, 107)});
  bubble->setSprite(picture(caption), bubble->middle() + DP(0, 2));
  return bubble;
}

Node* KAtkDetailLayer::addType(Side side, int type, Vec at) {
  const auto& [icon, name] = types[side][type];
  put(content_, part(name), {.at = at - DP(0, 30)});
  return put(content_, part(fmt("%s_icon", icon)), {.at = at, .scale = .8f});
}

// The hero's own type in the middle, and the three that it meets around it. The arrows follow the blows.
void KAtkDetailLayer::show(Side side) {
  side_ = side;
  // Both tabs are set each time, so the one left behind loses its "_sel" picture.
  for (Side one : {Attack, Armour})
    tabs_[one]->setSprite(Normal, part(fmt(one == side ? "%s_sel_icon" : "%s_icon", types[one][own_[one]].icon)));
  content_->clear();
  put(content_, part("title_words"), {.at = DP(-10, 107)});
  addBubble("atk_detail_help_words.png")->setTarget(this, &KAtkDetailLayer::showHelp);
  addType(side, own_[side], DP(0, -28));
  // Both arrays are indexed by type: above, lower left, lower right. An arrow lies between the
  // middle and the icon of the same index.
  const Vec around[] = {DP(0, 76), DP(-95, -55), DP(95, -55)}, arrows[] = {DP(0, 10), DP(-48, -45), DP(48, -45)};
  for (int type = 0; type < 3; type++) {
    addType(side == Attack ? Armour : Attack, type, around[type]);
    // damage takes the attack first, so the hero's own type changes places with the side. By the
    // usual table, own armour 1 takes 120, 90 and 80 from attacks 0, 1 and 2.
    const auto share = words("A-208", side == Attack ? damage(own_[Attack], type) : damage(type, own_[Armour]));
    // The text is placed by its left end, so half of its measured width is taken off to centre it
    // under the icon.
    FuctionSet::show(share, around[type] - Vec{FuctionSet::getRetSize(share, 12).w / 2, D(46)}, content_, 12);
    // Each type turns the arrow by another -120 degrees: 0, -120 and -240 for attack. For armour
    // 180 is added, since the blows then come towards the hero.
    put(content_, part("yellow_arrow"), {.at = arrows[type], .turn = float(type * -120 + (side == Attack ? 0 : 180))});
  }
}

// Lists all nine pairs, whatever the hero's own types are.
void KAtkDetailLayer::showHelp() {
  content_->clear();
  addBubble("sub_equip_skill_detail_back.png")->setTarget([this] { show(side_); });
  static constexpr const char* armours[] = {"A-113", "A-114", "A-115"};
  for (int attack = 0; attack < 3; attack++) {
    // The blocks start at 85, 5 and -75. The armour lines hang below, 17 apart: at 79, 62 and 45
    // in the first block.
    const float y = 85 - 80 * float(attack);
    const auto* icon = types[Attack][attack].icon;
    put(content_, part(fmt("%s_img", icon)), {.at = DP(-90, y - 20)});
    put(content_, part(fmt("%s_words_s", icon)), {.at = DP(0, y + 12)});
    for (int armour = 0; armour < 3; armour++)
      put(content_, fitted(words("A-112", words(armours[armour]), damage(attack, armour)), D(13), DS(150, 16)),
          {.at = DP(0, y - 6 - 17 * float(armour))});
  }
}

// Without a card it gives no screen. The return type is written out because the two returns differ
// in type.
const screens::Row row("KAtkDetailLayer", [](const Value& about) -> Ref<Node> {
  const auto* card = about.as<KCardInfoModel>();
  if (!card) return nullptr;
  return make<KAtkDetailLayer>(*card->getCardInfo());
});

} // namespace
