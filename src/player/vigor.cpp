/*
 * Keeps two stocks of points, vigor and energy, which grow with time and can be refilled for
 * prepaid money. Both go through the same methods; their Kind gives the price list and the
 * notices. Below the limit setPoints() starts a ticker, and tick() counts down to grantTime, adds
 * a point and asks the server, whose answer then replaces what was counted here. The limit has to
 * be set before the points, since it decides whether the ticker runs.
 */
#include "player/vigor.h"

#include "data/config.h"
#include "network/manager.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Vigor, KVigorSystem::cleanKVigorSystem);

static constexpr int secondsForPoint = 300;

struct KVigorSystem::Kind {
  using Told = void (KVigorSystemNotification::*)();
  const char* prices; // by the number of the refill; 0: for all others
  Told points, limit, remainTime;
};
const KVigorSystem::Kind KVigorSystem::vigorKind = {
    "Money_for_PurchaseVigor", &KVigorSystemNotification::vigorNotification,
    &KVigorSystemNotification::vigorMaxLimitNotification, &KVigorSystemNotification::vigorRemainTimeNotification};
const KVigorSystem::Kind KVigorSystem::energyKind = {
    "Money_for_PurchaseVigor_PVP", &KVigorSystemNotification::energyNotification,
    &KVigorSystemNotification::energyMaxLimitNotification, &KVigorSystemNotification::energyRemainTimeNotification};

static int64_t now() { return KUserInformationModel::deviceTime(); }

KVigorSystem::KVigorSystem() : vigor_{vigorKind}, energy_{energyKind} {}

bool KVigorSystem::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this, {{61, &KVigorSystem::protocolCallback61}});
  return true;
}

// Takes the number as it is, even above the limit; rectify() is the one that clamps.
void KVigorSystem::setPoints(Stamina& stamina, int points) {
  stamina.points = points;
  listeners_.tell(stamina.kind.points);
  if (stamina.points >= stamina.limit) return stopWaiting(stamina);
  // Points spent during a wait don't begin it anew.
  if (stamina.ticker.running()) return;
  if (stamina.remainTime <= 0) { // the bar was full: now the wait for the next point begins
    // One less than the full time, since tick() gives the point when the rest falls below 0: from
    // 299 down to -1 are 300 seconds.
    stamina.remainTime = secondsForPoint - 1;
    stamina.grantTime = now() + stamina.remainTime;
  }
  stamina.ticker = eng::Ticker(1, {this, [this, &stamina] { tick(stamina); }});
}

void KVigorSystem::stopWaiting(Stamina& stamina) {
  stamina.remainTime = 0;
  stamina.ticker.stop();
  listeners_.tell(stamina.kind.remainTime);
}

// Neither starts nor stops the wait. A running ticker sees a lower limit at its next tick; after a
// higher one, setPoints() has to be called to start it.
void KVigorSystem::setLimit(Stamina& stamina, int limit) {
  stamina.limit = limit;
  listeners_.tell(stamina.kind.limit);
}

void KVigorSystem::setGrantTime(Stamina& stamina, int64_t time) {
  stamina.grantTime = time;
  // A time that has passed gives 0, and a running ticker adds the point once the clock is beyond
  // it.
  stamina.remainTime = stamina.points < stamina.limit ? int(std::max<int64_t>(0, time - now())) : 0;
}

void KVigorSystem::setLeft(Stamina& stamina, int count) {
  // There is a notice for vigor alone; the count of energy changes silently.
  if (std::exchange(stamina.left, count) != count && &stamina == &vigor_)
    listeners_.tell(&KVigorSystemNotification::canBuyVigorCountNotification);
}

void KVigorSystem::rectify(Stamina& stamina, int change) {
  // With a limit of 100, 98 + 5 gives 100, and 120 - 5 also comes down to 100. The inner max keeps
  // the upper bound from falling below the lower one, which std::clamp does not allow.
  setPoints(stamina, std::clamp(stamina.points + change, 0, std::max(0, stamina.limit)));
}

