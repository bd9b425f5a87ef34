#pragma once
// The title page with the buttons of the publisher's accounts.
#include "login/base_layer.h"
#include "platform/delegates.h"

class TBaseLayerMorvel : public WBaseLayer, public VJPlatformDelegate {
public:
  TBaseLayerMorvel();

  void loginWithGuest();       // a demo without a server; no button leads there, but a road may open it
  void reLoginNotificaction(); // forgets the account, and shows the buttons to log in
  void OnLoginNotify(const LoginRet& result) override;
  void OnWakeUpNotify(const WakeUpRet& wakeUp) override;

private:
  void stopAnimation() override;
  void enterAccount(const LoginRet& record);
  void addDZLoginMenu();
  void setLoginMenuEnable(bool enable);
  void exitAccountAction();

  eng::Weak<LMenu> publisherLoginButton_, facebookLoginButton_;
  LMenu* exitAccountButton_;
  bool tokenRefreshPending_ = false; // with the screen covered
};
