/*
 * Holds the open lotteries and carries each request to the server and its answer back. The list in
 * open_ is replaced as a whole by each good answer to 83, while draws and boards are not stored
 * but handed to the caller's told. Answers that cost or bring something first correct the local
 * diamonds and coins, and only then is the caller told. init() must have opened the tables before
 * a list is read, because each entry points to its fixed row there.
 */
#include "lottery/system.h"

#include "data/hero_levels.h"
#include "engine/io/notices.h"
#include "network/manager.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "support/systems.h"
#include "ui/alerts.h"

#include <algorithm>

using namespace eng;

static const systems::Hook clean(systems::Clean::Lottery, GLotteryNodeSystem::cleanLotterySystem);

// The amount comes as a positive number and is taken off here. Currencies other than diamonds and
// coins, such as a free draw, change nothing.
static void pay(int currency, int amount) {
  if (currency == LotteryDiamonds) KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(-amount);
  if (currency == LotteryCoins) KCoinSystem::shareKCoinSystem()->rectifyCoin(-amount);
}

// Only checks and takes nothing: the money goes when the answer has come. Having exactly the price
// is enough. A null shopReason shows an alert instead of leading to the shop.
bool suffices(const LotteryPrice& price, const char* shopReason) {
  if (price.currency == LotteryCoins) return coinsSuffice(price.amount);
  if (price.currency != LotteryDiamonds || KPrepaidSystem::shareKPrepaidSystem()->getPrepaid() >= price.amount)
    return true;
  if (shopReason) playerHooks.recharge(shopReason);
  else alert("B-129");
  return false;
}

// Cuts the answer into groups of width fields, beginning at from. Groups with serial 0 or of a
// kind that is neither hero nor equipment are left out, so there can be fewer prizes than groups.
// In what remains, either hero or equip is set, to match kind.
std::vector<Prize> Prize::read(const Fields& answer, int from, int width) {
  std::vector<Prize> prizes;
  for (auto& item : answer.groups(from, width)) {
    Prize prize{item.num(0), item.num(1), item.num(2), item.num(3), item.text(4)};
    if (!prize.serial) continue;
    if (prize.kind == Hero) {
      auto* row = KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(prize.serial);
      prize.hero = make<KCardInfoModel>("0", row);
      // The card model is given its total experience and not its level, so the level is turned
      // into experience first, by the curve that the card's own row names.
      prize.hero->setCardTotalExp(
          KCardLevelSystem::shareKCardLevelSystem()->getTotalExpByLevel(prize.level, row->getCardExpSerialNum()));
    } else if (prize.kind == Equipment) prize.equip = make<KEquipInfoModel>("0", prize.serial);
    else continue;
    prizes.push_back(std::move(prize));
  }
  return prizes;
}

bool GLotteryNodeSystem::init() {
  lotteries_ = make<Table<GLotteryNodeInfor>>("lottery_info");
  luckyHeroes_ = make<Table<WLuckyHeroLotteryInfo>>("lottery_heros", Doubles::FindFirst);
  return true;
}

// The pointer leads into open_ and dies with the next list, so it must not be kept across a
// request.
const GLotteryNodeInforModel* GLotteryNodeSystem::find(int lottery) const {
  const auto found = std::ranges::find(open_, lottery, &GLotteryNodeInforModel::id);
  return found == open_.end() ? nullptr : &*found;
}

int GLotteryNodeSystem::getLuckyValue(int hero) const {
  const auto* row = luckyHeroes_->find(hero);
  return row ? row->getLuckyValue() : 0;
}

// Changes only the local list and sends nothing. The hero is shared, so each lottery that brings
// luck gets the same one.
void GLotteryNodeSystem::setLuckyHero(int hero) {
  for (auto& lottery : open_)
    if (lottery.bringsLuck()) lottery.luckyHero = hero;
  notices::post("lotteries");
}

void GLotteryNodeSystem::requestList() {
  YNetManager::shareYNetManager()->ask(83, {}, {this, &GLotteryNodeSystem::protocolCallback83});
}
// Ends in the same callback as requestList(). The countdown in a row uses this one when its time
// is over.
void GLotteryNodeSystem::refreshTaskList() {
  YNetManager::shareYNetManager()->askQuietly(83, {}, {this, &GLotteryNodeSystem::protocolCallback83});
}

