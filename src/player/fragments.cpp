/*
 * Keeps the player's fragments in step with the server and settles what crafting, fusing and
 * exchanging them costs. Requests go out through the network manager, and the answers come back to
 * the callbacks, which first change the stored lists and balances and only then tell the
 * listeners, so a screen that reads them while being told sees the new state. Hero souls, coins
 * and diamonds belong to other systems and are altered there. init() has to run before the rest,
 * since the lookups use the tables that it makes.
 */
#include "player/fragments.h"

#include "data/config.h"
#include "engine/io/notices.h"
#include "network/manager.h"
#include "player/coins.h"
#include "player/lists.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Fragments, KFragmentSystem::cleanKFragmentSystem);
static const systems::Hook load(systems::Load::Fragments,
                                [] { KFragmentSystem::shareKFragmentSystem()->requestInitData(); });

// Commands 134, 135 and 137 are left out of this table because their requests name the handler
// themselves when they ask.
bool KFragmentSystem::init() {
  fragments_ = eng::make<KFragmentInfoList>();
  recipes_ = eng::make<ZCompoundFragmentInfoList>();
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this,
                                                                    {{130, &KFragmentSystem::protocolCallback130},
                                                                     {131, &KFragmentSystem::protocolCallback131},
                                                                     {132, &KFragmentSystem::protocolCallback132},
                                                                     {133, &KFragmentSystem::protocolCallback133},
                                                                     {136, &KFragmentSystem::protocolCallback136}});
  return true;
}

void KFragmentSystem::requestInitData() { YNetManager::shareYNetManager()->sendDataAndTestTimeout(130); }

// A result other than 0 leaves the old list and inited_ untouched. Otherwise the list is built
// anew with new objects, so one taken from it before no longer follows what the player has.
void KFragmentSystem::protocolCallback130(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  if (result != 0) return listeners_.tell(&KFragmentSystemNotification::fragmentListNotification, result);
  inited_ = true;
  owned_.clear();
  // After the result come pairs of a kind and its number, and kinds with no pieces are skipped: 0,
  // 12, 5, 14, 0 yields one entry, five pieces of kind 12.
  for (auto& fields : answer.groups(1, 2))
    if (fields.num(1) > 0)
      owned_.push_back(
          eng::make<KFragmentInfoModel>(fragments_->getFragmentInfoByFragmentSerialNum(fields.num(0)), fields.num(1)));
  listeners_.tell(&KFragmentSystemNotification::fragmentListNotification, result);
  eng::notices::post(belongingsChanged);
}

// `count` is the new total, not a difference: with 5 pieces owned, a count of 3 leaves 3. Zero or
// less takes the kind off the list, and if it was not there, the listeners are still told.
void KFragmentSystem::updataFragmentFromList(int serial, int count) {
  auto found = std::ranges::find(owned_, serial, [](auto& owned) { return owned->getFragmentSerialNum(); });
  // The object stays the same here, so whoever holds it sees the new number.
  if (count > 0 && found != owned_.end()) (*found)->setFragmentNum(count);
  else if (count > 0)
    owned_.push_back(eng::make<KFragmentInfoModel>(fragments_->getFragmentInfoByFragmentSerialNum(serial), count));
  else if (found != owned_.end()) owned_.erase(found);
  listeners_.tell(&KFragmentSystemNotification::refreshfragmentListNotification, count <= 0);
  eng::notices::post(belongingsChanged);
}

// What is used up leaves by pushes.

void KFragmentSystem::protocol_131_compound(int hero) {
  // The answer to 131 is matched with its recipe through this field, so it must be set before the
  // answer can arrive.
  made_ = hero;
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(131, {hero});
}
void KFragmentSystem::protocol_134_cardFusion(const Fields& cards, Answer<SoulsGained> told) {
  YNetManager::shareYNetManager()->ask(134, cards, this, &KFragmentSystem::protocolCallback134, told);
}
void KFragmentSystem::protocol_135_cardStrength(const Fields& heroAndMaterial, Answer<> told) {
  YNetManager::shareYNetManager()->ask(135, heroAndMaterial, this, &KFragmentSystem::protocolCallback135, told);
}
void KFragmentSystem::protocol_137_fragmentFusion(const Fields& kindsAndNumbers, Answer<SoulsGained> told) {
  YNetManager::shareYNetManager()->ask(137, kindsAndNumbers, this, &KFragmentSystem::protocolCallback137, told);
}

