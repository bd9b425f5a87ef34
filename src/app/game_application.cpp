/*
 * Sets the game up at launch and carries it through background, foreground and pauses. Launching
 * runs the registered hooks, then sets picture paths and design size, and only then runs the logo
 * scene, which loads pictures. The way to the background drops a logged-in player's connection and
 * saves; the way back reconnects.
 */
#include "app/game_application.h"

#include "app/opening.h"
#include "data/config.h"
#include "data/settings.h"
#include "engine/core/clock.h"
#include "engine/io/files.h"
#include "engine/io/http.h"
#include "engine/io/prefs.h"
#include "engine/io/sound.h"
#include "network/manager.h"
#include "network/server_address.h"
#include "platform/push.h"
#include "player/user.h"
#include "support/layout.h"
#include "support/protected_pictures.h"
#include "support/systems.h"

using namespace eng;

// The order of the calls is the order of the paths: downloaded folders go in before the package's
// folder of the same name, and a large screen puts the iphonehd ones first.
static void addPicturePaths(bool large) {
  readProtectedPictures();
  files::clearPaths(); // of a game that has ended in this process
  const std::string downloaded = files::writable(), card = "/sdcard/LumholdRes";
  if (large) {
    files::addPath(downloaded + "iphonehd");
    files::addPath("iphonehd");
  }
  for (auto& path : {downloaded + "iphone", card, card + "/iphone", card + "/iphonehd"}) files::addPath(path);
  files::addPath("iphone");
  files::addPath("iphonehd");
}

// The servers want to know under which address the world sees this device.
static void askPublicAddress() {
  // Three sources in turn: the platform, the configuration table if it is there, and at last the
  // game server itself on port 8091.
  std::string host = platform().publicAddressHost();
  // A missing table is told by whoever needs it first, once the player can do something about it.
  if (host.empty() && YGameDataManager::shareGameDataManager()->checkVersion("game_rec_default/base_config"))
    host = config::text("IP_GET_URL");
  if (host.empty()) host = fmt("http://%s:8091/", ServerConfig::getServerIp());
  http::get(host, [](const http::Reply& reply) {
    if (!reply.ok) return log("app", Warning, "no public address: %s", reply.error);
    constexpr size_t longest = 45;
    if (reply.body.size() > longest) // a network that wants a login first answers with its own page
      return log("app", Warning, "no public address: the answer is none");
    prefs::set("ipAdress", reply.body);
    log("app", Info, "public address: %s", reply.body);
  });
}

GameApplication::~GameApplication() { YNetManager::cleanAllSystem(); }

void GameApplication::launched() {
  systems::Hook<systems::Launch>::run();
  // A surface 640 wide gets the design of 640 x 960, one 480 wide that of 320 x 480.
  const bool large = stage().surfaceSize().w >= 600;
  addPicturePaths(large);
  stage().setDesign(large ? Size{640, 960} : Size{320, 480});
  CCPDefine::unitIdentifier();
  YSettingSystem::shareYSettingSystem();
  askPublicAddress();
  stage().run(YLogoAnimation::scene());
}

// None without a user who is logged in, and possibly none even then, so callers have to check.
static YNetManager* connectionOfPlayer() {
  auto* user = KUserInformationModel::peekKUserInformationModel();
  return user && user->getIsLogin() ? YNetManager::peekYNetManager() : nullptr;
}

void GameApplication::toBackground() {
  if (auto* net = connectionOfPlayer()) net->disconnectGameServer();
  YGameDataManager::shareGameDataManager()->saveAllDataModel();
  sound::pauseEffects();
  sound::pauseMusic();
  MorvelPushManager::shareMorvelPushManager()->sendPushRegister();
}

void GameApplication::toForeground() {
  if (auto* net = connectionOfPlayer()) net->reconnectGameServer();
  sound::resumeEffects();
  // The flag holds back only the music; effects and the audio settings come back regardless.
  if (resumesMusic) sound::resumeMusic();
  YSettingSystem::shareYSettingSystem()->resetAudio();
}

void GameApplication::gamePause() {
  pauses_++;
  stage().pause();
}

void GameApplication::gameResume() {
  // Two pauses need two resumes. The check keeps a surplus resume from pushing the count below
  // zero, which would leave the next pause uncounted.
  if (pauses_ > 0) pauses_--;
  if (!pauses_) stage().resume();
}
