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
class YServerAndDataVersionModel : public YGameDataModel {
public:
  YServerAndDataVersionModel();
  void initWithArray(const eng::List& saved) override;
  void encodeWithArray(eng::List& saved) const override;

  PROP(int, ServerId, -1)
  PROP(std::string, ServerToken, "-1")
  PROP(std::string, ServerIp, "-1")
  PROP(int, ServerPort, -1) // -1: none was chosen
  PROP(std::string, DataVersion, firstDataVersion)
  PROP(std::string, ServerName)
  PROP(int, ServerState)
  PROP(int, ServerVersion, 1)
};
