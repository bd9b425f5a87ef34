#pragma once
// The servers that a player can choose from, and the one that was chosen.
#include "data/settings.h"
#include "support/property.h"

enum ServerState { FullServer = 1, OpenServer, ClosedServer }; // closed: under maintenance

class ServerInfoModel {
  PROP(int, ServerId)
  PROP(std::string, ServerName)
  PROP(std::string, ServerIp) // or its host name
  PROP(int, ServerPort)
  PROP(int, ServerStatus) // one of ServerState
  PROP(int, ServerOrder)  // from 0
  PROP(int, IsNew)
};

// Kept for each account.
class YServerAndDataVersionModel : public Record<YServerAndDataVersionModel> {
public:
  YServerAndDataVersionModel();
  void initWithArray(const eng::List& saved) override; // another form stands for no choice

  PROP(int, ServerId, -1)
  PROP(std::string, ServerToken, "-1")
  PROP(std::string, ServerIp, "-1")
  PROP(int, ServerPort, -1) // -1: none was chosen
  PROP(std::string, DataVersion, firstDataVersion)
  PROP(std::string, ServerName)
  PROP(int, ServerState)
  PROP(int, ServerVersion, 1)
  static auto fields(auto& self) {
    return std::tie(self.ServerId_, self.ServerIp_, self.ServerPort_, self.ServerToken_, self.DataVersion_,
                    self.ServerName_, self.ServerState_, self.ServerVersion_);
  }
};
