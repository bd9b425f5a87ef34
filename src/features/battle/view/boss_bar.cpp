/*
 * Stacks four bars with red as the first, and turns one percentage into their fills, the picture
 * of the frame, a glint at the end of the fill and a count of layers.
 */
#include "battle/view/boss_bar.h"

#include "effects/steps.h"
#include "engine/core/text.h"
#include "engine/text/label.h"
#include "support/layout.h"

#include <algorithm>

using namespace eng;

ZWorldbossHpBar::ZWorldbossHpBar(Type type) : type_(type) {
  setPicture("worldboss_hp_bg_1.png");
  for (size_t i = 0; i < layers_.size(); i++) {
    constexpr const char* colors[]{"red", "orange", "green", "purple"};
    layers_[i] = put(this, bar(fmt("worldboss_hp_%s.png", colors[i])), {.at = middle()});
  }
  glint_ = YParticleShow::create("A0076_01.plist", {}, -1); // as long as the bar
  glint_->startActionIn(this, 0);
  front_ = put(this, picture("worldboss_hp_front_1.png"), {.at = middle()});
  plate_ = put(this, picture("worldboss_hp_title_bg.png"), {.at = DP(17.5f, 13.25f), .anchor = {.267f, .468f}});
  auto* ground = put(this, picture("worldboss_hpcount_bg.png"), {.at = DP(296.5f, 14)});
  count_ = put(ground, text("", D(10), {.color = {246, 192, 16}}), {.at = ground->middle()});
  // Comes last because it changes the parts built above.
  setHPpercentage(100);
}

void ZWorldbossHpBar::setHPpercentage(float percent) {
  percent = std::clamp(percent, 0.f, 100.f);
  // 60 percent give two full layers and a third at 40, counted as 3/4. At 100 current is 4, past
  // the last layer: all four are full, fill is 0 and the count is 4/4.
  const int current = int(percent / 25);
  const float fill = (percent - 25 * float(current)) * 4;
  const int cracked = percent > 50 ? 1 : 2;
  setPicture(fmt("worldboss_hp_bg_%d.png", cracked));
  front_->setPicture(fmt("worldboss_hp_front_%d.png", cracked));
  for (int i = 0; i < int(layers_.size()); i++) {
    layers_[size_t(i)]->setPercent(i < current ? 100 : i == current ? fill : 0);
    layers_[size_t(i)]->setVisible(i <= current);
  }
  // Follows the end of the layer being emptied, from 39.5 units at its start to 278.5.
  glint_->setAt({D(39.5f) + D(239) * fill / 100, size().h / 2 - D(2)});
  glint_->setVisible(fill > 0);
  plate_->setTurn(type_ == InBattle && percent < 25 ? 95 : 0);
  count_->setText(fmt("%d/%d", fill > 0 ? current + 1 : current, 4));
}
