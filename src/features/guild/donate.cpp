// Members strengthen their guild: with coins, diamonds, heroes and equipment. For that they gain contribution.
#include "data/config.h"
#include "data/skills.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "equipment/bag.h"
#include "guild/donation_amount.h"
#include "guild/signets.h"
#include "heroes/card_list.h"
#include "heroes/hub.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/progress_view.h"

using namespace eng;

static auto* guild() { return NGuildManager::shareGuildSystem(); }
// The serial number has to belong to an existing skill, because the info found for it is used
// directly.
static const std::string& effectOf(int skill) {
  return KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(skill)->getSkillDescription();
}

namespace {

// The title and the four buttons are made once. Everything that depends on the guild hangs under
// state_, which show() empties and fills again after a "guild" notice, so nothing kept outside it
// may point to a node inside.
class GuildDonateLayer : public FramedScreen {
public:
  GuildDonateLayer() : FramedScreen("lab_title_guild_donate.png"), state_(put(body, make<Node>())) {
    // Gives a button its caption, place and action. The action is copied into the button's
    // callback, as the parameter is gone by the time of the press.
    const auto add = [this](const char* caption, float x, float y, Call<void()> give) {
      put(body,
          captioned(caption, DS(90, 40),
                    [give] {
                      // The allowance is read at the press and not when the button is made, so a
                      // donation made meanwhile counts. At 0 or less the player gets a message
                      // instead of the next screen.
                      if (guild()->getCanContribution() > 0) give();
                      else alert("B-264");
                    }),
          {.at = DP(x, y)});
    };
    add("text_guild_donate_money.png", 105, 90, [] { overlayScreen(make<HProgressBarView>(NGuildManager::Coins)); });
    add("text_guild_donate_diamond.png", 215, 90,
        [] { overlayScreen(make<HProgressBarView>(NGuildManager::Diamonds)); });
    add("text_gild_donate_card.png", 105, 47, giveHeroes);
    add("text_guild_donate_equip.png", 215, 47, giveEquipment);
    // Without a guild the skill numbers are 0, and show() would look up skill 0 for its texts.
    // That is why nothing is drawn then.
    notices::on(this, "guild", [this] {
      if (guild()->getGuildId()) show(); // else the page below takes him away
    });
    show();
  }

private:
  // The points that one coin brings. Heroes and equipment are handed the same rate as coins.
  static float rate() { return config::real("Config_of_Guild_Contribute_Coin", "con_coin"); }

  static void giveHeroes() {
    LHeroCardListController::shareHeroCardListController()->listPlaces.erase(HeroChoice::Contribute);
    // The rate is passed as a number, but the allowance as a function, so that the list can ask
    // for the present value while it is open.
    pushScreen(make<LCardListShow>(HeroChoice{.kind = HeroChoice::Contribute,
                                              .limit = 30,
                                              .chosen =
                                                  [](const CardList& heroes) {
                                                    std::vector<std::string> ids;
                                                    for (auto& hero : heroes) ids.push_back(hero->getCardId());
                                                    // The ids say what is given, so the amount is 0. For
                                                    // coins and diamonds it is the other way round: an
                                                    // amount and no ids.
                                                    guild()->request398(NGuildManager::Heroes, 0, ids);
                                                  },
                                              .rate = rate(),
                                              .allowance = [] { return guild()->getCanContribution(); }}));
  }

  static void giveEquipment() {
    // When agreed is true the pieces are sent at once. Otherwise the player is asked first, and
    // the same send runs if he consents.
    const auto give = [](const EquipList& pieces, bool agreed) {
      // The ids are copied out of the pieces here, since the question may be answered long after
      // this call has returned and its reference to the list has ended.
      const auto send = [ids = idsOf(pieces)] { guild()->request398(NGuildManager::Equipment, 0, ids); };
      if (agreed) send();
      else ask("B-282", send);
    };
    pushScreen(make<KEquipPack>(EquipChoice{.kind = EquipChoice::Contribute,
                                            .rate = rate(),
                                            .allowance = [] { return guild()->getCanContribution(); },
                                            .given = give}));
  }

