// The library as a phone loads it. GameView.java tells when its view calls what.
#include "app/game_application.h"
#include "engine/io/files.h"
#include "platform/java.h"

#include <jni.h>

#include <chrono>
#include <thread>

namespace {

struct Phone : eng::Platform {
  void showKeyboard(bool show, eng::Keyboard keyboard) override {
    java::call("com/component/impl/GameView", "showKeyboard", "(ZI)V", show, int(keyboard));
  }
  void openAddress(std::string_view address) override {
    java::instance("com/component/impl/WebViewCtrl").call("browserOpenURL", "(Ljava/lang/String;)V", address);
  }
};

// Some speeds count frames, so the game has no more than 60 a second: a faster screen waits and shows each one longer.
// A screen with 60 is not waited for, though its frames do not come quite evenly.
double secondsSinceLastFrame() {
  using Clock = std::chrono::steady_clock;
  static Clock::time_point last = Clock::now();
  std::this_thread::sleep_until(last + std::chrono::milliseconds(15));
  const auto before = std::exchange(last, Clock::now());
  return std::chrono::duration<double>(last - before).count();
}

} // namespace

extern "C" {

JNIEXPORT void Java_com_component_impl_GameView_setFolders(JNIEnv*, jclass, jstring assets, jstring writable) {
  eng::files::setPackage(java::toText(assets));
  eng::files::setWritable(java::toText(writable));
}

JNIEXPORT void Java_com_component_impl_GameView_start(JNIEnv*, jclass, jint width, jint height) {
  // Both live as long as the process, which a phone ends without a word. It may also keep it when the game has ended.
  static auto* phone = new Phone;
  if (eng::stage().ended()) delete eng::App::get();
  if (!eng::App::get()) {
    eng::setPlatform(phone);
    new GameApplication;
  }
  eng::start(width, height);
}

JNIEXPORT jboolean Java_com_component_impl_GameView_drawFrame(JNIEnv*, jclass) {
  eng::stage().frame(secondsSinceLastFrame());
  return !eng::stage().ended();
}

JNIEXPORT void Java_com_component_impl_GameView_toBackground(JNIEnv*, jclass) { eng::background(); }

JNIEXPORT void Java_com_component_impl_GameView_toForeground(JNIEnv*, jclass) { eng::foreground(); }

JNIEXPORT void Java_com_component_impl_GameView_touch(JNIEnv*, jclass, jint phase, jint finger, jfloat x, jfloat y) {
  eng::touched(eng::Stage::Phase(phase), finger, {x, y});
}

JNIEXPORT void Java_com_component_impl_GameView_press(JNIEnv*, jclass, jint key) { eng::pressed(eng::Key(key)); }

JNIEXPORT void Java_com_component_impl_GameView_type(JNIEnv*, jclass, jstring text) { eng::typed(java::toText(text)); }

} // extern "C"
