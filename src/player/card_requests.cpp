/*
 * Sends the requests about cards and pets and applies what the server answers. Some answers, and
 * the pushes about changed cards, arrive at callbacks that init() registers by command number;
 * strengthening, evolving and protecting pass a handler along with the request. Where a callback
 * tells the listeners, it first updates the shared card list, pets, coins or limits, so that they
 * read the new state.
 */
#include "player/card_requests.h"

#include "data/hero_book.h"
#include "engine/io/notices.h"
#include "network/manager.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "support/systems.h"

using Told = KCardConnectionServerNotification;

// Exists for its constructor, which registers the cleaning function before the game starts using
// it.
static const systems::Hook clean(systems::Clean::CardRequests, KCardConnectionServer::cleanKCardConnectionServer);

// Must run before the first request sent by ask(), whose answers arrive through this table.
// Commands 33, 35 and 37 are absent because they bring their own handlers.
bool KCardConnectionServer::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(
      this, {{7, &KCardConnectionServer::protocolCallback7},
             {14, &KCardConnectionServer::protocolCallback14},
             {31, &KCardConnectionServer::protocolCallback31},
             {62, &KCardConnectionServer::protocolCallback62},
             {122, &KCardConnectionServer::protocolCallback122},
             {195, &KCardConnectionServer::protocolCallback195},
             {196, &KCardConnectionServer::protocolCallback196}});
  return true;
}

static void ask(int command, const Fields& fields = {}) {
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(command, fields);
}
// The card that is raised or evolved must be the first field; those used up follow in the given
// order.
static Fields with(const std::string& card, const KCardConnectionServer::Ids& others) {
  Fields fields{card};
  for (auto& other : others) fields.add(other);
  return fields;
}

void KCardConnectionServer::protocol_14_cardList() { ask(14); }
void KCardConnectionServer::protocol_31_cardSale(const Ids& cards) { ask(31, Fields(cards)); }
void KCardConnectionServer::protocol_33_cardStrengthen(const std::string& card, const Ids& devoured,
                                                       Answer<CardRaised> told) {
  YNetManager::shareYNetManager()->ask(33, with(card, devoured), this, &KCardConnectionServer::protocolCallback33,
                                       told);
}
void KCardConnectionServer::protocol_35_cardEvolution(const std::string& card, const Ids& materials, Answer<> told) {
  YNetManager::shareYNetManager()->ask(35, with(card, materials), this, &KCardConnectionServer::protocolCallback35,
                                       told);
}
void KCardConnectionServer::protocol_37_cardProtect(const std::string& card, int protect, Answer<> told) {
  // The id is captured by value because the answer comes later. The card is then looked up again,
  // as it may have left the list meanwhile.
  YNetManager::shareYNetManager()->ask(
      37, {card, protect}, {this, [=, this](bool failed, const Fields& answer) {
                              const int result = answer.result(failed, 1);
                              // The state is taken from the answer, not from what was asked for,
                              // and is 0 on failure.
                              const int now = result == 0 ? answer.num(1) : 0;
                              auto* known = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(card);
                              if (result == 0 && known) known->setCardIsProtect(now);
                              listeners_.tell(&Told::cardProtectNotification, result, now);
                              told(result);
                            }});
}
void KCardConnectionServer::protocol_62_cardPackExtend() { ask(62); }
void KCardConnectionServer::protocol_122_cardActivityList() {
  setIsRequsting(true); // before a demo's answer, which comes at once
  ask(122);
}
void KCardConnectionServer::protocol_195_buyPet(const std::string& petSerial) { ask(195, {petSerial}); }
void KCardConnectionServer::protocol_196_petList() { ask(196); }

// The card stays the same object, so that screens which show it see the change.
static void replaceCardInfoModel(KCardInfoModel& card, const KCardInfoModel& now) {
  card.setCardInfo(now.getCardInfo());
  card.setCardIsProtect(now.getCardIsProtect());
  card.setCardSkillPoint(now.getCardSkillPoint());
  card.setCardStrengthLev(now.getCardStrengthLev());
  card.setCardTotalExp(now.getCardTotalExp());
  card.setAdscriptionCardId(now.getAdscriptionCardId());
  card.cardSkills = now.cardSkills;
  card.cardEquips = now.cardEquips;
  card.awaitedEquips = now.awaitedEquips;
}

