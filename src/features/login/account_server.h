#pragma once
// The server of the game's own accounts, asked one thing at a time: 1 registers, 2 logs in.
#include "network/connector.h"

class WConnectAccountServer : public eng::Object {
public:
  // Covers the screen until the answer is there, and shows an alert when none comes. A new request takes the place of
  // one that is still under way, which is not answered.
  void sendDataAndTestTimeout(int id, const Fields& fields,
                              eng::Call<void(bool failed, const Fields& answer)> answered);
  ~WConnectAccountServer() override;

private:
  void endRequest();
  eng::Ref<CCConnector> connector_; // while a request is under way
};