  // Builds everything from the manager's present values. Clearing comes first, or each notice
  // would lay another set of pictures over the last one.
  void show() {
    state_->clear();
    showSignet();
    // The texts below are put into state_ and not into the panel. Their places are the panel's
    // position plus an offset, which fits because its anchor {0, 0} makes that position its
    // corner.
    auto* panel =
        put(state_, slice("bg_layer.png", DS(290, 115)), {.at = DP(15, 118), .anchor = {0, 0}, .opacity = 145});
    const auto number = [=, this](const char* caption, float y, float width, int value) {
      put(state_, picture(caption), {.at = panel->at() + DP(15, y), .anchor = {0, .5f}});
      auto* slot = put(state_, slice("parameter_red_min.png", DS(width, 21)),
                       {.at = panel->at() + DP(92, y), .anchor = {0, .5f}});
      put(slot, fitted(fmt("%d", value), D(16), DS(width - 6, 20)),
          {.at = slot->middle(), .color = Color{255, 232, 9}});
    };
    number("lab_text_signet_guild_lv.png", 95, 30, guild()->getGuildLevel());
    number("lab_text_my_contri.png", 70, 80, guild()->getGuildContribution());
    showProgress(panel->at() + DP(205, 95));

    const auto skill = [=, this](const char* caption, int serial, float y, Color color) {
      put(state_, fitted(words(caption), D(12), DS(74, 16)),
          {.at = panel->at() + DP(15, y), .anchor = {0, .5f}, .color = color});
      put(state_, fitted(effectOf(serial), D(12), DS(186, 16)),
          {.at = panel->at() + DP(92, y), .anchor = {0, .5f}, .color = color});
    };
    skill("B-260", guild()->getGuildSkillId(), 40, {0, 255, 0});
    // At the highest level getGuildLvSkillID gives -1 for the next one, and the second line is
    // left out.
    if (const int next = NGuildManager::getGuildLvSkillID(guild()->getGuildLevel() + 1); next > 0)
      skill("B-261", next, 18, {255, 255, 0});
  }

  // The experience since the present level, of what leads to the next one.
  void showProgress(Vec at) {
    const auto start = [](int level) { return config::num("Config_of_Guild_Level", level); }; // of "experience/skill"
    // The table holds the total at which a level starts, while getGuildExp counts from the present
    // level. If level 3 starts at 500 and level 4 at 900, need is 400, and 100 gained since then
    // fill a quarter of the bar.
    const int level = guild()->getGuildLevel(), need = start(level + 1) - start(level);
    put(state_, picture("exp/report_exp_slot.png"), {.at = at});
    // Without a positive distance to a next level there is nothing to divide by, so the empty slot
    // stays without bar or numbers.
    if (need <= 0) return;
    auto* bar = put(state_, LProgressView::create("exp/report_exp_full_empty.png", "exp/report_exp_full.png"),
                    {.at = at + DP(-1, 1)});
    bar->setExpProgress(float(guild()->getGuildExp()) / float(need), false);
    put(state_, text(fmt("%d/%d", guild()->getGuildExp(), need), D(8), {.font = "Helvetica-Bold"}),
        {.at = at + DP(0, 1)});
  }

  // Its leader may exchange it once the guild has reached the level of another one.
  void showSignet() {
    const int signet = guild()->getSignetSkillId();
    put(state_, picture("lab_text_signet_effect.png"), {.at = DP(140, 292), .anchor = {0, 0}});
    put(state_, fitted(effectOf(signet), D(13), DS(150, 40), {.box = DS(150, 0), .align = Align::Left}),
        {.at = DP(140, 288), .anchor = {0, 1}, .color = Color{124, 232, 9}});
    auto* icon = put(state_, LMenu::create(fmt("skill_icon/skill_%d.png", signet)), {.at = DP(78, 284)});
    // The icon starts out as a mere picture. It can be pressed only after all the conditions below
    // are met.
    icon->setTouchSpecially(false);
    icon->setTouchEnabled(false);
    const auto later = laterSignets();
    // Members who do not lead, and leaders with no later signet, see the effect and the icon but
    // no hint. This test also guarantees that later[0] exists.
    if (guild()->getMemberType() != Leader || later.empty()) return;
    // The first entry of the list decides, both for the hint and for whether the icon opens the
    // choice. A level equal to the required one is enough.
    const int level = later[0].requiredLevel;
    const bool reached = guild()->getGuildLevel() >= level;
    auto* hint = put(state_, fitted(reached ? words("B-262") : words("B-263", level), D(11), DS(110, 14)),
                     {.at = DP(78, 246), .color = Color{220, 220, 220}});
    if (!reached) return;
    // The hint blinks once the exchange is possible; before that it stands still and names the
    // level that is needed.
    hint->run(forever(seq(fadeOut(.8f), fadeIn(.8f))));
    icon->setTouchEnabled(true);
    icon->setTarget([] { pushScreen(screen("UGuildSignetLayer")); });
  }

  Node* state_; // all that changes
};

const screens::Row row("GuildDonateLayer", [] { return make<GuildDonateLayer>(); });

} // namespace
