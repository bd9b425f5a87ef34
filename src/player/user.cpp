/*
 * Holds what the server tells about the player and shares out what belongs to other systems.
 * Answer 10 brings the clock, currencies and limits, and handOn() passes level, balances, vigor
 * and energy on; answer 11 brings the state of rewards, guide and purchases. Both store their
 * values first and then tell the listeners the result. Who the player is comes from this device's
 * record instead, read when it is first asked for. Times are in seconds, and those of the server
 * are moved to this device's clock by DeltaTime.
 */
#include "player/user.h"

#include "engine/core/clock.h"
#include "network/manager.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/hooks.h"
#include "player/levels.h"
#include "player/prepaid.h"
#include "player/vigor.h"
#include "support/systems.h"
#include "support/text.h"

#include <algorithm>

using Told = KUserInformationNotification;

static const systems::Hook clean(systems::Clean::Player, KUserInformationModel::cleanKUserInformationModel);

static const systems::Hook load(systems::Load::Player, [] {
  KUserInformationModel::shareKUserInformationModel()->requestUserInformationAndState(true);
});

bool KUserInformationModel::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(
      this, {{10, &KUserInformationModel::protocolCallback10},
             {11, &KUserInformationModel::protocolCallback11},
             {449, &KUserInformationModel::protocolCallback449}});
  return true;
}

// The flag chooses how the command is sent; the answer reaches the same callback either way.
static void request(int command, bool withOverlay) {
  auto* net = YNetManager::shareYNetManager();
  if (withOverlay) net->sendDataAndTestTimeout(command);
  else net->sendDataToGameConnectServer(command);
}
void KUserInformationModel::requestUserInformation(bool withOverlay) { request(10, withOverlay); }
void KUserInformationModel::requestUserStateInformation(bool withOverlay) { request(11, withOverlay); }
// The two answers come separately and have their own notifications, so a listener that needs both
// has to wait for both.
void KUserInformationModel::requestUserInformationAndState(bool withOverlay) {
  request(10, withOverlay);
  request(11, withOverlay);
}
void KUserInformationModel::requestRewardAllServer() { request(449, true); }

void KUserInformationModel::accordCardAndEquipDataWithServer() {
  YNetManager::shareYNetManager()->renew();
  playerHooks.homeMenu();
}

int64_t KUserInformationModel::deviceTime() { return eng::nowMs() / 1000; }

void KUserInformationModel::protocolCallback10(bool failed, const Fields& answer) {
  // After a failed request the listeners hear nothing. A refusal does reach them, through the
  // result below.
  if (failed) return;
  // Fields 1 to 24 must be there. Those from 25 on may be missing, are tested one by one, and
  // leave the old value when they are absent.
  const int result = answer.result(failed, 24);
  if (result == 0) {
    setServerTime(answer.num64(1));
    // With the device at 1005 and the server at 1000 this is 5, and toDevice() turns the server's
    // 1300 into 1305. It must be set before handOn(), which converts the grant times.
    setDeltaTime(int(deviceTime() - getServerTime()));
    setImperium(answer.num(2));
    setFusionPoints(answer.num(9));
    setDaylightOrNight(answer.num(13));
    setBattleSpeedTime(answer.num(15));
    // This setter, setCardCore() and setMarking() tell their listeners at once when the number is
    // new. At that moment the fields further down still hold their old values.
    setHornToHaveNumber(answer.num(17));
    setCardCore(answer.num(18));
    setCardCoreSingularity(answer.num(19));
    setFusionRarePoints(answer.num(20));
    setMarking(answer.num(24));
    if (answer.has(25)) setIsOwnGuildBuff(answer.num(25) != 0);
    if (answer.has(26)) setGoddessTear(answer.num(26));
    if (answer.has(27)) setBurningFruit(answer.num(27));
    if (answer.has(28)) setBurningVolume(answer.num(28));
    handOn(answer);
  }
  listeners_.tell(&Told::userInformationNotification, result);
}

void KUserInformationModel::handOn(const Fields& answer) {
  auto* levels = KExpLevelSystem::shareKExpLevelSystem();
  levels->setLevel(answer.num(3));
  levels->setExp(answer.num(4), answer.num(5), answer.num(6));
  KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(answer.num(7));
  KCoinSystem::shareKCoinSystem()->setCoin(answer.num64(8));
  // The limits go first: they decide whether points are still to come.
  auto* vigor = KVigorSystem::shareKVigorSystem();
  vigor->setVigorMaxLimit(answer.num(11));
  vigor->setEnergyMaxLimit(answer.num(22));
  vigor->setVigor(answer.num(10));
  vigor->setEnergy(answer.num(21));
  // The grant times go last, because the seconds that are left are worked out from the points and
  // the limit.
  vigor->setVigorLocalGrantTime(toDevice(answer.num64(12)));
  vigor->setEnergyLocalGrantTime(toDevice(answer.num64(23)));
}

void KUserInformationModel::protocolCallback11(bool failed, const Fields& answer) {
  if (failed) return;
  const int result = answer.result(failed, 14);
  if (result == 0) {
    const bool newPlayer = eng::make<WLoginData>()->getFirstLogin() == 0;
    // When the record of this device gives 0 for the first login, the number from the server is
    // set aside.
    setIsLoginRewards(newPlayer ? 0 : answer.num(4));
    setLoudspeakerVersion(answer.num(5));
    setContinueStage(answer.text(6));
    auto guide = KCommonFunction::getArrformStringBySymbol(answer.text(9), ",");
    // A short list is filled up, so that indexes 0 to 38 can be read: "1,1" becomes two "1" and 37
    // times "0". A longer one is not cut.
    if (guide.size() < guideStates) guide.resize(guideStates, "0");
    setGuideFinishStateArr(std::move(guide));
    battleScoreBonus = answer.real(10);
    setIsAllServerReward(answer.num(13));
    setRechargeNum(answer.num(14));

    auto* vigor = KVigorSystem::shareKVigorSystem();
    vigor->setBuyVigorCount(answer.num(7));
    vigor->setCanBuyVigorCount(answer.num(8));
    vigor->setBuyEnergyCount(answer.num(11));
    vigor->setCanBuyEnergyCount(answer.num(12));
  }
  listeners_.tell(&Told::userStateNotification, result);
}

