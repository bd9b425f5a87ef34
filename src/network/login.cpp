// The road into the game: the list of servers, the choice of one, and the login.
#include "data/accounts.h"
#include "data/settings.h"
#include "data/texts.h"
#include "engine/app/app.h"
#include "engine/io/prefs.h"
#include "engine/scene/stage.h"
#include "network/connector.h"
#include "network/handshake.h"
#include "network/manager.h"
#include "network/server_address.h"
#include "network/sockets/channel.h"
#include "network/sockets/errors.h"
#include "network/sockets/message.h"
#include "network/sockets/time_utils.h"
#include "support/device.h"
#include "support/systems.h"
#include "support/text.h"

void LoginHandshake::handshake(network::IChannel& channel) {
  network::writeMessage(channel, *login_);
  int result = Fields(network::splitFields(network::readMessage(channel)->getData())).result();
  if (result == 0 || result == 1) return;
  {
    std::lock_guard lock(lock_);
    refusal_ = result;
  }
  channel.disconnect();
  throw network::handshake_error("login refused with " + std::to_string(result));
}

std::optional<int> LoginHandshake::takeRefusal() {
  std::lock_guard lock(lock_);
  return std::exchange(refusal_, std::nullopt);
}

static std::string accountId() {
  auto parts = KCommonFunction::getArrformStringBySymbol(eng::make<WAccountData>()->getGUID(), "&");
  return parts.empty() ? "" : parts[parts.size() > 1];
}

void YNetManager::initServerDataModel() {
  serverData_ = eng::make<YServerAndDataVersionModel>();
  YGameDataManager::shareGameDataManager()->initDataByPfile(eng::fmt("serverAndDataVersion_%s.plist", accountId()),
                                                            *serverData_, true);
}

void YNetManager::requestServerList() {
  auto* settings = YSettingSystem::shareYSettingSystem();
  const ClientFacts facts = hooks.facts();
  if (!std::exchange(asking_, true)) addLoading();
  distribute_->ask(ServerConfig::getServerIp(), ServerConfig::getServerPort(), 2,
                   {accountId(), facts.source, 1, facts.platform, clientVersion, settings->getDataVersion(),
                    settings->getResVersion(), eng::stage().windowSize().w >= 600 ? 1 : 2},
                   {this, [this](bool failed, int, const Fields& answer) {
                      asking_ = false;
                      removeLoading();
                      if (failed) netErrorAlertShow();
                      else onServerList(answer);
                    }});
}

void YNetManager::onServerList(const Fields& answer) {
  enum { Servers, NewVersion, Packs };
  const int result = answer.result();
  if (result < Servers || result > Packs) return netErrorAlertShow();
  if (result == NewVersion && delegate_) delegate_->updateGameVersion(answer.text(1), answer.text(2));
  if (result == Packs && delegate_) delegate_->updateGameResources(answer);
  if (result != Servers) return;

  if (delegate_) delegate_->updateGameVersionunforce(answer.text(1), answer.text(2));
  setNoticeUrl(answer.text(3));
  serverList.clear();
  int chosen = -1, usual = -1; // the player's server goes before the one that the operator proposes
  for (auto& fields : answer.groups(6, 6)) {
    const int order = int(serverList.size());
    auto& server = serverList.emplace_back();
    server.setServerId(fields.num(0));
    server.setServerName(fields.text(1));
    server.setServerIp(fields.text(2));
    server.setServerPort(fields.num(3));
    server.setServerStatus(fields.num(4));
    server.setIsNew(fields.num(5));
    server.setServerOrder(order);
    if (chosen < 0 && server.getServerId() == serverData_->getServerId()) chosen = order;
    if (usual < 0 && server.getServerId() == answer.num(5)) usual = order;
  }
  selectNewGameServer(chosen < 0 ? usual : chosen);
  if (delegate_) delegate_->showNoticeBoard(getNoticeUrl());
  if (delegate_) delegate_->showServerList(serverList);
}

