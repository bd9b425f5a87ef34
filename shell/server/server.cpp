#include "shell/server/server.h"

#include "network/sockets/encrypt_channel.h"
#include "network/sockets/errors.h"
#include "network/sockets/message.h"
#include "network/sockets/socket_channel.h"
#include "shell/server/answers.h"
#include "shell/server/commands.h"
#include "shell/server/features/payments.h"
#include "shell/server/outbox.h"
#include "shell/server/web.h"
#include "shell/server/world/world.h"

#include <algorithm>
#include <arpa/inet.h>
#include <condition_variable>
#include <fcntl.h>
#include <iostream>
#include <list>
#include <random>
#include <sstream>
#include <sys/file.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <utility>

namespace server {

using namespace network;

// Sends byte by byte when told to.
class Wire : public SocketChannel {
public:
  Wire(int descriptor, const std::atomic<bool>& pieces) : SocketChannel(descriptor), pieces_(pieces) {}
  void write(const unsigned char* bytes, std::size_t count) override {
    if (!pieces_) return SocketChannel::write(bytes, count);
    for (std::size_t i = 0; i < count; i++) {
      SocketChannel::write(bytes + i, 1);
      std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
  }

private:
  const std::atomic<bool>& pieces_;
};

// One of the servers: where it listens and what it answers.
struct Door {
  ~Door() { close(listener); }
  bool isGame() const { return players != Account::AsPicked; }

  Commands commands;
  Answers answers;
  Player* player;                     // whose values the answers use until someone logs in
  Account players;                    // who play here, if anybody does
  std::map<int, Fields> ordered = {}; // answers that take the place of the usual ones
  int listener = -1, port = 0;
  std::thread thread = {};
};

// One connection.
struct Line {
  void send(int command, const Fields& fields) { outbox.send(frameOf(Message(command, joinFields(fields)))); }

  Door& door;
  std::shared_ptr<IChannel> channel;
  Player* player;
  Outbox outbox{channel};
  bool isCut = false; // nobody hears its answers any more
  std::atomic<bool> over = false;
  std::thread thread = {};
};

// Two servers would write over what the other one keeps.
class OwnFolder {
public:
  explicit OwnFolder(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    lock_ = ::open((folder / "in use").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    if (lock_ >= 0 && flock(lock_, LOCK_EX | LOCK_NB) == 0) return;
    if (lock_ >= 0) close(lock_);
    throw std::runtime_error("another game is running with its players in " + folder.string());
  }
  ~OwnFolder() { close(lock_); }
  OwnFolder(const OwnFolder&) = delete;

private:
  int lock_;
};

static void log(const std::string& line) { std::clog << line + "\n" << std::flush; }

struct Server::Impl {
  explicit Impl(const Settings& settings);
  ~Impl();

  int open(const std::string& name, int port, Commands commands, Player* player, Account players = Account::AsPicked);
  void accept(Door& door);
  void serve(Line& line);
  void carryOutPlan();
  void reply(Line& line, const Message& message);
  Fields answer(Line& line, int command, Call& call);
  Call callOf(const Fields& request, Player*& player, Account at);
  bool isHere(const Player& player) const;
  void tell(const std::string& userId, int command, const Fields& fields);
  void savePlayers();
  void startClock();
  void setClock(long long time);
  void passTime(); // lets everything happen that should have
  void keepTime();
  Values& fresh(Account players); // with which they begin
  Player* account(const std::string& name, Account at);
  std::string holder(const std::string& value, const std::string& text) const;
  void control(const std::string& order);
  void paid(const std::string& payment);

  const Settings settings;
  const OwnFolder own{settings.data};
  Values newcomer, veteran; // what they begin with
  Account all;              // are this, whatever they have picked
  Values common;            // what the answers may name besides
  Player nobody, mails;
  Record clock; // how far it is ahead of this computer's, and until when all moments have passed

  std::atomic<int> late = 0;
  std::atomic<bool> silent = false, pieces = false, closed = false;

