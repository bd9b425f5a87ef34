#include "navigation/screens.h"
#include "page.h"

using namespace eng;

static Page hub("boss hub", [] { return screen("TExperienceLayer"); });