// Answers how many rare souls there are more.
static int takeSouls(const Fields& answer) {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  // The server sends totals, so the old one must be read before it is overwritten: 10 before and
  // 13 now gives 3 gained. A lower total counts as 0.
  const int before = user->getCardCoreSingularity();
  user->setCardCore(answer.num(1));
  user->setCardCoreSingularity(answer.num(2));
  return std::max(0, answer.num(2) - before);
}

void KFragmentSystem::protocolCallback131(bool failed, const Fields& answer) {
  const int result = answer.result(failed); // the level may be missing
  if (result == Fields::failed) return;
  // The cost is taken off here from the recipe of the hero last asked for. A hero without a recipe
  // costs nothing, and the listeners hear of the result all the same.
  if (result == 0)
    if (auto* recipe = getCompoundFragmentInfoByCardSerialNum(made_))
      KCoinSystem::shareKCoinSystem()->rectifyCoin(-recipe->getCost());
  listeners_.tell(&KFragmentSystemNotification::fragmentCompoundNotification, result, result == 0 ? answer.num(1) : 0);
}

SoulsGained KFragmentSystem::protocolCallback134(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 2);
  return {result, result == 0 ? takeSouls(answer) : 0};
}

int KFragmentSystem::protocolCallback135(bool failed, const Fields& answer) {
  // The player's data are fetched again after any answer, also after a refusal; only a failed
  // request skips this.
  if (!failed) KUserInformationModel::shareKUserInformationModel()->requestUserInformation(false);
  return failed ? -1 : answer.result();
}

SoulsGained KFragmentSystem::protocolCallback137(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 2);
  return {result, result == 0 ? takeSouls(answer) : 0};
}

// The shops.

void KFragmentSystem::protocol_132_requestExchangeList(int shop) {
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(132, {shop});
}
void KFragmentSystem::protocol_133_exchange(int shop, int fragment, bool paid) {
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(133, {shop, fragment, int(paid)});
}
void KFragmentSystem::protocol_136_refreshExchangeList(int shop) {
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(136, {shop});
}

// Souls stop at 0, so 30 souls and a price of 50 leave 0. Diamonds are lowered by a difference
// instead, and any other shop number changes nothing.
static void pay(int shop, int price) {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  if (shop == SoulShop) user->setCardCore(std::max(0, user->getCardCore() - price));
  if (shop == DiamondShop) KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(-price);
}

// Nobody is told of a failure: the shop stays as it is.

void KFragmentSystem::protocolCallback132(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 3);
  if (result != Fields::failed)
    listeners_.tell(&KFragmentSystemNotification::exchangeListNotification, result, answer.rest(1));
}

void KFragmentSystem::protocolCallback133(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 5);
  if (result == Fields::failed) return;
  // Field 5 tells whether the exchange was paid for, so a free one leaves the balance alone: 0, 1,
  // 20, 30, 7, 1 takes 20 diamonds, while the same with a last field of 0 takes none.
  if (result == 0 && answer.num(5) == 1) pay(answer.num(1), answer.num(2));
  listeners_.tell(&KFragmentSystemNotification::fragmentExchangeNotification, result, answer.rest(1));
}

void KFragmentSystem::protocolCallback136(bool failed, const Fields& answer) {
  // The shop comes from the answer, not from the request, so nothing has to be remembered in
  // between.
  const int result = answer.result(failed, 1), shop = answer.num(1);
  if (result == Fields::failed) return;
  if (result == 0) {
    pay(shop, config::num("Hero_Chip_Refresh_Interval", shop == SoulShop ? "soul" : "money"));
    auto* user = KUserInformationModel::shareKUserInformationModel();
    // A refresh paid in diamonds also brings souls. They are added before the listeners are told,
    // so a screen can show the new number at once.
    if (shop == DiamondShop) user->setCardCore(user->getCardCore() + config::num("Hero_Chip_Refresh_Reward"));
  }
  listeners_.tell(&KFragmentSystemNotification::refreshExchangeListNotification, result, answer.rest(1));
}

eng::Ref<KFragmentInfoModel> KFragmentSystem::getFragmentInfoModelByFragmentSerialNum(int serial) const {
  auto found = std::ranges::find(owned_, serial, [](auto& owned) { return owned->getFragmentSerialNum(); });
  if (found != owned_.end()) return *found;
  // This object is made for the caller and is not put into owned_, so a number set on it does not
  // reach the player's list.
  return eng::make<KFragmentInfoModel>(fragments_->getFragmentInfoByFragmentSerialNum(serial), 0);
}

ZCompoundFragmentInfo* KFragmentSystem::getCompoundFragmentInfoByCardSerialNum(int hero) const {
  return recipes_->getCompoundFragmentInfoByHeroId(hero);
}
