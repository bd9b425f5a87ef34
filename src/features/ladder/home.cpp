// The ladder's first screen: its two stages, with what the player has reached there, and his honour.
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "ladder/screens.h"
#include "navigation/framed_screen.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/user.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/buttons.h"
#include "ui/countdown.h"
#include "ui/labels.h"
#include "ui/number_slot.h"

using namespace eng;

// Uses the time zone of the device. localtime_r() fills a struct of our own, where localtime()
// would share one between its callers.
std::tm calendarDay(int64_t moment) {
  const time_t seconds = moment;
  std::tm day{};
  localtime_r(&seconds, &day);
  return day;
}

// tm_mon counts from 0, so March is 2 there and 3 in the text.
static std::string dayAndMonth(int64_t moment) {
  const auto day = calendarDay(moment);
  return words("B-370", day.tm_mday, day.tm_mon + 1);
}

namespace {

// Keeps the last good answer in ladder_ and builds everything below content_ from it. The ends of
// the countdowns, the notice of an ended stage and a reload of the screens all lead to askAnew(),
// and its answer to show(), which replaces the content as a whole.
class RPvpHightLadderStartLayer : public FramedScreen, public KUserInformationNotification {
public:
  // Expects an answer with code 0, as its callers have checked: with another code show() builds
  // nothing and honour_ stays null.
  explicit RPvpHightLadderStartLayer(const RHightLadderInterInfor& ladder) : FramedScreen("pvp_paiweisai.png") {
    frame_ = addFrame(18, 282);
    show(ladder);
    // Comes after show(), which makes the honour_ slot that the notification writes to.
    KUserInformationModel::shareKUserInformationModel()->registerNotificationList(this);
    notices::on(this, "ladder stage ended", &RPvpHightLadderStartLayer::askAnew);
    guideOnce(32, 1085);
  }

private:
  void askAnew() { request241({this, &RPvpHightLadderStartLayer::show}); }

  void show(const RHightLadderInterInfor& ladder) {
    // After an error the former content and ladder_ stay as they are.
    if (ladder.code != 0) return;
    ladder_ = ladder;
    // Takes the old buttons and countdowns along, so no earlier countdown goes on to ask again
    // beside the new one.
    if (content_) content_->remove();
    content_ = put(frame_, make<Node>());
    auto* qualifying =
        addButton(2, "pvp_pipei.png", "pvp_pipeizia.png", {this, &RPvpHightLadderStartLayer::openGroups});
    // The division gives whole hours and drops the rest: 7200 seconds are 2, and so are 9000.
    addStage(qualifying, ladder.qualifying, words("B-367", ladder.resultsEvery / 3600));
    auto* total = addButton(1, "pvp_zongbang.png", "pvp_zengbangzheng.png",
                            {this, [this] { pushScreen(totalRanking(ladder_.total)); }});
    addStage(total, ladder.total, words("B-372"));
    addHonour(addButton(0, "pvp_duihua3.png", "pvp_duihuanzia.png", [] {
      // Asks for the present honour first. A good answer stores it before the callback runs, so
      // the shop opens with the right amount.
      request213([](int code) {
        if (code == 0) pushScreen(honourShop());
      });
    }));
    auto* rewards =
        put(content_.get(),
            captioned("pvp_paiminmgjiangl.png", DS(66, 36), [] { pushScreen(screen("RCCPvpHightLadderTotalReward")); }),
            {.at = total->at() + DP(-92, -16), .z = 1});
    rewards->getSprite()->setScale(.7f);
    // A countdown that shows nothing and asks anew when the time is up. 0 means that the time is
    // not known, and then there is none.
    if (ladder.nextChange > 0)
      put(content_.get(), make<Countdown>(Countdown::Shown(), Call<void()>{this, &RPvpHightLadderStartLayer::askAnew}))
          ->set(ladder.nextChange);
  }

  void openGroups() {
    // Without a group there is none to open first, and its number serves as an index there.
    if (ladder_.group == 0) return;
    requestGroups({this, [this](const LadderGroups& groups) {
                     if (groups.empty()) return;
                     pushScreen(ladderGroups(ladder_, groups));
                     // Opening the groups again from the same answer would otherwise repeat the
                     // welcome. It comes after the push, because the new screen reads the flag.
                     ladder_.isFirst = false;
                   }});
  }

