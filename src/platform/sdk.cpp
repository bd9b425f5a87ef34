/*
 * Carries the game's requests to the SDK's Java classes and brings results back to a single
 * observer. Requests are thin calls by class, method and signature, and the arguments must follow
 * the signature in number, type and order. Results enter through setLoginRet() and the notify
 * methods, which log a number and pass the result on. Login and wake-up results are kept while
 * nobody observes, and VJSetObserver() delivers them. The stored login is read directly, without
 * the observer.
 */
#include "platform/sdk.h"

#include "engine/core/clock.h"

#include <utility>

namespace {
// Class names in JNI form, with slashes for dots. A name that does not match makes the calls
// answer as if they had failed, without stopping the game.
constexpr auto game = "com/tindle/sdk/ndk/VJMobileGamePlatform";
constexpr auto payment = "com/morvel/pay/android/ndk/VJMobilePaymentPlatform";
constexpr auto platformClass = "com/tindle/sdk/VJPlatform";
constexpr auto loginRecord = "com/tindle/sdk/ndk/LoginRet";
constexpr auto activity = "com/morvel/hero/game/Kestrin/Vandor";

// Reported when a login call could not be made. NoPlatform makes logged() false, and flag 1 marks
// the failure.
const LoginRet noLogin{.flag = 1, .platform = NoPlatform, .openId = {}, .tokens = {}};

// Open ids and tokens stay out of the log.
void note(std::string_view what, int flag) { eng::log("sdk", eng::Info, "%s: %d", what, flag); }
} // namespace

namespace VJ {

// Created at the first call and never deleted, so that it can still be used while other objects
// are being destroyed at exit.
VJPlatform* VJPlatform::GetInstance() {
  static auto* const instance = new VJPlatform;
  return instance;
}

// Each slot is emptied before its result is told, so a held result is delivered once even if the
// observer calls back in here. The observer is tested again for the login because hearing the
// wake-up may have changed it. A null observer leaves both slots as they are.
void VJPlatform::VJSetObserver(VJPlatformObserver* observer) {
  observer_ = observer;
  if (auto held = observer_ ? std::exchange(heldWakeUp_, {}) : std::nullopt) observer_->OnWakeUpNotify(*held);
  if (auto held = observer_ ? std::exchange(heldLogin_, {}) : std::nullopt) observer_->OnLoginNotify(*held);
}

// Screens wait for the results of these two, also on a device without the SDK.
void VJPlatform::VJLogin(int platform, const std::string& appKey) {
  // The Java method has no result, so an optional is asked for: it holds 0 when the call went
  // through and is empty when it failed. Only a failure is answered here at once; otherwise the
  // result comes later.
  if (!java::call<std::optional<int>>(game, "login", "(ILjava/lang/String;)V", platform, appKey)) setLoginRet(noLogin);
}
void VJPlatform::VJRefreshToken() {
  if (!java::call<std::optional<int>>(game, "refreshToken", "()V")) setLoginRet(noLogin);
}

// The Java side fills in an empty record made here, which is then copied field by field. If the
// class is missing or nothing could be loaded, the caller's record stays untouched.
int VJPlatform::VJGetLoginRecord(LoginRet& out) {
  const auto record = java::make(loginRecord);
  if (!record || !java::call<bool>(game, "loadLastLoginInfo", "(Lcom/tindle/sdk/ndk/LoginRet;)Z", record)) return 0;
  out = readLogin(record);
  return out.platform;
}

void VJPlatform::VJRequestFacebookInfo() { java::call(game, "VJLoadFacebookInfo", "()V"); }
bool VJPlatform::VJGetLogout() { return java::call<bool>(activity, "logout", "()Z"); }

void VJPlatform::VJProcessPayment(const std::string& openId, const std::string& token, const std::string& locale,
                                  const std::string& currency, int application, const std::vector<KVPair>& extras) {
  java::call(payment, "initArgs", "()V");
  // The extras go over pair by pair before processPayment, whose signature has no place for them.
  // Keep the order: initArgs, the pairs, then the payment.
  for (auto& [key, value] : extras)
    java::call(payment, "addToMap", "(Ljava/lang/String;Ljava/lang/String;)V", key, value);
  java::call(payment, "processPayment", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;I)V",
             openId, token, locale, currency, application);
}

void VJPlatform::VJSendGameToSession(const std::string& title, const std::string& desc, const std::string& tag,
                                     java::Bytes icon) {
  // The array's length follows it as a separate int. The cast is needed to match the "I" in the
  // signature, and a size_t would not convert to an Argument.
  java::call(game, "shareTextIconToTindle", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;[BI)V", title, desc,
             tag, icon, int(icon.data.size()));
}

void VJPlatform::VJSendMediaToSession(int scene, const std::string& tag, java::Bytes picture) {
  java::call(game, "shareImageToTindle", "(ILjava/lang/String;[BI)V", scene, tag, picture, int(picture.data.size()));
}

void VJPlatform::VJSendMediaToFacebook(const std::string& tag, java::Bytes picture) {
  java::call(game, "VJShareToFacebook", "(ILjava/lang/String;[BI)V", 0, tag, picture, int(picture.data.size()));
}