  std::mutex lock; // guards the following, and all players
  std::condition_variable stop;
  bool stopping = false;
  struct {
    int requests = 0; // until then
    std::string order;
  } planned;
  std::map<std::string, std::unique_ptr<Player>> players; // by account
  std::list<Line> lines;
  std::unique_ptr<World> world;

  std::map<std::string, Door> doors;
  std::thread keeper; // of the time
  std::unique_ptr<Web> web;
};

Values firstValues(const std::filesystem::path& answers, Account account) {
  Values values = readValues(answers / "new_player");
  if (const auto veteran = answers / "veteran"; account == Account::Veteran && exists(veteran))
    for (auto& [name, fields] : readValues(veteran, &values)) values[name] = fields;
  return values;
}

static Values firstValues(const Settings& settings, Account account) {
  Values values = firstValues(settings.answers, account);
  for (auto& [name, fields] : settings.begin) {
    if (!values.contains(name))
      throw std::runtime_error("no value is named " + name + " in " + (settings.answers / "new_player").string());
    values[name] = fields;
  }
  return values;
}

// Who plays on both game servers has an account on each.
static std::string keyOf(const std::string& name, bool isVeteran) { return (isVeteran ? "veteran " : "") + name; }

Server::Impl::Impl(const Settings& settings)
    : settings(settings), newcomer(firstValues(settings, Account::Newcomer)),
      veteran(firstValues(settings, Account::Veteran)), all(settings.account), nobody("", newcomer),
      mails(settings.data / "mail_accounts.txt", {}),
      clock(settings.data / "clock.txt", {{"ahead", {}}, {"passed", {}}}) {
  std::lock_guard guard(lock); // orders wait until all is there
  std::filesystem::create_directories(settings.data / "accounts");
  for (auto& file : std::filesystem::directory_iterator(settings.data / "accounts")) {
    if (file.path().extension() != ".txt") continue; // a copy kept beside it
    auto player = std::make_unique<Player>(file.path(), newcomer);
    if (player->text("account").empty()) log(file.path().string() + " is damaged, and so is its copy");
    else players[keyOf(player->text("account"), player->number("veteran"))] = std::move(player);
  }
  web = std::make_unique<Web>(settings.httpPort, settings.answers / "web", settings.packs,
                              settings.data / "feedback.txt", [this](const std::string& order) { control(order); });
  common = {{"host", {"127.0.0.1"}}, {"http-port", {std::to_string(web->port())}}, {"time", {"0"}}, {"request", {}}};

  const auto openGame = [&](const std::string& name, int port, Account players) {
    common[name + "-port"] = {std::to_string(open(name, port, gameCommands(), nullptr, players))};
  };
  openGame("game", settings.gamePort, Account::Newcomer);
  openGame("veteran", settings.veteranPort, Account::Veteran);
  open("distribute", settings.distributePort, exists(settings.packs) ? packCommands : Commands(), &nobody);
  open("account", settings.accountPort, accountCommands, &mails);
  startClock();
  for (auto& [name, door] : doors) door.thread = std::thread([this, &door] { accept(door); });
  keeper = std::thread([this] { keepTime(); });
}

Server::Impl::~Impl() {
  web->stop(); // no more orders
  {
    std::lock_guard guard(lock);
    stopping = true;
    stop.notify_all();
  }
  keeper.join();
  for (auto& [name, door] : doors) {
    shutdown(door.listener, SHUT_RDWR);
    door.thread.join();
  }
  for (Line& line : lines) {
    line.channel->disconnect();
    line.thread.join();
  }
}

int Server::Impl::open(const std::string& name, int port, Commands commands, Player* player, Account players) {
  Values known = common;
  known.insert(newcomer.begin(), newcomer.end());
  const auto folder = settings.answers / (players == Account::AsPicked ? name : "game");
  Door& door = doors.try_emplace(name, std::move(commands), Answers(folder, known), player, players).first->second;
  door.listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  int on = 1;
  setsockopt(door.listener, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  sockaddr_in address = {};
  address.sin_family = AF_INET;
  address.sin_port = htons(port);
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  auto* generic = reinterpret_cast<sockaddr*>(&address);
  if (bind(door.listener, generic, size) < 0 || listen(door.listener, 64) < 0 ||
      getsockname(door.listener, generic, &size) < 0)
    throw std::runtime_error("port " + std::to_string(port) + " cannot be opened");
  return door.port = ntohs(address.sin_port);
}

void Server::Impl::accept(Door& door) {
  while (true) {
    int descriptor = ::accept4(door.listener, nullptr, nullptr, SOCK_CLOEXEC);
    if (descriptor < 0 && (errno == EMFILE || errno == ENFILE || errno == ENOBUFS || errno == ENOMEM))
      std::this_thread::sleep_for(std::chrono::milliseconds(100)); // until another line is closed
    std::lock_guard guard(lock);
    if (stopping) {
      if (descriptor >= 0) close(descriptor);
      return;
    }
    if (descriptor < 0) continue;
    auto wire = std::make_shared<Wire>(descriptor, pieces);
    if (closed) continue;
    lines.remove_if([](Line& line) {
      const bool over = line.over;
      if (over) line.thread.join();
      return over;
    });
    Line& line = lines.emplace_back(door, std::make_shared<EncryptChannel>(wire, channelKey), door.player);
    line.thread = std::thread([this, &line] { serve(line); });
  }
}

void Server::Impl::serve(Line& line) {
  std::thread writer([&line] { line.outbox.run(); });
  try {
    while (true) reply(line, *readMessage(*line.channel));
  } catch (const io_error&) {} // the client has gone, or sent what is no message
  line.outbox.close();
  writer.join();
  line.over = true;
}

void Server::Impl::carryOutPlan() {
  std::unique_lock guard(lock);
  if (planned.requests == 0 || --planned.requests > 0) return;
  const std::string order = planned.order;
  guard.unlock();
  try {
    control(order);
  } catch (const std::invalid_argument& error) { log(error.what()); }
}

void Server::Impl::reply(Line& line, const Message& message) {
  carryOutPlan();
  int command = message.getCommandId();
  Fields request = splitFields(message.getData());
  std::unique_lock guard(lock);
  auto values = [&] {
    Values values = common;
    values["time"] = {std::to_string(now())};
    values["request"] = request;
    if (line.player) values.insert(line.player->values().begin(), line.player->values().end());
    return values;
  };
  Call call = callOf(request, line.player, line.door.players);
  call.file = [&](const std::string& name) { return line.door.answers.make(name, values()); };
  Fields fields;
  try {
    auto ordered = line.door.ordered.find(command);
    fields =
        ordered == line.door.ordered.end() ? answer(line, command, call) : Answers::filled(ordered->second, values());
    savePlayers();
  } catch (const std::exception& error) {
    const bool secret = command == 1 || &line.door == &doors.at("account"); // tokens and passwords
    log("command " + std::to_string(command) + " (" + (secret ? "…" : formatFields(request)) + "): " + error.what());
    fields = {"-1"};
  }
  if (stop.wait_for(guard, std::chrono::milliseconds(late), [this] { return stopping; }) || silent) return;
  line.send(command, fields);
  for (auto& [id, push] : call.pushes) line.send(id, push);
}

Call Server::Impl::callOf(const Fields& request, Player*& player, Account at) {
  return {request,
          player,
          [=, this](const std::string& name) { return account(name, at); },
          [this](const std::string& value, const std::string& text) { return holder(value, text); },
          {},
          {},
          [this](const std::string& userId, int command, const Fields& fields) { tell(userId, command, fields); },
          [this] {
            std::vector<Player*> all;
            for (auto& [name, player] : players) {
              player->startDay(); // who has not been here today
              all.push_back(player.get());
            }
            return all;
          },
          world.get(),
          [this](const Player& player) { return isHere(player); }};
}

bool Server::Impl::isHere(const Player& player) const {
  return std::ranges::any_of(lines, [&](auto& line) { return line.player == &player && !line.over && !line.isCut; });
}

void Server::Impl::tell(const std::string& userId, int command, const Fields& fields) {
  for (Line& line : lines)
    if (line.door.isGame() && line.player && (userId.empty() || line.player->text("user-id") == userId))
      line.send(command, fields);
}

void Server::Impl::savePlayers() {
  for (auto& [name, player] : players) player->save();
  mails.save();
  world->save();
}

// Goes on where the server ended.
void Server::Impl::startClock() {
  putClock(clock.number("ahead"));
  if (clock.text("passed").empty() && !settings.clock.empty()) setClock(readMoment(settings.clock));
  world = std::make_unique<World>(World::Host{settings.answers, settings.data, veteran, players,
                                              [this](const Player& player) { return isHere(player); }});
  if (clock.text("passed").empty()) clock.set("passed", now());
  passTime();
}

void Server::Impl::setClock(long long time) {
  clock.set("ahead", time - machineTime());
  putClock(clock.number("ahead"));
}

void Server::Impl::passTime() {
  const long long until = now();
  const Fields nothing;
  Player* nobody = nullptr;
  Call call = callOf(nothing, nobody, Account::Newcomer);
  try {
    const long long passed = clock.number("passed");
    clock.set("passed", until);
    passMoments(passed, until, call);
    world->passPlans(call);
  } catch (const std::exception& error) { log(std::string("what was to happen: ") + error.what()); }
  savePlayers();
  clock.save();
}

void Server::Impl::keepTime() {
  std::unique_lock guard(lock);
  while (!stopping) {
    if (std::min(nextMoment(clock.number("passed")), world->nextPlan()) <= now()) passTime();
    else stop.wait_for(guard, std::chrono::seconds(1), [this] { return stopping; });
  }
}

Fields Server::Impl::answer(Line& line, int command, Call& call) {
  auto handler = line.door.commands.find(command);
  bool handled = handler != line.door.commands.end();
  if (!handled && !line.door.answers.has(std::to_string(command))) throw std::runtime_error("unknown command");
  if (!line.player && command != 1) throw std::runtime_error("nobody has logged in");
  if (line.player && line.door.isGame()) {
    line.player->startDay();
    constexpr int minute = 60; // so that not each request is written down
    if (now() - line.player->number("seen") >= minute) line.player->set("seen", now());
  }
  return handled ? handler->second(call) : call.file(std::to_string(command));
}

Values& Server::Impl::fresh(Account players) {
  return (all == Account::AsPicked ? players : all) == Account::Veteran ? veteran : newcomer;
}

Player* Server::Impl::account(const std::string& name, Account at) {
  const std::string key = keyOf(name, at == Account::Veteran);
  const bool isNew = !players.contains(key);
  if (isNew) {
    // The name comes from the client and may be anything, so the file is called by a number made from it.
    std::uint64_t number = 14695981039346656037u;
    for (unsigned char c : key) number = (number ^ c) * 1099511628211u;
    auto player = std::make_unique<Player>(settings.data / "accounts" / (std::to_string(number) + ".txt"), fresh(at));
    player->set("account", name);
    player->set("veteran", at == Account::Veteran);
    long long newest = 1000000;
    for (auto& [other, known] : players) newest = std::max(newest, known->number("user-id"));
    player->set("user-id", newest + 1);
    player->save();
    players[key] = std::move(player);
  }
  Player* player = players.at(key).get();
  log("account " + player->text("user-id") + (isNew ? " is new" : " is back"));
  return player;
}

std::string Server::Impl::holder(const std::string& value, const std::string& text) const {
  for (auto& [key, player] : players)
    if (player->list(value) == Fields{text}) return player->text("account");
  return "";
}

void Server::Impl::paid(const std::string& payment) {
  std::istringstream words(payment);
  std::string serverId, name, product, transaction;
  int late = 0;
  if (!(words >> serverId >> name >> product >> transaction))
    throw std::invalid_argument("paid needs server, account, product and transaction");
  words >> late;
  const std::string linked = holder("mail-account", name), veterans = "2";
  const auto found = players.find(keyOf(linked.empty() ? name : linked, serverId == veterans));
  if (found == players.end()) throw std::invalid_argument("nobody has paid");
  const Fields nothing;
  Player* player = found->second.get();
  Call call = callOf(nothing, player, Account::Newcomer);
  takePayment(call, product, transaction, late);
  savePlayers();
}

static bool isOn(const std::string& text) {
  if (text != "on" && text != "off") throw std::invalid_argument("expected on or off");
  return text == "on";
}

static Web::Way wayOf(const std::string& text) {
  static const std::map<std::string, Web::Way> ways = {
      {"good", Web::Good}, {"cut", Web::Cut}, {"broken", Web::Broken}, {"slow", Web::Slow}};
  auto found = ways.find(text);
  if (found == ways.end()) throw std::invalid_argument("packs arrive good, cut, broken or slow");
  return found->second;
}

void Server::Impl::control(const std::string& order) {
  std::istringstream words(order);
  std::string verb, name, rest;
  words >> verb;
  int number = 0;
  bool numbered = verb == "late" || verb == "after" || verb == "answer" || verb == "offer" || verb == "push";
  if (numbered && (!(words >> number) || number < 0)) throw std::invalid_argument(verb + " needs a number");
  if (verb == "set" || verb == "begin") words >> name;
  std::getline(words >> std::ws, rest);
  Fields fields = parseFields(rest);

  std::lock_guard guard(lock);
  if (!world) throw std::runtime_error("the server could not start");
  auto drop = [&] {
    for (Line& line : lines) {
      line.isCut = true;
      line.channel->disconnect();
    }
  };
  if (verb == "late") late = number;
  else if (verb == "silent") silent = isOn(rest);
  else if (verb == "pieces") pieces = isOn(rest);
  else if (verb == "closed") {
    closed = isOn(rest);
    if (closed) drop();
  } else if (verb == "packs") web->packsArrive = wayOf(rest);
  else if (verb == "answer" || verb == "offer") {
    for (auto& [name, door] : doors)
      if (verb == "answer" ? door.isGame() : name == "distribute") {
        if (fields.empty()) door.ordered.erase(number);
        else door.ordered[number] = fields;
      }
  } else if (verb == "push") tell(everybody, number, fields);
  else if (verb == "set") {
    for (Line& line : lines)
      if (line.door.isGame() && line.player) line.player->set(name, fields);
    savePlayers();
  } else if (verb == "rubbish") {
    std::minstd_rand random;
    std::string bytes(64, ' ');
    for (char& byte : bytes) byte = char(random());
    for (Line& line : lines) line.outbox.send(bytes);
  } else if (verb == "begin" && (name == "veteran" || name == "newcomer")) {
    all = name == "veteran" ? Account::Veteran : Account::Newcomer;
  } else if (verb == "begin") {
    if (!newcomer.contains(name)) throw std::invalid_argument("new players have no value named " + name);
    newcomer[name] = veteran[name] = fields;
  } else if (verb == "clock") {
    const long long time = rest.starts_with('+') ? now() + std::atoll(rest.c_str()) : readMoment(rest);
    if (time < now()) throw std::invalid_argument("the clock only goes on");
    setClock(time);
    passTime();
  } else if (verb == "paid") paid(rest);
  else if (verb == "after") planned = {number, rest};
  else if (verb == "drop") drop();
  else throw std::invalid_argument("unknown order: " + order);
}

Server::Server(const Settings& settings) : impl_(std::make_unique<Impl>(settings)) {}
Server::~Server() = default;

int Server::distributePort() const { return impl_->doors.at("distribute").port; }
int Server::gamePort() const { return impl_->doors.at("game").port; }
int Server::veteranPort() const { return impl_->doors.at("veteran").port; }
int Server::accountPort() const { return impl_->doors.at("account").port; }
int Server::httpPort() const { return impl_->web->port(); }
void Server::control(const std::string& order) { impl_->control(order); }

} // namespace server
