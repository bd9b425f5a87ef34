/*
 * Sends the numbered requests about equipment and props and turns their answers into results for
 * whoever asked. A request hands net() its fields, the callback for the answer and the asker's
 * told; the callback reads the server's result first and books costs and gains only on success.
 * Pieces that change arrive apart from that, through protocol 8, which goes to records::takePush.
 * The answers with whole lists, 12 and 227, fill KEquipSystem directly and reach listeners instead
 * of a single asker.
 */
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

using This = KEquipConnectionServer;

bool KEquipConnectionServer::init() {
  // Protocol 8 comes without a request, so it has to be registered here; the other callbacks are
  // named with each ask.
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this, {{8, &This::protocolCallback8}});
  return true;
}

// Requests.

static auto* net() { return YNetManager::shareYNetManager(); }
// Puts the ids behind the fixed fields, as in a serial followed by its materials. No count is sent
// between them.
static Fields with(Fields fields, const KEquipConnectionServer::Ids& more) {
  for (auto& id : more) fields.add(id);
  return fields;
}

// No told is passed, so the outcome is heard through equipListNotification.
void KEquipConnectionServer::protocol_12_equipList() {
  net()->ask(12, {}, this, &This::protocolCallback12, {}, longLists);
}
void KEquipConnectionServer::protocol_32_equipSynthesize(int serial, const Ids& materials, Answer<> told) {
  net()->ask(32, with({serial}, materials), this, &This::protocolCallback32, told);
}
// Sends one piece by way of the longer form, so the same checks on slot and bag hold for both.
bool KEquipConnectionServer::protocol_36_equipInstallOrUninstall(const std::string& card, int slot,
                                                                 const std::string& equip, int operation,
                                                                 Answer<> told) {
  return protocol_36_equipInstallOrUninstallMore(card, operation, {{slot, equip}}, told);
}
// The operation stands once, behind the first piece. Putting "a" into slot 0 and "b" into slot 2
// of card "7" sends 7, 1, a, 1, 3, b: slots count from 1 on the wire, and the fourth field is
// PutOn. Every piece is checked before ask is reached, so one bad piece means that nothing goes
// out and told is not passed on.
bool KEquipConnectionServer::protocol_36_equipInstallOrUninstallMore(const std::string& card, int operation,
                                                                     const std::vector<Placed>& pieces, Answer<> told) {
  static constexpr int slots = 6;
  if (pieces.empty() || pieces.size() > slots) return false;
  Fields fields{card};
  for (auto& [slot, equip] : pieces) {
    if (slot < 0 || slot >= slots) return false;
    // TakeAllOff names no real piece, its id being "0", so it must not be looked up in the bag.
    if (operation != TakeAllOff && !KEquipSystem::shareKEquipSystem()->getEquipInfoModelFromListByEquipId(equip))
      return false;
    fields.add(slot + 1);
    fields.add(equip);
    // The count is 3 just once, after the card and the first pair; later pairs find the operation
    // already in place.
    if (fields.count() == 3) fields.add(operation);
  }
  net()->ask(36, fields, this, &This::protocolCallback36, told);
  return true;
}
void KEquipConnectionServer::protocol_39_equipSale(const Ids& equips, Answer<> told) {
  net()->ask(39, Fields(equips), this, &This::protocolCallback39, told);
}
void KEquipConnectionServer::protocol_40_equipFix(const std::string& equip, const Ids& materials, Answer<> told) {
  net()->ask(40, with({equip}, materials), this, &This::protocolCallback40, told);
}
void KEquipConnectionServer::protocol_41_equipFusion(const Ids& equips, Answer<EquipMelted> told) {
  net()->ask(41, Fields(equips), this, &This::protocolCallback41, told);
}
void KEquipConnectionServer::protocol_42_equipStrengthen(const std::string& equip, int kind, int level,
                                                         Answer<EquipStrengthened> told) {
  net()->ask(42, {equip, kind, level}, this, &This::protocolCallback42, told);
}
void KEquipConnectionServer::protocol_63_equipPackExtend(Answer<> told) {
  net()->ask(63, {}, this, &This::protocolCallback63, told);
}
void KEquipConnectionServer::protocol_90_baptize(const std::string& equip, int attribute, Answer<EquipRerolled> told) {
  net()->ask(90, {equip, attribute}, this, &This::protocolCallback90, told);
}
void KEquipConnectionServer::protocol_93_purge(const std::string& equip, Answer<> told) {
  net()->ask(93, {equip}, this, &This::protocolCallback93, told);
}
void KEquipConnectionServer::protocol_94_disassembly(const std::string& equip, Answer<EquipDisassembled> told) {
  net()->ask(94, {equip}, this, &This::protocolCallback94, told);
}
void KEquipConnectionServer::protocol_227_rewardItemList() {
  net()->ask(227, {}, this, &This::protocolCallback227, {}, longLists);
}
void KEquipConnectionServer::protocol_228_useRewardItem(const std::string& prop, Answer<PropUsed> told) {
  net()->ask(228, {prop}, this, &This::protocolCallback228, told);
}
void KEquipConnectionServer::protocol_230_freeBaptize(Answer<> told) {
  net()->ask(230, {}, this, &This::protocolCallback230, told);
}
void KEquipConnectionServer::protocol_236_baptizeConfrim(const std::string& equip, int attribute, int choice,
                                                         Answer<EquipTrained> told) {
  net()->ask(236, {equip, attribute, choice}, this, &This::protocolCallback236, told);
}
void KEquipConnectionServer::protocol_367_friendEquip(const std::string& card, const std::string& slot,
                                                      Answer<eng::Ref<KEquipInfoModel>> told) {
  net()->ask(367, {card, slot}, this, &This::protocolCallback367, told);
}

