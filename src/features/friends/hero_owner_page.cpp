// After a battle with a hired hero: he once more, and the question whether his owner may become a friend.
#include "data/skills.h"
#include "engine/core/text.h"
#include "engine/text/label.h"
#include "friends/player_menu.h"
#include "heroes/hero_skills.h"
#include "heroes/hero_values.h"
#include "heroes/hire.h"
#include "navigation/controller.h"
#include "navigation/detail_page.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "navigation/tab_bar.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/hero_card.h"
#include "ui/moving_label.h"
#include "ui/skill_icon.h"

using namespace eng;

namespace {

// Everything is drawn in the constructor from the hired hero; later steps need just the owner's
// id, which is copied. Both buttons end in leave, but a confirmation gets there only after the
// request was answered well.
class GFriendCardDetail : public DetailPage {
public:
  explicit GFriendCardDetail(LEmployHeroInfoModel& hired)
      : DetailPage({}, false), owner_(std::to_string(hired.getUID())) {
    const auto& card = *hired.getcardInfoModel();
    put(ground, fittedName(hired.getNickName(), D(21), D(190)), {.at = {D(160), ground->size().h - D(30)}});
    put(body, namePlate(card.getCardInfo()->getCardName(), D(13), D(140)), {.at = DP(224, 394)});
    auto* hero = put(body, make<Node>(), {.at = DP(0, -15)});
    put(hero, LHearCard::createCard(card.getCardInfo()->getCardSerialNum(), card.getCardStrengthLev()),
        {.at = DP(20, 418), .anchor = {0, 1}});
    put(hero, heroValues(card, {.whole = true}));
    addSkills(card);

    put(body, picture("add_or_not.png"), {.at = DP(160, 100)});
    put(body, captioned("btn_confirm_normal.png", DS(100, 39), {this, &GFriendCardDetail::apply}), {.at = DP(90, 60)});
    put(body, captioned("btn_cancel_normal.png", DS(100, 39), {this, [this] { leave(); }}), {.at = DP(230, 60)});
    auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
    constexpr float wonFirst = 2;
    // Sets the guide to the step that apply reports as done once the owner has been asked.
    if (guide->getGuideFinishState(GuideOpening) == wonFirst) guide->setGuideState(explainsOwner);
  }

private:
  // What he has not learnt, or cannot use yet, is dark.
  void addSkills(const KCardInfoModel& card) {
    auto* title = put(body, slice("bg_title_second.png", DS(280, 23)), {.at = DP(160, 232)});
    put(title, picture("title_skills.png"), {.at = title->middle()});
    for (int i = 0; i < 4; i++) {
      // The four slots lie 200/3 units apart, at about 60, 127, 193 and 260.
      const Vec at = DP(60 + 200 / 3.f * float(i), 178);
      put(body, picture("skill_equipment_slot.png"), {.at = at});
      const auto skill = skillOf(card, i);
      // A serial of 0 means that the slot is empty. It gets a pulsing picture and no button.
      if (!skill.serial) {
        put(body, picture("skill_equipment_slot2.png"), {.at = at})
            ->run(forever(seq(fadeTo(.7f, 50), fadeTo(.7f, 255))));
        continue;
      }
      const auto* row = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(skill.serial);
      // Three things are needed: the skill is learnt, it is one of the first three, and the card's
      // quality reaches what the skill asks. The fourth is therefore dark in every case, and so is
      // a learnt one that asks for quality 4 on a card of 3.
      const bool ready = skill.learnt && i < 3 && card.getCardInfo()->getCardQuality() >= row->getSkillLearnRequire();
      // The last digit of the serial is shown as the level: 1234 gives Lv.4, and 1230 gives no
      // label. Dark skills have it too.
      if (const int level = skill.serial % 10)
        put(body, text(fmt("Lv.%d", level), D(12), {.font = "Helvetica-Bold"}), {.at = at - DP(0, 36)});
      auto icon = LSkillShow::create(skill.serial, true);
      // A skill that is not ready gets level 0, whatever level it has.
      icon->setSkillLevel(ready ? skill.level() : 0);
      if (!ready) icon->setColor({100, 100, 100});
      auto* button = put(body, LMenu::create(icon->size()), {.at = at});
      put(button, icon, {.at = button->middle()});
      // Dark skills can be tapped as well and open the same details.
      button->setTarget([serial = skill.serial] { overlayScreen(screen("GTechInfor", serial)); });
    }
  }

  void apply() {
    befriend(this, owner_, {this, [this](int code) {
                              constexpr int friendsNow = 1;
                              // Codes 0 and 1 count as done. After any other the page stays, so
                              // the player can ask again or cancel.
                              if (code != 0 && code != friendsNow) return;
                              guideDid({explainsOwner});
                              leave();
                            }});
  }

  // Overridden so that every call of leave leads back to the last stage and marks the battle tab.
  // The page goes first, and the steps after it use none of its members; keep it so.
  void leave() override {
    DetailPage::leave();
    openScreen(screen("LTollGateLayer", "last stage"));
    if (auto* main = LTabBarController::shareLTabBarController()) main->getTabBar()->setBattleSelected();
  }

  static constexpr int explainsOwner = 28; // a step of the guide
  const std::string owner_;
};

const screens::Row row("GFriendCardDetail", [](const Value& about) -> Ref<Node> {
  auto* hired = about.as<LEmployHeroInfoModel>();
  // The constructor reads the card without a test, so a hero without one gets no page.
  return hired && hired->getcardInfoModel() ? make<GFriendCardDetail>(*hired) : nullptr;
});

} // namespace
