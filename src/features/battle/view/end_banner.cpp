// The banner of a battle's end: an emblem, medals that drop in, and what adds to the score.
#include "battle/replay/set_up.h"
#include "battle/view/battle_ui.h"
#include "data/settings.h"
#include "data/texts.h"
#include "effects/steps.h"
#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/labels.h"

using namespace eng;

// Above the dark layer, which lies at 3. Medals go one higher, the badge of the bonus twelve.
static constexpr int top = 9999;
static Vec centre(float x, float y) { return CCPDefine::cCCPointMake(x, y); }

// Swings down into view.
static void flipIn(Node* node) {
  // On edge and clear, so that nothing shows during the wait. The move ends 20 units lower, so
  // callers place the node that much above where it is to stay.
  node->setTiltX(-90);
  node->setOpacity(0);
  node->run(seq(delay(1.2f), all(moveBy(.2f, DP(0, -20)), tiltXTo(.2f, 0), fadeIn(.2f))));
}

void YBattleUI::soundEnd(bool win) {
  if (YSettingSystem::shareYSettingSystem()->getAudioBGSwitch() == 1) sound::volumes(.1f, sound::effectVolume());
  sound::effect(win ? "audio/shengli.mp3" : "audio/shibai.mp3");
}

// The parts come one after another, each by its own delay from the same start: dunpai at once,
// piaodai after .5 seconds, dao after 1, guang and the title after 1.2. Places given here are
// where moves begin: dunpai starts at lift + 132 and ends at lift + 52.
void YBattleUI::emblem(bool win, float lift, const std::string& title) {
  soundEnd(win);
  const char* kind = win ? "win" : "lose";

  auto* light = put(this, picture(fmt("battle_ui/%s_guang.png", kind)),
                    {.at = centre(0, lift + 60), .z = top, .scale = .5f, .opacity = 0});
  light->run(seq(delay(1.2f), all(fadeIn(.2f), scaleTo(.2f, 1))));
  light->run(forever(turnBy(1, 90)));
  put(this, picture(fmt("%s_dao.png", kind)), {.at = centre(0, lift + 12), .z = top, .scale = .1f, .opacity = 0})
      ->run(seq(delay(1), all(fadeIn(.2f), moveBy(.2f, DP(0, 50)), bounceOut(scaleTo(.1f, 1)))));
  put(this, picture(fmt("%s_dunpai.png", kind)), {.at = centre(0, lift + 132), .z = top, .scale = 2})
      ->run(all(moveBy(.05f, DP(0, -80)), scaleTo(.05f, 1)));
  auto* ribbon = put(this, picture(fmt("%s_piaodai.png", kind)), {.at = centre(0, lift + 10), .z = top, .opacity = 0});
  ribbon->setScaleX(0);
  ribbon->run(seq(delay(.5f), all(fadeIn(.05f), scaleTo(.05f, 1))));
  flipIn(put(this, picture(title), {.at = centre(0, lift + 50), .z = top}));
}

void YBattleUI::balanceAnimation(bool win, int mode, int kills) {
  // Puts the score behind the dark layer, if there is a score.
  if (!win && scoreNode_) scoreNode_->setZ(0);
  const float lift = win && mode >= 0 ? 50 : 0;
  emblem(win, lift, fmt("battle_ui/%s_wenzi.png", win ? "win" : "lose"));
  if (mode == WinningStreak) {
    if (win) {
      flipIn(put(this, picture("pvp_inte_killwin_text.png"), {.at = centre(-25, -50), .z = top}));
      flipIn(put(this, digits(fmt("%d", kills), "other/pvp_inte_killcount_number.png", DS(20, 25)),
                 {.at = centre(25, -60), .z = top}));
    } else if (host().endsStreak(kills)) {
      flipIn(put(this, picture("pvp_inte_killfail_text.png"), {.at = centre(0, -50), .z = top}));
    }
  }
  // A loss is settled after 2 seconds and goes no further: bonus and medals come with a win.
  if (!win) return after("settle", 2, [this] { host().sendBalanceData(); });
  // Holds for a win without medals. With medals the call at the end has the same name and replaces
  // this wait, as two waits would settle the battle twice. Of three stars the last lands at 3.1
  // seconds, and settling starts at 4.
  after("settle", 2.5f, {this, &YBattleUI::addVipScoreAnimation});
  if (mode < 0) return;
  after(.55f, {this, &YBattleUI::showStarBase}); // with the ribbon
  // Where there is room, a star flies from each medal up to the score.
  const bool starsFly = CCPDefine::getWindowSize().w >= 400;
  const float last = dropMedals({.parent = this,
                                 .stars = mode,
                                 .first = 2,
                                 .side = {45, 45},
                                 .middle = {0, 33},
                                 .scale = 3,
                                 .starsFly = starsFly,
                                 .starSide = {48, 5},
                                 .starMiddle = {0, -5},
                                 .score = centre(0, 195),
                                 .counted = {this, [this] { host().addRateStar(); }}});
  if (mode > 0) after("settle", last + .9f, {this, &YBattleUI::addVipScoreAnimation});
}

void YBattleUI::showStarBase() {
  put(this, picture("starlevel_base_2.png"), {.at = centre(-45, 15), .z = top});
  put(this, picture("starlevel_base_1.png"), {.at = centre(0, 3), .z = top});
  put(this, picture("starlevel_base_3.png"), {.at = centre(45, 15), .z = top});
}