void VJPlatform::VJSendLinkToFacebook(java::Text name, java::Text caption, java::Text description, java::Text link,
                                      java::Text picture) {
  java::call(platformClass, "__VJSendLinkToFacebook",
             "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V", name,
             caption, description, link, picture);
}

void VJPlatform::VJSendToGameFriends(java::Text friendId, java::Text title, java::Text text, uint64_t message) {
  // The Java method takes more than the game has to say: the unused strings go as null and the
  // last number as 0. The message number travels as decimal text, 7 as "7", because the signature
  // wants a String there.
  java::call(game, "initInAppSharing",
             "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/"
             "String;I)V",
             friendId, title, text, java::Text(), std::to_string(message), java::Text(), 0);
}

void VJPlatform::VJSendRequestInvitationToFacebook(const std::string& text, const std::string& title) {
  // The title goes first here, opposite to the C++ parameters. Both are strings, so neither the
  // compiler nor the signature would notice a swap.
  java::call(game, "VJSendRequestInvitationToFacebook", "(Ljava/lang/String;Ljava/lang/String;)V", title, text);
}

void VJPlatform::VJSendLinkToSession(int scene, java::Text a, java::Text b, java::Text c, java::Text d, java::Text e,
                                     java::Text f) {
  java::call(platformClass, "__VJSendLinkToSession",
             "(ILjava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/"
             "String;)V",
             scene, a, b, c, d, e, f);
}

// Also false when the call itself fails, so without the SDK the shares that ask first are not
// attempted.
bool VJPlatform::VJIsPlatformInstalled(int platform) {
  return java::call<bool>(game, "VJIsPlatformInstalled", "(I)Z", platform);
}
std::string VJPlatform::VJPlatformInstalledVersion(int platform) {
  return java::call<std::string>(game, "VJPlatformInstalledVersion", "(I)Ljava/lang/String;", platform);
}
bool VJPlatform::VJIsLoginForPlatformAvailable(int platform) {
  return java::call<bool>(platformClass, "__VJIsLoginForPlatformAvailable", "(I)Z", platform);
}
bool VJPlatform::VJLaunchStore(int platform) {
  return java::call<bool>(platformClass, "__VJLaunchStore", "(I)Z", platform);
}
std::string VJPlatform::VJGetSDKVersion() {
  return java::call<std::string>(game, "VJGetSDKVersion", "()Ljava/lang/String;");
}
void VJPlatform::VJEnableDebugLog() { java::call(game, "VJEnableDebugLog", "()V"); }
void VJPlatform::VJFeedback(const std::string& text) { java::call(game, "VJFeedback", "(Ljava/lang/String;)V", text); }

// Both classes are told, because payments go through a class of their own. An environment of 2,
// for example, is sent as 0.
void VJPlatform::VJSetEnvironment(int environment) {
  for (auto* type : {game, payment}) java::call(type, "setEnvironment", "(I)V", environment == 1 ? 1 : 0);
}

// While nobody observes, a newer login replaces the held one, so the next observer hears just the
// latest.
void VJPlatform::setLoginRet(const LoginRet& result) {
  note("login", result.flag);
  if (observer_) observer_->OnLoginNotify(result);
  else heldLogin_ = result;
}

// Held like a login, since the game may be opened from a message before anything observes the SDK.
void VJPlatform::notifyWakeUpObserver(const WakeUpRet& result) {
  note("wake-up", result.flag);
  if (observer_) observer_->OnWakeUpNotify(result);
  else heldWakeUp_ = result;
}

void VJPlatform::notifyShareObserver(const ShareRet& result) {
  note("share", result.flag);
  if (observer_) observer_->OnShareNotify(result);
}

void VJPlatform::notifyShareCallback(const ShareRet& result) {
  note("share callback", result.flag);
  if (observer_) observer_->OnShareCallback(result);
}

void VJPlatform::notifyFacebookObserver(const FacebookInfo& result) {
  note("social profile", result.flag);
  if (observer_) observer_->OnFBInfoNotify(result);
}

void VJPlatform::notifyCallbackObserver(const VJCallbackFlag& result) {
  note("feedback", result.flag);
  if (observer_) observer_->OnFeedbackNotify(result);
}

// Logs errorCode, where the other results log their flag.
void VJPlatform::notifyPayObserver(const PurchaseRet& result) {
  note("purchase", result.errorCode);
  if (observer_) observer_->OnPurchaseNotify(result);
}

} // namespace VJ

// Fields are found by name, so these strings must match the Java class; a wrong one reads as 0 or
// "" without an error. Null tokens are already left out by items(). The order of the rest matters,
// because a payment uses the first token.
LoginRet readLogin(const java::Object& record) {
  LoginRet result{
      .flag = record.num("flag"), .platform = record.num("platform"), .openId = record.text("openId"), .tokens = {}};
  for (auto& token : record.items("tokens"))
    result.tokens.push_back({token.num("type"), token.text("value"), token.num64("expiration")});
  return result;
}
