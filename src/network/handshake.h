#pragma once
// Logs in again on every new connection, before anything else is sent.
#include "network/sockets/connector.h"

#include <optional>

class LoginHandshake : public network::Handshake {
public:
  explicit LoginHandshake(std::shared_ptr<const network::Message> login) : login_(std::move(login)) {}
  void handshake(network::IChannel& channel) override; // on the connector's thread
  std::optional<int> takeRefusal();                    // the result with which the server said no, once

private:
  const std::shared_ptr<const network::Message> login_;
  std::mutex lock_; // guards refusal_
  std::optional<int> refusal_;
};
