/*
 * One page, which asks the shared guest binding for its choice of services.
 */
#include "page.h"
#include "platform/guest_binding.h"

static Page accounts("link an account", [](eng::Scene*) { VJGuestBinding::shareBinding()->createServeceSelect(); });
