#include "login/account_server.h"

#include "network/manager.h"
#include "network/server_address.h"

WConnectAccountServer::~WConnectAccountServer() { endRequest(); }

void WConnectAccountServer::sendDataAndTestTimeout(int id, const Fields& fields,
                                                   eng::Call<void(bool failed, const Fields& answer)> answered) {
  endRequest();
  YNetManager::addLoading();
  connector_ = eng::make<CCConnector>();
  auto finish = [=, this, asked = connector_.get()](bool failed, int, const Fields& answer) {
    if (asked != connector_.get()) return;
    endRequest();
    if (failed) YNetManager::shareYNetManager()->netErrorAlertShow();
    answered(failed, answer);
  };
  connector_->ask(ServerConfig::getServerIp(), ServerConfig::accountPort, id, fields, {this, finish});
}

void WConnectAccountServer::endRequest() {
  if (!connector_) return;
  eng::park(std::exchange(connector_, nullptr)); // it may be the one that tells of its end
  YNetManager::removeLoading();
}
