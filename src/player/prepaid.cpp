#include "player/prepaid.h"

#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Prepaid, KPrepaidSystem::cleanKPrepaidSystem);

void KPrepaidSystem::setPrepaid(int prepaid) {
  prepaid_ = prepaid;
  listeners_.tell(&KPrepaidSystemNotification::prepaidNotification);
}

void KPrepaidSystem::rectifyPrepaid(int change) { setPrepaid(std::max(0, prepaid_ + change)); }
