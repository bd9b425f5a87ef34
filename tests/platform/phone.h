#pragma once
// A device with its Java side. A process has one Java machine, which the first test starts.
#include "data/device.h"
#include "engine/app/rig.h"
#include "platform/platform_service.h"
#include "shell/java_machine.h"

#include <chrono>
#include <gmock/gmock.h>
#include <thread>

class Phone : public Device {
protected:
  Phone() {
    static JavaMachine machine;
    eng::files::setPackage(PACKAGE);
    rig.scene();
  }
  ~Phone() override { VJPlatformService::purgeVJPlatformService(); }

  // What comes from Java's threads takes its time.
  template <class F> bool soon(F condition) {
    for (auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
         std::chrono::steady_clock::now() < end;) {
      rig.step();
      if (condition()) return true;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return false;
  }
  eng::Rig rig; // its log has what the phone was asked to do
};
