// The war's first screen: the reigning champion, what the player can do now, and for how long.
#include "data/texts.h"
#include "engine/io/notices.h"
#include "engine/text/digits.h"
#include "navigation/screens.h"
#include "player/levels.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/countdown.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/level_plate.h"
#include "war/screens.h"

using namespace eng;

namespace {

// Draws the war's first screen and keeps it in step with the state of the war. warTimeChanged
// renews the buttons and the line of text; warHomeChanged renews the champion as well.
// updateMidMenu picks a caption and an action for the one middle button from the time and the
// player's state, then writes a fixed text or starts the countdown. The actions check the state
// again when tapped, because the war may have moved on since the button was drawn. The functions
// at the end make small pieces that the prediction screens use too.
constexpr char openingLevel[] = "Config_of_Across_PVP";

UMultiSWarManager* war() { return UMultiSWarManager::shareMultiSWarManager(); }

class UMultiSWarMainLayer : public WarScreen {
public:
  UMultiSWarMainLayer() : WarScreen("msw_lab_main_layer_title.png") {
    const float middle = size().w / 2, foot = D(15);
    action_ = put(this, captioned("msw_signup.png", DS(90, 40)), {.at = {middle, foot}, .anchor = {.5f, 0}});
    put(this, captioned("msw_menu_rank.png", DS(90, 40), [] { pushScreen(warChampions()); }),
        {.at = {middle - D(96), foot}, .anchor = {.5f, 0}});
    predictions_ = put(this, captioned("msw_myforecast_menu.png", DS(90, 40), {this, &UMultiSWarMainLayer::predict}),
                       {.at = {middle + D(96), foot}, .anchor = {.5f, 0}});
    state_ = put(this, text("", D(12)), {.at = {middle, foot + D(50)}, .color = Color{195, 195, 195}});
    panel_ = put(body, picture("other/msg_camp_ng.png"), {.at = DP(160, 85), .anchor = {.5f, 0}});
    // The countdown must exist before updateMidMenu runs below, which begins by stopping it. At
    // its end request437 asks the server quietly, and the answer comes back as warHomeChanged,
    // which redraws this screen for the next state.
    left_ = put(this, make<Countdown>(Countdown::Shown{this, [this](int64_t) { showTime(); }},
                                      Call<void()>{[] { war()->request437(false); }}));
    notices::on(this, warTimeChanged, [this] { updateMidMenu(); });
    notices::on(this, warHomeChanged, [this] {
      updateChampionInfo();
      updateMidMenu();
    });
    updateChampionInfo();
    updateMidMenu();
  }

private:
  // What the war lets the player do.

  void updateMidMenu() {
    // Whatever the former state left running has to end first, or its next tick would write over
    // the new text. The buttons are opened again too, since showFinals may have closed them.
    left_->stop();
    stopTimer("first fight");
    open(true);
    const auto row = war()->getTableUnit();
    const auto player = war()->getPlayerState();
    switch (const auto time = war()->refreshTimeState()) {
    case BeforeSignUp:
      offer("msw_signup.png", &UMultiSWarMainLayer::signUp);
      return tell(row ? words("B-726", row->getSignUpStart().day) : words("B-732"));
    case SignUp:
      if (player == Joined) {
        offer("msw_formation.png", &UMultiSWarMainLayer::arrange);
        return countDown();
      }
      offer("msw_signup.png", &UMultiSWarMainLayer::signUp);
      return tell(player == NotJoined ? words("B-727") : "");
    case SignUpOver:
    case Qualifiers:
    case GroupStage:
      // Before the qualifiers begin the button is already there; fight() then answers with the day
      // and hour of the start.
      offer(time == GroupStage ? "msw_btn_lab_fight2.png" : "msw_btn_lab_fight1.png", &UMultiSWarMainLayer::fight);
      return countDown();
    default:
      offer(isFinal() ? "msw_finals_btn_menu_lab.png" : "msw_btn_lab_fight3.png", &UMultiSWarMainLayer::fight);
      showFinals(time);
    }
  }

  static bool isFinal() { return war()->getMyForecastCount() == WarCalendar::lastDay; }