float YBattleUI::dropMedals(const Medals& medals) {
  enum Which { Left = -1, Middle, Right };
  // One star takes the left place, two take left and middle, three take left, right and then
  // middle. With first at 2 they land after 2, 2.4 and 3.1 seconds. With no stars nothing drops
  // and the answer is 0.
  const Which order[]{Left, medals.stars == 3 ? Right : Middle, Middle};
  constexpr float waits[]{0, .4f, 1.1f};
  float lands = 0;
  for (int i = 0; i < std::min(medals.stars, 3); i++) {
    constexpr const char* names[]{"left", "middle", "right"};
    const Which which = order[i];
    const auto place = [&](Vec side, Vec middle) {
      // Left is -1, so a side of 45 becomes -45 there.
      return which == Middle ? centre(middle.x, middle.y) : centre(side.x * float(which), side.y);
    };
    lands = medals.first + waits[i];
    auto* medal = put(medals.parent, picture(fmt("star_medal_%s.png", names[which + 1])),
                      {.at = place(medals.side, medals.middle), .z = top + 1, .scale = medals.scale, .opacity = 0});
    // Becomes visible only as it lands, and shrinks while the second sequence moves it down 30
    // units. That sequence calls land after the move, when at() is the final place.
    medal->run(seq(delay(lands), fadeTo(0, 255), scaleTo(.08f, 1)));
    const auto land = [=, this] {
      flame(medal->at());
      shake();
    };
    medal->run(seq(delay(lands), moveBy(.08f, DP(0, -30)), Call<void()>{this, land}));
    // Called for a medal even when no star flies, so the count does not depend on the window's
    // width.
    medals.parent->after(lands + .7f, medals.counted);
    if (!medals.starsFly) continue;

    auto star = YParticleMove::create("A0059_01.plist", place(medals.starSide, medals.starMiddle), medals.score, .8f);
    if (which != Middle)
      star->getParticle()->run(curveTo(.7f, DP(100 * float(which), 0), DP(-50 * float(which), 0), {}));
    YParticleSequence::create(
        {YParticleDelay::create(lands + .1f), star, YParticleShow::create("0153_04.plist", medals.score, .5f)})
        ->startActionIn(this);
  }
  return lands;
}

// What the player's rank adds to the score, on a badge that flies up to it. Then the battle is settled.
void YBattleUI::addVipScoreAnimation() {
  // The small extra keeps the cut to whole percent below from losing one: .29 becomes 29.011 and
  // shows as 29, where 28.999 would show as 28.
  const float bonus = float(KUserInformationModel::shareKUserInformationModel()->battleScoreBonus + .00011);
  const int type = host().getBattleType();
  // In these types of battle, or without a bonus worth showing, the battle is settled at once.
  if ((type >= BossBattle && type <= ArenaBattle) || type == GuildBattle || bonus <= .005f)
    return host().sendBalanceData();

  constexpr auto figures = "battle_ui/battle_number_add_score.png";
  auto badge = picture("battle_ui/battle_share_score.png");
  badge->cascade(true, false);
  auto* number = put(badge.get(), digits(fmt(":%d", int(bonus * 100)), figures, DS(14, 21)), // ':' shows as a plus
                     {.at = DP(118, 3), .anchor = {0, 0}});
  auto percent = picture(figures);
  // Ten digits and the plus take 14 units each, so the percent sign starts at 154.
  percent->setPart(CCPDefine::dCCRectMake(154, 0, 24, 21));
  put(badge.get(), percent, {.at = {number->size().w + D(121), D(3)}, .anchor = {0, 0}});

  const auto settle = [this] {
    host().addVipScore();
    host().sendBalanceData();
  };
  // Settles .4 seconds into the flight, before the badge, which runs these actions, removes itself
  // at .5.
  put(this, badge, {.at = centre(15, -50), .anchor = {1, 0}, .z = top + 12})
      ->run(seq(delay(1),
                all(moveBy(.5f, DP(0, 235)), seq(scaleTo(.4f, 1.2f), Call<void()>{this, settle}, scaleTo(.1f, .7f)),
                    seq(delay(.3f), fadeOut(.2f), removeSelf()))));
}

// Shows the emblem and no more: it drops no medals and does not ask the host to settle.
void YBattleUI::defenseAnimation(bool win) {
  const int type = host().getBattleType();
  const bool war = type >= WarBattle && type <= WarViewBattle;
  emblem(win, 50, fmt(war ? "battle_ui/%s_wenzi.png" : "battle_ui/battle_defense_%s.png", win ? "win" : "lose"));
}

void YBattleUI::stopAsking() {
  if (hint_) hint_->remove();
}

// Takes away the line before it, so that one at most is blinking.
void YBattleUI::askForTap(const char* why) {
  stopAsking();
  auto* hint = put(this, fitted(words(why), D(12), DS(300, 16)), {.at = DP(160, 44), .z = 10001});
  outline(hint, D(1));
  hint->setOpacity(0);
  hint->run(forever(seq(fadeTo(.8f, 255), fadeTo(.8f, 0))));
  hint_ = hint;
}

// Reaches 50 units past the window on each side, so that a scene shaken by less than that bares no
// edge. It lies over the clock and the speed, but below the banner.
void YBattleUI::addLayer() {
  const Size window = CCPDefine::getWindowSize();
  dim_ = put(this, shade({25, 25, 25}, 155, {window.w + D(100), window.h + D(100)}), {.at = DP(-50, -50), .z = 3});
}
