/*
 * Lets C++ read Java objects and call their methods through JNI. setMachine() has to come first,
 * since every thread gets its environment from that machine and gets empty results without one. A
 * Frame bounds the local references of one operation, while an Object holds a global reference and
 * so may outlive the frame and change threads. Calls meet in detail::call(), which looks up the
 * method, converts the arguments and picks the JNI function by the signature's return type. Java
 * exceptions are cleared and logged, and become empty answers.
 */
#include "platform/java.h"

#include "engine/core/clock.h"

#include <jni.h>

#include <atomic>
#include <cstring>
#include <utility>

namespace java {
namespace {
std::atomic<JavaVM*> theMachine = nullptr; // read on Java's threads, too

JNIEnv* env() { // of this thread; none without a machine
  void* found = nullptr;
  // Read once, so that the pointer tested is also the one used if another thread changes it
  // meanwhile.
  JavaVM* const machine = theMachine;
  if (!machine) return nullptr;
  if (machine->GetEnv(&found, JNI_VERSION_1_4) == JNI_OK) return static_cast<JNIEnv*>(found);
#ifdef __ANDROID__
  // Android's jni.h wants a JNIEnv** here, the JDK's a void**.
  JNIEnv* attached = nullptr;
#else
  void* attached = nullptr;
#endif
  // A daemon thread does not keep the VM from shutting down. Once attached, the thread is served
  // by GetEnv() above.
  return machine->AttachCurrentThreadAsDaemon(&attached, nullptr) == JNI_OK ? static_cast<JNIEnv*>(attached) : nullptr;
}

// Frees the local references that are made while it lives.
class Frame {
public:
  Frame() : env_(env()) {
    // The 16 is room that is assured, not a limit. A failed push leaves an exception pending and
    // no frame to pop, so the exception is cleared and the Frame counts as empty.
    if (env_ && env_->PushLocalFrame(16) != 0) {
      env_->ExceptionClear();
      env_ = nullptr;
    }
  }
  ~Frame() {
    if (env_) env_->PopLocalFrame(nullptr);
  }
  // A copy would pop the same frame twice.
  Frame(const Frame&) = delete;
  explicit operator bool() const { return env_; }
  JNIEnv* operator->() const { return env_; }
  JNIEnv* get() const { return env_; }

private:
  JNIEnv* env_;
};

// Java's own UTF-8 writes zeros and characters such as emoji in a way of its own, so texts cross as UTF-16.
std::string toText(const Frame& env, jobject object) {
  // The cast is unchecked: callers must pass a Java String and not null.
  const auto string = static_cast<jstring>(object);
  std::u16string units(env->GetStringLength(string), u'\0');
  env->GetStringRegion(string, 0, jsize(units.size()), reinterpret_cast<jchar*>(units.data()));
  std::string text;
  for (size_t i = 0; i < units.size(); i++) {
    char32_t c = units[i];
    const bool pair =
        c >= 0xD800 && c < 0xDC00 && i + 1 < units.size() && units[i + 1] >= 0xDC00 && units[i + 1] < 0xE000;
    // D83D DE00 gives 0x10000 + 0xF400 + 0x200 = 0x1F600, and ++i steps over the second half. A
    // half without its partner becomes the replacement character U+FFFD.
    if (pair) c = 0x10000 + ((c - 0xD800) << 10) + (units[++i] - 0xDC00);
    else if (c >= 0xD800 && c < 0xE000) c = 0xFFFD;
    // Writes one to four bytes by size: 0xE9 becomes C3 A9, and 0x1F600 becomes F0 9F 98 80.
    if (c < 0x80) text += char(c);
    else if (c < 0x800) text += {char(0xC0 | c >> 6), char(0x80 | (c & 0x3F))};
    else if (c < 0x10000) text += {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
    else
      text +=
          {char(0xF0 | c >> 18), char(0x80 | (c >> 12 & 0x3F)), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
  }
  return text;
}

jstring toJava(JNIEnv* env, std::string_view text) {
  std::u16string units;
  while (!text.empty()) {
    // nextChar() takes the character off the front of the view, which is what ends the loop.
    const char32_t c = eng::nextChar(text);
    // The reverse of the pairing in toText(): 0x1F600 less 0x10000 is 0xF600, which splits into
    // 0x3D and 0x200 and gives D83D DE00.
    if (c < 0x10000) units += char16_t(c);
    else units += {char16_t(0xD800 + ((c - 0x10000) >> 10)), char16_t(0xDC00 + ((c - 0x10000) & 0x3FF))};
  }
  return env->NewString(reinterpret_cast<const jchar*>(units.data()), jsize(units.size()));
}

jvalue toJava(const Frame& env, const detail::Argument& argument) {
  // A jvalue is a union without a type, so the kind of each argument must agree with the signature
  // that the caller wrote. An absent Text becomes Java's null, an empty one an empty String.
  jvalue value{};
  if (auto* number = std::get_if<int>(&argument)) value.i = *number;
  else if (auto* yes = std::get_if<bool>(&argument)) value.z = *yes;
  else if (auto* object = std::get_if<Object>(&argument)) value.l = object->get();
  else if (auto* text = std::get_if<Text>(&argument)) value.l = *text ? toJava(env.get(), **text) : nullptr;
  else if (auto* bytes = std::get_if<Bytes>(&argument)) {
    const auto array = env->NewByteArray(jsize(bytes->data.size()));
    // A null array means that Java is out of memory; the exception stays pending for
    // detail::call() to find after the conversion.
    if (array)
      env->SetByteArrayRegion(array, 0, jsize(bytes->data.size()), reinterpret_cast<const jbyte*>(bytes->data.data()));
    value.l = array;
  }
  return value;
}

// Logs the kind of an exception only: its message may hold a token or a password.
bool failed(const Frame& env, std::string_view what) {
  const jthrowable thrown = env->ExceptionOccurred();
  if (!thrown) return false;
  // Has to come before the lookups below, as JNI forbids most calls while an exception is pending.
  env->ExceptionClear();
  const jclass type = env->GetObjectClass(thrown);
  // The class of the exception is itself an object, so getName is looked up in the class of that
  // class.
  const jmethodID getName = env->GetMethodID(env->GetObjectClass(type), "getName", "()Ljava/lang/String;");
  const jobject name = env->CallObjectMethod(type, getName);
  eng::log("java", eng::Warning, "%s: %s", what, name ? toText(env, name) : "exception");
  return true;
}

jfieldID fieldOf(const Frame& env, const Object& object, const char* name, const char* type) {
  if (!env || !object) return nullptr;
  const jfieldID field = env->GetFieldID(env->GetObjectClass(object.get()), name, type);
  // An unknown field raises an exception in Java; it is cleared here, and the readers fall back to
  // 0 or "".
  return failed(env, name) ? nullptr : field;
}
} // namespace

// Gives back the machine that was set before.
JavaVM* setMachine(JavaVM* machine) { return theMachine.exchange(machine); }

Object::Object(jobject local) {
  JNIEnv* current = local ? env() : nullptr;
  if (!current) return;
  // The deleter asks for the environment anew, because the last owner may let go on another thread
  // and a JNIEnv serves only its own.
  held_ = {current->NewGlobalRef(local), [](jobject global) {
             if (JNIEnv* last = env()) last->DeleteGlobalRef(global);
           }};
}

int Object::num(const char* name) const {
  const Frame env;
  const jfieldID field = fieldOf(env, *this, name, "I");
  // A missing field and a real 0 look the same to the caller.
  return field ? env->GetIntField(get(), field) : 0;
}

int64_t Object::num64(const char* name) const {
  const Frame env;
  const jfieldID field = fieldOf(env, *this, name, "J");
  return field ? env->GetLongField(get(), field) : 0;
}

std::string Object::text(const char* name) const {
  const Frame env;
  const jfieldID field = fieldOf(env, *this, name, "Ljava/lang/String;");
  const jobject text = field ? env->GetObjectField(get(), field) : nullptr;
  return text ? toText(env, text) : "";
}

std::vector<Object> Object::items(const char* name) const {
  const Frame env;
  const jfieldID field = fieldOf(env, *this, name, "Ljava/util/Vector;");
  const Object vector(field ? env->GetObjectField(get(), field) : nullptr);
  std::vector<Object> items;
  // The size is asked once. Null elements and failed calls are left out, so the result can be
  // shorter than the Vector and its places may differ.
  for (int i = 0, count = vector ? vector.call<int>("size", "()I") : 0; i < count; i++)
    if (auto item = vector.call<Object>("get", "(I)Ljava/lang/Object;", i)) items.push_back(std::move(item));
  return items;
}

std::string toText(jstring string) {
  const Frame env;
  return env && string ? toText(env, string) : "";
}

jstring fromText(std::string_view text) {
  // Opens no Frame, which would free the string before the caller gets it. The result is a local
  // reference, for this thread only.
  JNIEnv* current = env();
  return current ? toJava(current, text) : nullptr;
}

Object make(const char* type) {
  const Frame env;
  // Each step runs only if the one before it succeeded, so no lookup follows a pending exception
  // and the single failed() at the end covers them all.
  const jclass found = env ? env->FindClass(type) : nullptr;
  const jmethodID constructor = found ? env->GetMethodID(found, "<init>", "()V") : nullptr;
  const jobject made = constructor ? env->NewObject(found, constructor) : nullptr;
  return env && !failed(env, type) ? Object(made) : Object();
}

Object instance(const char* type) {
  // For "a/B" the signature is "()La/B;": the method must be declared to return its own class.
  return call<Object>(type, "getInstance", ("()L" + std::string(type) + ";").c_str());
}

// With self the method is called on that object and type may be null; without it, type names the
// class of a static method.
detail::Answer detail::call(const char* type, const Object* self, const char* method, const char* signature,
                            std::span<const Argument> arguments) {
  const Frame env;
  // An empty Object gives an empty answer rather than a call on null.
  if (!env || (self && !*self)) return {};
  const jclass found = self ? env->GetObjectClass(self->get()) : env->FindClass(type);
  if (failed(env, type ? type : method)) return {};
  const jmethodID id =
      self ? env->GetMethodID(found, method, signature) : env->GetStaticMethodID(found, method, signature);
  if (failed(env, method)) return {};

  std::vector<jvalue> values;
  // The strings and arrays made here are local references, which the Frame frees at the end.
  for (auto& argument : arguments) values.push_back(toJava(env, argument));
  if (failed(env, method)) return {}; // out of memory

  const jobject object = self ? self->get() : nullptr;
  const jvalue* list = values.data();
  // Points at the return type: "(II)V" gives "V". The signature must contain the closing bracket.
  const char* result = std::strchr(signature, ')') + 1;
  Answer answer;
  if (*result == 'V') {
    self ? env->CallVoidMethodA(object, id, list) : env->CallStaticVoidMethodA(found, id, list);
    // Any value shows that the call went through, which sets it apart from the empty Answer of a
    // failure.
    answer = 0;
  } else if (*result == 'I') {
    answer = int64_t(self ? env->CallIntMethodA(object, id, list) : env->CallStaticIntMethodA(found, id, list));
  } else if (*result == 'Z') {
    answer = int64_t(self ? env->CallBooleanMethodA(object, id, list) : env->CallStaticBooleanMethodA(found, id, list));
  } else {
    const jobject given =
        self ? env->CallObjectMethodA(object, id, list) : env->CallStaticObjectMethodA(found, id, list);
    // After an exception the result means nothing, and reading it would be a JNI call with the
    // exception still pending.
    if (given && !env->ExceptionCheck()) {
      // The declared type decides: a String returned by a method declared to give Object stays an
      // Object.
      if (std::strcmp(result, "Ljava/lang/String;") == 0) answer = toText(env, given);
      else answer = Object(given);
    }
  }
  // Also throws away the number that a call returned although Java raised an exception.
  return failed(env, method) ? Answer() : answer;
}

} // namespace java
