#pragma once
// Leads the player from the entrance into the game: updates, the list of servers, the connection and the login. It
// shows nothing by itself, but asks the entrance scene for what is to be seen.
#include "engine/scene/node.h"
#include "network/manager.h"

class WGameEntranceScene;

class WConnectAction : public eng::Object, public YNetManagerDelegate {
public:
  static WConnectAction* sharedConnection() { return Single<WConnectAction>::share(); }
  static WConnectAction* peekConnection() { return Single<WConnectAction>::peek(); }
  static void purgeCache() { Single<WConnectAction>::clean(); }
  WConnectAction();
  ~WConnectAction() override;

  void startToLogin(); // takes the next step: loads a waiting pack, asks for the servers, or logs in
  void startToRequestServerList();
  void chooseServer(int order) { YNetManager::shareYNetManager()->selectNewGameServer(order); }
  void showBoard();     // the notice and the servers, which waited for the player's answer to an offered update
  void restart();       // the next step asks for the servers again
  void closeQuestion(); // that a new player is asked before his journey

  bool serverListReady = false;                      // the next step is the login
  bool dataUpToDate = true, picturesUpToDate = true; // false: a pack waits to be loaded, the data's first
  eng::Weak<WGameEntranceScene> entranceScene;       // whose driver this is

  // The packs that the server offers.
  PROP(std::string, DataVersion)
  PROP(std::string, DataResUrl)
  PROP(std::string, ResVersion) // of the pictures
  PROP(std::string, PicResUrl)

  void showNoticeBoard(const std::string& address) override;
  void showServerList(const std::vector<ServerInfoModel>& servers) override;
  void updateGameVersion(const std::string& version, const std::string& address) override;
  void updateGameVersionunforce(const std::string& version, const std::string& address) override;
  void updateGameResources(const Fields& answer) override;
  void gameServerConnectSuccess(const std::string& timeZone) override;

private:
  void protocolCallback1(bool failed, const Fields& answer);
  void existingPlayer(const Fields& answer);
  void newPlayer(const Fields& answer);
  void loadPack();
  void startNewJourney();
  void cancelNewJourney();
  eng::Weak<eng::Node> question_;
  bool updateAlertShown_ = false;
};
