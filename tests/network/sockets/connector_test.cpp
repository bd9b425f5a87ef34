#include "network/sockets/connector.h"

#include "network/sockets/errors.h"
#include "network/sockets/log.h"
#include "peer.h"

#include <chrono>
#include <deque>
#include <gtest/gtest.h>
#include <random>

using namespace network;
using namespace std::chrono_literals;

// Notes everything that a connector tells, in order.
struct Notes : Callback, MessageListener, ConnectListener {
  void onResponse(const std::shared_ptr<Message>& answer) override { note("answer " + answer->getData()); }
  void exceptionCaught(errcode code, const std::shared_ptr<Message>& request) override {
    note((code == errcode::expired ? "expired " : "not written ") + request->getData());
  }
  void onReceived(const std::shared_ptr<Message>& message) override { note("push " + message->getData()); }
  void onEvent(ConnEvent event) override {
    const char* names[] = {"connected", "connect failed", "disconnected", "lost"};
    note(names[int(event)]);
  }

  void note(std::string text) {
    std::lock_guard lock(lock_);
    notes_.push_back(std::move(text));
    more_.notify_all();
  }
  std::string next(std::chrono::milliseconds wait = 5s) {
    std::unique_lock lock(lock_);
    if (!more_.wait_for(lock, wait, [this] { return !notes_.empty(); })) return "nothing";
    auto text = std::move(notes_.front());
    notes_.pop_front();
    return text;
  }

private:
  std::mutex lock_;
  std::condition_variable more_;
  std::deque<std::string> notes_;
};

struct Login : Handshake {
  void handshake(IChannel& channel) override {
    writeMessage(channel, Message(1, "who"));
    if (readMessage(channel)->getData() == "welcome") return;
    channel.disconnect();
    throw handshake_error("refused");
  }
};

struct ConnectorTest : testing::Test {
  ConnectorTest() {
    connector.addConnectListener(notes);
    connector.addMessageListener(notes);
  }
  void ask(int command, const std::string& text, int timeoutMs = -1) {
    connector.send(std::make_shared<Message>(command, text), notes, timeoutMs);
  }
  std::shared_ptr<IChannel> connect() {
    connector.connect("127.0.0.1", peer.port);
    EXPECT_EQ(notes->next(), "connected");
    return peer.accept();
  }

  Peer peer;
  std::shared_ptr<Notes> notes = std::make_shared<Notes>();
  Connector connector{std::make_shared<EncryptChannel>(std::make_shared<SocketChannel>(), channelKey)};
};

TEST_F(ConnectorTest, AnswersGoToTheOldestRequestOfTheirCommand) {
  EXPECT_THROW(ask(40, "too early"), std::runtime_error);
  auto line = connect();
  auto other = std::make_shared<Notes>();
  ask(40, "a");
  connector.send(std::make_shared<Message>(40, "b"), other);
  ask(41, "c");
  for (const char* text : {"a", "b", "c"}) EXPECT_EQ(readMessage(*line)->getData(), text);

  writeMessage(*line, Message(41, "C"));
  writeMessage(*line, Message(99, "!"));
  writeMessage(*line, Message(40, "A"));
  writeMessage(*line, Message(40, "B"));
  writeMessage(*line, Message(40, "?"));
  for (const char* text : {"answer C", "push !", "answer A", "push ?"}) EXPECT_EQ(notes->next(), text);
  EXPECT_EQ(other->next(), "answer B");

  connector.shutdown();
  EXPECT_EQ(notes->next(), "disconnected");
  EXPECT_THROW(ask(40, "too late"), std::runtime_error);
}

TEST_F(ConnectorTest, LostLineIsOpenedAgain) {
  auto line = connect();
  ask(1, "in vain");
  readMessage(*line);
  line->disconnect();
  // The request must not take the next answer.
  for (const char* text : {"lost", "expired in vain", "connected"}) EXPECT_EQ(notes->next(), text);
  line = peer.accept();
  ask(1, "x");
  EXPECT_EQ(readMessage(*line)->getData(), "x");
  writeMessage(*line, Message(1, "y"));
  EXPECT_EQ(notes->next(), "answer y");

  line->disconnect(); // the next ones only after growing pauses, in which nothing goes out
  EXPECT_EQ(notes->next(), "lost");
  EXPECT_EQ(notes->next(), "connect failed");
  ask(1, "x");
  EXPECT_EQ(notes->next(), "not written x");
  EXPECT_EQ(notes->next(400ms), "nothing");
  EXPECT_EQ(notes->next(), "connected");
  peer.accept()->disconnect();
  EXPECT_EQ(notes->next(), "lost");
  EXPECT_EQ(notes->next(), "connect failed");
  connector.hurry(); // but when somebody waits
  EXPECT_EQ(notes->next(400ms), "connected");

  connector.setAutoReconnect(false);
  peer.accept()->disconnect();
  EXPECT_EQ(notes->next(), "lost");
  ask(1, "x");
  EXPECT_EQ(notes->next(), "not written x");
}

