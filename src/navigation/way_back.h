#pragma once
// The way back from a battle. In its scene there is no main scene; this one begins anew then, with a first screen that
// is made once it stands, and others over that:
//
//   auto* main = backTo(duelsTab, [] { return screen("RPvpInter"); });
//   main->pushLayerNoVisible(warHome());
#include "navigation/controller.h"

LTabBarController* mainScene();
void backToMail(int tab); // which told of the battle: 1 for those with other players, 2 for the guild

struct MainTab {
  int page, number;
};
inline constexpr MainTab trialsTab{0, 3}, duelsTab{0, 4}, friendsTab{1, 7};
LTabBarController* backTo(MainTab tab, const eng::Call<eng::Ref<eng::Node>()>& first);