// Measured by the clock, since nothing ticks in the background. The server has the last word about each point.
void KVigorSystem::tick(Stamina& stamina) {
  if (stamina.points >= stamina.limit) return stopWaiting(stamina); // the limit has come down meanwhile
  stamina.remainTime = int(stamina.grantTime - now());
  if (stamina.remainTime < 0) {
    stamina.remainTime = secondsForPoint - 1;
    // However late the tick is, it adds one point at most, and the next wait counts from now: with
    // a grantTime of 1000 and a tick at 2000 the next is 1999 + 299 = 2298. Points missed in
    // between come with the server's answer.
    stamina.grantTime = std::max(stamina.grantTime, now() - 1) + stamina.remainTime;
    auto* user = KUserInformationModel::shareKUserInformationModel();
    // During a battle the wait begins again, but the point is not added and the server is not
    // asked; a later answer 10 brings it.
    if (!user->getIsBattle()) {
      // Comes after the new wait is set, because a point that reaches the limit has to clear it
      // again.
      rectify(stamina, 1);
      user->requestUserInformation(false);
    }
  }
  listeners_.tell(stamina.kind.remainTime);
}

int KVigorSystem::getFullTime() const {
  if (vigor_.points >= vigor_.limit) return 0;
  // The running wait brings one point and the others take the full time: at 97 of 100 with 120
  // seconds left, 120 + 2 * 300 = 720.
  return vigor_.remainTime + (vigor_.limit - 1 - vigor_.points) * secondsForPoint;
}

int KVigorSystem::price(const Stamina& stamina) {
  // After two refills the price is entry 3, or entry 0 if there is no such entry.
  return config::num(stamina.kind.prices, stamina.bought + 1, config::num(stamina.kind.prices, 0));
}

void KVigorSystem::buyVigor() { YNetManager::shareYNetManager()->sendDataAndTestTimeout(61, {int(BuyVigor)}); }
void KVigorSystem::buyEnergy() { YNetManager::shareYNetManager()->sendDataAndTestTimeout(61, {int(BuyEnergy)}); }

void KVigorSystem::protocolCallback61(bool failed, const Fields& answer) {
  // A failed answer does not say what was bought, so it is reported as BuyVigor for energy, too.
  if (failed) return listeners_.tell(&KVigorSystemNotification::buyVigorNotification, Fields::failed, BuyVigor);
  const RBuyType type = answer.num(1) == BuyEnergy ? BuyEnergy : BuyVigor;
  Stamina& stamina = type == BuyEnergy ? energy_ : vigor_;
  const int result = answer.result(failed, 4);
  switch (result) {
  case 0:
    setPoints(stamina, stamina.limit);
    KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(-answer.num(2));
    // Stored before setLeft(), whose listeners may ask for the next price.
    stamina.bought = answer.num(3);
    setLeft(stamina, answer.num(4));
    break;
  case 1: playerHooks.recharge("Buy_Vigour"); break;
  case 2:
    if (type == BuyVigor) YNetManager::hooks.alert({.message = "B-136"});
    break;
  case 3:
    if (type == BuyVigor)
      YNetManager::hooks.alert({.message = "Z-732", .pressed = {this, &KVigorSystem::buyVigorAlertCallback}});
    break;
  case 4: YNetManager::shareYNetManager()->renew(); break; // it is full
  }
  listeners_.tell(&KVigorSystemNotification::buyVigorNotification, result, type);
}

// Players who have paid may buy more refills a day: shows where to pay.
void KVigorSystem::buyVigorAlertCallback() {
  // What was bought and what is left make the whole allowance, however much of it is used: 1 + 2
  // and 3 + 0 are both 3. Above both entries nothing is shown.
  const int refills = vigor_.bought + vigor_.left;
  if (refills <= config::num("Recharge_and_PurchaseVigor", 0)) playerHooks.guide(307);
  else if (refills <= config::num("Recharge_and_PurchaseVigor", 60)) playerHooks.guide(308);
}
