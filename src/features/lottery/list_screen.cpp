/*
 * Shows the open lotteries as rows and takes the player from a tap to the result. A tap stores the
 * id and the remaining draws in chosen_ and times_, and draw, drawn and showResult then work from
 * these, not from the row. drawn keeps the answer in last_, because the result page is built only
 * when the animation has ended. The steps of the player guide are moved along the way, so the
 * order of the guide calls matters.
 */
#include "lottery/list_screen.h"

#include "engine/io/notices.h"
#include "lottery/board.h"
#include "lottery/draw_show.h"
#include "lottery/lucky_choice.h"
#include "lottery/results.h"
#include "lottery/row.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/hooks.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"

using namespace eng;

static const screens::Row row("GLotteryList", [] { return make<GLotteryList>(); });

static constexpr const char* shortage = "HeroLottery_Prepaid_Shortage";

// Steps of the guide to the first draw.
enum { AwaitsList = -39, FirstDraw = 40, FirstDrawDone = -40, FirstHero = 41 };
static bool guideIsAt(int step) { return KPlayerGuideSystem::shareKPlayerGuideSystem()->getGuideSerialNum() == step; }

GLotteryList::GLotteryList() : FramedScreen("title_lottery.png"), list_(addList(24, 262)) {
  // Rows are counted and built from rows_ whenever the table asks, so rows_ must be set before
  // readData. As long as the last draw had a crit, each row built twinkles.
  list_->setRows({this, [this] { return int(rows_.size()); }}, {this, [this](int index) {
                                                                  auto row = make<GTableViewCell>(rows_[size_t(index)]);
                                                                  if (last_.crit > 0) row->twinkle();
                                                                  return row;
                                                                }});
  list_->setTapped({this, [this](LTableViewCell*, int index) { tapped(index); }});
  list_->setTableViewDelegate(this);
  const auto addArrow = [this](float y, float turn) {
    auto* arrow = put(ground, picture("temple_arrow_down.png"),
                      {.at = {ground->size().w / 2, y}, .z = 20, .turn = turn, .hidden = true});
    arrow->run(forever(seq(fadeTo(.7f, 255), fadeTo(.7f, 50))));
    return arrow;
  };
  up_ = addArrow(ground->size().h - D(43), 180);
  down_ = addArrow(D(36), 0);
  everyFrame(true);

  // showList runs on every such notice, not just on the first list; the two notices about
  // fragments only cause a refresh.
  notices::on(this, "lotteries", &GLotteryList::showList);
  for (const char* changed : {"fragment shop closed", "K_Fragment_refresh_notification"})
    notices::on(this, changed, [] { lotteries()->refreshTaskList(); });
  lotteries()->requestList();
}

void GLotteryList::showList() {
  // Must be read before rows_ is replaced. A list that came empty leaves the next one still
  // counting as the first.
  const bool isFirst = rows_.empty(); // later ones may come below what a draw shows
  rows_ = lotteries()->getCurrentLotteryList();
  list_->readData(false);
  if (guideIsAt(AwaitsList)) guideToFirstDraw();
  if (isFirst && std::ranges::any_of(rows_, &GLotteryNodeInforModel::bringsLuck)) guideOnce(33, 1105);
}

// It is the first row, and costs nothing. Who has had it already needs no guide.
void GLotteryList::guideToFirstDraw() {
  // A first row that is ready now leads to step 40, the first draw; an empty list or a row still
  // waiting sets -40, as if that draw were done.
  const bool waits = !rows_.empty() && rows_[0].readyAt <= KUserInformationModel::deviceTime();
  KPlayerGuideSystem::shareKPlayerGuideSystem()->setGuideState(waits ? FirstDraw : FirstDrawDone);
}

void GLotteryList::update(float) {
  list_->setTouchMoved(!KPlayerGuideSystem::shareKPlayerGuideSystem()->covers()); // it points at rows
  const float y = list_->getNode()->at().y, height = list_->getTableViewHight();
  // For a list 300 high with 500 of rows, y = 300 shows only the lower arrow, 400 both and 500
  // only the upper one. The margin of 1 keeps an arrow from showing at the very end. If all rows
  // fit, both stay hidden.
  const bool more = height > list_->size().h;
  up_->setVisible(more && y > list_->size().h + 1);
  down_->setVisible(more && y < height - 1);
}

// Choosing.

