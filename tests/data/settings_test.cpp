/*
 * Changes settings, saves them through the data manager, and compares the stored plist entry by
 * entry. The shared object is then dropped, so the next share call has to rebuild the settings
 * from that file. The second test writes odd lists straight to the file before the first share
 * call, because the file is read when the object is made.
 */
#include "data/device.h"
#include "data/settings.h"
#include "engine/io/sound.h"

using Settings = Device;

TEST_F(Settings, SurviveARestartInTheirStoredOrder) {
  auto* settings = YSettingSystem::shareYSettingSystem();
  EXPECT_EQ(settings->getDataVersion(), "2.3.60");
  EXPECT_EQ(eng::sound::musicVolume(), 1);
  settings->setAudioBGSwitch(2); // only 1 is on
  settings->setAudioEffectVolume(30);
  settings->setResDownLoad("http://pack");
  settings->getDataVersionCheckList()->set("a", "1");
  settings->battleSpeed = 3;
  YGameDataManager::shareGameDataManager()->saveAllDataModel();

  auto stored = FSFileManager::readArrayFromFile("setting.plist", WritableFolder, DeviceKey);
  ASSERT_TRUE(stored);
  std::string texts;
  // An entry that is not text, such as the version check list, adds an empty string and so shows
  // as two bars in a row.
  for (int i = 0; i < stored->count(); i++) texts += stored->at(i).string() + "|";
  EXPECT_EQ(texts, "30|100|3|2.3.60|3.4.1|1|2|2.3.60|||0|http://pack|");

  settings->battleSpeed = 4; // not saved
  YSettingSystem::cleanYSettingSystem();
  // A second clean finds nothing left and must do no harm.
  YSettingSystem::cleanYSettingSystem();
  settings = YSettingSystem::shareYSettingSystem();
  EXPECT_EQ(settings->battleSpeed, 3);
  EXPECT_EQ(settings->getAudioEffectVolume(), 30);
  EXPECT_EQ(settings->getResDownLoad(), "http://pack");
  EXPECT_EQ(settings->getDataVersionCheckList()->get("a"), "1");
  EXPECT_EQ(eng::sound::musicVolume(), 0);
  // The stored effect volume of 30 does not scale this one, which stays at 1.
  EXPECT_EQ(eng::sound::effectVolume(), 1);
}

TEST_F(Settings, TakeDefaultsForWhatIsShortOrOfAnotherKind) {
  // Eleven entries are one short of the twelve that are saved, so the whole list is refused: even
  // the good "1" in front gives way to the default 100.
  auto shorter = eng::list({"1", "2", "3", "x", "x", "1", "1", "x", "", "", "5"});
  FSFileManager::writeArrayToFile(*shorter, "setting.plist", WritableFolder, DeviceKey);
  EXPECT_EQ(YSettingSystem::shareYSettingSystem()->getAudioEffectVolume(), 100);
  YSettingSystem::cleanYSettingSystem();

  // With twelve entries each is judged alone: the "1" counts, while lists where text belongs, and
  // text where the check list belongs, give way to defaults.
  auto mixed = eng::list({"1", eng::list(), "3", eng::list(), "x", "1", "1", "x", "text", "text", "5", "0"});
  FSFileManager::writeArrayToFile(*mixed, "setting.plist", WritableFolder, DeviceKey);
  auto* settings = YSettingSystem::shareYSettingSystem();
  EXPECT_EQ(settings->getAudioEffectVolume(), 1);
  EXPECT_EQ(settings->getAudioBGVolume(), 100);
  EXPECT_EQ(settings->getDataVersion(), "2.3.60");
  EXPECT_TRUE(settings->getDataVersionCheckList());
}
