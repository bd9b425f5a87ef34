#pragma once
// Asks a guest to link a real account, and remembers which account took the place of which.
#include "engine/scene/node.h"
#include "network/fields.h"
#include "support/property.h"
#include "support/single.h"

#include <optional>

class VJGuestBinding : public eng::Object {
public:
  static VJGuestBinding* shareBinding() { return Single<VJGuestBinding>::share(); }
  bool init() override;

  static bool isGuestLogin() { return false; } // there are no guests yet
  enum Reason { Sharing = 1, Forbidden, Options, Guide };
  void binding(int reason); // asks, then lets choose an account
  static bool mayShare();   // asks a guest, who may not
  void createServeceSelect();
  void guestServiceSelectClose();
  PROP(bool, Lv2Tag, false) // the guide wants it asked after the awards

  // The game server tells whether the accounts are linked.
  void registerProtocol();
  void unRegisterProtocol();

  static void setCoupleIDs(const std::string& openId, const std::string& oldOpenId);
  static void cleanCoupleIDs(const std::string& openId);
  static std::optional<std::string> getOldOpenID(const std::string& openId);
  static std::string getOpenID(const std::string& guid); // "" for a key without one
  static bool hasGuestAccount();                         // the present account took a guest's place

private:
  void protocolCallback250(bool failed, const Fields& answer);
  void backToStart();
  void awardsOver();
  eng::Weak<eng::Node> select_;
};