void GLotteryList::tapped(int index) {
  const auto lottery = rows_[size_t(index)]; // answers bring other rows
  if (lottery.readyAt > KUserInformationModel::deviceTime()) return void(alert("Z-560"));
  // Nothing is stored until the waiting time and the price have passed, so a refused tap leaves
  // the earlier choice as it was.
  if (!judge(lottery)) return;
  chosen_ = lottery.id();
  times_ = lottery.times;
  switch (lottery.type) {
  case SoulExchange: return pushScreen(screen("WCardSoulExchange"));
  case DiamondExchange: return pushScreen(screen("WPrepaidExchange"));
  case EquipLottery: return lotteries()->getEquipLottery(chosen_, {this, &GLotteryList::showBoard});
  default: ask("X-052", {this, &GLotteryList::draw});
  }
}

void GLotteryList::tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell*, unsigned index) {
  // While the guide waits for the first draw, a tap on the picture must not lead off to another
  // screen.
  if (guideIsAt(FirstDraw)) return;
  pushScreen(make<WSelectLuckyHeroLayer>(rows_[index].luckyHero));
  guideDid({1105, 1109});
}

// A draw.

bool GLotteryList::judge(const GLotteryNodeInforModel& lottery) const {
  constexpr int freeDraw = 4;
  // Lottery 4 is let through without looking at its price. During the guide's first draw, suffices
  // gets no shortage name.
  return lottery.id() == freeDraw || suffices(lottery.price, guideIsAt(FirstDraw) ? nullptr : shortage);
}

void GLotteryList::draw() {
  // This also serves the button for another draw on the result page, so the lottery is looked up
  // by id and its price judged afresh each time.
  const auto* lottery = lotteries()->find(chosen_);
  if (!lottery) return void(alert("G-011")); // it has closed since the last draw
  if (judge(*lottery)) lotteries()->sendLottery(chosen_, {this, &GLotteryList::drawn});
}

// Handles each outcome of the request. Only Done goes on to the animation; the other results end
// here after their message, and a draw that fails during the guide's first step stops the guide.
// Closed refreshes the list as Done does, since the lottery shown is gone.
void GLotteryList::drawn(const LotteryDraw& draw) {
  enum { Done, TooFewDiamonds, Closed, TooFewCoins };
  if (draw.result == TooFewDiamonds) playerHooks.recharge(shortage);
  if (draw.result == TooFewCoins) alert("B-015");
  if (draw.result == Closed) alert("G-011");
  if (draw.result == Done || draw.result == Closed) lotteries()->refreshTaskList();
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  if (draw.result != Done && guideIsAt(FirstDraw)) guide->stop();
  // Without an answer, too: below the last result he sees what he has by now.
  if (result_ && (draw.result == Done || draw.result == Fields::failed)) closeScreen(result_.get());
  if (draw.result != Done) return;
  last_ = draw;
  times_--;
  // Without prizes there is neither animation nor result page. This return also keeps showResult,
  // which reads prizes[0], from running on an empty list.
  if (draw.prizes.empty()) return showLuckyHeroes(draw.luckyHeroes);
  if (guideIsAt(FirstDraw)) guide->park(); // until he has seen it
  overlayScreen(make<WLotteryAnimation>(draw.prizes, Call<void()>{this, &GLotteryList::showResult}));
}

void GLotteryList::showResult() {
  // drawn has already counted this draw, so a lottery that had one draw left arrives here with
  // times_ at 0 and the page gets an empty callback for another.
  const DrawResult about{.prizes = last_.prizes,
                         .luck = last_.luckAdded,
                         .crit = last_.crit,
                         .again = times_ > 0 ? Call<void()>{this, &GLotteryList::draw} : Call<void()>()};
  Ref<Node> result;
  if (chosen_ == 1) result = make<GLotteryResultLayer>(about);
  else result = make<JLotteryLayer>(about);
  result_ = result;
  overlayScreen(result);
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  // Ends the pause that drawn began with park. The guide must leave FirstDraw before the next line
  // can find it at FirstDrawDone, and only a hero as first prize takes it on to step 41.
  guide->resume();
  guide->gotoNextStep(FirstDraw);
  if (guideIsAt(FirstDrawDone) && last_.prizes[0].kind == Prize::Hero) guide->setGuideState(FirstHero);
  showLuckyHeroes(last_.luckyHeroes);
}

void GLotteryList::showBoard(const LotteryBoard& board) {
  constexpr int closed = 2;
  if (board.result == closed) lotteries()->refreshTaskList();
  // The lottery may have vanished while the answer was on its way, so the board opens only if it
  // is still found.
  const auto* lottery = lotteries()->find(chosen_);
  if (board.result == 0 && lottery) pushScreen(make<GEquipLottery>(*lottery, board));
}
