#pragma once
// Who hears of the SDK's results, on the game thread: an object registers with the service. Of payments it has to
// unregister before it dies.
#include "engine/core/object.h"
#include "platform/sdk.h"

#include <algorithm>

class VJPlatformDelegate {
public:
  virtual ~VJPlatformDelegate(); // unregisters
  virtual void OnLoginNotify(const LoginRet&) {}
  virtual void OnShareNotify(const ShareRet&) {}
  virtual void OnShareCallback(const ShareRet&) {}
  virtual void OnWakeUpNotify(const WakeUpRet&) {}
  virtual void OnFeedbackNotify(const VJCallbackFlag&) {}
  virtual void OnFBInfoNotify(const FacebookInfo&) {}
};

class IAPPayServiceDelegate {
public:
  virtual ~IAPPayServiceDelegate() = default;
  virtual void OnPurchaseNotify(const PurchaseRet&) {}
};

// Told in order of registration. Who joins meanwhile hears of the next result only, who leaves is skipped.
template <class T> class Delegates {
public:
  void add(T* delegate) {
    if (delegate && !has(delegate)) list_.push_back(delegate);
  }
  void remove(T* delegate) { std::erase(list_, delegate); }
  template <class R> void tell(void (T::*operation)(const R&), const R& result) {
    for (T* delegate : std::vector(list_)) {
      if (!has(delegate)) continue;
      const eng::Ref<eng::Object> keep(dynamic_cast<eng::Object*>(delegate)); // it may leave its scene
      (delegate->*operation)(result);
    }
  }

private:
  bool has(T* delegate) const { return std::find(list_.begin(), list_.end(), delegate) != list_.end(); }
  std::vector<T*> list_;
};
