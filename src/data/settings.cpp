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

void YSettingSystem::initWithArray(const eng::List& saved) {
  if (saved.count() < 12) return; // another form: everything keeps its first value
  auto number = [&](int index, int& field) {
    if (saved.at(index).isText()) field = saved.number(index);
  };
  auto text = [&](int index, std::string& field) {
    if (saved.at(index).isText()) field = saved.text(index);
  };
  auto dictionary = [&](int index, eng::Ref<eng::Dict>& field) {
    if (auto* found = saved.at(index).dict()) field = found;
  };
  number(0, AudioEffectVolume_);
  number(1, AudioBGVolume_);
  number(2, battleSpeed);
  text(3, DataVersion_);
  text(4, GameVersion_);
  number(5, AudioEffectSwitch_);
  number(6, AudioBGSwitch_);
  text(7, DataVersionFH_);
  dictionary(8, DataVersionCheckList_);
  dictionary(9, DataVersionCheckListFH_);
  text(10, ResVersion_);
  text(11, ResDownLoad_);
}

void YSettingSystem::encodeWithArray(eng::List& saved) const {
  for (auto& value : std::initializer_list<eng::Value>{
           AudioEffectVolume_, AudioBGVolume_, battleSpeed, DataVersion_, GameVersion_, AudioEffectSwitch_,
           AudioBGSwitch_, DataVersionFH_, DataVersionCheckList_, DataVersionCheckListFH_, ResVersion_, ResDownLoad_})
    saved.add(value);
}

void YSettingSystem::resetAudio() {
  eng::sound::volumes(AudioBGSwitch_ == 1 ? 100 : 0, AudioEffectSwitch_ == 1 ? 100 : 0);
}

void KCommonFunction::cleanLocalCache() {
  for (auto name : {"card.plist", "equip.plist", "WTeamData.plist", "setting.plist", "loudspeakerData.plist"})
    FSFileManager::deleteFileAtPath(name, WritableFolder, BuiltInKey);
  YSettingSystem::shareYSettingSystem()->resetInfo();
}
