#pragma once
// The publisher's SDK: what the game asks of it, and the results that it reports later. Game thread only.
#include "data/accounts.h"
#include "platform/java.h"

struct TokenRet {
  int type = 0; // 1: the token that the game's login uses
  std::string value;
  int64_t expiration = 0;
};
struct LoginRet {
  int flag = 0;
  int platform = NoPlatform; // nobody is logged in
  std::string openId;
  std::vector<TokenRet> tokens;

  bool logged() const { return platform != NoPlatform && (flag == 0 || flag == 2005); } // 2005: with a renewed token
};
struct KVPair {
  std::string key, value;
};
struct WakeUpRet { // the game was opened from a message
  int flag = 0, platform = 0;
  std::string openId, mediaTag;
  std::vector<KVPair> extras;
};
struct ShareRet {
  int platform = 0, flag = 0; // flag 0: shared
  std::string desc;
};
struct FacebookInfo {
  int flag = 0;
  std::string userId, userName, name;
};
struct VJCallbackFlag {
  int flag = 0;
  std::string desc;
};
struct PurchaseRet {
  int flag = 0, transactionStatus = 0, resultCode = 0;
  std::string name, icon;
  int appPoints = 0;
  std::string buyerId, transactionId;
  int errorCode = 0;
  std::string exceptionMessage;
};

class VJPlatformObserver {
public:
  virtual ~VJPlatformObserver() = default;
  virtual void OnLoginNotify(const LoginRet&) = 0;
  virtual void OnShareNotify(const ShareRet&) = 0;
  virtual void OnShareCallback(const ShareRet&) = 0;
  virtual void OnPurchaseNotify(const PurchaseRet&) = 0;
  virtual void OnFBInfoNotify(const FacebookInfo&) = 0;
  virtual void OnWakeUpNotify(const WakeUpRet&) = 0;
  virtual void OnFeedbackNotify(const VJCallbackFlag&) = 0;
};

namespace VJ {

class VJPlatform {
public:
  static VJPlatform* GetInstance(); // lives to the end of the process

  // The last login and the last wake-up wait until there is an observer, other results do not.
  void VJSetObserver(VJPlatformObserver* observer);

  void VJLogin(int platform, const std::string& appKey);
  int VJGetLoginRecord(LoginRet& out); // the platform of the stored login; 0 leaves the record as it is
  void VJRefreshToken();
  void VJRequestFacebookInfo();
  bool VJGetLogout();
  void VJProcessPayment(const std::string& openId, const std::string& token, const std::string& locale,
                        const std::string& currency, int application, const std::vector<KVPair>& extras);
  void VJSendGameToSession(const std::string& title, const std::string& desc, const std::string& tag, java::Bytes icon);
  void VJSendMediaToSession(int scene, const std::string& tag, java::Bytes picture); // 0: a chat, 1: the timeline
  void VJSendMediaToFacebook(const std::string& tag, java::Bytes picture);
  void VJSendLinkToFacebook(java::Text name, java::Text caption, java::Text description, java::Text link,
                            java::Text picture);
  void VJSendToGameFriends(java::Text friendId, java::Text title, java::Text text, uint64_t message);
  void VJSendRequestInvitationToFacebook(const std::string& text, const std::string& title);
  void VJSendLinkToSession(int scene, java::Text a, java::Text b, java::Text c, java::Text d, java::Text e,
                           java::Text f);
  bool VJIsPlatformInstalled(int platform);
  std::string VJPlatformInstalledVersion(int platform);
  bool VJIsLoginForPlatformAvailable(int platform);
  bool VJLaunchStore(int platform);
  std::string VJGetSDKVersion();
  void VJEnableDebugLog();
  void VJFeedback(const std::string& text);
  void VJSetEnvironment(int environment); // 1, or 0 for everything else

  // What the SDK reports.
  void setLoginRet(const LoginRet& result);
  void notifyWakeUpObserver(const WakeUpRet& result);
  void notifyShareObserver(const ShareRet& result);
  void notifyShareCallback(const ShareRet& result);
  void notifyFacebookObserver(const FacebookInfo& result);
  void notifyCallbackObserver(const VJCallbackFlag& result);
  void notifyPayObserver(const PurchaseRet& result);

private:
  VJPlatformObserver* observer_ = nullptr;
  std::optional<LoginRet> heldLogin_;
  std::optional<WakeUpRet> heldWakeUp_;
};

} // namespace VJ

LoginRet readLogin(const java::Object& record);
