// Newer tables and pictures are loaded on the way to the servers.
#include "engine/io/archive.h"
#include "login/entrance.h"
#include "support/text.h"
#include "support/text_check.h"

using namespace eng;

struct PacksTest : EntranceTest {
  PacksTest() {
    files::makeFolder("packs");
    openServer();
  }

  static constexpr const char* table = "game_rec_default/randomNickName";
  static std::string installed() {
    return FSFileManager::readStringFromFile(table, WritableFolder, BuiltInKey).value_or("");
  }
  std::string packed(const std::string& text, const std::string& name = table) { // as the game reads it
    files::makeFolder(name.substr(0, name.find('/')));
    FSFileManager::writeStringToFile(text, name, WritableFolder, BuiltInKey);
    const std::string file = FSFileManager::hashFileName(root + '/' + name), bytes = *files::read(file);
    files::remove(file);
    return bytes;
  }
  // What the server offers from now on.
  void offer(const std::vector<std::pair<std::string, std::string>>& tables) {
    writeZip(root + "/packs/tables.zip", tables);
    writeZip(root + "/packs/pictures.zip", {{"iphonehd/", ""}, {"iphonehd/new/hat.png", "a hat"}});
  }
  // Whether the player is told that it did not work.
  bool fails() {
    const bool told = says("A-025");
    press("T-009");
    return told;
  }
  const std::string name = "game_rec/" + CCStringExtend::getStringMd5("randomNickName");
};

TEST_F(PacksTest, AreUsedAtOnceAndLoadedOnce) {
  const std::string words = CommonFunction::forbiddenWords;
  offer({{name, packed("new names")},
         {name + "2", std::string(3 << 20, 'x')},
         {"other/", ""},
         {FSFileManager::hashFileName(words), packed("Ugly", words)}});
  EXPECT_FALSE(CommonFunction::validateNickName("Ugly"));
  ASSERT_TRUE(titleRests());
  server->control("packs cut");
  rig.tap(gameLogin);
  ASSERT_TRUE(fails());
  EXPECT_EQ(installed(), "");
  EXPECT_GT(std::filesystem::file_size(root + "/resource.zip"), 1u << 20) << "the next try goes on from here";

  server->control("packs good");
  rig.tap(middle);
  ASSERT_TRUE(serversShown());
  EXPECT_EQ(installed(), "new names");
  EXPECT_TRUE(CommonFunction::validateNickName("Ugly"));
  EXPECT_EQ(files::read(root + "/iphonehd/new/hat.png"), "a hat");
  EXPECT_THAT(files::entries(root),
              testing::Not(testing::Contains(testing::AnyOf("resource.zip", "picResource.zip", "unpacked"))));

  files::remove("packs/tables.zip"); // would fail now
  WConnectAction::sharedConnection()->restart();
  rig.tap(closeNotice);
  rig.tap(middle);
  EXPECT_TRUE(serversShown());
}

TEST_F(PacksTest, ChangeNothingUnlessTheyAreWhole) {
  const std::string names = packed("new names");
  ASSERT_TRUE(titleRests());
  offer({{name, names}});
  server->control("packs broken");
  rig.tap(gameLogin);
  EXPECT_TRUE(fails());
  server->control("packs good");
  for (auto& entries : {std::vector<std::pair<std::string, std::string>>{{name, names}, {"../evil", "1"}},
                        {{name, names}, {"record", "of the player"}},
                        {{"other/file", "no tables"}}}) {
    offer(entries);
    rig.tap(middle);
    EXPECT_TRUE(fails());
  }
  EXPECT_EQ(installed(), "");
  EXPECT_FALSE(files::exists(root + "/../evil"));
  EXPECT_FALSE(files::exists(root + "/record"));
  EXPECT_FALSE(files::exists(root + "/other/file"));
  offer({{name, names}});
  rig.tap(middle);
  EXPECT_TRUE(serversShown());
  EXPECT_EQ(installed(), "new names");
}

TEST_F(PacksTest, LetTheAccountChangeMeanwhile) {
  offer({{name, packed("new names")}});
  ASSERT_TRUE(titleRests());
  server->control("packs slow");
  rig.tap(gameLogin);
  auto* driver = WConnectAction::sharedConnection();
  ASSERT_TRUE(soon([&] { return !driver->dataUpToDate; }));
  const LoginRet account = VJPlatformService::sharedVJPlatformService()->getLoginRet();
  for (int i = 0; i < 2; i++) { // each asks for the servers, and is offered the packs again
    title()->OnLoginNotify(account);
    ASSERT_TRUE(soon([&] { return !driver->dataUpToDate; }));
  }
  server->control("packs good");
  ASSERT_TRUE(serversShown());
  rig.step();
  rig.tap(closeNotice);
  rig.tap(middle);
  EXPECT_TRUE(inGame()) << "nothing covers the title";
}
