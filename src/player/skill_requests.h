#pragma once
// What is said to the server and heard from it about the skills of the player's cards. The cards themselves change by
// pushes, before the answer or after it.
#include "data/skills.h"
#include "network/fields.h"
#include "support/notifier.h"
#include "support/single.h"

// Results are those of the server, -99 without an answer.
class KSkillConnectionServerNotification {
public:
  virtual ~KSkillConnectionServerNotification() = default;
  virtual void skillLevelUpNotification(int /*result*/, int /*newSerial*/) {}
  virtual void skillLinkListNotification(int /*result*/) {}
  virtual void openSkillLinkNotification(int /*result*/) {}
  virtual void skillLevelDownNotification(int /*result*/, const std::string& /*cardId*/, int /*place*/) {}
};

struct SkillTaught {
  int result = 0, newSerial = 0;
};

class KSkillConnectionServer : public eng::Object, public Notifier<KSkillConnectionServerNotification> {
public:
  SINGLETON(KSkillConnectionServer)
  bool init() override;

  void protocol_34_skillLevelUp(const std::string& card, int slot, Answer<SkillTaught> told = {}); // 1 to 4
  void protocol_248_skillLinkList();                                        // which cards lend their skills
  void protocol_249_openSkillLink(const Fields& links, Answer<> told = {}); // see linkRequest()
  // 0 to 3; the card forgets it.
  void protocol_358_skillLevelDown(const std::string& card, int place, int serial, Answer<> told = {});

  // What a card is to be lent from now on: one of its four links as told, with a skill of that card by its place or -1,
  // and the others as they are.
  static Fields linkRequest(const KCardSkillLinkInfo& now, int changed, const std::string& card, int skill);

  SkillTaught protocolCallback34(bool failed, const Fields& answer);
  int protocolCallback248(bool failed, const Fields& answer);
  int protocolCallback249(bool failed, const Fields& answer);
  int protocolCallback358(bool failed, const Fields& answer);
};
