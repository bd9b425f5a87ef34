#pragma once
// The publisher's platform for the game: login, logout and sharing.
//
//   auto* service = VJPlatformService::sharedVJPlatformService();
//   service->registerDelegate(this);   // hears OnLoginNotify
//   service->login(PublisherPlatform);
#include "engine/draw/texture.h"
#include "platform/delegates.h"
#include "support/hand_over.h"
#include "support/single.h"

class VJPlatformService : public eng::Object, private VJPlatformObserver {
public:
  static VJPlatformService* sharedVJPlatformService() { return Single<VJPlatformService>::share(); }
  static VJPlatformService* peekVJPlatformService() { return Single<VJPlatformService>::peek(); }
  static void purgeVJPlatformService() { Single<VJPlatformService>::clean(); }

  VJPlatformService();
  ~VJPlatformService() override;

  void registerDelegate(VJPlatformDelegate* delegate) { delegates_.add(delegate); }
  void unregisterDelegate(VJPlatformDelegate* delegate) { delegates_.remove(delegate); }

  LoginRet getLoginRet() const; // as stored by the SDK
  bool logged() const;
  void login(int platform); // the result comes as OnLoginNotify, also that of refreshToken()
  void refreshToken();
  bool logout();
  void logoutToEntrance(); // ends the game, too, and the account is forgotten
  bool isPlatformInstalled(int platform) const;
  std::string getGUID() const; // names the player to the game server: platform, open id and token joined with "&"

  // The game server is told what was shared, and on what occasion; see getMeidaTag().
  void shareNormal(const std::string& text, int purpose, int occasion); // to a chat of the messenger
  void sharePhotoChat(const eng::Pixels& picture, int purpose, int occasion);
  void sharePhotoMurmur(const eng::Pixels& picture, int purpose, int occasion); // to the messenger's timeline
  void shareFacebook(const eng::Pixels& picture, int purpose, int occasion);
  void shareFacebookInvite(const std::string& text);
  void shareViaServer(java::Text friendId, java::Text text, java::Text picture, uint64_t message);
  void shareLintoFacebook(java::Text name, java::Text description, java::Text link, java::Text picture);
  static std::string getMeidaTag(int purpose, int occasion);
  static constexpr auto gamePicture = "http://herocards.example/icon.png"; // beside a link that brings none

private:
  void OnLoginNotify(const LoginRet& result) override { hear(&VJPlatformDelegate::OnLoginNotify, result); }
  void OnShareNotify(const ShareRet& result) override;
  void OnShareCallback(const ShareRet& result) override;
  void OnPurchaseNotify(const PurchaseRet& result) override;
  void OnFBInfoNotify(const FacebookInfo& result) override { hear(&VJPlatformDelegate::OnFBInfoNotify, result); }
  void OnWakeUpNotify(const WakeUpRet& result) override { hear(&VJPlatformDelegate::OnWakeUpNotify, result); }
  void OnFeedbackNotify(const VJCallbackFlag& result) override { hear(&VJPlatformDelegate::OnFeedbackNotify, result); }

  template <class R> void hear(void (VJPlatformDelegate::*operation)(const R&), const R& result) {
    results_.post([=, this] { delegates_.tell(operation, result); });
  }
  void sharing(int kind, int purpose, int occasion);
  void reportShare(const ShareRet& result) const;

  Delegates<VJPlatformDelegate> delegates_;
  HandOver results_;
  int shareKind_ = 0, communicateType_ = 0, communicateSubType_ = 0; // of the last share
};
