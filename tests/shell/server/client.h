#pragma once
// A client of the local server, and a server that begins without any player.
#include "shell/server/server.h"

#include "folder.h"
#include "network/sockets/encrypt_channel.h"
#include "network/sockets/message.h"
#include "network/sockets/socket_channel.h"
#include "places.h"
#include "shell/server/clock.h"
#include "shell/server/dice.h"
#include "shell/server/fields.h"

#include <gmock/gmock.h>

#include <algorithm>

using server::Fields;

inline Fields login(const std::string& account) {
  Fields fields(21, "0");
  fields.insert(fields.end(), {"1&" + account.substr(0, 5), account.substr(5) + "&token", "127.0.0.1"});
  return fields;
}

struct Client {
  explicit Client(int port) {
    channel.cconnect("127.0.0.1", port, 1000);
    wait();
  }
  // Passes over news of tasks, which any command may move on, of what players have achieved, and of the fairyland.
  Fields read(int command) {
    static constexpr int news[] = {9, 112, 401};
    wait();
    auto message = network::readMessage(channel);
    while (message->getCommandId() != command && std::ranges::count(news, message->getCommandId()))
      message = network::readMessage(channel);
    EXPECT_EQ(message->getCommandId(), command);
    return network::splitFields(message->getData());
  }
  Fields ask(int command, const Fields& fields = {}) {
    network::writeMessage(channel, network::Message(command, network::joinFields(fields)));
    return read(command);
  }
  // Passes over what the server tells by itself.
  Fields answer(int command, const Fields& fields = {}) {
    network::writeMessage(channel, network::Message(command, network::joinFields(fields)));
    wait();
    while (true)
      if (auto message = network::readMessage(channel); message->getCommandId() == command)
        return network::splitFields(message->getData());
  }
  void wait() { channel.limitReads(patience); }
  int patience = 15000; // ms for each answer, as the machine may be busy
  network::EncryptChannel channel{std::make_shared<network::SocketChannel>(), network::channelKey};
};

struct ServerTest : Folder, testing::Test {
  ServerTest() {
    server::stopClock();
    server::seedDice(1);
  }
  const std::filesystem::path folder = root;
  const server::Settings settings = {
      .answers = places::answers, .data = folder, .account = server::Account::Veteran, .clock = server::quietMoment};
};
