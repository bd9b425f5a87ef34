#pragma once
// The way back on its corner plate. LTabBarController gives one to each screen; what changes within a screen brings its
// own:
//
//   addBackButton(heading, corner, {this, &LTollGateLayer::goBack});
#include "ui/buttons.h"

LButton* addBackButton(eng::Node* panel, eng::Vec corner,
                       eng::Call<void()> tapped); // with its upper right corner there
