// The arena's first screen: how the player stands in the season, and the way to rivals and ranking.
#include "arena/screens.h"
#include "data/config.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "navigation/way_back.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/buttons.h"
#include "ui/countdown.h"
#include "ui/effects.h"
#include "ui/labels.h"

using namespace eng;

static constexpr Color gold{255, 170, 30}, quiet{185, 156, 128};

namespace {

// What depends on the standing is the fight button and the content, which show() builds anew. The
// countdown and the ranking's button are made once and stay.
class RPvpStartLayer : public FramedScreen {
public:
  explicit RPvpStartLayer(const RCCPvpStartModel& standing)
      : FramedScreen("pvp_jifensai.png"),
        season_(put(this, make<Countdown>(Countdown::Shown(), Call<void()>{this, &RPvpStartLayer::askAnew}))) {
    put(this, fitted(config::text("PVP_SCORE_CLOSE_TXT"), D(10), DS(290, 14)),
        {.at = {size().w / 2, D(30)}, .color = quiet});
    // Made once, outside show(), as it looks the same for any standing.
    addButton("rank", 104, {this, [this] {
                              request207({this, [this](const RCCPvpRankModel& ranking) {
                                            // Passes on standing_ as it is when the answer
                                            // arrives, so a renewal in the meantime counts.
                                            if (ranking.code == 0) pushScreen(seasonRanking(standing_, ranking));
                                          }});
                            }});
    // Last in the constructor, because it sets the countdown that was built above.
    show(standing);
  }

private:
  // A season ends while the screen is open.
  void askAnew() { request206({this, &RPvpStartLayer::show}); }

  void show(const RCCPvpStartModel& standing) {
    // A refused request keeps what is on the screen.
    if (standing.code != 0) return;
    // Has to come before addRank() below, which reads the member and not the argument.
    standing_ = standing;
    // 0 means that the time is not known; the countdown is then left alone.
    if (standing.left > 0) season_->set(standing.left);
    if (fight_) fight_->remove();
    // Picture and action both depend on haveQua. A player who qualifies is sent to look for a
    // rival at once, others choose a type first. The flag is copied because the tap comes long
    // after this call.
    fight_ = addButton(standing.haveQua ? "qua" : "battle", 221, [qualifies = standing.haveQua] {
      if (qualifies) searchRivals(Qualifier);
      else pushScreen(rivalTypes());
    });
    if (content_) content_->remove();
    // Raised by half of the extra height, so the content stays centred on taller screens: 40 more
    // would move it up by 20.
    content_ = put(this, make<Node>(), {.at = {0, CCPDefine::extraHeight() / 2}});
    // The order of the cases matters: a score of 0 comes first, even for a player who has joined.
    // The last case shows the rank and score of an earlier season.
    if (standing.score == 0) {
      addLine("B-386", 16, quiet, 185);
      addLine("B-387", 16, quiet, 160);
    } else if (standing.joinBattle) {
      addRibbon("B-382", 275);
      addRank(230);
      auto* plate = put(content_.get(), picture("pvp_inte_start_point.png"), {.at = DP(160, 168)});
      put(plate, goldText("B-383", 10), {.at = {plate->size().w / 2, D(60)}});
      addNumber(standing.score, "other/score_figure.png", {15, 19}, 165);
    } else {
      addRibbon("B-384", 272);
      addNumber(standing.rank, "other/pvp_inte_normalNumber.png", {22, 27}, 237);
      addRibbon("B-385", 190);
      addNumber(standing.score, "other/pvp_inte_normalNumber.png", {22, 27}, 155);
    }
  }

  // The name is part of three picture names: "rank" gives the ground, the ground when tapped, and
  // the text.
  Node* addButton(const char* name, float x, Call<void()> tapped) {
    auto button = LButton::create(fmt("pvp_inte_start_%s.png", name), fmt("pvp_inte_start_%s_tap.png", name));
    const Vec foot{button->size().w / 2, D(14)};
    // Both states get the same text at the same place, so that it does not vanish while the button
    // is held.
    for (auto state : {Normal, Highlighted})
      button->setSprite(state, picture(fmt("pvp_inte_start_%s_text.png", name)), foot);
    button->setTarget([tapped] { tapped(); });
    return put(this, button, {.at = DP(x, 90)});
  }

  static Ref<Label> goldText(const char* key, float fontSize) {
    auto label = fitted(words(key), D(fontSize), DS(150, 18), {.color = gold});
    outline(label.get(), D(1));
    return label;
  }
  void addLine(const char* key, float fontSize, Color color, float y) {
    put(content_.get(), fitted(words(key), D(fontSize), DS(290, 22)), {.at = DP(160, y), .color = color});
  }
  void addRibbon(const char* key, float y) {
    auto* ribbon = put(content_.get(), picture("pvp_inte_start_rankback.png"), {.at = DP(160, y)});
    put(ribbon, goldText(key, 12), {.at = ribbon->middle()});
  }
  // The cell is the size of one figure in the picture, in unscaled units; it has to fit the
  // picture that is named with it.
  void addNumber(int number, const char* figures, Size cell, float y) {
    put(content_.get(), digits(fmt("%d", number), figures, DS(cell.w, cell.h)),
        {.at = DP(160, y), .anchor = {.5f, .5f}});
  }
  void addRank(float y) {
    // Ranks up to 3 get a mark in place of figures, set 4 higher. Rank 4 is the first to be
    // written out.
    if (standing_.rank > 3) addNumber(standing_.rank, "other/score_figure.png", {15, 19}, y);
    else put(content_.get(), placeMark(standing_.rank), {.at = DP(160, y + 4)});
  }

  RCCPvpStartModel standing_;
  Countdown* season_;
  // Weak, because show() removes these nodes itself and tests them before the first ones exist.
  Weak<Node> fight_, content_;
  // Asks again when the screens are to load anew, by the same way as the end of the countdown. As
  // the last member it is destroyed first.
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { askAnew(); }};
};

} // namespace

Ref<Node> arenaHome(const RCCPvpStartModel& standing) { return make<RPvpStartLayer>(standing); }

// Nothing opens until the server has answered, and nothing at all if it refuses.
void openArena(bool slides) {
  request206([slides](const RCCPvpStartModel& standing) {
    // Fetched when the answer comes and not before, as the controller may be missing by then.
    auto* main = LTabBarController::shareLTabBarController();
    if (standing.code != 0 || !main) return;
    auto start = arenaHome(standing);
    if (slides) main->pushLayer(start);
    else main->pushLayerNoVisible(start);
  });
}

void returnToArena() {
  // Goes back to the list first, so that the arena opens on top of it. If the request that follows
  // is refused, the player is left at the list.
  backTo(duelsTab, [] { return screen("RPvpInter"); });
  openArena(false);
}
