#include "player/equipment_requests.h"

#include "engine/io/notices.h"
#include "network/manager.h"
#include "player/coins.h"
#include "player/equipment_records.h"
#include "player/equipment_system.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/rewards.h"
#include "player/user.h"
#include "support/systems.h"

using Told = KEquipConnectionServerNotification;

static const systems::Hook clean(systems::Clean::EquipmentRequests,
                                 KEquipConnectionServer::cleanKEquipConnectionServer);

static constexpr int longLists = 15000; // milliseconds

bool KEquipConnectionServer::init() {
  registerProtocol();
  return true;
}

void KEquipConnectionServer::registerProtocol() {
  using This = KEquipConnectionServer;
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this, {{8, &This::protocolCallback8},
                                                                           {12, &This::protocolCallback12},
                                                                           {32, &This::protocolCallback32},
                                                                           {36, &This::protocolCallback36},
                                                                           {39, &This::protocolCallback39},
                                                                           {40, &This::protocolCallback40},
                                                                           {41, &This::protocolCallback41},
                                                                           {42, &This::protocolCallback42},
                                                                           {63, &This::protocolCallback63},
                                                                           {90, &This::protocolCallback90},
                                                                           {93, &This::protocolCallback93},
                                                                           {94, &This::protocolCallback94},
                                                                           {227, &This::protocolCallback227},
                                                                           {228, &This::protocolCallback228},
                                                                           {230, &This::protocolCallback230},
                                                                           {236, &This::protocolCallback236},
                                                                           {367, &This::protocolCallback367}});
}

// Requests.

void KEquipConnectionServer::ask(int command, const Fields& fields, int timeoutMs) {
  registerProtocol();
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(command, fields, timeoutMs);
}
static Fields with(Fields fields, const KEquipConnectionServer::Ids& more) {
  for (auto& id : more) fields.add(id);
  return fields;
}

void KEquipConnectionServer::protocol_12_equipList() { ask(12, {}, longLists); }
void KEquipConnectionServer::protocol_32_equipSynthesize(int serial, const Ids& materials) {
  ask(32, with({serial}, materials));
}
bool KEquipConnectionServer::protocol_36_equipInstallOrUninstall(const std::string& card, int slot,
                                                                 const std::string& equip, int operation) {
  return protocol_36_equipInstallOrUninstallMore(card, operation, {{slot, equip}});
}
bool KEquipConnectionServer::protocol_36_equipInstallOrUninstallMore(const std::string& card, int operation,
                                                                     const std::vector<Placed>& pieces) {
  static constexpr int slots = 6;
  if (pieces.empty() || pieces.size() > slots) return false;
  Fields fields{card};
  for (auto& [slot, equip] : pieces) {
    if (slot < 0 || slot >= slots) return false;
    if (operation != TakeAllOff && !KEquipSystem::shareKEquipSystem()->getEquipInfoModelFromListByEquipId(equip))
      return false;
    fields.add(slot + 1);
    fields.add(equip);
    if (fields.count() == 3) fields.add(operation);
  }
  ask(36, fields);
  return true;
}
void KEquipConnectionServer::protocol_39_equipSale(const Ids& equips) { ask(39, Fields(equips)); }
void KEquipConnectionServer::protocol_40_equipFix(const std::string& equip, const Ids& materials) {
  ask(40, with({equip}, materials));
}
void KEquipConnectionServer::protocol_41_equipFusion(const Ids& equips) { ask(41, Fields(equips)); }
void KEquipConnectionServer::protocol_42_equipStrengthen(const std::string& equip, int kind, int level) {
  ask(42, {equip, kind, level});
}
void KEquipConnectionServer::protocol_63_equipPackExtend() { ask(63); }
void KEquipConnectionServer::protocol_90_baptize(const std::string& equip, int attribute) {
  ask(90, {equip, attribute});
}
void KEquipConnectionServer::protocol_93_purge(const std::string& equip) { ask(93, {equip}); }
void KEquipConnectionServer::protocol_94_disassembly(const std::string& equip) { ask(94, {equip}); }
void KEquipConnectionServer::protocol_227_rewardItemList() { ask(227, {}, longLists); }
void KEquipConnectionServer::protocol_228_useRewardItem(const std::string& prop) { ask(228, {prop}); }
void KEquipConnectionServer::protocol_230_freeBaptize() { ask(230); }
void KEquipConnectionServer::protocol_236_baptizeConfrim(const std::string& equip, int attribute, int choice) {
  ask(236, {equip, attribute, choice});
}
void KEquipConnectionServer::protocol_367_friendEquip(const std::string& card, const std::string& slot) {
  ask(367, {card, slot});
}

