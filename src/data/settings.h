#pragma once
// The player's settings on this device, and the versions that the client tells its servers.
#include "data/record.h"
#include "support/property.h"

inline constexpr const char* clientVersion = "3.4.1";
inline constexpr const char* firstDataVersion = "2.3.60"; // of the tables in the package

class YSettingSystem : public Record<YSettingSystem> {
public:
  static YSettingSystem* shareYSettingSystem() { return Single<YSettingSystem>::share(); }
  static void cleanYSettingSystem() { cleanKept<YSettingSystem>(); } // without saving

  bool init() override;
  void resetAudio(); // applies the two switches
  void resetInfo() { battleSpeed = 1; }

  int battleSpeed = 1;
  PROP(int, AudioEffectVolume, 100) // the volumes are kept, not applied
  PROP(int, AudioBGVolume, 100)
  PROP(int, AudioEffectSwitch, 1) // 1 = on
  PROP(int, AudioBGSwitch, 1)
  PROP(std::string, DataVersion, firstDataVersion)
  PROP(std::string, GameVersion, clientVersion)
  PROP(std::string, DataVersionFH, firstDataVersion)
  PROP(eng::Ref<eng::Dict>, DataVersionCheckList, eng::make<eng::Dict>())
  PROP(eng::Ref<eng::Dict>, DataVersionCheckListFH, eng::make<eng::Dict>())
  PROP(std::string, ResVersion, "0")
  PROP(std::string, ResDownLoad, "0") // the version of an unfinished download; "0": none
  static auto fields(auto& self) {
    return std::tie(self.AudioEffectVolume_, self.AudioBGVolume_, self.battleSpeed, self.DataVersion_,
                    self.GameVersion_, self.AudioEffectSwitch_, self.AudioBGSwitch_, self.DataVersionFH_,
                    self.DataVersionCheckList_, self.DataVersionCheckListFH_, self.ResVersion_, self.ResDownLoad_);
  }
};

namespace KCommonFunction {
void cleanLocalCache(); // what another account left on this device
}