// A failed answer leaves the old list standing and posts no notice. A good one replaces all
// entries, which makes pointers from find() invalid.
void GLotteryNodeSystem::protocolCallback83(bool failed, const Fields& answer) {
  if (answer.result(failed) != 0) return;
  open_.clear();
  // One moment for the whole list. The answer gives spans of time, and adding them to this
  // device's clock keeps the countdowns right even if the server's clock differs.
  const int64_t now = KUserInformationModel::deviceTime();
  for (auto& fields : answer.groups(1, 12)) {
    GLotteryNodeInforModel lottery{.info = lotteries_->find(fields.num(0))};
    // Without its fixed row, a lottery has neither an id nor pictures, and id() would follow a
    // null pointer.
    if (!lottery.info) continue;
    lottery.type = fields.num(1);
    // Only the difference of the two times counts. With 1000 and 4600 it stays open for 3600
    // seconds, so endsAt is now + 3600. A difference of 0 or less leaves endsAt at 0, which means
    // no end.
    if (const int64_t open = fields.num64(3) - fields.num64(2); open > 0) lottery.endsAt = now + open;
    lottery.times = fields.num(4);
    lottery.readyAt = now + fields.num64(5);
    lottery.refresh = {fields.num(6), fields.num(7)};
    lottery.price = {fields.num(8), fields.num(9)};
    lottery.luckyHero = fields.num(10);
    lottery.luck = fields.num(11);
    open_.push_back(std::move(lottery));
  }
  // This entry does not come from the answer but is added whenever the table knows it. It goes to
  // the third place, or to the end of a shorter list: with one lottery open, min(2, 1) puts it
  // second.
  if (auto* exchange = lotteries_->find(DiamondExchange))
    open_.insert(open_.begin() + std::min<ptrdiff_t>(2, std::ssize(open_)),
                 {.info = exchange, .type = DiamondExchange});
  notices::post("lotteries");
}

void GLotteryNodeSystem::sendLottery(int lottery, Answer<LotteryDraw> told) {
  const auto* row = lotteries_->find(lottery);
  // Read from the table and not from open_, since the list may have changed by the time the answer
  // comes. An unknown lottery brings 0 coins.
  const int reward = row ? row->getLotteryReward() : 0;
  YNetManager::shareYNetManager()->ask(84, {lottery}, {this, [=, this](bool failed, const Fields& answer) {
                                                         told(protocolCallback84(failed, answer, reward));
                                                       }});
}

// Unless the result is 0, nothing is paid and the list stays as it is. Otherwise the fields are: 1
// currency, 2 amount, 3 crit, 4 the luck now, 5 the luck added, 6 the number of lucky heroes, then
// those heroes and the prizes.
LotteryDraw GLotteryNodeSystem::protocolCallback84(bool failed, const Fields& answer, int reward) {
  LotteryDraw draw{.result = answer.result(failed, 6)};
  if (draw.result != 0) return draw;
  pay(answer.num(1), answer.num(2));
  KCoinSystem::shareKCoinSystem()->rectifyCoin(reward);
  draw.crit = answer.num(3);
  // Field 4 is the new total and not an increase, so it is set and not added, in each lottery that
  // shares the luck.
  for (auto& lottery : open_)
    if (lottery.bringsLuck()) lottery.luck = answer.num(4);
  draw.luckAdded = answer.num(5);
  const auto lucky = answer.counted(6);
  for (auto& hero : lucky) draw.luckyHeroes.push_back(toInt(hero));
  // The prizes begin after the lucky heroes: with two of those in fields 7 and 8, the first prize
  // starts at 9.
  draw.prizes = Prize::read(answer, 7 + int(lucky.size()), 5);
  return draw;
}

// The board.

void GLotteryNodeSystem::getEquipLottery(int lottery, Answer<LotteryBoard> told) {
  // Only shows the board as it stands, so no money moves here.
  YNetManager::shareYNetManager()->ask(80, {lottery}, {this, [=](bool failed, const Fields& answer) {
                                                         LotteryBoard board{.result = answer.result(failed, 2)};
                                                         board.seconds = answer.num(1);
                                                         board.price = answer.num(2);
                                                         board.cards = Prize::read(answer, 3, 5);
                                                         told(board);
                                                       }});
}

void GLotteryNodeSystem::refreshEquipLottery(int lottery, Answer<LotteryBoard> told) {
  const auto* row = lotteries_->find(lottery);
  // New cards bring the lottery's coins, while a draw from the board does not.
  const int reward = row ? row->getLotteryReward() : 0;
  YNetManager::shareYNetManager()->ask(81, {lottery}, {this, [=, this](bool failed, const Fields& answer) {
                                                         LotteryBoard board{.result = answer.result(failed, 4)};
                                                         if (board.result == 0) {
                                                           pay(answer.num(1), answer.num(2));
                                                           KCoinSystem::shareKCoinSystem()->rectifyCoin(reward);
                                                           board.price = answer.num(3);
                                                           // The seconds are the last field, behind the cards,
                                                           // so they are found by the count. Nine cards of four
                                                           // fields fill 4 to 39, and the seconds are in 40.
                                                           board.seconds = answer.num(answer.count() - 1);
                                                           board.cards = Prize::read(answer, 4, 4);
                                                         }
                                                         told(board);
                                                       }});
}

// Leaves seconds at 0, because this answer does not tell the time. The caller has to keep the one
// it knows.
void GLotteryNodeSystem::drawEquipLottery(int lottery, Answer<LotteryBoard> told) {
  YNetManager::shareYNetManager()->ask(82, {lottery}, {this, [=, this](bool failed, const Fields& answer) {
                                                         LotteryBoard board{.result = answer.result(failed, 3)};
                                                         if (board.result == 0) {
                                                           board.price = answer.num(3);
                                                           board.cards = Prize::read(answer, 4, 5);
                                                           // A result of 0 may still come without a card, and
                                                           // then nothing is taken from the player.
                                                           if (!board.cards.empty()) pay(answer.num(1), answer.num(2));
                                                         }
                                                         told(board);
                                                       }});
}
