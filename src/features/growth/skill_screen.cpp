// The skills of one hero, to be learnt better or forgotten. The player chooses him here, unless who opens it has.
#include "engine/text/label.h"
#include "heroes/card_list.h"
#include "heroes/skill_info.h"
#include "navigation/screens.h"
#include "player/follow.h"
#include "player/hooks.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/guide_hooks.h"
#include "ui/hero_card.h"
#include "ui/mark_row.h"
#include "ui/skill_icon.h"

using namespace eng;

// Everything about the hero is drawn by show(), whether he comes from the opener, from the list or
// from a change noticed by hero_. The constructor builds the fixed frame; show() then replaces the
// face, stars, numbers and skills within it.
class GTechUpgradeUI : public FramedScreen, public KSkillConnectionServerNotification {
public:
  explicit GTechUpgradeUI(Ref<KCardInfoModel> hero) : FramedScreen("title_skills_upgrade.png") {
    LHeroCardListController::shareHeroCardListController()->listPlaces.erase(HeroChoice::Skill);
    addHero();
    for (int place = 0; place < 4; place++) put(ground, picture("skill_equipment_slot.png"), {.at = placeOf(place)});
    // A node of their own lets show() clear the icons and leave the slot pictures beneath them.
    skills_ = put(ground, make<Node>(), {.z = 1});
    put(ground, picture("click_to_check.png"), {.at = DP(160, 34), .opacity = 0})
        ->run(forever(seq(fadeTo(.8f, 180), fadeTo(.8f, 0))));
    KSkillConnectionServer::shareKSkillConnectionServer()->registerNotificationList(this);
    // Comes last, as show() writes into the labels and nodes made above. With no hero the numbers
    // stay at 0 and the mark on the slot remains.
    if (hero) show(hero);
  }

private:
  // Places 0 to 3 lie at x 60, 126.7, 193.3 and 260, evenly about 160.
  static Vec placeOf(int place) { return DP(60 + 200 / 3.f * float(place), 92); }

  void addHero() {
    put(body, picture("other/upgrade_evolve_background.png"), {.at = DP(160, 220)});
    slot_ = put(body, LButton::create("main_card_slot.png"), {.at = DP(80, 218), .scale = 1.05f});
    slot_->setTarget(this, &GTechUpgradeUI::chooseHero);
    face_ = put(slot_, LMarquee::create(), {.at = slot_->middle() - DP(0, 32)});
    stars_ = put(body, make<Node>(), {.at = DP(176, 273)});
    put(body, picture("skill_lv_box.png"), {.at = DP(175, 244)});
    put(body, picture("skill_leadership_box.png"), {.at = DP(250, 244)});
    put(body, picture("skill_attribute_box.png"), {.at = DP(210, 194)});
    // Anchor .5 centres a number on its point; anchor 1 ends it there, so longer values grow to
    // the left.
    const auto number = [this](float x, float y, float anchor) {
      return put(body, text("0", D(13), {.font = "Helvetica-Bold"}), {.at = DP(x, y), .anchor = {anchor, .5f}});
    };
    level_ = number(190, 244, .5f);
    leadership_ = number(270, 244, .5f);
    blood_ = number(199, 208, 1);
    mana_ = number(281, 208, 1);
    damage_ = number(199, 180, 1);
    speed_ = number(281, 180, 1);
  }

  void chooseHero() {
    pushScreen(make<LCardListShow>(HeroChoice{.kind = HeroChoice::Skill,
                                              .chosen = {this, [this](const CardList& cards) { show(cards.at(0)); }},
                                              .now = hero_}));
    guideDid({64});
  }

  // Taken by value because refresh() passes hero_ itself: what is moved from is then a copy, not
  // the member being set.
  void show(Ref<KCardInfoModel> hero) {
    hero_ = std::move(hero);
    const auto& row = *hero_->getCardInfo();
    // At first this is the blinking mark, later the card of the hero shown before.
    if (face_) face_->remove();
    face_ = put(slot_, LHearCard::createCard(row.getCardSerialNum(), hero_->getCardStrengthLev()),
                {.at = slot_->middle(), .scale = .9f});
    stars_->clear();
    put(stars_, markRow("info_star.png", row.getCardStarLevel(), D(20), .85f));
    level_->setText(fmt("%d", hero_->getCardLevel()));
    leadership_->setText(fmt("%d", hero_->getCardModelImperiumNeed()));
    // The parts are added before the cut to int, so fractions count together: 10.6 and 0.6 would
    // show 11, not 10.
    blood_->setText(fmt("%d", int(hero_->getCardModelBaseBlood() + hero_->getCardModelAddBlood())));
    mana_->setText(fmt("%d", int(hero_->getCardModelBaseMana() + hero_->getCardModelAddMana())));
    damage_->setText(fmt("%d", int(hero_->getCardModelBaseDamage() + hero_->getCardModelAddDamage())));
    speed_->setText(fmt("%d", int(hero_->getCardModelBaseSpeed() + hero_->getCardModelAddSpeed())));
    skills_->clear();
    for (int place = 0; place < 4; place++) showSkill(place);
  }

  // What he has learnt but is not good enough for is grey, too, though its level is told.
  void showSkill(int place) {
    const auto skill = skillOf(*hero_, place);
    // A serial of 0 means that the place is empty, and the bare slot stays visible.
    if (!skill.serial) return;
    const int required =
        KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(skill.serial)->getSkillLearnRequire();
    // A learnt skill that needs quality 4 is not ready on a hero of quality 3: its icon gets level
    // 0 and the darker grey of 100. One not learnt gets 128.
    const bool ready = skill.learnt && hero_->getCardInfo()->getCardQuality() >= required;
    auto icon = LSkillShow::create(skill.serial, true);
    icon->setSkillLevel(ready ? skill.level() : 0);
    if (!ready) icon->setColor(skill.learnt ? Color{100, 100, 100} : Color{128, 128, 128});
    auto* button = put(skills_, LMenu::create(icon->size()), {.at = placeOf(place)});
    put(button, icon, {.at = button->middle()});
    // Captures the place, not the skill, and reads hero_ at the moment of the tap.
    button->setTarget(this, [this, place] {
      overlayScreen(make<GTechInfor>(hero_, place, true));
      guideDid({71});
    });
    // Levels 1 to 4 have a badge, so level 3 takes skill_lv3.png; outside that range the icon
    // stands alone.
    if (skill.level() >= 1 && skill.level() <= 4)
      put(skills_, picture(fmt("skill_lv%d.png", skill.level())), {.at = placeOf(place) - DP(0, 37)});
  }

  void refresh() {
    if (hero_) show(hero_);
  }
  void skillLevelUpNotification(int result, int) override {
    // A result of 1 goes to the recharge hook; other results are ignored here.
    if (result == 1) playerHooks.recharge("SkillUpgrade_Prepaid_Shortage");
  }

  Followed<KCardInfoModel> hero_{this, &GTechUpgradeUI::refresh, [] {}};
  LButton* slot_;
  Weak<Node> face_; // on the slot; a mark that blinks until a hero is chosen
  Node *stars_, *skills_;
  Label *level_, *leadership_, *blood_, *mana_, *damage_, *speed_;
};
static const screens::Row row("GTechUpgradeUI",
                              [](const Value& hero) { return make<GTechUpgradeUI>(hero.as<KCardInfoModel>()); });
