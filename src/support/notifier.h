#pragma once
// A system that tells screens, and whoever else registers, what has changed:
//
//   class KCoinSystem : public eng::Object, public Notifier<KCoinSystemNotification> { … };
//   listeners_.tell(&KCoinSystemNotification::coinNotification);
#include "engine/core/call.h"

template <class Listener> class Notifier {
public:
  void registerNotificationList(Listener* listener) { listeners_.add(listener); }
  void removeFromNotificationList(Listener* listener) { listeners_.remove(listener); }

protected:
  eng::Listeners<Listener> listeners_;
};
