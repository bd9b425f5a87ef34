// Whole screens of a player, as he finds them after his login.
#include "navigation/home_menu.h"
#include "navigation/screens.h"
#include "page.h"

static Page bag("player, bag", [] { return screen("KEquipPack"); });
static Page heroes("player, heroes", [] { return screen("LCardListShow"); });
static Page stages("player, stages", [] { return screen("LTollGateLayer"); });
