#pragma once
// Chooses what the notice board shows next: first the operator's notices, then what players have achieved, with one of
// the operator's after every five of these.
#include "chat/player_notices.h"
#include "support/single.h"

#include <string>
#include <vector>

class RCCLoudSpeakController : public eng::Object {
public:
  SINGLETON(RCCLoudSpeakController)
  bool init() override;
  void request13pro();    // begins anew; asks for the operator's notices when there are newer ones
  void requestUINotice(); // shows the next one

  void protocolCallback13(bool failed, const Fields& answer);
  void protocolCallback112(bool failed, const Fields& message);

private:
  void beginAnew();
  void freshSystemNotice();

  int version_ = -1; // of the operator's notices
  std::vector<std::string> system_;
  size_t next_ = 0; // of them
  size_t systemShown_ = 0;
  int playersShown_ = 0; // since the last of the operator's
  RLoudSystem112Model players_;
};