void KUserInformationModel::protocolCallback449(bool failed, const Fields& answer) {
  // With any result but 0 nothing happens, and no listener is told.
  if (answer.result(failed) != 0) return;
  playerHooks.kingReward(answer.rest(1));
}

// Read from this device's record when it is asked for first.
static std::string known(std::string& field, const std::string& (WLoginData::*recorded)() const) {
  // An empty field counts as not yet read, so an empty record is looked up again at each call. A
  // value from a setter stays in place of the recorded one. The record is a temporary here, so its
  // text has to be copied within this statement.
  if (field.empty()) field = (eng::make<WLoginData>().get()->*recorded)();
  return field;
}
std::string KUserInformationModel::getMyUserId() { return known(userId_, &WLoginData::getUserID); }
std::string KUserInformationModel::getUserNickName() { return known(nickName_, &WLoginData::getNickName); }
std::string KUserInformationModel::getUserCode() { return known(userCode_, &WLoginData::getUserCode); }
std::string KUserInformationModel::getInvitationCode() {
  return known(invitationCode_, &WLoginData::getInvitationCode);
}
int KUserInformationModel::getRechargeLevel() {
  // A level from 1 on is kept and the record is not read again; a 0 is looked up at each call, so
  // a first level in the record is noticed.
  if (rechargeLevel_ < 1) rechargeLevel_ = eng::make<WLoginData>()->getCurVipLevel();
  return rechargeLevel_;
}
bool KUserInformationModel::getMyIsXK_VIP() {
  // A negative number means not yet read; of the others, 1 alone counts as yes.
  if (isXK_VIP_ < 0) isXK_VIP_ = eng::make<WLoginData>()->getXKVIP();
  return isXK_VIP_ == 1;
}

void KUserInformationModel::change(int& value, int to, void (Told::*told)()) {
  // The new value is stored before the listeners are told, so they can already read it. Setting
  // the same number again tells nobody.
  if (std::exchange(value, to) != to) listeners_.tell(told);
}
void KUserInformationModel::setHornToHaveNumber(int count) {
  change(horns_, count, &Told::refreshHornToHaveNumberNotification);
}
void KUserInformationModel::setCardCore(int count) { change(cardCores_, count, &Told::refreshCardCoreNotification); }
void KUserInformationModel::setMarking(int count) { change(marking_, count, &Told::refreshMarkingNotification); }
void KUserInformationModel::setCanGetVigorCount(int count) {
  change(canGetVigor_, count, &Told::refreshCanGetVigorCountNotification);
}

void KUserInformationModel::rectifyFusionPoints(int change) {
  // Taking 50 from 30 leaves 0. Listeners are told at every call, even if the number stays the
  // same, which change() would not do.
  setFusionPoints(std::max(0, getFusionPoints() + change));
  listeners_.tell(&Told::refreshSmeltNotification);
}
void KUserInformationModel::rectifyFusionRarePoints(int change) {
  setFusionRarePoints(std::max(0, getFusionRarePoints() + change));
  listeners_.tell(&Told::refreshRareSmeltNotification);
}

KContinueBattleInfo KUserInformationModel::getContinueBattleInfo() const {
  static constexpr std::pair<const char*, tContinueBattleType> markers[] = {
      {"pve.", StageBattle}, {"pvp.", DuelBattle}, {"mystic_stage.", MysticBattle}};
  // The marker may stand anywhere in the text, and the first one in the table that is found
  // decides. "pve.12" is a StageBattle; the default "0" has no marker and gives NoBattle.
  for (auto& [marker, type] : markers)
    if (getContinueStage().find(marker) != std::string::npos)
      return {type, KCommonFunction::getStringWithout(getContinueStage(), marker)};
  return {};
}

void KUserInformationModel::setBuffLimitTime(int seconds, Buff which) {
  // The end is stored, not the length, so nothing has to count down. With 600 seconds at time 1000
  // it is 1600; getBuffTime() then gives 150 at 1450, and 0 from 1600 on.
  buffEnds_[which] = seconds > 0 ? deviceTime() + seconds : 0;
}
int KUserInformationModel::getBuffTime(Buff which) const {
  return int(std::max<int64_t>(0, buffEnds_[which] - deviceTime()));
}

// Adds to closed_ and takes nothing out. A second call leaves the keys that are already there,
// even if their features have opened since.
void KUserInformationModel::initLevelOpen() {
  for (auto* key : {"Config_of_EquipFix", "Config_of_EquipStrengthen", "Config_of_Breakup", "Config_of_Talent",
                    "Hero_Sacrifice", "BreakCard_Sacrifice", "Config_of_Smelt", "Config_of_Equipment_Disassembly",
                    "Config_of_Equipment_Purify", "Config_of_Baptize", "Config_of_Skill_Chain", "Config_of_HeroTeam",
                    // on the home screen
                    "Config_of_HeroUpgrade", "Config_of_HeroEvolve", "Config_of_Item", "Config_of_HeroSkill",
                    "Config_of_ItemCombine"})
    if (!isOpenForPlayer(key)) closed_.insert(key);
}