  void showFinals(EMSW_Time_State time) {
    const int hour = war()->getFight3OpenHour();
    const std::string today = war()->isOver() ? words("B-778") : words(isFinal() ? "B-792" : "B-731", hour);
    switch (war()->getPlayerState()) {
    case Qualified: {
      // With 8 fighters left the text is given 8, 4 and the hour. With one left the player has
      // nobody to meet, so he reads the same text as one with no more fights.
      const int left = fightersOn(war()->getMyForecastCount());
      return tell(left == 1 ? words("B-728") : left == 2 ? words("B-729", hour) : words("B-730", left, left / 2, hour));
    }
    case Fighting:
      // During a fight both buttons are closed and the time runs on below.
      if (time == FightOn) open(false);
      else if (war()->getNextFight3Round() < 0) {
        tell(today);
        // A negative round means that the first fight is not yet set. The timer looks once a
        // second until the round is above zero; updateMidMenu then stops it and comes back here to
        // start the countdown.
        return every("first fight", 1, {this, [this] {
                                          if (war()->getNextFight3Round() > 0) updateMidMenu();
                                        }});
      }
      return countDown();
    case NoMoreFights: open(false); return tell(words("B-728"));
    default: tell(today);
    }
  }

  void offer(const char* caption, void (UMultiSWarMainLayer::*action)()) {
    action_->setSprite(picture(caption));
    action_->setTarget(this, action);
  }
  void open(bool open) {
    action_->setTouchEnabled(open);
    predictions_->setTouchEnabled(open);
  }
  void tell(std::string_view told) { state_->setText(told); }

  // The time that is left, and until what.

  void countDown() {
    // Without time left the countdown is not started, because its end would ask the server again
    // at once, and the answer would lead back here.
    if (const int seconds = war()->getRemainTime(); seconds > 0) left_->set(seconds);
    else tell("");
  }

  // By the war's clock, which the server may have put right meanwhile.
  void showTime() {
    constexpr int minute = 60, hour = 3600, day = 86400;
    const int seconds = war()->getRemainTime();
    if (seconds <= 0) return tell("");
    const std::string length = timeText(
        seconds,
        {{day + 1, "A-173", {day}}, {hour + 1, "B-733", {hour}}, {minute + 1, "B-734", {minute}}, {0, "B-735", {1}}});
    switch (war()->refreshTimeState()) {
    case SignUp: return tell(words("B-736", length));
    case SignUpOver: return tell(words("B-737", length));
    case Qualifiers: return tell(words("B-738", length));
    case GroupStage: return tell(words("B-739", length));
    // Minutes and seconds are told apart here: 125 seconds left are given as 2 and 5.
    case FightOn: return tell(words("B-740", seconds / minute, seconds % minute));
    default: tell(words("B-741", war()->getNextFight3Round(), seconds / minute, seconds % minute));
    }
  }

  // The buttons.

  static bool isHighEnough(const char* refusal) {
    const int level = levelOpenClass(openingLevel);
    const bool high = KExpLevelSystem::shareKExpLevelSystem()->getLevel() >= level;
    if (!high) alert(words(refusal, level));
    return high;
  }

  void signUp() {
    if (!war()->getTableUnit()) return void(alert("B-744"));
    if (!isHighEnough("B-745")) return;
    const auto time = war()->refreshTimeState();
    const auto player = war()->getPlayerState();
    if (time == BeforeSignUp) alert("B-746");
    else if (time == SignUp && player == NotJoined) war()->request431();
    else alert(time == SignUp && player == Joined ? "B-747" : "B-712");
  }

  void arrange() {
    if (war()->refreshTimeState() != SignUp) alert(war()->getTableUnit() ? "B-712" : "B-744");
    else if (war()->getPlayerState() == Joined) war()->request446();
    else alert("B-751");
  }

  void fight() {
    const auto row = war()->getTableUnit();
    const auto player = war()->getPlayerState();
    // Must come before the start of the qualifiers is read from the row further down.
    if (!row) return void(alert("B-744"));
    if (player == NotJoined) return void(alert("B-752"));
    if (player == NoMoreFights) return void(alert("B-790"));
    const auto time = war()->refreshTimeState();
    const int today = war()->getMyForecastCount();
    // A player who is out may still enter on the day he lost: with lost round 3 he gets in on day
    // 3 and is turned away on day 4. The test for today above zero keeps a lost round of 0 from
    // matching before the finals.
    const bool sawItsEnd = today > 0 && today == war()->getLostRound();
    // Compares the order of the enumerators, so the states before SignUpOver must stay in front of
    // it.
    if (time < SignUpOver) return;
    if (time == SignUpOver) return void(alert(words("B-753", row->getFight1Start().day, row->getFight1Start().hour())));
    if (player == Out && !sawItsEnd) return void(alert("B-754"));
    if (time == Qualifiers) war()->request433(true);
    else if (time == GroupStage) war()->request443(true);
    else if (time == FightOn && player == Fighting) alert("B-755");
    else war()->request447();
  }