// Answers. Things themselves come, change and go by pushes.

static void pay(int64_t coins, int diamonds = 0) {
  // Amounts are costs: a positive one is taken away, a negative one is given. A sale for 500 calls
  // pay(-500), which hands 500 to rectifyCoin. Zero makes no call.
  if (coins) KCoinSystem::shareKCoinSystem()->rectifyCoin(-coins);
  if (diamonds) KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(-diamonds);
}
// The sign is the reverse of pay: positive points are gained, and callers pass costs as negative
// numbers.
static void gainSmelt(int points, int rarePoints) {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  user->rectifyFusionPoints(points);
  user->rectifyFusionRarePoints(rarePoints);
}

// The bag is changed before anyone is told, so that listeners and screens read the new state. A
// failed push or one of kind 99 changes nothing and is not announced.
void KEquipConnectionServer::protocolCallback8(bool failed, const Fields& answer) {
  enum { Wearers = 2, Nothing = 99 };
  if (failed || answer.num(0) == Nothing) return;
  records::takePush(answer);
  if (answer.num(0) == Wearers) eng::notices::post("zHeroEquipmentChanged");
  listeners_.tell(&Told::equipListRefreshNotification, answer.num(0));
  eng::notices::post(belongingsChanged);
}

int KEquipConnectionServer::protocolCallback12(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 1);
  auto* bag = KEquipSystem::shareKEquipSystem();
  // After a refusal the bag stays as it was, but listeners are still told the result, so a screen
  // that waits can go on. Recipes are looked through last, when the whole list is in.
  if (result == 0) {
    bag->setEquipPackLimit(answer.num(1));
    bag->addArrayToList(answer, 2);
    bag->analyzeSynthesizeInfoFromList();
  }
  listeners_.tell(&Told::equipListNotification, result);
  eng::notices::post(belongingsChanged);
  return result;
}

int KEquipConnectionServer::protocolCallback32(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 1);
  // Just the cost is booked here; the used materials and the new piece come by pushes.
  if (result == 0) pay(answer.num64(1));
  return result;
}

int KEquipConnectionServer::protocolCallback36(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 2);
  if (result == 0) {
    // This cost is in diamonds, in field 2. Who wears what is not changed here but by a push of
    // kind 2.
    pay(0, answer.num(2));
    eng::notices::post("zHeroEquipmentChanged");
  }
  return result;
}

int KEquipConnectionServer::protocolCallback39(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 1);
  // Negated, because the answer names the price received and pay expects a cost.
  if (result == 0) pay(-answer.num64(1));
  return result;
}

int KEquipConnectionServer::protocolCallback40(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 1);
  if (result == 0) pay(answer.num64(1));
  return result;
}

EquipMelted KEquipConnectionServer::protocolCallback41(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 2);
  // The numbers left out keep their default of 0, so whoever asked must look at the result first.
  if (result != 0) return {result};
  gainSmelt(answer.num(1), answer.num(2));
  return {result, answer.num(1), answer.num(2)};
}

EquipStrengthened KEquipConnectionServer::protocolCallback42(bool failed, const Fields& answer) {
  EquipStrengthened done;
  done.result = answer.result(failed);
  if (done.result == 0) {
    // Fields are numbered from 1, behind the result, and field 6 is not read.
    enum { Equip = 1, OldLevel, NewLevel, SmeltCost, CoinCost, Lucky = 7, Perfect, Extras };
    done.equipId = answer.text(Equip);
    done.oldLevel = answer.num(OldLevel);
    done.newLevel = answer.num(NewLevel);
    done.smeltCost = answer.num(SmeltCost);
    done.coinCost = answer.num(CoinCost);
    const int lucky = answer.num(Lucky), perfect = answer.num(Perfect);
    // Perfect is asked first and wins if both marks are 1.
    done.outcome = perfect == 1 ? PerfectStroke : lucky == 1 ? LuckyStroke : NormalStroke;
    done.extraAttributes = answer.counted(Extras);
    pay(done.coinCost);
    gainSmelt(-done.smeltCost, 0);
    auto* bag = KEquipSystem::shareKEquipSystem();
    // Gains are reckoned from the growth in the piece's table row, which must be set before the
    // call. If the piece is not in the bag, the gains stay without a row, but the costs above have
    // been booked all the same.
    if (auto* equip = bag->getEquipInfoModelFromListByEquipId(done.equipId)) {
      done.gains.setEquipInfo(equip->getEquipInfo());
      bag->calculateEquipAttribute(done.newLevel, lucky, perfect, done.gains, done.oldLevel);
    }
  }
  return done;
}

