/*
 * Shows one skill with its present and next level, and lets a hero learn the next level or forget
 * the skill. refresh() rebuilds the icon and the part with the price from the current state, and
 * it is what tabs, notices and answers call. While an effect runs, `playing_` holds refresh() back
 * so that the old texts stay until the effect replaces them. After learning, the order is flight,
 * glow around the next level, glow around the present one, then a full refresh.
 */
#include "heroes/skill_info.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "heroes/raising.h"
#include "heroes/skill_introduction.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/levels.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/equipment_icon.h"
#include "ui/guide_hooks.h"
#include "ui/labels.h"
#include "ui/no_click.h"
#include "ui/number_slot.h"
#include "ui/prompt.h"
#include "ui/skill_icon.h"
#include "ui/toggles.h"

using namespace eng;

// Opens in two ways: a number is the serial of a skill to be shown by itself, a list holds a card
// and the place of one of his four skills, which can then be learnt. A list without a card or with
// a place outside 0 to 3 opens nothing.
static Ref<Node> open(const Value& about) {
  const List* places = about.list();
  if (!places) return make<GTechInfor>(about.number());
  auto* card = places->at(0).as<KCardInfoModel>();
  const int place = places->number(1);
  if (!card || place < 0 || place > 3) return nullptr;
  return make<GTechInfor>(card, place, true);
}
static const screens::Row row("GTechInfor", open);

static constexpr int bookOfForgetting = 500008;
static constexpr char learning[] = "Config_of_HeroSkill", forgetting[] = "Config_of_Skill_Clean";
// The icon and the material are drawn at these points, and the flight runs between the same two,
// so moving one here keeps the effect in line.
static Vec iconAt() { return DP(73, 390); }
static Vec materialAt() { return DP(90, 65); }
static Vec buttonAt() { return DP(215, 80); }

// Each piece that the player owns is an entry of its own, so the length of the list is the amount.
static int ownedItems(int serial) {
  return int(KEquipSystem::shareKEquipSystem()->getArrOfEquipBySerialNum(serial).size());
}
static KSkillInfo* skillRow(int serial) {
  return KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(serial);
}
static const KSkillLevelUpInfo* lessonFor(int serial) {
  return KSkillSystem::shareKSkillSystem()->getSkillLevelUpInfoBySkillSerialNum(serial);
}

// The nodes come first, because refresh() clears and fills them. `skill_` and `purchase_` are
// empty holders that can be cleared without touching the rest of the page.
GTechInfor::GTechInfor(Ref<KCardInfoModel> card, int place, bool teaches, int serial)
    : DetailPage("title_skills_tooltip.png"), serial_(serial), place_(place), teaches_(teaches) {
  card_ = std::move(card);
  put(body, picture("skill_equipment_slot.png"), {.at = iconAt()});
  skill_ = put(body, make<Node>());
  purchase_ = put(body, make<Node>());
  levels_ = put(body, make<PSkillIntroduceNode>());
  forgetting_ = put(body, PSkillIntroduceNode::createSkillCleanView(), {.hidden = true});
  addTabs();
  refresh();
  tellHighest();

  notices::on(this, "updateLetheBook", &GTechInfor::refresh);
}

// Read from the card at each call, so it follows a level that was gained or lost. Without a card
// the given serial counts as learnt, which keeps the icon in full colour.
HeroSkill GTechInfor::skill() const { return card_ ? skillOf(*card_, place_) : HeroSkill{serial_, true}; }

void GTechInfor::addTabs() {
  auto* tabs =
      put(body, WMenuToggle::createWithBackground("bg_title_second.png", DS(280, 30), -128), {.at = DP(160, 339)});
  tabs->addMenuItem(DP(78, 14), "skill_update_btn_sel.png", "skill_update_btn_normal.png", Learn);
  tabs->addMenuItem(DP(202, 14), "skill_clean_btn_sel.png", "skill_clean_btn_normal.png", Forget);
  tabs->setSelectedMenuItem(Learn);
  // Forgetting has its own condition in the configuration, apart from that of learning.
  tabs->lock(Forget, forgetting);
  tabs->setTarget(this, [this](LButton* tab) { showPage(Page(tab->tag())); });
}

void GTechInfor::showPage(Page page) {
  page_ = page;
  levels_->setVisible(page == Learn);
  forgetting_->setVisible(page == Forget);
  // If an effect is still running, this call draws nothing; the refresh at the end of the effect
  // uses the page set here.
  refresh();
}