// Answers. Things themselves come, change and go by pushes.

static void pay(int64_t coins, int diamonds = 0) {
  if (coins) KCoinSystem::shareKCoinSystem()->rectifyCoin(-coins);
  if (diamonds) KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(-diamonds);
}
static void gainSmelt(int points, int rarePoints) {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  user->rectifyFusionPoints(points);
  user->rectifyFusionRarePoints(rarePoints);
}

void KEquipConnectionServer::protocolCallback8(bool failed, const Fields& answer) {
  enum { Wearers = 2, Nothing = 99 };
  if (failed || answer.num(0) == Nothing) return;
  records::takePush(answer);
  if (answer.num(0) == Wearers) eng::notices::post("zHeroEquipmentChanged");
  listeners_.tell(&Told::equipListRefreshNotification, answer.num(0));
  eng::notices::post(belongingsChanged);
}

void KEquipConnectionServer::protocolCallback12(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 1);
  auto* bag = KEquipSystem::shareKEquipSystem();
  if (result == 0) {
    bag->setEquipPackLimit(answer.num(1));
    bag->addArrayToList(answer, 2);
    bag->analyzeSynthesizeInfoFromList();
  }
  listeners_.tell(&Told::equipListNotification, result);
  eng::notices::post(belongingsChanged);
}

void KEquipConnectionServer::protocolCallback32(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 1);
  if (result == 0) pay(answer.num64(1));
  listeners_.tell(&Told::equipSynthesizeNotification, result);
}

void KEquipConnectionServer::protocolCallback36(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 2);
  if (result == 0) pay(0, answer.num(2));
  listeners_.tell(&Told::equipInstallOrUninstallNotification, result, result == 0 ? answer.num(1) : 0);
}

void KEquipConnectionServer::protocolCallback39(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 1);
  if (result == 0) pay(-answer.num64(1));
  listeners_.tell(&Told::equipSaleNotification, result);
}

void KEquipConnectionServer::protocolCallback40(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 1);
  if (result == 0) pay(answer.num64(1));
  listeners_.tell(&Told::equipFixNotification, result);
}

void KEquipConnectionServer::protocolCallback41(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 2);
  const int smelt = result == 0 ? answer.num(1) : 0, rareSmelt = result == 0 ? answer.num(2) : 0;
  if (result == 0) gainSmelt(smelt, rareSmelt);
  listeners_.tell(&Told::equipFusionNotification, result, smelt, rareSmelt);
}

void KEquipConnectionServer::protocolCallback42(bool failed, const Fields& answer) {
  if (failed) return;
  const int result = answer.result();
  EquipStrengthened done;
  if (result == 0) {
    enum { Equip = 1, OldLevel, NewLevel, SmeltCost, CoinCost, Lucky = 7, Perfect, Extras };
    done.equipId = answer.text(Equip);
    done.oldLevel = answer.num(OldLevel);
    done.newLevel = answer.num(NewLevel);
    done.smeltCost = answer.num(SmeltCost);
    done.coinCost = answer.num(CoinCost);
    const int lucky = answer.num(Lucky), perfect = answer.num(Perfect);
    done.outcome = perfect == 1 ? PerfectStroke : lucky == 1 ? LuckyStroke : NormalStroke;
    done.extraAttributes = answer.counted(Extras);
    pay(done.coinCost);
    gainSmelt(-done.smeltCost, 0);
    auto* bag = KEquipSystem::shareKEquipSystem();
    if (auto* equip = bag->getEquipInfoModelFromListByEquipId(done.equipId)) {
      done.gains.setEquipInfo(equip->getEquipInfo());
      bag->calculateEquipAttribute(done.newLevel, lucky, perfect, done.gains, done.oldLevel);
    }
  }
  listeners_.tell(&Told::equipStrengthenNotification, result, done);
}

