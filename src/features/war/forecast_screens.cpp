// Predictions: the days of the finals, the pairs of one of them, and their fights to be seen again.
#include "data/texts.h"
#include "engine/io/notices.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/buttons.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/table_view.h"
#include "war/screens.h"

#include <algorithm>

using namespace eng;

namespace {

// Builds the screens for predictions: the days of the finals, the pairs of one day, and the fights
// of one pair. A tapped day sends request 439, whose answer fills lastPairs and pushes the pairs;
// each cell there keeps its own copy of its pair, so a change in lastPairs shows once the list is
// read again. A prediction goes out by request 436 and comes back to the layer, which writes it
// into lastPairs and redraws. From a closed pair the replay button leads to the fights, and each
// of them is fetched by request 440.
UMultiSWarManager* war() { return UMultiSWarManager::shareMultiSWarManager(); }

// The days, the latest first.
class UMultiSWarMyForecastLayer : public WarScreen {
public:
  UMultiSWarMyForecastLayer() : WarScreen("msw_my_forecast.png") {
    auto* list = addList(24, 262);
    // Row 0 is the latest day: with 3 days, rows 0, 1 and 2 are days 3, 2 and 1. The tap below
    // turns a row into a day by the same sum, so the two must change together.
    list->setRows([] { return days(); }, [](int index) { return row(days() - index); });
    list->setTapped([](LTableViewCell*, int index) { war()->request439(days() - index, true); });
    notices::on(this, warTimeChanged, [list] { list->readData(false); });
  }

private:
  static Ref<LTableViewCell> row(int day) {
    auto row = LTableViewCell::create("table_cell_bg_base.png");
    auto* plate = put(row.get(), picture("msw_vs_bg_3.png"), {.at = row->middle()});
    const int left = fightersOn(day);
    // The picture is named after the step of that day: 4 fighters left gives msw_round_8_4_2.png,
    // while 1 left has a picture of its own.
    put(plate, tryPicture(left == 1 ? "msw_finals_1.png" : fmt("msw_round_%d_%d_2.png", 2 * left, left)),
        {.at = plate->middle()});
    return row;
  }
  static int days() { return war()->getMyForecastCount(); }
};

// A pair: the player backs one of them until the day's first fight, and can see all fights after that.
class UMultiSWarForecastCell : public LTableViewCell {
public:
  UMultiSWarForecastCell(int day, int index, const UMSWForecatUnit& pair, Call<void(std::string)> backed)
      : day_(day), index_(index), isOpen_(war()->isCanForecast(day)), pair_(pair), backed_(std::move(backed)) {
    setPicture("msw_forecast_cell_bg.png");
    setLooks(0);
    // Either place may be empty, because request439 fills in just the members the answer holds.
    for (int member : {0, 1})
      if (pair_.members[member]) addMember(member);
    if (isOpen_ || !pair_.members[0] || !pair_.members[1]) return;
    const int upper = pair_.members[0]->getWinFight(), lower = pair_.members[1]->getWinFight();
    const bool gaveUp = std::min(upper, lower) == UMSWMemberModel::gaveUp;
    // One who gave up loses to one who did not, however few wins the other has; otherwise the
    // winner needs enough wins. Equal counts get no mark. The test by min relies on gaveUp being
    // lower than a real count. The heights 96 and 24 are 12 above the feet that addMember uses.
    if (upper != lower && (gaveUp || std::max(upper, lower) == UMSWMemberModel::enough))
      put(this, picture("msw_win_word.png"), {.at = DP(218, upper > lower ? 96 : 24), .anchor = {0, 0}, .scale = .9f});
    if (gaveUp) return;
    // Each fight gives one of the two a win, so the sum is the number of fights fought: 2 wins
    // against 1 pass 3. The index goes up by one because request440 counts pairs from 1.
    auto* button =
        put(this,
            captioned("btn_replay_normal.png", DS(50, 30),
                      [day, index, upper, lower] { overlayScreen(warReplays(day, index + 1, upper + lower)); }),
            {.at = DP(242, 72)});
    button->getSprite()->setScale(.8f);
  }

private:
  // Member 0 takes the upper half of the cell and member 1 the lower. The name is put first, since
  // the strength and server begin where its box ends.
  void addMember(int index) {
    const auto& member = *pair_.members[index];
    const float foot = index == 0 ? 84 : 12;
    auto* name = put(this, fittedName(member.getMemberName(), D(11), D(80)),
                     {.at = DP(16, foot + 56), .anchor = {0, .5f}, .color = Color{255, 255, 0}});
    put(this, fitted(words("B-785", member.getFightValue()) + "  " + member.getServerName(), D(10), DS(125, 14)),
        {.at = {name->box().x + name->box().w + D(6), D(foot + 56)}, .anchor = {0, .5f}});
    const int wins = member.getWinFight();
    const bool gaveUp = !isOpen_ && wins == UMSWMemberModel::gaveUp;
    auto* board = put(this, picture(gaveUp ? "msw_forecast_team_cell_bg_giveup.png" : "msw_forecast_team_cell_bg.png"),
                      {.at = DP(15, foot), .anchor = {0, 0}});
    if (gaveUp) put(board, picture("msw_giveup_word.png"), {.at = board->middle()});
    else
      for (size_t i = 0; i < member.getCardInfoArray().size(); i++)
        put(board, warHead(*member.getCardInfoArray()[i]),
            {.at = {D(37 * float(i) + 10), board->size().h / 2 - D(2)}, .anchor = {0, .5f}, .scale = .65f});
    // While the day is open there are no wins to show, so the place has the button instead.
    // Afterwards the count must be within range, because warWins uses it as an offset into a strip
    // of digits.
    if (isOpen_) addButton(index);
    else if (wins >= 0 && wins <= UMSWMemberModel::enough)
      put(board, warWins(wins, 10), {.at = DP(-5, -5), .anchor = {0, 0}, .scale = .6f});
  }

