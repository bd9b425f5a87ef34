// What the Java side calls, on threads of its own. Results are read there, and heard on the game thread.
#include "engine/core/object.h"
#include "platform/components.h"
#include "platform/sdk.h"

#include <jni.h>

#include <atomic>
#include <chrono>
#include <future>

namespace {

// The result is plain data by now and moves into the closure, so it can outlive the JNI call. The
// platform object is first touched on the game thread.
template <class R> void report(R result, void (VJ::VJPlatform::*operation)(const R&)) {
  eng::post([=, result = std::move(result)] { (VJ::VJPlatform::GetInstance()->*operation)(result); });
}

// A field that Java lacks reads as 0 or "", so a partly filled result is still reported.
ShareRet readShare(const java::Object& result) {
  return {.platform = result.num("platform"), .flag = result.num("flag"), .desc = result.text("desc")};
}

// Waits for the game thread, but not for a game that stands still in the background.
bool ask(std::function<bool()> question, bool otherwise) {
  // Shared by both threads, because the one who waits may leave before the closure runs.
  struct Asked {
    std::atomic<bool> taken = false; // by the game thread, or back by the one who waits
    std::promise<bool> answer;
  };
  auto asked = std::make_shared<Asked>();
  auto answer = asked->answer.get_future();
  eng::post([=] {
    // Whoever sets the flag first decides. A question that was given up is not put at all, so a
    // late mayLoad() does not use up the web page's receiver.
    if (!asked->taken.exchange(true)) asked->answer.set_value(question());
  });
  const bool late = answer.wait_for(std::chrono::seconds(2)) != std::future_status::ready;
  // An answer in time is returned at once. When it is late and the question has not begun, the
  // flag is claimed here and the default is returned. When it is late but the game thread has
  // begun, exchange() gives true and get() waits on, beyond the two seconds.
  return late && !asked->taken.exchange(true) ? otherwise : answer.get();
}

} // namespace

extern "C" {

// The VM runs this while it loads the library; without the machine stored here, java:: calls find
// no environment and give empty answers.
JNIEXPORT jint JNI_OnLoad(JavaVM* machine, void*) {
  java::setMachine(machine);
  return JNI_VERSION_1_4;
}

// The same for a program that has the library built in.
JNIEXPORT jint JNI_OnLoad_game(JavaVM* machine, void*) {
  java::setMachine(machine);
  return 0x00010008; // the first version that knows such programs
}

JNIEXPORT void Java_com_tindle_sdk_ndk_VJPlatformSupport_OnLoginNotify(JNIEnv*, jobject, jobject result) {
  // The reference that Java passes is valid only during this call, so the fields are read before
  // anything is posted.
  report(readLogin(java::Object(result)), &VJ::VJPlatform::setLoginRet);
}

JNIEXPORT void Java_com_tindle_sdk_ndk_VJPlatformSupport_OnShareNotify(JNIEnv*, jobject, jobject result) {
  report(readShare(java::Object(result)), &VJ::VJPlatform::notifyShareObserver);
}

JNIEXPORT void Java_com_tindle_sdk_ndk_VJPlatformSupport_OnShareCallback(JNIEnv*, jobject, jobject result) {
  report(readShare(java::Object(result)), &VJ::VJPlatform::notifyShareCallback);
}

JNIEXPORT void Java_com_tindle_sdk_ndk_VJPlatformSupport_OnFacebookInfoNotify(JNIEnv*, jobject, jobject result) {
  const java::Object info(result);
  FacebookInfo read{.flag = info.num("flag"), .userId = {}, .userName = {}, .name = {}};
  // The texts are read only for flag 0; with another flag they stay empty, whatever Java holds.
  if (read.flag == 0) read = {0, info.text("userId"), info.text("userName"), info.text("name")};
  report(read, &VJ::VJPlatform::notifyFacebookObserver);
}

JNIEXPORT void Java_com_tindle_sdk_ndk_VJPlatformSupport_OnFeedbackNotify(JNIEnv*, jobject, jobject result) {
  const java::Object feedback(result);
  report(VJCallbackFlag{feedback.num("flag"), feedback.text("desc")}, &VJ::VJPlatform::notifyCallbackObserver);
}

JNIEXPORT void Java_com_tindle_sdk_ndk_VJPlatformSupport_OnWakeupNotify(JNIEnv*, jobject, jobject result) {
  const java::Object wakeUp(result);
  // The sender's id has no field of its own and travels in the extras, as "" when Java gives none.
  report(WakeUpRet{.flag = wakeUp.num("flag"),
                   .platform = wakeUp.num("platform"),
                   .openId = wakeUp.text("openId"),
                   .mediaTag = wakeUp.text("mediaTag"),
                   .extras = {{"from_open_id", wakeUp.text("fromOpenId")}}},
         &VJ::VJPlatform::notifyWakeUpObserver);
}

JNIEXPORT void Java_com_morvel_pay_android_ndk_VJPayPlatformSupport_OnPurchaseNotify(JNIEnv*, jobject, jobject result) {
  const java::Object purchase(result);
  report(PurchaseRet{.flag = purchase.num("flag"),
                     .transactionStatus = purchase.num("transactionStatus"),
                     .resultCode = purchase.num("resultCode"),
                     .name = purchase.text("name"),
                     .icon = purchase.text("icon"),
                     .appPoints = purchase.num("appPoints"),
                     .buyerId = purchase.text("buyerId"),
                     .transactionId = purchase.text("transactionId"),
                     .errorCode = purchase.num("errorCode"),
                     .exceptionMessage = purchase.text("exceptionMessage")},
         &VJ::VJPlatform::notifyPayObserver);
}

JNIEXPORT void Java_com_component_impl_WebViewCtrl_doLoadFinished(JNIEnv*, jobject) {
  // Java expects no answer here, so its thread does not wait.
  eng::post([] { WebViewDelegate::GetInstance()->finished(); });
}

JNIEXPORT jboolean Java_com_component_impl_WebViewCtrl_doLoadURL(JNIEnv*, jobject, jstring address) {
  // The address becomes a C++ text on this thread, since a local jstring must not be used on
  // another. If the game does not answer in time, the page loads.
  return ask([text = java::toText(address)] { return WebViewDelegate::GetInstance()->mayLoad(text); }, true);
}

} // extern "C"