void KEquipConnectionServer::protocolCallback63(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 2);
  if (result == 0) {
    pay(0, answer.num(1));
    KEquipSystem::shareKEquipSystem()->setEquipPackLimit(answer.num(2));
  }
  listeners_.tell(&Told::equipPackExtendNotification, result);
}

void KEquipConnectionServer::protocolCallback90(bool failed, const Fields& answer) {
  if (failed) return;
  enum { Equip = 1, Index, Number, Coins, RareSmelt, Diamonds, Baptized, Values };
  const int result = answer.result();
  if (result != 0) return listeners_.tell(&Told::equipBaptizeNotification, result, "0", 0, 0, false, Ids());
  pay(answer.num64(Coins), answer.num(Diamonds));
  gainSmelt(0, -answer.num(RareSmelt));
  listeners_.tell(&Told::equipBaptizeNotification, result, answer.text(Equip), answer.num(Index), answer.num(Number),
                  answer.num(Baptized) != 0, answer.counted(Values));
}

void KEquipConnectionServer::protocolCallback93(bool failed, const Fields& answer) {
  if (failed) return;
  const int result = answer.result();
  if (result == 0) {
    pay(-answer.num64(1), -answer.num(4));
    gainSmelt(answer.num(2), answer.num(3));
  }
  listeners_.tell(&Told::equipPurgeNotification, result);
}

void KEquipConnectionServer::protocolCallback94(bool failed, const Fields& answer) {
  if (!failed) listeners_.tell(&Told::equipDisassemblyNotification, answer.result(), answer.rest(1));
}

void KEquipConnectionServer::protocolCallback227(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  if (result == 0) {
    auto* bag = KEquipSystem::shareKEquipSystem();
    bag->setRewardItemInfoModelList(records::props(answer, 1));
    bag->analyzeRewardItemInfoTimeOut();
  }
  listeners_.tell(&Told::rewardItemListNotification, result);
}

void KEquipConnectionServer::protocolCallback228(bool failed, const Fields& answer) {
  enum { Used, NoRoomForPrize = 4, Unusable = 6 };
  const int result = answer.result(failed);
  if (result == Used) {
    const Fields rewards = answer.rest(3);
    for (auto& reward : YDropNode::read(rewards, 0)) reward->getAwardLogic();
    if (rewards.count()) playerHooks.awards(rewards);
  }
  const bool named = result == Used || result == NoRoomForPrize || result == Unusable;
  listeners_.tell(&Told::useRewardItemNotification, result, named ? answer.text(1) : "",
                  result == Used ? answer.text(2) : "");
}

void KEquipConnectionServer::protocolCallback230(bool failed, const Fields& answer) {
  if (failed) return;
  const int result = answer.result();
  const bool whole = result == 0 && answer.count() == 5;
  listeners_.tell(&Told::equipFreeBaptizeNotification, result, result == 0 ? answer.num(1) : 0,
                  whole ? answer.text(2) : "", whole ? answer.num(3) : 0, whole ? answer.num(4) : 0);
}

void KEquipConnectionServer::protocolCallback236(bool failed, const Fields& answer) {
  if (failed) return;
  const int result = answer.result();
  if (result != 0) return listeners_.tell(&Told::equipTrainingNotification, result, "0", 0, 0, 0);
  pay(answer.num64(5), answer.num(7));
  gainSmelt(0, -answer.num(6));
  listeners_.tell(&Told::equipTrainingNotification, result, answer.text(1), answer.num(2), answer.num(3),
                  answer.num(4));
}

void KEquipConnectionServer::protocolCallback367(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  const EquipList equips = result == 0 ? records::equips(answer, 1) : EquipList();
  listeners_.tell(&Told::friendEquipNotification, result, equips.empty() ? nullptr : equips.back().get());
}
