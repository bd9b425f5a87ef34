#pragma once
// A gate of the fairyland, or the stage of an adventure, before the battle: who waits there, and what lies behind.
#include "fairyland/exploration.h"
#include "fairyland/pictures.h"
#include "navigation/framed_screen.h"

class PStageInfoView : FairylandPictures, public FramedScreen {
public:
  PStageInfoView(int stage, TOLLGATETYPE kind);
};