void YNetManager::selectNewGameServer(int index) {
  if (index < 0 || index >= int(serverList.size())) return;
  auto& server = serverList[index];
  serverData_->setServerId(server.getServerId());
  serverData_->setServerIp(server.getServerIp());
  serverData_->setServerPort(server.getServerPort());
  serverData_->setServerName(server.getServerName());
  serverData_->setServerState(server.getServerStatus());
  serverData_->saveDataWithArray();
}

void YNetManager::connectGameConnectServer() {
  if (getSataSimulationMode()) {
    serverData_->setServerId(11);
    serverData_->setServerName(words("A-399"));
    serverData_->setServerIp(ServerConfig::getServerIp());
    serverData_->setServerPort(ServerConfig::getServerPort());
    serverData_->setServerState(1);
  }
  eng::log("network", eng::Info, "serverIp:%s,serverPort:%d", serverData_->getServerIp(), serverData_->getServerPort());
  if (serverData_->getServerPort() == -1) return hooks.alert({.message = "A-027"});
  handshake_ = nullptr; // the login flow logs in by itself
  game_->setHandshake(nullptr);
  renewal_.await();
  loginWaits_ = true;
  game_->connect(serverData_->getServerIp(), serverData_->getServerPort());
}

Fields YNetManager::loginFields(bool first) {
  const ClientFacts facts = hooks.facts();
  const auto window = eng::stage().windowSize();
  Fields fields{MacAddressUdid::imitateDeviceIdentifer(),
                network::TimeUtils::getCurrentTimeZone(),
                first ? 1 : 0,
                facts.source,
                1,
                clientVersion,
                YSettingSystem::shareYSettingSystem()->getDataVersion(),
                13,
                "xk",
                0,
                facts.system,
                facts.device,
                facts.provider,
                facts.network,
                int(window.w),
                int(window.h),
                0,
                facts.processor,
                facts.memory,
                eng::graphicsDevice(),
                eng::graphicsVersion()};
  for (auto& piece : KCommonFunction::seperateStringByLength(eng::make<WAccountData>()->getGUID(), 255))
    fields.add(piece);
  fields.add(eng::prefs::text("ipAdress", "0"));
  return fields;
}

void YNetManager::initHandshakeMessage() {
  handshake_ = std::make_shared<LoginHandshake>(
      std::make_shared<network::Message>(1, network::joinFields(loginFields(false).texts())));
  game_->setHandshake(handshake_);
}

// The server says that what the game holds is old, and is told that it will be asked for.
static constexpr int inStep = 3;

void YNetManager::onLine() {
  connectFailCount_ = 0;
  if (std::exchange(loginWaits_, false)) {
    renewal_.end();                               // the login flow asks for all
    if (!delegate_) return reconnectGameServer(); // it has ended meanwhile
    initHandshakeMessage();
    return delegate_->gameServerConnectSuccess(std::to_string(network::TimeUtils::getCurrentTimeZone()));
  }
  if (std::exchange(saysInStep_, false)) sendDataToGameConnectServer(100, {inStep});
  if (isInGame_) renewal_.begin();
  else renewal_.fail(); // it begins with the game
}

// Nobody hears of it but who waits: the line is tried again by itself.
void YNetManager::onNoLine(std::optional<int> refusal) {
  enum { Closed = 3, Outdated, AllIsOld = 8 };
  if (refusal == AllIsOld && !std::exchange(saysInStep_, true) && game_->hurry()) return;
  if (!renewal_.fail()) return;
  if (refusal == Outdated) return hooks.alert({.message = "A-025", .lockable = true, .pressed = needUpdate});
  if (++connectFailCount_ % 3 == 0 && isInGame_) jumpToGameStartAlertShow();
  else if (refusal == Closed) hooks.alert({.message = "A-016"});
  else netErrorAlertShow();
}

void YNetManager::refreshLogin() {
  setCallBackTargetAndProtocolList(this, {{1, &YNetManager::protocolCallback1}});
  sendDataAndTestTimeout(1, loginFields(false));
}

void YNetManager::protocolCallback1(bool failed, const Fields& answer) {
  if (failed) return;
  if (answer.result() == 8) {
    sendDataAndTestTimeout(100, {inStep});
    renew();
  }
  removeCallBackTargetAndProtocolList(this, {1});
}
