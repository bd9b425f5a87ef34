#pragma once
// What is said to the server and heard from it about the player's equipment and props.
#include "network/fields.h"
#include "support/notifier.h"
#include "support/single.h"

// Results are those of the server, -99 without an answer.
class KEquipConnectionServerNotification {
public:
  virtual ~KEquipConnectionServerNotification() = default;
  virtual void equipListNotification(int /*result*/) {}
  virtual void rewardItemListNotification(int /*result*/) {}
};

class KEquipConnectionServer : public eng::Object, public Notifier<KEquipConnectionServerNotification> {
public:
  SINGLETON(KEquipConnectionServer)
  bool init() override;

  void protocol_12_equipList();
  void protocol_227_rewardItemList();

  void protocolCallback12(bool failed, const Fields& answer);
  void protocolCallback227(bool failed, const Fields& answer);
};
