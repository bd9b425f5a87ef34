#pragma once
// Objects of which there is one, made on first use and destroyed by their clean function.
#include "engine/core/object.h"

template <class T> class Single {
public:
  // The object is known before its init() runs, so that whatever init() starts finds it.
  static T* share() {
    if (!slot()) {
      slot() = eng::construct<T>();
      slot()->init();
    }
    return slot().get();
  }
  static T* peek() { return slot().get(); }
  static void clean() { auto gone = std::exchange(slot(), nullptr); }

private:
  // At exit the object goes, but not its place: others that go later may still ask for it.
  static eng::Ref<T>& slot() {
    static auto* object = new eng::Ref<T>;
    static const struct AtExit {
      ~AtExit() { clean(); }
    } atExit;
    return *object;
  }
};

// Gives a class shareX(), cleanX(), isExistX() and peekX(). Destructors, onExit() and whatever unregisters use peekX():
// it never brings a system back to life that was cleaned a moment ago.
#define SINGLETON(Class)                                                                                               \
  static Class* share##Class() { return Single<Class>::share(); }                                                      \
  static Class* peek##Class() { return Single<Class>::peek(); }                                                        \
  static bool isExist##Class() { return Single<Class>::peek() != nullptr; }                                            \
  static void clean##Class() { Single<Class>::clean(); }