void GTechInfor::refresh() {
  // A notice can arrive in the middle of an effect. Drawing now would give away the new level
  // before the glow reaches it.
  if (playing_) return;
  for (bool next : {false, true}) levels_->show(next, skill().serial, card_.get(), place_);
  showIcon();
  // Cleared before the conditions, so a page that does not teach, or a change of tab, leaves no
  // old price behind.
  purchase_->clear();
  if (teaches_ && page_ == Learn) showLesson();
  if (teaches_ && page_ == Forget) showBooks();
}

void GTechInfor::showIcon() {
  const auto skill = this->skill();
  skill_->clear();
  auto* icon = put(skill_, LSkillShow::create(skill.serial, true), {.at = iconAt()});
  icon->setSkillLevel(skill.level());
  if (!skill.learnt) icon->setColor({128, 128, 128});
  auto* name = put(skill_, fitted(skillRow(skill.serial)->getSkillName(), D(15), DS(130, 22)),
                   {.at = DP(172, 390), .color = Color{254, 117, 51}});
  outline(name, D(1));
}

// The next level and its price.

void GTechInfor::showLesson() {
  const auto skill = this->skill();
  const bool highest = skill.learnt && isHighestSkill(skill.serial, place_);
  // Null both at the highest level and where the next level has no lesson. In that case the
  // material of the present level is shown in grey, the price is 0 and the button takes no
  // touches.
  const auto* lesson = highest ? nullptr : lessonFor(skill.next());
  const auto* shown = lesson ? lesson : lessonFor(skill.serial);
  if (shown) {
    auto* material = addMaterial(shown->getMaterialSerialNum());
    if (!lesson) material->setColor({128, 128, 128});
    else if (ownedItems(lesson->getMaterialSerialNum()) < lesson->getMaterialNum())
      put(material, picture("other_lack_material.png"),
          {.at = {material->size().w / 2, D(2)}, .anchor = {.5f, 0}, .z = 2, .scale = .85f});
  }
  put(purchase_, make<NumberSlot>("coin_bg.png"), {.at = DP(215, 48)})
      ->setText(fmt("%d", lesson ? lesson->getPay() : 0));

  auto* button = put(purchase_, captioned("btn_skills_upgrad_normal.png", DS(100, 39), {this, &GTechInfor::learn}),
                     {.at = buttonAt()});
  const bool open = skillRow(skill.serial + 1)->getIsOpen();
  if (lesson && !open) button->setTex("button_bg_disabled.png", "button_bg_disabled.png");
  // After a refusal by the server the button stays shut until a later success clears `refused_`.
  button->setTouchEnabled(lesson && !refused_);
  button->setTarget(
      [open] {
        if (!open) LPromptBox::shareLPromptBox(-1);
        else if (!isOpenForPlayer(learning)) LPromptBox::shareLPromptBox(levelOpenClass(learning));
      },
      TouchBegin);
}

// A level that nobody teaches yet looks as if it could be reached.
void GTechInfor::tellHighest() const {
  // The true highest level gets no alert, nor does a page that teaches nothing.
  const auto skill = this->skill();
  if (teaches_ && !lessonFor(skill.next()) && !(skill.learnt && isHighestSkill(skill.serial, place_))) alert("B-044");
}

// Returns the slot so that the caller can tint it or mark it. Tapping it opens the details of the
// item.
LMenu* GTechInfor::addMaterial(int item) {
  put(purchase_, picture("other_consume_materials.png"), {.at = DP(90, 100)});
  auto* slot = put(purchase_, LMenu::create(DS(46, 46)), {.at = materialAt()});
  slot->setTarget([item] { overlayScreen(screen("KEquipDetail", item)); });
  put(slot, LEquipShow::create(item), {.at = slot->middle(), .z = 1});
  return slot;
}

void GTechInfor::learn() {
  if (!isOpenForPlayer(learning) || !skillRow(skill().serial + 1)->getIsOpen()) return;
  guideDid({74});
  if (const auto reasons = refusal(); !reasons.empty()) return void(alert(reasons));
  // This request counts the skills from 1, so the first place is sent as 1, while the one for
  // forgetting takes the place from 0.
  KSkillConnectionServer::shareKSkillConnectionServer()->protocol_34_skillLevelUp(card_->getCardId(), place_ + 1,
                                                                                  {this, &GTechInfor::learnt});
}