int KEquipConnectionServer::protocolCallback63(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 2);
  if (result == 0) {
    pay(0, answer.num(1));
    // The answer holds the new limit itself, not the places added. The result goes both to who
    // asked and to the listeners.
    KEquipSystem::shareKEquipSystem()->setEquipPackLimit(answer.num(2));
  }
  listeners_.tell(&Told::equipPackExtendNotification, result);
  return result;
}

EquipRerolled KEquipConnectionServer::protocolCallback90(bool failed, const Fields& answer) {
  enum { Equip = 1, Index, Number, Coins, RareSmelt, Diamonds, Baptized, Values };
  const int result = answer.result(failed);
  if (result != 0) return {result};
  // Booked on every success, also when the attribute was only unlocked and not rerolled.
  pay(answer.num64(Coins), answer.num(Diamonds));
  gainSmelt(0, -answer.num(RareSmelt));
  return {result,
          answer.text(Equip),
          answer.num(Index),
          answer.num(Number),
          answer.num(Baptized) != 0,
          answer.counted(Values)};
}

int KEquipConnectionServer::protocolCallback93(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  if (result == 0) {
    // A purge gives back, so coins and diamonds are negated for pay, while both kinds of smelt
    // points go to gainSmelt as they are.
    pay(-answer.num64(1), -answer.num(4));
    gainSmelt(answer.num(2), answer.num(3));
  }
  return result;
}

EquipDisassembled KEquipConnectionServer::protocolCallback94(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  // Hands on everything behind the result unread; nothing is booked here.
  return {result, result == 0 ? answer.rest(1) : Fields()};
}

int KEquipConnectionServer::protocolCallback227(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  if (result == 0) {
    auto* bag = KEquipSystem::shareKEquipSystem();
    // The old list is replaced as a whole. After a refusal it stays, though listeners and screens
    // are told in both cases.
    bag->setRewardItemInfoModelList(records::props(answer, 1));
    bag->analyzeRewardItemInfoTimeOut();
  }
  listeners_.tell(&Told::rewardItemListNotification, result);
  eng::notices::post(belongingsChanged);
  return result;
}

// Three results name the prop in field 1: success, no room for the prize, and unusable. The value
// in field 2 and the rewards from field 3 on are read on success alone.
PropUsed KEquipConnectionServer::protocolCallback228(bool failed, const Fields& answer) {
  enum { Used, NoRoomForPrize = 4, Unusable = 6 };
  const int result = answer.result(failed);
  if (result == Used) {
    const Fields rewards = answer.rest(3);
    // Rewards are credited before the hook hears of them, and the hook is not called when there
    // are none.
    for (auto& reward : YDropNode::read(rewards, 0)) reward->getAwardLogic();
    if (rewards.count()) playerHooks.awards(rewards);
  }
  const bool named = result == Used || result == NoRoomForPrize || result == Unusable;
  return {result, named ? answer.text(1) : "", result == Used ? answer.text(2) : ""};
}

int KEquipConnectionServer::protocolCallback230(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  // A refusal above 0 would look like a number of free rerolls, so 3 becomes 0; -99, for no
  // answer, stays below 0 and means unknown.
  return result == 0 ? answer.num(1) : std::min(result, 0);
}

EquipTrained KEquipConnectionServer::protocolCallback236(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  if (result != 0) return {result};
  // Field 5 holds the coins, 6 the rare points and 7 the diamonds; the costs stand behind the gain
  // and the value.
  pay(answer.num64(5), answer.num(7));
  gainSmelt(0, -answer.num(6));
  return {result, answer.text(1), answer.num(3), answer.num(4)};
}

// Gives the last piece that could be read whole, or none when the server refused or the record was
// cut off.
eng::Ref<KEquipInfoModel> KEquipConnectionServer::protocolCallback367(bool failed, const Fields& answer) {
  const EquipList equips = answer.result(failed) == 0 ? records::equips(answer, 1) : EquipList();
  return equips.empty() ? nullptr : equips.back();
}
