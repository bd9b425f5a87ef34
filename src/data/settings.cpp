#include "data/settings.h"

#include "engine/io/sound.h"
#include "support/local_files.h"
#include "support/systems.h"

static const systems::Hook clean(systems::Clean::Settings, YSettingSystem::cleanYSettingSystem);

static const char* const settingsFile = "setting.plist";

void YSettingSystem::cleanYSettingSystem() {
  if (!Single<YSettingSystem>::peek()) return;
  if (auto* manager = Single<YGameDataManager>::peek()) manager->removeDataModel(settingsFile);
  Single<YSettingSystem>::clean();
}

bool YSettingSystem::init() {
  YGameDataManager::shareGameDataManager()->initDataByPfile(settingsFile, *this, true);
  resetAudio();
  return true;
}

void YSettingSystem::resetAudio() {
  eng::sound::volumes(AudioBGSwitch_ == 1 ? 100 : 0, AudioEffectSwitch_ == 1 ? 100 : 0);
}

void KCommonFunction::cleanLocalCache() {
  for (auto name : {"card.plist", "equip.plist", "WTeamData.plist", "setting.plist", "loudspeakerData.plist"})
    FSFileManager::deleteFileAtPath(name, WritableFolder, BuiltInKey);
  YSettingSystem::shareYSettingSystem()->resetInfo();
}
