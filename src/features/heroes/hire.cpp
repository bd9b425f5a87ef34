/*
 * Keeps the list of heroes for hire and brings it up to date from the answers to request 23. Both
 * ways of asking end in the same callback, which turns the records into offers, sorts them and
 * replaces the list if its owners have changed. Screens learn of a change by a notice and then
 * read the list again, so the list has to be complete before the notice is posted.
 */
#include "heroes/hire.h"

#include "engine/io/notices.h"
#include "network/manager.h"
#include "player/coins.h"
#include "player/friends.h"
#include "player/others_card.h"
#include "support/systems.h"
#include "ui/alerts.h"

#include <algorithm>
#include <tuple>

using eng::Ref;

static const systems::Hook clean(systems::Clean::HeroHub, HeroesForHire::cleanHeroesForHire);
// Peek may give null when no list exists yet, and then there is nothing to bring up to date.
static const systems::Hook load(systems::Load::HeroHub, [] { // those that the player has seen
  if (auto* heroes = HeroesForHire::peekHeroesForHire(); heroes && !heroes->getOffers().empty())
    heroes->askEmployHero();
});

bool HeroesForHire::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this, {{23, &HeroesForHire::protocolCallback23}});
  return true;
}

// The one field tells the two wishes apart: 0 for the present offers, 1 for others.
static void ask(bool others) { YNetManager::shareYNetManager()->sendDataAndTestTimeout(23, {int(others)}); }
void HeroesForHire::askEmployHero() { ask(false); }
void HeroesForHire::reLoadEmployHero() { ask(true); }

static bool isFriend(const std::string& user) {
  const auto& friends = KFriendConnectionServer::shareKFriendConnectionServer()->getXKFriendList();
  return std::ranges::find(friends, user, [](auto& one) { return one->getUserId(); }) != friends.end();
}

// None for a hero of a newer version.
static Ref<LEmployHeroInfoModel> offerOf(const Fields& record) {
  // Fields of a record in their order. The card starts at field 4 and takes othersCardWidth
  // fields, so the fee is the first one behind it and moves along if that width changes.
  enum { Friend, Owner, Name, Level, Hero, Fee = Hero + othersCardWidth };
  auto card = othersCard(std::to_string(record.num(Owner)), record, Hero);
  if (!card) return nullptr;
  auto offer = eng::make<LEmployHeroInfoModel>();
  // The card was made with the owner's id, so its id can be looked up among the friends. The
  // player's own list counts as well as the flag in the record.
  offer->setIsFriend(record.num(Friend) != 0 || isFriend(card->getCardId()));
  offer->setUID(record.num(Owner));
  offer->setNickName(record.text(Name));
  offer->setPlayerLevel(record.num(Level));
  offer->setCost(record.num(Fee));
  offer->setcardInfoModel(card);
  return offer;
}

static auto rankOf(const Ref<LEmployHeroInfoModel>& offer) {
  const auto& card = *offer->getcardInfoModel();
  // The sort is ascending, so rating and level are negated to put the highest first. With equal
  // ratings, level 30 gives -30 and goes before level 20 with -20; the type decides after that.
  return std::tuple(-int(card.getCardModelTotalIntegratedSub()), -card.getCardLevel(),
                    card.getCardInfo()->getCardType());
}

void HeroesForHire::protocolCallback23(bool failed, const Fields& answer) {
  constexpr int tooFewCoins = 1, width = 40;
  const int result = answer.result(failed, 1);
  if (result == tooFewCoins) alert("B-015");
  if (result != 0) return;
  // The amount is passed on negated, 500 as -500. This stands before the comparison of the lists,
  // so the coins are corrected even when the same heroes come again.
  KCoinSystem::shareKCoinSystem()->rectifyCoin(-answer.num64(1));
  Offers offers;
  for (auto& record : answer.groups(2, width))
    if (auto offer = offerOf(record)) offers.push_back(offer);
  std::ranges::stable_sort(offers, {}, rankOf);
  const auto owner = [](auto& offer) { return offer->getUID(); };
  // Owners are compared place by place after sorting. The same owners in another order count as a
  // new list, while a change that leaves owners and order alone keeps the old offers and posts
  // nothing.
  if (std::ranges::equal(offers, offers_, {}, owner, owner)) return; // the list stays where the player has left it
  offers_ = offers;
  eng::notices::post("heroes for hire");
}

HeroesForHire::Offers HeroesForHire::filterEmployHero(int type) const {
  // Works on a copy, so the full list stays whole. Type 0 keeps everybody, and the order by
  // strength remains.
  Offers offers = offers_;
  if (type)
    std::erase_if(offers, [=](auto& one) { return one->getcardInfoModel()->getCardInfo()->getCardType() != type; });
  return offers;
}

Ref<LEmployHeroInfoModel> HeroesForHire::take(const std::string& cardId) {
  const auto found = std::ranges::find(offers_, cardId, [](auto& one) { return one->getcardInfoModel()->getCardId(); });
  if (found == offers_.end()) return nullptr;
  // The reference is copied before the erasure, which makes `found` invalid. The notice follows
  // last, so that listeners already read the list without him.
  auto taken = *found;
  offers_.erase(found);
  eng::notices::post("heroes for hire");
  return taken;
}
