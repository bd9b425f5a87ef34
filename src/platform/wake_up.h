#pragma once
// Offers to change the account when the player opens the game from a message that was sent to another one. Part of
// every screen on which that is possible.
#include "engine/scene/node.h"
#include "platform/delegates.h"

class TWakeUpNotifyDelegate : public eng::Layer, public VJPlatformDelegate {
public:
  TWakeUpNotifyDelegate();
  void OnWakeUpNotify(const WakeUpRet& wakeUp) override;

  // The question for the player, a key of the text table; "" when there is nothing to ask.
  static std::string question(const LoginRet& login, const WakeUpRet& wakeUp);

protected:
  virtual void otherLogic() {}  // clears what stands in the way of the question
  virtual void OnWakeUpEnter(); // yes: forgets the account
  virtual void OnWakeUpCancel() {}
};
