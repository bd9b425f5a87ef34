#include "ladder/screens.h"
eng::Ref<eng::Node> honourShop() { return nullptr; }
