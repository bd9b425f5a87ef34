#pragma once
// The title page with the buttons of the publisher's accounts.
#include "login/base_layer.h"
#include "login/login_push.h"

class TBaseLayerMorvel : public WBaseLayer, public WLoginNotificationDelegate, public VJPlatformDelegate {
public:
  TBaseLayerMorvel();
  ~TBaseLayerMorvel() override;

  void OnLoginNotify(const LoginRet& result) override;
  void OnWakeUpNotify(const WakeUpRet& wakeUp) override;
  void reLoginNotificaction() override; // forgets the account, and shows the buttons to log in

private:
  void stopAnimation() override;
  void addDZLoginMenu();
  void removeLoginMenu();
  void setLoginMenuEnable(bool enable);
  void login(int platform);
  void exitAccountAction();
  void enterAccount(const LoginRet& record);

  eng::Weak<LMenu> publisherLoginButton_, facebookLoginButton_;
  LMenu* exitAccountButton_ = nullptr;
  bool tokenRefreshPending_ = false;
};