void KCardConnectionServer::protocolCallback7(bool failed, const Fields& answer) {
  enum { Removed, Added, Updated };
  // Records start at field 2. A pushed record has one field less than one in the list, because the
  // protection at position 5 is left out.
  static constexpr int from = 2, protectField = 5;
  if (failed) return;
  auto* cards = KCardSystem::shareKCardSystem();
  const int kind = answer.num(0);
  if (kind == Removed)
    for (int i = from; i < answer.count(); i++) cards->removeCardInfoModelFromListByCardId(answer.text(i));
  if (kind == Added || kind == Updated)
    for (auto& fields : answer.groups(from, KCardSystem::recordWidth - 1)) {
      if (!cards->getCardList()->find(fields.num(1))) continue; // a hero of a newer version
      auto* known = cards->getCardInfoModelFromListByCardId(fields.text(0));
      auto record = fields.texts(); // the same as in the list, but for the protection
      // Fills the gap so that readRecord() finds the later fields in their places. A known card
      // keeps its protection, a new one starts with 0.
      record.insert(record.begin() + protectField, std::to_string(known ? known->getCardIsProtect() : 0));
      auto card = KCardSystem::readRecord(Fields(std::move(record)));
      if (kind == Updated && known) {
        // Done before the replacement, while the known card still has its old data.
        if (card->getLinkedState() == KCardInfoModel::NotLinked) cards->judgeDelLinkInfoByCardInfoModel(*known);
        replaceCardInfoModel(*known, *card);
      } else {
        // An update for a card that is not in the list adds it.
        cards->addCardInfoModelToList(std::move(card));
      }
      YHeroillustrationSystem::shareYHeroillustrationSystem()->getHeroCard(fields.num(1));
    }
  // Told once for the whole push, after the last record.
  listeners_.tell(&Told::cardListRefreshNotification, kind);
  eng::notices::post(belongingsChanged);
}

void KCardConnectionServer::protocolCallback14(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 1);
  auto* cards = KCardSystem::shareKCardSystem();
  if (result == 0) {
    cards->setCardPackLimit(answer.num(1));
    // Field 1 is the size of the pack, so the cards start at field 2.
    cards->addArrayToList(answer, 2);
  }
  listeners_.tell(&Told::cardListNotification, result);
  eng::notices::post(belongingsChanged);
}

// The cards themselves leave, come and change by pushes.
void KCardConnectionServer::protocolCallback31(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 1);
  // Proceeds are added as they come, while the costs in the answers below are positive numbers and
  // therefore negated.
  if (result == 0) KCoinSystem::shareKCoinSystem()->rectifyCoin(answer.num64(1));
  listeners_.tell(&Told::cardSaleNotification, result);
}

// Tells the listeners and also returns the outcome, in the type that the asker's answer takes. The
// experience is the card's new total, and 0 on failure.
CardRaised KCardConnectionServer::protocolCallback33(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 2);
  if (result == 0) KCoinSystem::shareKCoinSystem()->rectifyCoin(-answer.num64(1));
  const int totalExp = result == 0 ? answer.num(2) : 0;
  listeners_.tell(&Told::cardStrengthenNotification, result, totalExp);
  return {result, totalExp};
}

int KCardConnectionServer::protocolCallback35(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 1);
  if (result == 0) KCoinSystem::shareKCoinSystem()->rectifyCoin(-answer.num64(1));
  listeners_.tell(&Told::cardEvolutionNotification, result, result == 0 ? answer.num(2) : 0,
                  result == 0 ? answer.num(3) : 0);
  return result;
}

void KCardConnectionServer::protocolCallback62(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 2);
  if (result == 0) {
    KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(-answer.num(1));
    // The answer holds the new limit itself, not the number of places gained.
    KCardSystem::shareKCardSystem()->setCardPackLimit(answer.num(2));
  }
  listeners_.tell(&Told::cardPackExtendNotification, result);
}

void KCardConnectionServer::protocolCallback122(bool failed, const Fields& answer) {
  // Cleared before the result is looked at, so a failed request does not leave the flag set.
  setIsRequsting(false);
  if (!failed && answer.result() == 0) KCardSystem::shareKCardSystem()->initCurrCardActivityInfoArray(answer, 1);
}

void KCardConnectionServer::protocolCallback195(bool failed, const Fields& answer) {
  enum { Bought, Refused, Known };
  // A failed request ends without word to the listeners, unlike the card requests above.
  if (failed) return;
  const int result = answer.result(failed, 3);
  if (result == Bought) {
    auto* cards = KCardSystem::shareKCardSystem();
    // Works on a copy and sets the list as a whole.
    auto pets = cards->getPetInfoModelList();
    pets.push_back(cards->createPetInfoModel(answer.text(1)));
    cards->setPetInfoModelList(std::move(pets));
    payWith(answer.num(2), answer.num64(3));
  } else if (result == Refused) {
    // A reason of 2 leads the player to recharge; other reasons only show a message.
    if (answer.num(1) == 2) playerHooks.recharge("Buy_Pet_Prepaid_Shortage");
    else YNetManager::hooks.alert({.message = "B-132"});
  } else if (result == Known) { // maybe its answer was lost
    YNetManager::hooks.alert({.message = "A-179"});
    // The server has the pet already, so the list is fetched again to catch up with it.
    protocol_196_petList();
  }
  listeners_.tell(&Told::petbuyNotification, result, result == Bought ? answer.text(1) : std::string());
}

void KCardConnectionServer::protocolCallback196(bool failed, const Fields& answer) {
  if (failed) return;
  // The new list replaces the old one completely; a refusal leaves the old one in place, but the
  // listeners hear of both.
  if (answer.result() == 0) {
    auto* cards = KCardSystem::shareKCardSystem();
    CardList pets;
    for (int i = 1; i < answer.count(); i++) pets.push_back(cards->createPetInfoModel(std::to_string(answer.num(i))));
    cards->setPetInfoModelList(std::move(pets));
  }
  listeners_.tell(&Told::petListNotification, answer.result());
}