  void addButton(int index) {
    const auto& member = *pair_.members[index];
    const Vec at = DP(242, index == 0 ? 104 : 32);
    put(this, fitted(words("B-758", member.getForecastCount()), D(9), DS(60, 12)),
        {.at = at + DP(0, 21), .color = Color{255, 150, 120}});
    const bool chosen = pair_.myForecast == index;
    // Once one of the pair is backed, the other gets no button; with no predictions left, an
    // unbacked pair gets none at all. The number of backers is put before this return, so it shows
    // in either case.
    if (!chosen && (pair_.myForecast >= 0 || war()->lastPairs.forecastsLeft <= 0)) return;
    const Call<void()> back{this, [=, this] {
                              war()->request436(day_, member.getGUID(), {this, [=, this](int code) {
                                                                           // Code 0 means the server has taken the prediction.
                                                                           // Other codes change nothing here, as request436
                                                                           // deals with them itself.
                                                                           if (code == 0) backed_(member.getGUID());
                                                                         }});
                            }};
    auto* button = put(this, captioned(chosen ? "msw_menu_forecasted.png" : "msw_menu_forecast.png", DS(50, 28), back),
                       {.at = at});
    button->getSprite()->setScale(.8f);
    button->setTouchSpecially(!chosen); // his choice stays as bright as the others
    button->setTouchEnabled(!chosen);
  }

