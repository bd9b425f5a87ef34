// The player and whom he meets next: his rival in qualifiers and group stage, or the other one of his pair in the
// finals, whose fights the server decides by itself.
#include "data/texts.h"
#include "engine/io/notices.h"
#include "engine/io/prefs.h"
#include "heroes/detail.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/countdown.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "war/screens.h"

using namespace eng;

namespace {

UMultiSWarManager* war() { return UMultiSWarManager::shareMultiSWarManager(); }

struct Look {
  const char *title, *versus, *needWin, *button;
};
// Each state other than qualifiers and group stage gets the look of the finals, which is also how
// show() sets inFinals_.
Look lookOf(EMSW_Time_State time) {
  switch (time) {
  case Qualifiers: return {"msw_competition_title.png", "msw_vs_ico_1.png", "B-759", "btn_1_battlefield_normal.png"};
  case GroupStage: return {"msw_group_title.png", "msw_vs_ico_2.png", "B-760", "btn_1_battlefield_normal.png"};
  default: return {"msw_promotion_title.png", "msw_vs_ico_3.png", "B-761", "msw_formation.png"};
  }
}

// show() builds everything below the title and runs again whenever a new opponent arrives. A
// change of the player's team rebuilds only his own side, without asking the server for the
// opponent.
class UMultiSWarVsTeamLayer : public WarScreen {
public:
  UMultiSWarVsTeamLayer(int needWin, Ref<UMSWMemberModel> opponent)
      : WarScreen(lookOf(war()->refreshTimeState()).title) {
    // Comes before the notices, because their handlers need own_ and board_, which are set in
    // here.
    show(needWin, std::move(opponent));
    notices::on(this, warTeamChanged, [this] { addOwnSide(); });
    notices::on(this, warHomeChanged, [this] { war()->refreshOpponent({this, &UMultiSWarVsTeamLayer::refresh}); });
  }

private:
  void refresh(const Opponent& now) {
    // Code 0 brings an opponent to show. After a failed request the old view stays; any other code
    // closes the screen.
    if (now.code == 0) show(now.needWin, now.member);
    else if (now.code != Fields::failed) closeScreen(this);
  }

  void show(int needWin, Ref<UMSWMemberModel> opponent) {
    const auto time = war()->refreshTimeState();
    const Look look = lookOf(time);
    opponent_ = std::move(opponent);
    me_ = war()->getmyMember();
    inFinals_ = time != Qualifiers && time != GroupStage;
    // The title given to the base is that of the moment of opening; a later refresh may fall into
    // another stage.
    setTitle(look.title);
    body->clear();
    board_ =
        put(body, picture("other/msw_fight_team_bg_2.png"), {.at = DP(160, inFinals_ ? 75 : 85), .anchor = {.5f, 0}});
    put(board_, picture(look.versus), {.at = board_->middle()});
    button_ = put(body, captioned(look.button, DS(90, 40), {this, &UMultiSWarVsTeamLayer::press}),
                  {.at = DP(295, 35), .anchor = {1, 0}});
    const auto note = [this](const std::string& told, float y, Color color) {
      put(body, fitted(told, D(11), DS(170, 14)), {.at = DP(30, y), .anchor = {0, 0}, .color = color});
    };
    // A needWin of 0 leaves the note out. In the finals it also goes once the player has lost;
    // before they begin getFightState() is 0, so the qualifiers keep it.
    if (needWin && (time == GroupStage || getFightState() >= 0)) note(words(look.needWin, needWin), 42, {255, 215, 80});
    if (inFinals_) note(words("B-762", war()->getFight3OpenHour()), 27, {220, 220, 220});
    // The own side has a node of its own, so addOwnSide() can clear it without touching the
    // opponent or the picture between them.
    own_ = put(board_, make<Node>());
    addOwnSide();
    addSide(board_, *opponent_, false);
    if (inFinals_) showRound();
    else if (war()->getFightCD() > 0) waitForFight();
  }

  // How the pair's fights have ended: above 0 the player has won, below it he has lost; by 2 when one gave up.
  int getFightState() const {
    constexpr int won = UMSWMemberModel::enough, gaveUp = UMSWMemberModel::gaveUp;
    // Win counts decide nothing before the finals have begun.
    if (!war()->getFight3BeginDay()) return 0;
    const int mine = me_->getWinFight(), others = opponent_->getWinFight();
    if (mine == won) return others == gaveUp ? 2 : 1;
    // A result needs one side to have enough wins. If the player gave up but the other has not
    // reached that count, this is still 0.
    return others == won ? mine == gaveUp ? -2 : -1 : 0;
  }

  // The finals.

  void showRound() {
    const int day = war()->getMyForecastCount(), left = fightersOn(day), state = getFightState();
    auto* plate = put(board_, picture("msw_fight3_title_1.png"), {.at = {board_->size().w / 2, board_->size().h}});
    // Day 1 leaves 32 and shows "msw_64_32.png"; on day 6 one is left and the picture of the final
    // is used.
    put(plate, picture(left == 1 ? "msw_finals.png" : fmt("msw_%d_%d.png", 2 * left, left)), {.at = plate->middle()});
    // Once the pair is decided there is nothing more to press for.
    button_->setTouchEnabled(state == 0);
    after(.1f, [=] { // once this lies on the others
      if (state != 0) tellResult(day, left, state);
      war()->changePlayerState(state > 0 ? Qualified : state < 0 ? Out : Fighting);
    });
  }

