#pragma once
// The smith's hammer falls before a darkened screen, sparks fly, and perhaps a word tells how well it struck. Then the
// scene lights up again, and is gone.
//
//   auto* scene = put(this, make<HammerScene>(.5f, DP(30, 30), Call<void()>{this, &Screen::struck}), {.z = 10});
//   scene->shout("stren_crit_success_words.png", D(100), "A0050_01.plist", {this, &Screen::showResult});
#include "engine/scene/node.h"

class HammerScene : public eng::Layer {
public:
  // How long it takes to darken, where the hammer appears from the window's centre, and what happens when it has
  // struck.
  HammerScene(float dusk, eng::Vec from, eng::Call<void()> struck);
  // The word rises over a distance, and bursts into light.
  void shout(std::string_view words, float rise, std::string_view burst, eng::Call<void()> then);
  void lightUp(eng::Call<void()> then);
  void onEnter() override;

private:
  void sparks();
  eng::Node *dark_, *behind_, *hammer_;
  eng::Weak<eng::Node> words_;
};
