/*
 * Loads the player's settings, applies the sound switches and clears local files.
 */
#include "data/settings.h"

#include "engine/io/sound.h"
#include "support/local_files.h"
#include "support/systems.h"

static const systems::Hook clean(systems::Clean::Settings, YSettingSystem::cleanYSettingSystem);

bool YSettingSystem::init() {
  YGameDataManager::shareGameDataManager()->initDataByPfile("setting.plist", *this, true);
  // Comes after loading, since the switches may have changed from their defaults.
  resetAudio();
  return true;
}

void YSettingSystem::resetAudio() {
  eng::sound::volumes(AudioBGSwitch_ == 1 ? 100 : 0, AudioEffectSwitch_ == 1 ? 100 : 0);
}

void KCommonFunction::cleanLocalCache() {
  for (auto name : {"card.plist", "equip.plist", "WTeamData.plist", "setting.plist", "loudspeakerData.plist"})
    FSFileManager::deleteFileAtPath(name, WritableFolder, BuiltInKey);
  // Deleting the files leaves the loaded object untouched, so its battle speed is reset here.
  YSettingSystem::shareYSettingSystem()->resetInfo();
}
