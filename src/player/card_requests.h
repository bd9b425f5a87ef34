#pragma once
// What is said to the server and heard from it about the player's cards and pets.
#include "network/fields.h"
#include "support/notifier.h"
#include "support/property.h"
#include "support/single.h"

// Codes are the server's results, -99 without an answer.
class KCardConnectionServerNotification {
public:
  virtual ~KCardConnectionServerNotification() = default;
  virtual void cardListRefreshNotification(int /*kind*/) {} // unasked: 0 cards went, 1 came, 2 changed
  virtual void cardListNotification(int /*code*/) {}
  virtual void cardSaleNotification(int /*code*/) {}
  virtual void cardStrengthenNotification(int /*code*/, int /*totalExp*/) {}
  virtual void cardEvolutionNotification(int /*code*/, int /*value1*/, int /*value2*/) {}
  virtual void cardProtectNotification(int /*code*/, int /*protect*/) {}
  virtual void cardPackExtendNotification(int /*code*/) {}
  virtual void petListNotification(int /*code*/) {}
  virtual void petbuyNotification(int /*code*/, const std::string& /*petSerial*/) {} // "" unless it was bought
};

struct CardRaised {
  int code = 0, totalExp = 0;
};

class KCardConnectionServer : public eng::Object, public Notifier<KCardConnectionServerNotification> {
public:
  SINGLETON(KCardConnectionServer)
  bool init() override;

  using Ids = std::vector<std::string>;
  void protocol_14_cardList();
  void protocol_31_cardSale(const Ids& cards);
  void protocol_33_cardStrengthen(const std::string& card, const Ids& devoured, Answer<CardRaised> told = {});
  void protocol_35_cardEvolution(const std::string& card, const Ids& materials, Answer<> told = {});
  void protocol_37_cardProtect(const std::string& card, int protect, Answer<> told = {});
  void protocol_62_cardPackExtend();
  void protocol_122_cardActivityList();
  void protocol_195_buyPet(const std::string& petSerial);
  void protocol_196_petList();
  PROP(bool, IsRequsting) // the activities are on their way

  void protocolCallback7(bool failed, const Fields& answer);
  void protocolCallback14(bool failed, const Fields& answer);
  void protocolCallback31(bool failed, const Fields& answer);
  CardRaised protocolCallback33(bool failed, const Fields& answer);
  int protocolCallback35(bool failed, const Fields& answer);
  void protocolCallback62(bool failed, const Fields& answer);
  void protocolCallback122(bool failed, const Fields& answer);
  void protocolCallback195(bool failed, const Fields& answer);
  void protocolCallback196(bool failed, const Fields& answer);
};
