#pragma once
// What the server says unasked about the login: that the token has run out, that the account was logged out, or just a
// message.
#include "engine/core/call.h"
#include "network/fields.h"
#include "platform/delegates.h"
#include "support/single.h"

class GAlertView;

class WLoginNotification : public eng::Object, public VJPlatformDelegate {
public:
  static WLoginNotification* sharedNotification() { return Single<WLoginNotification>::share(); }
  static WLoginNotification* peekNotification() { return Single<WLoginNotification>::peek(); }
  static void purgeCache() { Single<WLoginNotification>::clean(); }

  void registerProtocol();                            // with every login
  bool refreshing() const { return refreshPending_; } // then the platform's next login is the answer to this

private:
  void protocolCallback88(bool failed, const Fields& answer);
  void refreshToken();
  void OnLoginNotify(const LoginRet& result) override;

  eng::Weak<GAlertView> alert_; // which has the player log in again
  bool refreshPending_ = false;
};