TEST_F(ConnectorTest, DisconnectOnRequestStaysDown) {
  auto line = connect();
  connector.disconnect();
  EXPECT_EQ(notes->next(), "disconnected");
  ask(1, "x");
  EXPECT_EQ(notes->next(), "not written x");
  EXPECT_EQ(notes->next(50ms), "nothing");

  connector.reconnect();
  EXPECT_EQ(notes->next(), "connected");
  connector.connect("127.0.0.1", peer.port);
  EXPECT_EQ(notes->next(), "disconnected");
  EXPECT_EQ(notes->next(), "connected");
}

TEST_F(ConnectorTest, DisconnectEndsAConnectionAtAnyMoment) {
  Peer crowded(1000);
  for (int moment = 0; moment < 400; moment++) {
    auto outcome = connector.connect("127.0.0.1", crowded.port);
    std::this_thread::sleep_for(std::chrono::microseconds(moment % 100));
    connector.disconnect();
    outcome.wait();
    ASSERT_FALSE(connector.isConnected()) << moment;
  }
}

// Whatever is wished for at whatever moment, on a server that drops every third line: none stays open unseen.
TEST_F(ConnectorTest, CallsAtAnyMomentLeaveNoLineOpen) {
  connector.setHandshake(std::make_shared<Login>());
  auto serving = std::async(std::launch::async, [this] {
    std::vector<std::shared_ptr<IChannel>> lines;
    try {
      while (true) {
        auto line = lines.emplace_back(peer.accept(1s));
        try {
          writeMessage(*line, Message(1, "welcome"));
        } catch (const io_error&) {} // it is closed already
        if (lines.size() % 3 == 0) line->disconnect();
      }
    } catch (const std::runtime_error&) {} // nobody comes any more
    return lines;
  });
  connector.connect("127.0.0.1", peer.port);
  const std::function<void()> calls[] = {[&] { connector.connect("127.0.0.1", peer.port); },
                                         [&] { connector.reconnect(); },
                                         [&] { connector.hurry(); },
                                         [&] { connector.disconnect(); },
                                         [&] { ask(2, "x", 20); },
                                         [&] { connector.reconnect(); }};
  std::minstd_rand random(1);
  for (int i = 0; i < 3000; i++) {
    calls[random() % std::size(calls)]();
    std::this_thread::sleep_for(std::chrono::microseconds(random() % 200));
  }
  connector.reconnect();
  EXPECT_TRUE(connector.hurry());
  connector.disconnect();
  EXPECT_FALSE(connector.isConnected());
  const auto lines = serving.get();
  EXPECT_GT(lines.size(), 10u);
  const auto start = std::chrono::steady_clock::now();
  for (auto& line : lines) {
    line->limitReads(5000);
    EXPECT_THROW(while (true) readMessage(*line), io_error);
  }
  EXPECT_LT(std::chrono::steady_clock::now() - start, 5s);
}

// A new connection that is made while an answer is under way, and a request that comes as the line is lost.
TEST_F(ConnectorTest, RequestsAndAnswersStayOnTheirConnection) {
  auto line = connect();
  static std::function<void()> answered, lost;
  answered = [&] {
    connector.disconnect();
    connector.reconnect();
    ask(1, "new");
    std::this_thread::sleep_for(50ms);
  };
  setLogSink([](const char* text) {
    if (std::string_view(text).starts_with("read command") && answered) std::exchange(answered, nullptr)();
  });
  ask(1, "old");
  readMessage(*line);
  writeMessage(*line, Message(1, "for old"));
  line = peer.accept();
  EXPECT_EQ(readMessage(*line)->getData(), "new");
  writeMessage(*line, Message(1, "for new"));
  std::vector<std::string> told(4);
  for (auto& note : told) note = notes->next();
  EXPECT_EQ(told, (std::vector<std::string>{"disconnected", "answer for old", "connected", "answer for new"}));

  // The second line that is lost is followed by a pause.
  for (std::vector<std::string> events : {std::vector<std::string>{"lost", "expired too late", "connected"},
                                          {"lost", "connect failed", "expired too late", "connected"}}) {
    lost = [&] {
      ask(1, "too late");
      std::this_thread::sleep_for(20ms);
    };
    setLogSink([](const char* text) {
      if (std::string_view(text).starts_with("cannot read") && lost) std::exchange(lost, nullptr)();
    });
    line->disconnect();
    for (auto& event : events) EXPECT_EQ(notes->next(), event);
    line = peer.accept();
  }
  setLogSink(nullptr);
}

TEST_F(ConnectorTest, OneExpiredRequestFailsAllOnItsLine) {
  auto line = connect();
  ask(1, "slow");
  ask(2, "quick", 50);
  for (const char* text : {"lost", "connect failed", "expired slow", "expired quick", "connected"})
    EXPECT_EQ(notes->next(), text);
  ask(3, "next");
  EXPECT_EQ(readMessage(*peer.accept())->getData(), "next");
}

