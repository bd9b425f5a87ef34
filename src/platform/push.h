#pragma once
// Tells the push service roughly who the player is, so that messages can be aimed at players by level, wealth and so
// on.
#include "support/single.h"

#include <map>
#include <string>

class MorvelPushManager : public eng::Object {
public:
  static MorvelPushManager* shareMorvelPushManager() { return Single<MorvelPushManager>::share(); }

  void setOpenID(const std::string& id) { openId_ = id; } // nothing is sent before
  void setTag(const std::string& name, int value);        // as the range that the value lies in
  void sendPushRegister();                                // with what is known of the player now

private:
  void statState();
  std::string openId_;
  std::map<std::string, std::string> tags_;
};
