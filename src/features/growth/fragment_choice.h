#pragma once
// Lets the player choose fragments of heroes, as so many pieces of each kind:
//
//   pushScreen(screen("KFragmentLayer", make<FragmentChoice>(30, chosen_, {this, &Screen::take})));
#include "player/fragments.h"

using FragmentList = std::vector<eng::Ref<KFragmentInfoModel>>;

struct FragmentChoice : eng::Object {
  FragmentChoice(int limit, FragmentList now, eng::Call<void(const FragmentList&)> chosen)
      : limit(limit), now(std::move(now)), chosen(std::move(chosen)) {}
  const int limit;                                   // of kinds
  const FragmentList now;                            // is chosen already
  const eng::Call<void(const FragmentList&)> chosen; // copies, with the numbers that were picked
};
