/*
 * Builds a toggle menu of evenly spaced tabs and selects the first.
 */
#include "ui/tab_strip.h"

#include "support/layout.h"

using namespace eng;

Ref<WMenuToggle> tabStrip(const std::vector<TabLook>& tabs, float width, float height) {
  const Size size = DS(width, height);
  auto strip = WMenuToggle::createWithBackground("bg_title_second.png", size, -128);
  // Each tab sits in the middle of its share: four on a width of 280 lie at 35, 105, 175 and 245.
  for (size_t i = 0; i < tabs.size(); i++)
    strip->addMenuItem({size.w * (float(i) + .5f) / float(tabs.size()), size.h / 2 - D(1)}, tabs[i].normal,
                       tabs[i].selected, int(i));
  strip->setSelectedMenuItem(0);
  return strip;
}
