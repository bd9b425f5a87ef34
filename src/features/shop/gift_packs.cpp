/*
 * Keeps what the server last told of the player's standing with the shop's goods, and carries out
 * purchases. Answer 28 fills packs_ anew; answer 67 takes the price, grants the rewards and
 * patches the entry in place. Both can start battle buffs, and both tell the listeners, who read
 * the list through getPacks. An entry gets into packs_ only when table_ has a row for it, and
 * goodsOf relies on that.
 */
#include "shop/gift_packs.h"

#include "data/texts.h"
#include "engine/io/notices.h"
#include "navigation/news.h"
#include "network/manager.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/rewards.h"
#include "player/user.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/awards.h"

#include <algorithm>

using eng::make;

static const systems::Hook clean(systems::Clean::GiftBags, GiftPacks::cleanGiftPacks);
static const systems::Hook load(systems::Load::HeroHub, [] { GiftPacks::shareGiftPacks()->askPeckCountDown(); });

LPeckGiftsUserInfo::LPeckGiftsUserInfo(const Fields& record)
    : TodayResBuyTimes_(record.num(1)), HaveNumber_(record.num(2)), ResTotallNumber_(record.num(3)),
      LimitLevel_(record.num(4)), Discount_(record.num(5)), ResTodayNumber_(record.num(6)), ResTime_(record.num(7)),
      IsHot_(record.flag(8)), serial_(record.num(0)) {}

// A purchase's answer is ordered differently from the constructor's record: today's number is
// field 3 here and 6 there, the time 4 and 7, the total 5 and 3. Level, discount and hot mark are
// not taken from it and keep their values.
void LPeckGiftsUserInfo::changeUserInfo(const Fields& bought) {
  setTodayResBuyTimes(bought.num(1));
  setHaveNumber(bought.num(2));
  setResTodayNumber(bought.num(3));
  setResTime(bought.num(4));
  setResTotallNumber(bought.num(5));
}

// A discount above 100 cannot raise the price, and one below 0 gives a price of 0. The product is
// taken in 64 bits since price times 100 may not fit an int. Fractions are dropped: 99 at 85 is
// 8415 / 100, so 84.
int LPeckGiftsUserInfo::priceOf(int price) const {
  return int(int64_t(price) * std::clamp(getDiscount(), 0, 100) / 100);
}

bool GiftPacks::init() {
  table_ = make<LPeckGiftsInfoList>();
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this, {{28, &GiftPacks::protocolCallback28}});
  return true;
}

void GiftPacks::askPeckCountDown() { YNetManager::shareYNetManager()->sendDataAndTestTimeout(28); }
void GiftPacks::askPeckBuy(int pack, Answer<Purchase> told) {
  YNetManager::shareYNetManager()->ask(67, {pack}, this, &GiftPacks::bought, told);
}

// Times in which battles give more begin with what the player has of them.
static void startBuff(const LPeckGiftsInfo& row, int minutes) {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  if (row.getPeckType() == ExpPack) user->setBuffLimitTime(minutes * 60, KUserInformationModel::ExpBuff);
  if (row.getPeckType() == CoinPack) user->setBuffLimitTime(minutes * 60, KUserInformationModel::CoinBuff);
}

void GiftPacks::protocolCallback28(bool failed, const Fields& answer) {
  if (answer.result(failed) != 0) return;
  // Taken before the list is emptied, so that news is raised by the first filling and not by later
  // refreshes.
  const bool isFirst = packs_.empty();
  packs_.clear();
  bool news = false;
  for (auto& record : answer.groups(1, 9)) {
    auto pack = make<LPeckGiftsUserInfo>(record);
    const auto* row = table_->find(pack->getPeckSerialNum());
    if (!row) continue;
    startBuff(*row, pack->getHaveNumber());
    news |= pack->getDiscount() < 100 || row->getIsNew();
    packs_.push_back(pack);
  }
  if (news && isFirst) setNews("LPeckGiftsLayer", "packs", -1);
  listeners_.tell(&GiftPacksNotification::packsNotification);
}

// Others hold what they do until such a thing comes.
static void tellOfThing(int serial) {
  if (serial == 500006) eng::notices::post("updatePrayMaterial");
  if (serial == 500008) eng::notices::post("updateLetheBook");
}

GiftPacks::Purchase GiftPacks::bought(bool failed, const Fields& answer) {
  enum { TooFewDiamonds = 1, NotForSale };
  enum { Currency = 1, Price, State, Rewards = 9 };
  const int code = answer.result(failed, Rewards - 1);
  if (code == TooFewDiamonds) playerHooks.recharge("Shop_Prepaid_Shortage");
  if (code == NotForSale) alert("B-105");
  if (code != 0) return {code};
  payWith(answer.num(Currency), answer.num64(Price));
  auto* user = KUserInformationModel::shareKUserInformationModel();
  if (answer.num(Currency) == ForVigour) user->requestUserInformation(false); // how much is left
  const auto* row = table_->find(answer.num(State));
  // State is 3, the serial number; the five fields after it are what changeUserInfo reads as 1 to
  // 5, ending right before the rewards at 9. State + 2 is therefore its field 2, the minutes.
  if (row) startBuff(*row, answer.num(State + 2));
  const bool shown = row && row->getPeckType() == ThingsPack;
  for (auto& reward : YDropNode::read(answer, Rewards, YDropNode::WithLuck)) {
    reward->getAwardLogic();
    if (!shown) continue;
    tellOfThing(reward->getDropThingNumber());
    LAwardAlertView::shareAwardAlertView()->addAlert(reward, words("Z-180"));
  }
  const auto pack = std::ranges::find(packs_, answer.num(State), &LPeckGiftsUserInfo::getPeckSerialNum);
  if (pack != packs_.end()) {
    const auto bought = *pack; // whoever hears of it may ask for all anew
    bought->changeUserInfo(answer.rest(State));
    // row is not null here: the same serial number is in packs_, which takes only what the table
    // knows.
    if (row->getPeckType() == HornPack || row->getPeckType() == BigHornPack)
      user->setHornToHaveNumber(bought->getHaveNumber());
    listeners_.tell(&GiftPacksNotification::packBoughtNotification, *bought);
  }
  return {code, shown};
}
