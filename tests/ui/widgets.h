#pragma once
// A stage in the units of the screens, with the texts and pictures that widgets ask for.
#include "data/texts.h"
#include "engine/app/rig.h"
#include "engine/io/files.h"
#include "places.h"
#include "support/layout.h"

#include <gtest/gtest.h>

struct Widgets : testing::Test {
  explicit Widgets(eng::Size design = {320, 480}) : rig(design) {
    eng::files::setPackage(places::package); // labels need their faces
    CCPDefine::unitIdentifier();
    for (auto name : {"button_bg.png", "button_bg_pressed.png"}) rig.pictureSize(name, DS(54, 39));
    rig.pictureSize("alertView_box.png", DS(236, 129));
    rig.scene();
  }
  ~Widgets() override { KNoticeInfoList::cleanKNoticeInfoList(); }
  eng::Rig rig;
};