  void predict() {
    if (!war()->getTableUnit()) return void(alert("B-744"));
    if (!isHighEnough("B-748")) return;
    if (war()->refreshTimeState() == BeforeSignUp) alert("B-746");
    else if (war()->getMyForecastCount() > 0) pushScreen(warDays());
    else alert("B-750");
  }

  // The champion.

  void updateChampionInfo() {
    constexpr Color golden{255, 215, 80}, green{124, 232, 9};
    // The panel is rebuilt from nothing each time, so a new champion does not land on top of the
    // former one.
    panel_->clear();
    const float middle = panel_->size().w / 2;
    put(panel_, picture("msw_main_title.png"), {.at = {middle, D(145)}, .anchor = {.5f, 0}});
    auto* strip = put(panel_, picture("msw_card_bg.png"), {.at = {middle, D(30)}, .anchor = {.5f, 0}, .opacity = 200});
    const auto champion = war()->getMainMember();
    // A session of zero counts as no champion, and two lines of text take his place.
    if (!champion || !champion->getSession()) {
      put(panel_, text(words("B-742"), D(15)), {.at = {middle, D(120)}, .color = golden});
      put(panel_, text(words("B-743"), D(12)), {.at = {middle, D(100)}, .color = Color{255, 228, 185}});
      return;
    }
    addSession(champion->getSession());
    // The anchor decides the side: with 1 the text ends at the given point, with 0 it begins
    // there. Name and level thus stay 10 to either side of the middle, whatever the length of the
    // name.
    const auto line = [&](const std::string& told, Vec at, float anchor, float room, Color color) {
      put(panel_, fitted(told, D(12), DS(room, 16)), {.at = at, .anchor = {anchor, .5f}, .color = color});
    };
    line(champion->getMemberName(), {middle - D(10), D(122)}, 1, 115, golden);
    put(panel_, levelPlate(champion->getLevel()), {.at = {middle + D(10), D(122)}, .anchor = {0, .5f}, .scale = 1.3f});
    line(words("B-786", champion->getServerName()), {middle - D(10), D(98)}, 1, 125, green);
    const std::string& guild = champion->getGuildName();
    line(guild.empty() ? words("B-709") : words("B-708", guild), {middle + D(5), D(98)}, 0, 125, green);
    float x = D(4);
    for (auto& hero : champion->getCardInfoArray()) {
      put(strip, warHead(*hero), {.at = {x, strip->size().h / 2 - D(1)}, .anchor = {0, .5f}, .scale = .62f});
      x += D(37);
    }
  }

  // Which of the wars he has won, between two ornaments.
  void addSession(int session) {
    auto* line = put(panel_, make<Node>(), {.anchor = {.5f, .5f}});
    float width = 0;
    const auto add = [&]<class T>(Ref<T> part) {
      const Vec at{width, 0};
      width += part->size().w;
      put(line, part, {.at = at, .anchor = {0, 0}});
    };
    add(picture("msw_di_2.png"));
    add(digits(fmt("%d", session), "other/msw_num.png", DS(16, 22)));
    add(picture("msw_jie_2.png"));
    line->setSize({width, D(21)});
    line->setAt({panel_->size().w / 2, D(180)});
  }

  LMenu *action_, *predictions_;
  Label* state_;
  Sprite* panel_;
  Countdown* left_;
};

} // namespace

Ref<Node> warHome() { return make<UMultiSWarMainLayer>(); }

Ref<Node> warWins(int wins, float gap) {
  auto mark = picture("msw_win_.png");
  auto number = picture("other/msw_win_num.png");
  // Cuts one digit out of a strip in which each is 25 wide: 2 wins take the part from 50 to 75.
  // The count is not checked here, so the caller must keep it within the strip.
  number->setPart({D(25) * float(wins), 0, D(25), D(33)});
  put(mark.get(), number, {.at = {mark->size().w + D(gap), 0}, .anchor = {0, 0}, .turn = -30});
  return mark;
}

Ref<LHearCard> warHead(const KCardInfoModel& hero) {
  auto head = LHearCard::createHead(hero.getCardInfo()->getCardSerialNum(), hero.getCardStrengthLev());
  // createHead may give nothing, and then the caller receives nothing as well.
  if (head) head->setLevel(hero.getCardLevel(), true);
  return head;
}
