/*
 * Draws a hero's numbers in three forms: a block for his card, one line for a running event, and a
 * full page in a box of its own. The block sets the values of one card model beside what a second
 * one adds to them, so its result hangs on which model is taken for comparison. All three turn
 * numbers into text while they build their nodes, so a node does not follow later changes of the
 * hero and has to be built again.
 */
#include "heroes/hero_values.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "player/card_system.h"
#include "support/layout.h"
#include "ui/dialog.h"
#include "ui/labels.h"

using namespace eng;

static const Style bold{.font = "Helvetica-Bold"};

Ref<Node> heroValues(const KCardInfoModel& hero, ShownValues how) {
  auto block = make<Node>();
  // Centres a text between `from` and a margin of 4 at the right end of the box. In a box 84 wide
  // with `from` at 26, the room is 54 wide and its middle lies at 53, clear of the icon on the
  // left.
  const auto number = [&](Node* box, const std::string& text, float from) {
    const float room = box->size().w - D(from + 4);
    return put(box, fitted(text, D(13), {room, box->size().h}, bold), {.at = {D(from) + room / 2, box->size().h / 2}});
  };
  auto* level =
      put(block.get(), slice("card_detail_lv.png", DS(84, 26), {D(52), D(10), D(2), D(5)}), {.at = DP(178, 373)});
  number(level, fmt("%d/%d", hero.getCardLevel(), hero.getCardInfo()->getCardLevelLimit()), 26);
  put(block.get(), picture("box_title_leadership_red.png"), {.at = DP(243, 373)});
  number(put(block.get(), slice("parameter_red_min.png", DS(38, 15)), {.at = DP(284, 373)}),
         fmt("%d", hero.getCardModelImperiumNeed()), 3);

  // The model whose values are printed as the main numbers: the hero himself when equipment is to
  // be counted in, else a model of him without it. The cast is there because Ref takes a pointer
  // that is not const; the card is just read through it.
  const auto compared = how.whole ? Ref(const_cast<KCardInfoModel*>(&hero)) : hero.getCardInfoModelWithoutEquip();
  const struct {
    const char* picture;
    tCardAttributeType attribute;
    int value;
    Vec at;
  } values[] = {{"box_hp.png", CardBlood, compared->getCardModelBlood(), {178, 342}},
                {"box_mp.png", CardMana, compared->getCardModelMana(), {266, 342}},
                {"box_ap.png", CardDamage, compared->getCardModelDamage(), {178, 313}},
                {"box_sp.png", CardSpeed, compared->getCardModelSpeed(), {266, 313}}};
  for (auto& [icon, attribute, value, at] : values) {
    auto* box = put(block.get(), picture(icon), {.at = DP(at.x, at.y)});
    auto* shown = number(box, fmt("%d", value), 26);
    // What the hero has above the compared model. With `bare` it is taken as 0, so the main number
    // stands alone; a sum of 0 or less is not printed either.
    const int more = how.bare ? 0 : int(KCardSystem::getAddValueByAttributeType(hero, *compared, attribute));
    if (more > 0)
      put(box, fitted(fmt("+%d", more), D(11), DS(54, 14), bold),
          {.at = shown->at() + DP(0, 15), .color = Color{85, 250, 25}});
  }
  return block;
}

// "*1.5" stands for half as much again.
static std::string bonus(const std::string& text) {
  // A factor becomes the percentage above one: "*1.25" gives 0.25 and then "25%". The cast cuts
  // off fractions. A text without the star passes through as it is.
  return text.starts_with('*') ? fmt("%d%%", int((toReal(std::string_view(text).substr(1)) - 1) * 100)) : text;
}

Ref<Node> eventBonus(int hero, Size room) {
  // No entry for this hero means that no event concerns him, and the caller gets null instead of
  // an empty node. The four values fill the text in the order health, mana, damage, speed.
  const auto* event = KCardSystem::shareKCardSystem()->getCardActivityInfoFromArr(hero);
  if (!event) return nullptr;
  return fitted(words("A-097", bonus(event->getAddBlood()), bonus(event->getAddMana()), bonus(event->getAddDamage()),
                      bonus(event->getAddSpeed())),
                D(10), room);
}

// The boxes are laid out from a table, so a new line needs an entry there and no code, as long as
// a box keeps to four lines at most.
Ref<Node> attributePage(const KCardInfoModel& hero) {
  auto page = KBanlanceAlert::create(DS(267, 400));
  put(page.get(), picture("title_card_data_words.png"), {.at = {page->size().w / 2, D(356)}});
  struct Line {
    const char* caption;
    int value;
  };
  static constexpr Color green{176, 220, 59}, red{228, 59, 41}, gold{205, 182, 103}, blue{62, 148, 228};
  const struct {
    float at;
    Color color;
    std::vector<Line> lines; // from left to right, two in a row
  } boxes[] = {
      {310,
       green,
       {{"Z-530", hero.getCardModelBlood()},
        {"B-527", hero.getCardModelMana()},
        {"B-525", hero.getCardModelDamage()},
        {"A-098", hero.getCardModelSpeed()}}},
      {247,
       red,
       {{"T-001", hero.getCardModelStrength()},
        {"T-002", hero.getCardModelAgility()},
        {"T-003", hero.getCardModelIntelligence()}}},
      {193, gold, {{"B-654", hero.getCardModelHit()}, {"B-655", hero.getCardModelDodge()}}},
      {153, gold, {{"B-658", hero.getCardModelArmor()}, {"B-659", hero.getCardModelDamageArmor()}}},
      {113, gold, {{"B-656", hero.getCardModelResis()}, {"B-657", hero.getCardModelPierce()}}},
      {59,
       blue,
       {{"B-651", hero.getCardModelCri()},
        {"B-653", hero.getCardModelTenacity()},
        {"B-652", hero.getCardModelCriHurt()}}},
  };
  for (auto& [at, color, lines] : boxes) {
    const bool two = lines.size() > 2;
    auto* box = put(page.get(), slice("alert_txt_bg.png", DS(220, two ? 53 : 35)), {.at = {page->size().w / 2, D(at)}});
    for (size_t i = 0; i < lines.size(); i++) {
      const float y = box->size().h * (!two ? .5f : i < 2 ? .75f : .25f);
      const auto* caption = put(box, fitted(words(lines[i].caption), D(11), DS(62, 16)),
                                {.at = {D(i % 2 ? 115 : 5), y}, .anchor = {0, .5f}, .color = color});
      // The number takes what its caption leaves of the column. A caption 62 wide in the left
      // column starts at 5, so the number begins at 72 and has 40 up to the limit of 112.
      const float left = caption->at().x + caption->size().w + D(5), right = D(i % 2 ? 216 : 112);
      put(box, fitted(fmt("%d", lines[i].value), D(11), {right - left, D(16)}), {.at = {left, y}, .anchor = {0, .5f}});
    }
  }
  // The cross belongs to the page, so its action holds a plain pointer; a Ref there would let the
  // page keep itself alive.
  addCross(page.get(), {page.get(), [page = page.get()] { page->remove(); }}, Cross::Box);
  return page;
}