  const int day_, index_;
  // Read once when the cell is made. A change of time leads to new cells, which read it afresh.
  const bool isOpen_;
  const UMSWForecatUnit pair_;
  const Call<void(std::string)> backed_;
};

class UMultiSWarForecastLayer : public WarScreen {
public:
  UMultiSWarForecastLayer() : WarScreen("msw_my_forecast.png") {
    list_ = addList(58, 228);
    list_->setRows([] { return int(war()->lastPairs.pairs.size()); }, {this, &UMultiSWarForecastLayer::row});
    list_->setSelectedCount(0);
    count_ = put(this, text("", D(11)), {.at = DP(20, 45), .anchor = {0, .5f}, .color = Color{255, 215, 80}});
    put(this, fitted(words("B-757"), D(11), DS(280, 14)),
        {.at = DP(20, 29), .anchor = {0, .5f}, .color = Color{220, 220, 220}});
    show();
    // A change of time does not redraw at once: it asks the server, and the quiet answer posts
    // warPairsChanged, which does.
    notices::on(this, warTimeChanged, ask);
    notices::on(this, warPairsChanged, [this] { show(); });
  }

private:
  Ref<LTableViewCell> row(int index) {
    return make<UMultiSWarForecastCell>(war()->lastPairs.day, index, war()->lastPairs.pairs[size_t(index)],
                                        Call<void(std::string)>{this, &UMultiSWarForecastLayer::createForecstOK});
  }

  // Carries an accepted prediction into lastPairs without asking the server again. The member is
  // found by guid, not by row, and the reread list then builds cells in which the backed one is
  // marked and his opponent has lost his button.
  void createForecstOK(std::string guid) {
    for (auto& pair : war()->lastPairs.pairs)
      for (int index : {0, 1}) {
        const auto& member = pair.members[index];
        if (!member || member->getGUID() != guid) continue;
        member->setForecastCount(member->getForecastCount() + 1);
        pair.myForecast = index;
      }
    war()->lastPairs.forecastsLeft--;
    show();
  }

  // With opens false the answer replaces lastPairs in place and does not push a second screen of
  // pairs.
  static void ask() { war()->request439(war()->lastPairs.day, false); }
  void show() {
    count_->setText(words("B-756", war()->lastPairs.forecastsLeft));
    list_->readData(false);
  }

  LTableView* list_;
  Label* count_;
  systems::Hook<systems::Load> again_{systems::Load::Screens, ask};
};

// The fights of a pair. Those that have not been fought are grey.
class UMultiSWarVideoLayer : WarPictures, public Modal {
public:
  UMultiSWarVideoLayer(int day, int pair, int fought) : Modal(-129, 127) {
    auto* panel = put(this, make<Node>(), {.at = middle(), .anchor = {.5f, .5f}});
    panel->setSize(DS(226, 325));
    const float middle = panel->size().w / 2, height = panel->size().h;
    auto lower = slice("other/msw_video_bg_2.png");
    const float width = lower->size().w;
    lower->setStretch({0, 0, width, 2});
    lower->setSize({width, D(250)});
    put(panel, lower, {.at = {middle, 0}, .anchor = {.5f, 0}});
    put(panel, picture("other/msw_video_bg_1.png"), {.at = {middle, height}, .anchor = {.5f, 1}});
    put(panel, picture("msw_video_bg_title.png"), {.at = {middle, height - D(4)}, .anchor = {.5f, 1}});
    addCross(panel, {this, [this] { closeScreen(this); }}, Cross::Box);
    float y = D(20);
    // Heights grow upwards from the foot of the panel, so counting down puts the last fight at the
    // bottom and fight 1 on top. With 3 fought, fights 1 to 3 can be tapped and the later ones
    // cannot.
    for (int fight = WarCalendar::fights; fight > 0; fight--) {
      const bool there = fight <= fought;
      auto* button = put(panel, LButton::create(there ? "msw_vs_bg_1.png" : "msw_vs_bg_2.png"),
                         {.at = {middle, y}, .anchor = {.5f, 0}});
      put(button, picture(fmt(there ? "msw_round_%d.png" : "msw_round_%d_1.png", fight)), {.at = button->middle()});
      button->setTouchEnabled(there);
      button->setTarget([=] { war()->request440(day, pair, fight); }, TouchBegin);
      y += button->size().h + D(2);
    }
  }
};

} // namespace

Ref<Node> warDays() { return make<UMultiSWarMyForecastLayer>(); }
Ref<Node> warPairs() { return make<UMultiSWarForecastLayer>(); }
Ref<Node> warReplays(int day, int pair, int fights) { return make<UMultiSWarVideoLayer>(day, pair, fights); }
