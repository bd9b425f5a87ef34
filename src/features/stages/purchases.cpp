/*
 * Keeps count of the daily tries of elite and activity stages and reckons what further ones cost.
 * refreshData asks the server for the limits and the purchases so far, and protocolCallback140
 * stores them. The reckoning methods join these numbers with the stage progress and the configured
 * prices. Until a good answer has come, the limits from the server and the purchases count as
 * zero.
 */
#include "stages/purchases.h"

#include "data/config.h"
#include "heroes/stage_progress.h"
#include "network/manager.h"
#include "player/prepaid.h"
#include "support/systems.h"
#include "support/text.h"
#include "team/campaign_start.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::HeroHub, ZTollGateSystem::clean);
static const systems::Hook load(systems::Load::Stages, [] { ZTollGateSystem::getInstance()->refreshData(); });
// The flag is read when the callback is called and not at launch, so later changes to it are seen.
static const systems::Hook launch(systems::Launch::Entrance, [] {
  CampaignStart::costsDiamonds = [] { return ZTollGateSystem::getInstance()->getIsCostCash(); };
});

bool ZTollGateSystem::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this,
                                                                    {{140, &ZTollGateSystem::protocolCallback140}});
  return true;
}

void ZTollGateSystem::refreshData() { YNetManager::shareYNetManager()->sendDataAndTestTimeout(140); }

// A failed answer leaves the old numbers as they were. After a good one the purchases are rebuilt
// from pairs of stage and count, and a stage that isn't listed has none.
void ZTollGateSystem::protocolCallback140(bool failed, const Fields& answer) {
  if (answer.result(failed, 4) != 0) return;
  mostElite_ = answer.num(1);
  mostActivity_ = {answer.num(2), answer.num(3), answer.num(4)};
  bought_.clear();
  for (auto& fields : answer.groups(5, 2)) bought_[fields.num(0)] = fields.num(1);
}

int ZTollGateSystem::getTheBuyTimes(int stage) const {
  auto found = bought_.find(stage);
  return found == bought_.end() ? 0 : found->second;
}
// With as many bought as allowed, the two cancel out in todayDemainderTimes, and just left(stage)
// remains.
void ZTollGateSystem::setNoMoreToBuy(int stage) { bought_[stage] = mostToBuy(stage); }

int ZTollGateSystem::mostToBuy(int stage) const {
  if (stageKind(stage) != StageKind::Flexible) return mostElite_;
  const int digit = stage % 10;
  // A last digit of 2 reads mostActivity_[1]; digits other than 1 to 3 have their limit in the
  // configuration.
  return digit >= 1 && digit <= 3 ? mostActivity_[digit - 1] : config::num("PurchaseTimes_of_Stage", stage);
}

int ZTollGateSystem::left(int stage) const {
  auto* progress = StageProgress::shareStageProgress();
  auto& told = progress->getTollResCount();
  auto* row = progress->getStage(stage);
  const auto found = told.find(stage);
  // A count told by the server wins over the configured limit. The extra tries are added to the
  // limit even if the stage has no row.
  return found != told.end() ? found->second : (row ? row->getTimesLimit() : 0) + progress->getPickCountAdd();
}

int ZTollGateSystem::price(int stage, int number) const {
  if (stageKind(stage) == StageKind::Flexible) {
    const std::string list = config::text("PurchaseVigor_of_ActivityStage", stage % 10);
    const auto prices = KCommonFunction::getArrformStringBySymbol(list, "/");
    // With the list 10/20/30 the fifth purchase costs 30, like the third. The number must be at
    // least 1, since it becomes an index less one.
    return list.empty() ? unpayable : eng::toInt(prices[std::min<size_t>(number, prices.size()) - 1]);
  }
  // The last price holds for all that follow.
  for (; number > 1; number--)
    if (const int price = config::num("PurchaseVigor_of_EliteStage", number)) return price;
  return config::num("PurchaseVigor_of_EliteStage", 1);
}

int ZTollGateSystem::todayDemainderTimes(int stage) const {
  const int most = mostToBuy(stage);
  if (stageKind(stage) == StageKind::Normal || most == endless) return unlimited;
  // With 2 left, 5 to buy and 1 bought, 6 remain.
  return left(stage) + most - getTheBuyTimes(stage);
}

int ZTollGateSystem::needCashForBuy(int stage, int tries) const {
  if (stageKind(stage) == StageKind::Normal || todayDemainderTimes(stage) == 0) return 0;
  const int bought = getTheBuyTimes(stage), free = std::max(0, left(stage) - bought);
  if (stageKind(stage) == StageKind::Flexible) return tries == 1 && free > 0 ? 0 : price(stage, bought + 1);
  if (tries == 1 && free > 0) return 0;
  // For 4 tries with 1 free and 2 bought already, the prices of the third, fourth and fifth
  // purchase are added up.
  const int toBuy = tries < free ? 1 : tries - free; // one is reckoned even when more than enough are free
  int sum = 0;
  for (int i = 1; i <= toBuy; i++) sum += price(stage, bought + i);
  return sum;
}

int ZTollGateSystem::playCountWithPrepaid(int stage) const {
  const int most = todayDemainderTimes(stage);
  if (stageKind(stage) != StageKind::Challenge || most == 0) return 0;
  int tries = std::max(0, left(stage) - getTheBuyTimes(stage)),
      diamonds = KPrepaidSystem::shareKPrepaidSystem()->getPrepaid();
  // With 50 diamonds, prices of 10, 20 and 30, one free try and nothing bought, two purchases can
  // be paid and the result is 3. The stop at a price of zero also ends the loop where purchases
  // have no limit.
  for (int number = getTheBuyTimes(stage) + 1; mostElite_ == endless || number <= mostElite_; number++) {
    const int cost = price(stage, number);
    diamonds -= cost;
    if (cost <= 0 || diamonds < 0) break;
    tries++;
  }
  return tries;
}

// Where there is no limit, it counts as reached.
bool ZTollGateSystem::didMaxBuyTimes(int stage) const {
  return stageKind(stage) == StageKind::Normal || getTheBuyTimes(stage) < mostToBuy(stage);
}
