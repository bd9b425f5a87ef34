#pragma once
#include "ui/toggles.h"

// Tabs side by side on their strip, by the pictures of both states. Their tags count from 0, and the first is selected.
struct TabLook {
  std::string normal, selected;
};
eng::Ref<WMenuToggle> tabStrip(const std::vector<TabLook>& tabs, float width = 280, float height = 23);