  // Once on this device.
  static void tellResult(int day, int left, int state) {
    // Month, day and state make the key, such as "202701-3-1" for a win on day 3, so the same
    // state on another day is told again.
    const std::string key = fmt("%d-%d-%d", war()->getSessionKey(), day, state);
    if (prefs::flag(key)) return;
    prefs::set(key, true);
    if (state == -1) alert("B-716");
    else if (left == 1) alert(state > 0 ? "B-766" : "B-767");
    else if (state < 0) alert("B-765");
    else alert(words(state == 1 ? "B-763" : "B-764", left, left, left / 2, war()->dayAfter()));
  }

  // Both sides.

  void addOwnSide() {
    own_->clear();
    // addSide() places things by the size of the board, so this node must be as large for them to
    // fall on the same spots.
    own_->setSize(board_->size());
    addSide(own_, *me_, true);
  }

  void addSide(Node* side, const UMSWMemberModel& member, bool own) {
    const float width = board_->size().w;
    for (size_t i = 0; i < member.getCardInfoArray().size(); i++) {
      const auto& hero = member.getCardInfoArray()[i];
      auto head = warHead(*hero);
      // The place depends on the index, so a hero without a head leaves a gap and the others do
      // not move up.
      if (!head) continue;
      // Hero 0 stands in front at full size, the others beside him 45 apart: at 50, 101 and 146
      // from the left for the opponent, and at 45, 96 and 141 from the right for the player. The
      // index becomes a float before the subtraction, since an unsigned 0 - 1 would wrap around.
      const float beside = 51 + 45 * (float(i) - 1);
      const Vec at =
          own ? Vec{width - D(i ? 45 + beside : 45), D(i ? 30 : 15)} : DP(i ? 50 + beside : 50, i ? 147 : 133);
      auto* place = put(side, head, {.at = at, .anchor = {.5f, 0}, .scale = i ? .8f : 1});
      // Captured by value, so the hero is still there at the press even if the member's list has
      // changed.
      put(place, LButton::create(place->size()), {.at = place->middle()})->setTarget([hero] {
        overlayScreen(make<GCardInforUI>(HeroDetail{.card = hero, .style = kShowStyleOtherPlayer}));
      });
    }
    put(side, namePlate(member.getMemberName(), D(11), D(80)), {.at = own ? DP(227, 100) : DP(47, 120)});
    std::string told = member.getServerName() + "  " + words("B-785", member.getFightValue());
    const int wins = member.getWinFight();
    // Only counts from 0 to enough are drawn as wins; with any other value the wins and the
    // forecasts are both left out.
    if (inFinals_ && wins >= 0 && wins <= UMSWMemberModel::enough) {
      told += "  " + words("B-758", member.getForecastCount());
      put(side, warWins(wins, 15),
          {.at = own ? Vec{width - D(70), D(15)} : Vec{D(10), board_->size().h - D(30)},
           .anchor = {0, own ? 0.f : 1.f},
           .z = 10});
    }
    put(side, fitted(told, D(9), DS(own ? 180 : 195, 12)),
        {.at = own ? DP(14, 17) : DP(85, 135), .anchor = {0, .5f}, .color = Color{242, 183, 79}});
  }

  // The next fight.

  void waitForFight() {
    // The button stays off until the countdown ends; its second function then hides the text and
    // turns the button on.
    button_->setTouchEnabled(false);
    auto* told = put(body, text("", D(11)), {.at = DP(295, 80), .anchor = {1, .5f}, .color = Color{220, 220, 220}});
    pause_ = put(body, make<Countdown>(Countdown::Shown{this,
                                                        [told](int64_t seconds) {
                                                          // 125 seconds are told as 2 and 5.
                                                          told->setText(words("B-789", seconds / 60, seconds % 60));
                                                        }},
                                       Call<void()>{this, [this, told] {
                                                      // Read through this and not captured itself, because
                                                      // pause_ gets its value only after the functions
                                                      // have been made.
                                                      pause_->stop();
                                                      told->setVisible(false);
                                                      button_->setTouchEnabled(true);
                                                    }}));
    pause_->set(war()->getFightCD());
  }

  void press() {
    const int left = fightersOn(war()->getMyForecastCount());
    // The state is asked at the press, not taken from the time of building, so a screen left open
    // sends the request of the stage that is on now.
    switch (war()->refreshTimeState()) {
    case Qualifiers: return war()->request434();
    case GroupStage: return war()->request444();
    case BetweenFights: return war()->request448();
    case FightOn: return void(alert("B-768"));
    // No fight can be asked for here, as after the last one of a day; on day 2 the text gets 32
    // and 16.
    default: alert(words("B-769", 2 * left, left));
    }
  }

  Ref<UMSWMemberModel> opponent_, me_;
  // This and the three pointers below have no value until show() sets them in the constructor.
  bool inFinals_;
  Sprite* board_;
  Node* own_;
  LMenu* button_;
  Countdown* pause_ = nullptr;
};

} // namespace

Ref<Node> warFight(int needWin, Ref<UMSWMemberModel> opponent) {
  return make<UMultiSWarVsTeamLayer>(needWin, std::move(opponent));
}
