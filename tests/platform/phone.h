#pragma once
// A device with its Java side. A process has one Java machine, which the first test starts.
#include "data/device.h"
#include "engine/app/rig.h"
#include "places.h"
#include "platform/platform_service.h"
#include "shell/java_machine.h"
#include "soon.h"

#include <gmock/gmock.h>

class Phone : public Device {
protected:
  Phone() {
    static JavaMachine machine;
    eng::files::setPackage(places::package);
    rig.scene();
  }
  ~Phone() override { VJPlatformService::purgeVJPlatformService(); }

  eng::Rig rig; // its log has what the phone was asked to do
};
