#pragma once
// What is said to the server and heard from it about the skills of the player's cards.
#include "network/fields.h"
#include "support/notifier.h"
#include "support/single.h"

class KSkillConnectionServerNotification {
public:
  virtual ~KSkillConnectionServerNotification() = default;
  virtual void skillLinkListNotification(int /*result*/) {} // -99: no answer
};

class KSkillConnectionServer : public eng::Object, public Notifier<KSkillConnectionServerNotification> {
public:
  SINGLETON(KSkillConnectionServer)
  bool init() override;

  void protocol_248_skillLinkList(); // which cards lend their skills

  void protocolCallback248(bool failed, const Fields& answer);
};
