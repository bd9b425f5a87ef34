/*
 * Starts a Java machine inside the program and lets its classes call back into the desktop. The
 * constructor makes the machine, hands it to the java helpers and then starts the activity; the
 * destructor ends it. In the other direction the exported functions turn Java texts into C++ ones
 * and pass them to the engine, its platform or the web page.
 */
#include "shell/java_machine.h"

#include "engine/app/app.h"
#include "engine/core/clock.h"
#include "engine/io/files.h"
#include "engine/io/http.h"
#include "platform/java.h"
#include "shell/web_page.h"

#include <dlfcn.h>
#include <jni.h>

#include <iterator>
#include <string>

namespace {
JavaVM* create() {
  void* library = dlopen(JVM_LIBRARY, RTLD_NOW);
  // The entry point is looked up at run time, so the program needs no Java library to start. A
  // missing library and a missing symbol both end in null and share one warning.
  auto* createMachine =
      library ? reinterpret_cast<decltype(&JNI_CreateJavaVM)>(dlsym(library, "JNI_CreateJavaVM")) : nullptr;
  if (!createMachine) {
    eng::log("java", eng::Warning, "the game goes on without its Java side: %s", dlerror());
    return nullptr;
  }
  // Signals stay with the program; the rest keeps the start short.
  std::string options[] = {"-Djava.class.path=" JAVA_CLASSES, "-Xrs", "-XX:TieredStopAtLevel=1", "-XX:+UseSerialGC",
                           "-Xmx64m"};
  JavaVMOption list[std::size(options)] = {};
  // The list holds bare pointers into these strings, which have to live until createMachine has
  // returned.
  for (size_t i = 0; i < std::size(options); i++) list[i].optionString = options[i].data();
  // JNI_FALSE: an option that the machine does not know makes the start fail instead of being
  // skipped.
  JavaVMInitArgs arguments{JNI_VERSION_1_8, jint(std::size(options)), list, JNI_FALSE};
  JavaVM* machine = nullptr;
  void* env = nullptr;
  if (createMachine(&machine, &env, &arguments) == JNI_OK) return machine;
  eng::log("java", eng::Warning, "the game goes on without its Java side: the machine does not start");
  return nullptr;
}
} // namespace

JavaMachine::JavaMachine() : machine_(create()) {
  java::setMachine(machine_);
  // The activity loads the game's library, as it does on a phone.
  if (machine_ && !java::instance("com/morvel/hero/game/Kestrin/Vandor"))
    eng::log("java", eng::Error, "the activity does not start");
}

JavaMachine::~JavaMachine() {
  if (machine_) machine_->DestroyJavaVM();
}

extern "C" {

// Java keeps the new object as a number and owes it to arrived, which deletes it. A number may go
// back only once.
JNIEXPORT jlong Java_desktop_Surroundings_await(JNIEnv*, jclass) { return reinterpret_cast<jlong>(new eng::Outside); }

JNIEXPORT void Java_desktop_Surroundings_arrived(JNIEnv*, jclass, jlong awaited) {
  delete reinterpret_cast<eng::Outside*>(awaited);
}

JNIEXPORT void Java_desktop_Surroundings_log(JNIEnv*, jclass, jstring line) {
  eng::log("phone", eng::Info, "%s", java::toText(line));
}

JNIEXPORT void Java_desktop_Surroundings_openAddress(JNIEnv*, jclass, jstring address) {
  eng::openAddress(java::toText(address));
}

JNIEXPORT void Java_desktop_Surroundings_setClipboard(JNIEnv*, jclass, jstring text) {
  eng::platform().setClipboard(java::toText(text));
}

JNIEXPORT jstring Java_desktop_Surroundings_clipboard(JNIEnv*, jclass) {
  return java::fromText(eng::platform().clipboard());
}

JNIEXPORT jboolean Java_desktop_Surroundings_hasOperator(JNIEnv*, jclass) {
  return !eng::platform().publicAddressHost().empty();
}

JNIEXPORT void Java_desktop_Surroundings_tellOperator(JNIEnv*, jclass, jstring order) {
  // The path is joined without a slash, so the host has to end with one.
  eng::http::post(eng::platform().publicAddressHost() + "control", java::toText(order), {});
}

JNIEXPORT jstring Java_desktop_Surroundings_folder(JNIEnv*, jclass) { return java::fromText(eng::files::writable()); }

JNIEXPORT void Java_desktop_Surroundings_openPage(JNIEnv*, jclass) { webPage::open(); }
JNIEXPORT void Java_desktop_Surroundings_placePage(JNIEnv*, jclass, jint x, jint y) { webPage::place(x, y); }
JNIEXPORT void Java_desktop_Surroundings_resizePage(JNIEnv*, jclass, jint w, jint h) { webPage::resize(w, h); }
JNIEXPORT void Java_desktop_Surroundings_fillPage(JNIEnv*, jclass) { webPage::fill(); }
JNIEXPORT void Java_desktop_Surroundings_showPage(JNIEnv*, jclass, jboolean visible) { webPage::show(visible); }
JNIEXPORT void Java_desktop_Surroundings_closePage(JNIEnv*, jclass) { webPage::close(); }
JNIEXPORT void Java_desktop_Surroundings_loadPage(JNIEnv*, jclass, jstring address) {
  // The text is converted before posting: a jstring is a local reference, valid only during this
  // call and on its thread.
  eng::post([address = java::toText(address)] { webPage::load(address); });
}

} // extern "C"
