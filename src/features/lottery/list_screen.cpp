#include "lottery/list_screen.h"

#include "engine/io/notices.h"
#include "lottery/board.h"
#include "lottery/draw_show.h"
#include "lottery/lucky_choice.h"
#include "lottery/results.h"
#include "lottery/row.h"
#include "navigation/screens.h"
#include "player/hooks.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"

using namespace eng;

static const screens::Row row("GLotteryList", [] { return make<GLotteryList>(); });

static constexpr const char* shortage = "HeroLottery_Prepaid_Shortage";

GLotteryList::GLotteryList() : FramedScreen("title_lottery.png"), list_(addList(24, 262)) {
  list_->setRows({this, [this] { return int(rows().size()); }},
                 {this, [this](int index) {
                    auto row = make<GTableViewCell>(rows()[size_t(index)], Call<void()>{this, &GLotteryList::refresh});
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

  lotteries()->requestList({this, &GLotteryList::showList});
  for (const char* changed : {"fragment shop closed", "K_Fragment_refresh_notification"})
    notices::on(this, changed, [this] { refresh(); });
  if (guideOnce(33, 1105)) {
    list_->setTouchMoved(false);
    KPlayerGuideSystem::shareKPlayerGuideSystem()->setDelegate(this);
  }
}

void GLotteryList::guideEndNotification(int) { list_->setTouchMoved(true); }

void GLotteryList::refresh() { lotteries()->refreshTaskList({this, &GLotteryList::showList}); }
void GLotteryList::showList() { list_->readData(false); }

void GLotteryList::update(float) {
  const float y = list_->getNode()->at().y, height = list_->getTableViewHight();
  const bool more = height > list_->size().h;
  up_->setVisible(more && y > list_->size().h + 1);
  down_->setVisible(more && y < height - 1);
}

// Choosing.

void GLotteryList::tapped(int index) {
  if (index >= int(rows().size())) return;
  const auto& lottery = rows()[size_t(index)];
  if (lottery.readyAt > KUserInformationModel::deviceTime()) return void(alert("Z-560"));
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
  if (index >= rows().size()) return;
  pushScreen(make<WSelectLuckyHeroLayer>(rows()[index].luckyHero, Call<void(int)>{this, [this](int hero) {
                                                                                    lotteries()->setLuckyHero(hero);
                                                                                    showList();
                                                                                  }}));
  guideDid({1105, 1109});
}

// A draw.

bool GLotteryList::judge(const GLotteryNodeInforModel& lottery) const {
  constexpr int freeDraw = 4;
  return lottery.id() == freeDraw || suffices(lottery.price, shortage);
}

void GLotteryList::draw() {
  const auto* lottery = lotteries()->find(chosen_);
  if (!lottery) return void(alert("G-011")); // it has closed since the last draw
  if (judge(*lottery)) lotteries()->sendLottery(chosen_, {this, &GLotteryList::drawn});
}

void GLotteryList::drawn(const LotteryDraw& draw) {
  enum { Done, TooFewDiamonds, Closed, TooFewCoins };
  if (draw.result == TooFewDiamonds) playerHooks.recharge(shortage);
  if (draw.result == TooFewCoins) alert("B-015");
  if (draw.result == Closed) alert("G-011");
  if (draw.result != TooFewDiamonds && draw.result != TooFewCoins) refresh(); // also without an answer
  if (draw.result != Done) return;
  last_ = draw;
  times_--;
  if (result_) closeScreen(result_.get());
  if (!draw.prizes.empty())
    overlayScreen(make<WLotteryAnimation>(draw.prizes, Call<void()>{this, &GLotteryList::showResult}));
  guideDid({40, 10});
}

void GLotteryList::showResult() {
  const DrawResult about{.prizes = last_.prizes,
                         .luck = last_.luckAdded,
                         .crit = last_.crit,
                         .again = times_ > 0 ? Call<void()>{this, &GLotteryList::draw} : Call<void()>()};
  Ref<Node> result;
  if (chosen_ == 1) result = make<GLotteryResultLayer>(about);
  else result = make<JLotteryLayer>(about);
  result_ = result;
  overlayScreen(result);
  showLuckyHeroes(last_.luckyHeroes);
}

void GLotteryList::showBoard(const LotteryBoard& board) {
  constexpr int closed = 2;
  if (board.result == closed) refresh();
  const auto* lottery = lotteries()->find(chosen_);
  if (board.result == 0 && lottery) pushScreen(make<GEquipLottery>(*lottery, board));
}