// What the player lacks, a line for each.
std::string GTechInfor::refusal() const {
  // Needs a lesson for the next level. The button is shut without one, so learn() gets here with a
  // lesson at hand.
  const int next = skill().next();
  const auto* lesson = lessonFor(next);
  const int material = lesson->getMaterialSerialNum();
  std::vector<std::string> lines;
  if (card_->getCardInfo()->getCardQuality() < skillRow(next)->getSkillLearnRequire()) lines.push_back(words("B-121"));
  if (ownedItems(material) < lesson->getMaterialNum()) {
    static constexpr const char* books[] = {"G-020", "G-021", "G-022", "G-023", "G-024"};
    static constexpr int firstBook = 200002;
    // The five books follow one another from 200002 and have texts of their own: 200004 gives
    // index 2 and so "G-022". Other materials are called by the name in the equipment table.
    const bool book = material >= firstBook && material < firstBook + int(std::size(books));
    const auto* item = KEquipSystem::shareKEquipSystem()->getEquipInfoFromListByEquipSerialNum(material);
    lines.push_back((book ? words(books[material - firstBook]) : item->getEquipName()) + words("G-019"));
  }
  if (KCoinSystem::shareKCoinSystem()->getCoin() < lesson->getPay()) lines.push_back(words("B-015"));
  std::string all;
  for (auto& line : lines) all += (all.empty() ? "" : "\n") + line;
  return all;
}

void GTechInfor::learnt(const SkillTaught& taught) {
  const int result = taught.result;
  // With these two codes the player's cards and equipment are fetched again from the server once
  // the alert is answered. The list of texts below therefore has no text for 2 and 3, or they
  // would be told twice.
  if (result == 2 || result == 3)
    alert("B-116", [] { KUserInformationModel::shareKUserInformationModel()->accordCardAndEquipDataWithServer(); });
  // Set before the refresh on the next line, which decides by it whether the button can be
  // pressed.
  refused_ = result > 0;
  if (refused(result, {"B-015", nullptr, nullptr, "B-043", "B-044"})) return refresh();
  notices::post("zSkillUpdateChanged", taught.newSerial);
  // Touches are held off until this runs at the end of the chain. `playing_` has to be cleared
  // before refresh(), which would return at once otherwise.
  const auto done = untouched(this, {this, [this] {
                                       playing_ = false;
                                       refresh();
                                       tellHighest();
                                       guideDid({75});
                                     }});
  play("A0018_01.plist", "A0018_02.plist", {this, [=, this] { glow(true, {this, [=, this] { glow(false, done); }}); }});
}

// Lets the materials fly to the skill.
void GTechInfor::play(const char* burst, const char* flight, Call<void()> then) {
  // Set before the flight starts and cleared by the callers at the end of their own chains, since
  // learning goes on with the glow after the flight.
  playing_ = true;
  flyInto(body, burst, flight, materialAt(), iconAt(), then);
}

void GTechInfor::glow(bool next, Call<void()> then) {
  glowAround(levels_->getBox(next), {this, [this, next, then] {
                                       // The skill is read when the glow ends, so the box gets the
                                       // level that holds by then.
                                       levels_->show(next, skill().serial, card_.get(), place_);
                                       then();
                                     }});
}

// The book that makes a hero forget.

void GTechInfor::showBooks() {
  const int books = ownedItems(bookOfForgetting);
  addMaterial(bookOfForgetting);
  put(purchase_, fitted(words("Z-801", books), D(13), DS(110, 18)), {.at = DP(215, 48)});
  auto* button =
      put(purchase_, captioned("skill_clean_btn.png", DS(100, 39), {this, &GTechInfor::forget}), {.at = buttonAt()});
  // The amount of books plays no part here: with none the button still works, because forget()
  // then offers the way to get some.
  button->setTouchEnabled(canForget());
}

// His first skill stays, but goes back to its first level.
bool GTechInfor::canForget() const { return !playing_ && skill().level() >= (place_ == 0 ? 2 : 1); }

void GTechInfor::forget() {
  // Tested again although the button was set by it: during an effect the button is not redrawn and
  // may still take touches.
  if (!canForget()) return;
  if (ownedItems(bookOfForgetting) == 0) return void(ask("Z-803", [] { pushScreen(screen("LPeckGiftsLayer", 2)); }));
  ask(place_ == 0 ? "Z-805" : "Z-802",
      {this, [this] {
         // Sent after the player has agreed, with the serial that the skill has at that moment.
         KSkillConnectionServer::shareKSkillConnectionServer()->protocol_358_skillLevelDown(
             card_->getCardId(), place_, skill().serial, {this, &GTechInfor::forgotten});
       }});
}

void GTechInfor::forgotten(int result) {
  if (refused(result, {"B-062", "Z-804", "A-107"})) return refresh();
  // A level that was given up may be learnt again, so an earlier refusal no longer shuts the
  // button.
  refused_ = false;
  notices::post("zSkillUpdateChanged", skill().serial);
  // There is no glow here; the refresh after the flight changes both levels at once.
  play("A0099_01.plist", "A0099_02.plist", {this, [this] {
                                              playing_ = false;
                                              refresh();
                                            }});
}
