#pragma once
// What the server says unasked about the login: that the token has run out, that the account was logged out, or just a
// message.
#include "engine/core/call.h"
#include "network/fields.h"
#include "platform/delegates.h"
#include "support/single.h"

class WLoginNotificationDelegate {
public:
  virtual ~WLoginNotificationDelegate() = default;
  virtual void reLoginNotificaction() {}         // the player has to log in again
  virtual void accountExceptionNotification() {} // something is wrong with the account, and the player is being told
};

class WLoginNotification : public eng::Object, VJPlatformDelegate {
public:
  static WLoginNotification* sharedNotification() { return Single<WLoginNotification>::share(); }
  static void purgeCache() { Single<WLoginNotification>::clean(); }
  ~WLoginNotification() override;

  void registerProtocol(); // with every new connection to the game server
  void registerObsever(WLoginNotificationDelegate* observer) { observers_.add(observer); }
  void removeObsever(WLoginNotificationDelegate* observer) { observers_.remove(observer); }
  bool refreshing() const { return refreshPending_; } // the platform's next login is the answer to this

private:
  void protocolCallback88(bool failed, const Fields& answer);
  void refreshToken();
  void AccountLogOut();
  void OnLoginNotify(const LoginRet& result) override;
  void endRefresh();
  void loginAgain();

  eng::Listeners<WLoginNotificationDelegate, 50> observers_;
  bool alertShown_ = false, refreshPending_ = false;
};

// Forgets the account and leads back to a new entrance, from wherever the player is.
void backToLogin();
