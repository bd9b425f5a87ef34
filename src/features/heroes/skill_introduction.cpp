/*
 * Builds two boxes of skill text, one for a given level and one for the level after it. The
 * constructor places headings and empty boxes once, while show clears and refills a single box, so
 * both must be filled by separate calls. With a hero given, a line of damage and mana figures goes
 * in first and the description takes the height that is left. The static view about forgetting is
 * built apart and shares only the paragraph helper.
 */
#include "heroes/skill_introduction.h"

#include "data/config.h"
#include "data/texts.h"
#include "heroes/hero_skills.h"
#include "support/layout.h"
#include "ui/labels.h"

using namespace eng;

static constexpr Color dim{124, 127, 125};

static Ref<Label> paragraph(std::string_view words, float fontSize, Size room) {
  return fitted(words, fontSize, room, {.box = {room.w, 0}, .align = Align::Left});
}

PSkillIntroduceNode::PSkillIntroduceNode() {
  const struct {
    const char* heading;
    float headingAt, at;
  } parts[] = {{"other_current_level_skill_descrip.png", 312, 261}, {"other_higher_level_skill_descrip.png", 205, 155}};
  for (int i = 0; i < 2; i++) {
    put(this, picture(parts[i].heading), {.at = DP(160, parts[i].headingAt)});
    boxes_[i] = put(this, slice("bg_words.png", DS(249, 81)), {.at = DP(160, parts[i].at)});
  }
}

void PSkillIntroduceNode::show(bool next, int serial, const KCardInfoModel* card, int place) {
  // At the highest level serial + 1 is not looked up. The null skill then leads to the words
  // G-001, and to A-139 in place of both figures.
  const bool ends = next && isHighestSkill(serial, place);
  // The flag counts as a number here: serial 1203 is looked up as 1204 for the second box.
  const auto* skill = ends ? nullptr : KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(serial + next);
  Node* box = boxes_[next];
  box->clear();
  const float left = D(9), top = box->size().h - D(4);
  float room = box->size().h - D(8);
  if (card) {
    // Other skills than attacks have no such figures.
    const bool strikes = skill && skill->getSkillTypeOfTouchOff() == 0 && skill->getIsOpen();
    const bool costs = strikes && skill->getSkillType() != 2;
    const struct {
      std::string caption, value;
      Color color;
    } figures[] = {{words("Z-800"), strikes ? fmt("%d", skillDamage(*card, *skill)) : words("A-139"), {241, 188, 45}},
                   {words("A-140"), costs ? fmt("%d", skillManaCost(*card, *skill)) : words("A-139"), {86, 181, 215}}};
    for (float x = left; auto& [caption, value, color] : figures) {
      auto* label = put(box, fitted(caption, D(10), DS(70, 14)), {.at = {x, top}, .anchor = {0, 1}, .color = dim});
      put(box, fitted(value, D(10), DS(44, 14)),
          {.at = {x + label->size().w + D(4), top}, .anchor = {0, 1}, .color = color});
      x += D(125);
    }
    // Of a box 81 high, 73 is usable; the figures take 15, so the text gets 58 and starts at
    // height 62.
    room -= D(15);
  }
  put(box, paragraph(skill ? skill->getSkillDescription() : words("G-001"), D(10), {box->size().w - 2 * left, room}),
      {.at = {left, D(4) + room}, .anchor = {0, 1}});
}

Ref<Node> PSkillIntroduceNode::createSkillCleanView() {
  auto view = make<Node>();
  put(view.get(), picture("skill_clean_intro.png"), {.at = DP(160, 311.5f)});
  auto* box = put(view.get(), slice("bg_words.png", DS(250, 189)), {.at = DP(160, 205)});
  const Size room = DS(226, 177);
  put(box, paragraph(config::text("Skill_Clean_Explain_Txt"), D(11), room),
      {.at = {D(12), box->size().h - D(6)}, .anchor = {0, 1}});
  return view;
}