  // Rows count from the bottom: 0 is honour, 1 the total stage, 2 the qualifying one. The three
  // share the frame with a margin of 5 below and above. If D() changed nothing, buttons 80 high in
  // a frame of 270 would have gaps of 10 and centres at 45, 135 and 225.
  LButton* addButton(int row, const char* ground, const char* title, Call<void()> tapped) {
    auto button = LButton::create(ground);
    const float height = button->size().h, gap = (frame_->size().h - D(10) - 3 * height) / 2;
    put(button.get(), picture(title), {.at = DP(63, 60)});
    button->setTarget([tapped] { tapped(); });
    return put(content_.get(), button, {.at = {frame_->size().w / 2, D(5) + height / 2 + float(row) * (height + gap)}});
  }

  void addStage(LButton* button, const LadderStage& stage, const std::string& about) {
    constexpr Color quiet{255, 226, 200};
    // The texts stand out from the picture.
    const auto plate = [button](float width, Vec at) {
      return put(button, slice("parameter_black_min.png", DS(width, 15)), {.at = at, .opacity = 200});
    };
    auto* dates = plate(128, DP(196, 66));
    put(dates, fitted(words("B-368", dayAndMonth(stage.from), dayAndMonth(stage.to)), D(8.5f), DS(118, 12)),
        {.at = dates->middle(), .color = Color{245, 230, 150}});
    // A closed stage still shows its dates, but cannot be tapped, and has neither rank nor clock.
    button->setTouchEnabled(stage.isOpen);
    if (!stage.isOpen) return;
    put(button, picture("pvp_nidepaiming.png"), {.at = DP(118, 38)});
    put(button, digits(fmt("%d", stage.rank), "other/number_1.png", DS(11, 15)),
        {.at = DP(152, 38), .anchor = {0, .5f}});
    auto* foot = plate(174, DP(173, 16));
    put(foot, fitted(about, D(9), DS(78, 12)), {.at = {D(5), foot->middle().y}, .anchor = {0, .5f}, .color = quiet});
    auto* clock =
        put(foot, text("00:00:00", D(9)), {.at = {foot->size().w - D(4), foot->middle().y}, .anchor = {1, .5f}});
    // Set against the left edge of the clock, so the clock has to be placed before it.
    put(foot, fitted(words("A-133"), D(9), DS(44, 12)),
        {.at = {clock->box().x - D(3), foot->middle().y}, .anchor = {1, .5f}, .color = quiet});
    // Split by 3600, 60 and 1, so 3725 seconds read 01:02:05.
    const auto showTime = [clock](int64_t seconds) {
      clock->setText(timeText(seconds, {{0, "%02d:%02d:%02d", {3600, 60, 1}}}));
    };
    // At the end of the stage the whole ladder is asked for again, not this stage alone.
    put(button,
        make<Countdown>(Countdown::Shown(clock, showTime), Call<void()>{this, &RPvpHightLadderStartLayer::askAnew}))
        ->set(stage.left);
  }

  void addHonour(LButton* button) {
    put(button, picture("pvp_niderongyu.png"), {.at = DP(118, 20)});
    // Must be set before the call below, which writes the number into it.
    honour_ = put(button, make<NumberSlot>("pvp_honour.png", 80), {.at = DP(208, 20)});
    refreshMarkingNotification();
  }
  void refreshMarkingNotification() override {
    honour_->setText(fmt("%d", KUserInformationModel::shareKUserInformationModel()->getMarking()), {240, 120, 100});
  }

  const Sheet sheet_{"pvp_war.plist"};
  RHightLadderInterInfor ladder_;
  Node* frame_;
  Weak<Node> content_;
  NumberSlot* honour_ = nullptr;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { askAnew(); }};
};

} // namespace

Ref<Node> ladderHome(const RHightLadderInterInfor& ladder) { return make<RPvpHightLadderStartLayer>(ladder); }
