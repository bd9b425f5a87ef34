#pragma once
// What is said to the server and heard from it about the skills of the player's cards.
#include "engine/core/call.h"
#include "network/fields.h"
#include "support/single.h"

class KSkillConnectionServerNotification {
public:
  virtual ~KSkillConnectionServerNotification() = default;
  virtual void skillLinkListNotification(int /*result*/) {} // -99: no answer
};

class KSkillConnectionServer : public eng::Object {
public:
  SINGLETON(KSkillConnectionServer)
  bool init() override;

  void protocol_248_skillLinkList(); // which cards lend their skills

  void registerNotificationList(KSkillConnectionServerNotification* listener) { listeners_.add(listener); }
  void removeFromNotificationList(KSkillConnectionServerNotification* listener) { listeners_.remove(listener); }

  void protocolCallback248(bool failed, const Fields& answer);

private:
  eng::Listeners<KSkillConnectionServerNotification> listeners_;
};
