#include "shell/server/server.h"

#include "network/sockets/encrypt_channel.h"
#include "network/sockets/errors.h"
#include "network/sockets/message.h"
#include "network/sockets/socket_channel.h"
#include "shell/server/fields.h"

#include <chrono>
#include <fstream>
#include <gmock/gmock.h>
#include <httplib.h>

using namespace network;
using server::Fields;
using testing::ElementsAre;
using testing::HasSubstr;
namespace fs = std::filesystem;

static Fields login(const std::string& account) {
  Fields fields(21, "0");
  fields.insert(fields.end(), {"1&" + account.substr(0, 5), account.substr(5) + "&token", "127.0.0.1"});
  return fields;
}

struct Client {
  explicit Client(int port) {
    channel.cconnect("127.0.0.1", port, 1000);
    channel.limitReads(5000);
  }
  Fields read(int command) {
    auto message = readMessage(channel);
    EXPECT_EQ(message->getCommandId(), command);
    return splitFields(message->getData());
  }
  Fields ask(int command, const Fields& fields = {}) {
    writeMessage(channel, Message(command, joinFields(fields)));
    return read(command);
  }
  EncryptChannel channel{std::make_shared<SocketChannel>(), channelKey};
};

struct ServerTest : testing::Test {
  ServerTest() { fs::remove_all(folder); }
  ~ServerTest() override { fs::remove_all(folder); }

  const fs::path folder = fs::temp_directory_path() / ("server_test_" + std::to_string(getpid()));
  const server::Settings settings = {.answers = ANSWERS, .data = folder};
};

TEST_F(ServerTest, KeepsWhatAPlayerHasDone) {
  std::string card;
  {
    server::Server server(settings);
    Client client(server.gamePort());
    EXPECT_THAT(client.ask(10), ElementsAre("-1")); // before the login
    EXPECT_THAT(client.ask(1, login("somebody")), testing::Contains("1000001"));
    EXPECT_EQ(client.ask(3, {"2009331"})[0], "0");
    EXPECT_EQ(client.ask(2, {"Tess; \"the\" #1"})[0], "0");
    card = client.ask(14)[2];
    EXPECT_THAT(client.ask(31, {card, "no card"}), ElementsAre("0", "500"));
    EXPECT_THAT(client.read(7), ElementsAre("0", "0", card));
    EXPECT_EQ(client.ask(86, {"51"})[0], "0");
    EXPECT_THAT(client.ask(12345), ElementsAre("-1"));
  }
  server::Server server(settings);
  Client client(server.gamePort()), other(server.gamePort());
  EXPECT_EQ(other.ask(1, login("somebody else"))[1], "1000002");
  auto back = client.ask(1, login("somebody"));
  EXPECT_EQ(back[0], "0");
  EXPECT_EQ(back[3], "Tess; \"the\" #1");
  EXPECT_EQ(client.ask(86, {"51"})[0], "1") << "a step of the guide gives something once";
  EXPECT_THAT(client.ask(14), testing::Not(testing::Contains(card)));
  EXPECT_EQ(client.ask(10)[8], "101000");
}

TEST_F(ServerTest, LeadsFromTheListToTheGame) {
  server::Server server(settings);
  auto list = Client(server.distributePort()).ask(2, Fields(8, "1"));
  ASSERT_GT(list.size(), 12u);
  EXPECT_EQ(list[0], "0");
  EXPECT_EQ(list[9], std::to_string(server.gamePort()));

  httplib::Client web("127.0.0.1", server.httpPort());
  EXPECT_EQ(web.Get("/")->body, "127.0.0.1");
  EXPECT_EQ(web.Get("/notice.html")->status, 200);

  Client mail(server.accountPort());
  EXPECT_THAT(mail.ask(2, {"a@b.c", "hash", "26"}), ElementsAre("1"));
  auto account = mail.ask(1, {"a@b.c", "hash", "26"});
  EXPECT_EQ(mail.ask(2, {"a@b.c", "hash", "26"}), account);
  EXPECT_THAT(mail.ask(2, {"a@b.c", "other", "26"}), ElementsAre("2"));
}

TEST_F(ServerTest, MakesLifeHardWhenTold) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));

  server.control("pieces on");
  server.control("late 50");
  auto start = std::chrono::steady_clock::now();
  EXPECT_EQ(client.ask(10)[0], "0");
  EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(50));
  server.control("late 0");

  server.control("answer 10 6; x");
  EXPECT_THAT(client.ask(10), ElementsAre("6", "x"));
  server.control("push 401 0; 5");
  EXPECT_THAT(client.read(401), ElementsAre("0", "5"));

  server.control("silent on");
  client.channel.limitReads(50);
  EXPECT_THROW(client.ask(10), io_error);
  server.control("silent off");

  for (std::string order : {"rubbish", "drop"}) {
    Client next(server.gamePort());
    next.ask(1, login("somebody"));
    server.control(order);
    EXPECT_THROW(next.read(0), io_error) << order;
  }
  httplib::Client web("127.0.0.1", server.httpPort());
  EXPECT_EQ(web.Post("/control", "dance", "text/plain")->status, 400);
}

TEST_F(ServerTest, NamesTheFaultyLine) {
  for (auto& [text, complaint] : std::map<std::string, std::string>{
           {"0\n{coinz}\n", "7 test.txt:2: no value is named coinz"},
           {"0\n\"open\n", "7 test.txt:2: a quote is not closed"},
           {"0\n\"a\" b\n", "7 test.txt:2: a separator is missing behind a quote"},
       }) {
    fs::create_directories(folder / "game");
    std::ofstream(folder / "new_player.txt") << "coins = 5\n";
    std::ofstream(folder / "game" / "7 test.txt") << text;
    try {
      server::Server({.answers = folder, .data = folder / "data"});
      ADD_FAILURE() << "accepted: " << text;
    } catch (const std::runtime_error& error) { EXPECT_THAT(error.what(), HasSubstr(complaint)); }
  }
}

TEST(Fields, ComeBackAsTheyWere) {
  const Fields odd = {"", "a b", " ", "a;b", "\"quoted\"", "#", "C:\\new", "two\nlines", "plain#"};
  EXPECT_EQ(server::parseFields(server::formatFields(odd)), odd);
  EXPECT_THAT(server::parseFields(" 1 ; a b;\t\"\" # rest; 5"), ElementsAre("1", "a b", ""));
}
