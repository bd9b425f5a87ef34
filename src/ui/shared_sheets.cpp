/*
 * Loads the shared sheets into one list and registers the hook for the Sheets cleaning.
 */
#include "ui/shared_sheets.h"

#include "support/systems.h"

static const systems::Hook clean(systems::Clean::Sheets, YSystemManager::cleanYSystemManager);

void YSystemManager::initAllSystem() {
  sheets_ = {eng::Sheet("button_bg_default.plist"), eng::Sheet("words_default.plist"),
             eng::Sheet("words_default2.plist")};
}
