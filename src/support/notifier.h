#pragma once
// A system that tells screens, and whoever else registers, what has changed:
//
//   class KCoinSystem : public eng::Object, public Notifier<KCoinSystemNotification> { … };
//   listeners_.tell(&KCoinSystemNotification::coinNotification);
#include "engine/core/call.h"

template <class Told> class Notifier {
public:
  void registerNotificationList(eng::Listener<Told> listener) { listeners_.add(listener); }
  void removeFromNotificationList(Told* listener) { listeners_.remove(listener); }

protected:
  eng::Listeners<Told> listeners_;
};