TEST_F(ConnectorTest, IdleLineIsLostUntilTheNextRequest) {
  connector.setIdleLimit(50);
  auto line = connect();
  ask(1, "x", 100); // the watcher looks again when this would expire
  readMessage(*line);
  writeMessage(*line, Message(1, "y"));
  EXPECT_EQ(notes->next(), "answer y");
  EXPECT_THROW(readMessage(*line), conn_error);
  EXPECT_EQ(notes->next(), "lost"); // else nobody would ask anew for what he holds
  EXPECT_EQ(notes->next(100ms), "nothing");
  ask(1, "z");
  EXPECT_EQ(notes->next(), "connected");
  EXPECT_EQ(readMessage(*peer.accept())->getData(), "z");
}

TEST_F(ConnectorTest, HandshakeComesFirst) {
  connector.setHandshake(std::make_shared<Login>());
  for (std::string answer : {"go away", "welcome"}) {
    auto outcome = connector.connect("127.0.0.1", peer.port);
    ask(2, "request");
    auto line = peer.accept();
    EXPECT_EQ(readMessage(*line)->getData(), "who");
    EXPECT_FALSE(connector.isConnected());
    writeMessage(*line, Message(1, answer));
    if (answer == "welcome") {
      outcome.get();
      EXPECT_EQ(notes->next(), "connected");
      EXPECT_EQ(readMessage(*line)->getData(), "request");
    } else {
      EXPECT_THROW(outcome.get(), handshake_error);
      EXPECT_EQ(notes->next(), "connect failed");
      EXPECT_EQ(notes->next(), "not written request");
    }
  }
}

TEST_F(ConnectorTest, AnswersHaveTheirWholeTimeHoweverLongTheLineTakes) {
  connector.setHandshake(std::make_shared<Login>());
  connector.connect("127.0.0.1", peer.port);
  ask(2, "question", 5000);
  auto line = peer.accept();
  readMessage(*line);
  std::this_thread::sleep_for(3s);
  writeMessage(*line, Message(1, "welcome"));
  EXPECT_EQ(notes->next(), "connected");
  EXPECT_EQ(readMessage(*line)->getData(), "question");
  std::this_thread::sleep_for(3s);
  writeMessage(*line, Message(2, "heard"));
  EXPECT_EQ(notes->next(), "answer heard");
}

TEST_F(ConnectorTest, SlowLineIsMadeHoweverOftenSomebodyTaps) {
  connector.setHandshake(std::make_shared<Login>());
  const auto login = [this](const std::function<void()>& meanwhile = [] {}) {
    auto line = peer.accept();
    readMessage(*line);
    meanwhile();
    writeMessage(*line, Message(1, "welcome"));
    return line;
  };
  constexpr auto limit = 2000ms; // of the login, not of what is asked later
  connector.connect("127.0.0.1", peer.port, limit.count());
  login()->disconnect();
  auto line = login([this] {
    for (int tap = 0; tap < 5; tap++) {
      EXPECT_TRUE(connector.hurry());
      std::this_thread::sleep_for(5ms);
    }
  });
  for (const char* text : {"connected", "lost", "connected"}) EXPECT_EQ(notes->next(), text);
  ask(2, "slow");
  readMessage(*line);
  std::this_thread::sleep_for(limit + 100ms);
  writeMessage(*line, Message(2, "heard"));
  EXPECT_EQ(notes->next(), "answer heard");

  // An attempt that was ended on request leaves no pause behind.
  line->disconnect();
  EXPECT_EQ(notes->next(), "lost");
  line = peer.accept();
  readMessage(*line);
  connector.disconnect();
  connector.reconnect();
  login()->disconnect();
  auto told = notes->next();
  if (told == "disconnected") told = notes->next(); // unless the next attempt had been asked for by then
  EXPECT_EQ(told, "connected");
  login();
  for (const char* text : {"lost", "connected"}) EXPECT_EQ(notes->next(), text);
}

TEST_F(ConnectorTest, SilentHandshakeEndsWithTheConnectTimeoutDisconnectAndShutdown) {
  connector.setHandshake(std::make_shared<Login>());
  connector.connect("127.0.0.1", peer.port, 100);
  EXPECT_EQ(notes->next(), "connect failed");
  connector.hurry();
  ask(2, "x", 50); // expires before that fails
  EXPECT_EQ(notes->next(), "expired x");
  EXPECT_EQ(notes->next(), "connect failed");

  connector.connect("127.0.0.1", peer.port, 60000);
  EXPECT_EQ(notes->next(50ms), "nothing");
  connector.disconnect();
  EXPECT_EQ(notes->next(), "disconnected");

  connector.connect("127.0.0.1", peer.port, 60000);
  EXPECT_EQ(notes->next(50ms), "nothing");
  auto start = std::chrono::steady_clock::now();
  connector.shutdown();
  EXPECT_LT(std::chrono::steady_clock::now() - start, 1s);
  EXPECT_EQ(notes->next(), "disconnected");
  EXPECT_EQ(notes->next(50ms), "nothing");
}
