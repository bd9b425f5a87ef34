#pragma once
// Everything that the game says to its servers and hears from them. An answer goes to who asked, and to nobody else:
//
//   auto* net = YNetManager::shareYNetManager();
//   net->ask(208, {mail}, {this, &MailBox::opened});
//
//   void MailBox::opened(bool failed, const Fields& answer) {
//     if (refused(answer.result(failed, 2), {"B-015", "B-587"})) return; // of ui/alerts.h: tells the player why
//
// It always comes: with failed set there was none, the player knows, and the fields are those of the request. Who has
// gone meanwhile is not told. A system that keeps what screens show brings itself up to date before it tells who asked:
//
//   void Mails::take(int mail, Answer<> told) { net->ask(209, {mail}, this, &Mails::taken, told); }
//   int Mails::taken(bool failed, const Fields& answer); // the code; or a struct, when there is more to tell
//
//   mails()->take(mail, {this, &MailBox::taken}); // in a screen: void MailBox::taken(int code)
//
// What the server says unasked goes to the one handler of its command, which ends with its owner. Only commands in the
// list of onPush() are taken:
//
//   net->setCallBackTargetAndProtocolList(this, {{7, &Cards::protocolCallback7}});
//
// So do the answers to requests that name nobody: sendDataAndTestTimeout(14), sendDataToGameConnectServer(14).
#include "engine/core/call.h"
#include "network/fields.h"
#include "network/renewal.h"
#include "network/servers.h"
#include "support/property.h"
#include "support/single.h"

#include <map>
#include <memory>
#include <optional>

class CCConnector;
class LoginHandshake;
namespace network {
enum class ConnEvent;
}

// The login flow, which is told what the servers say before the game begins.
class YNetManagerDelegate {
public:
  virtual ~YNetManagerDelegate() = default;
  virtual void showNoticeBoard(const std::string& /*address*/) {}
  virtual void showServerList(const std::vector<ServerInfoModel>& /*servers*/) {}
  virtual void updateGameVersion(const std::string& /*version*/, const std::string& /*address*/) {}        // required
  virtual void updateGameVersionunforce(const std::string& /*version*/, const std::string& /*address*/) {} // offered
  virtual void updateGameResources(const Fields& /*answer*/) {}
  virtual void gameServerConnectSuccess(const std::string& /*timeZone*/) {} // the login request can be sent
};

// Told of every failure that the player is told of.
class WNetAlertDelegate {
public:
  virtual ~WNetAlertDelegate() = default;
  virtual void netError() {}
};

struct NetAlert {
  std::string message;   // a key of the text table
  int key = 0;           // not 0: only one alert of this key at a time
  bool lockable = false; // not shown while alerts are locked
  eng::Call<void()> pressed{};
};

// What the servers want to know about the device and the installation.
struct ClientFacts {
  int source = 2;   // the shop it came from
  int platform = 0; // of the publisher's login
  std::string system = "0", device = "0", provider = "0", network = "0", processor = "0", memory = "0";
};

// What the network needs from the layers above it, which fill it at the start of the game.
struct NetHooks {
  eng::Call<void(bool on)> busy{}; // covers the screen until as many ends as beginnings have come
  eng::Call<void(const NetAlert&)> alert{};
  eng::Call<void()> startScreen{}; // goes there
  eng::Call<ClientFacts()> facts{};
  // In place of the connection, for tests: takes each request with who is to be told.
  eng::Call<void(int id, const Fields& request, const eng::Call<void(bool failed, const Fields&)>& answered)> line{};
};

class YNetManager : public eng::Object {
public:
  SINGLETON(YNetManager)
  static NetHooks hooks;

  YNetManager();
  ~YNetManager() override;
  bool init() override;

  // A command has one handler: the last one registered.
  using Handler = eng::Call<void(bool failed, const Fields& answer)>;
  template <class T> struct Protocol {
    int id;
    void (T::*handler)(bool failed, const Fields& answer);
  };
  template <class T>
  void setCallBackTargetAndProtocolList(T* target, std::initializer_list<Protocol<std::type_identity_t<T>>> list) {
    for (auto& [id, handler] : list) addCallback(id, identity(target), {target, handler});
  }
  // Only those that no other target has taken over since.
  template <class T> void removeCallBackTargetAndProtocolList(const T* target, std::initializer_list<int> ids) {
    for (int id : ids) removeCallback(id, identity(target));
  }

  // Covers the screen until the answer is there, and shows an alert when none comes. Waits for 10 seconds, or as told.
  void ask(int id, const Fields& fields, Handler answered, int timeoutMs = -1) {
    send(id, fields, true, std::move(answered), timeoutMs);
  }
  template <class T, class R> void ask(int id, const Fields& fields, T* system,
                                       R (T::*hear)(bool failed, const Fields& answer),
                                       Answer<std::type_identity_t<R>> told = {}, int timeoutMs = -1) {
    ask(id, fields, {system, [=](bool failed, const Fields& answer) { told((system->*hear)(failed, answer)); }},
        timeoutMs);
  }
  // The player does not wait for it, and hears of no failure.
  void askQuietly(int id, const Fields& fields, Handler answered) { send(id, fields, false, std::move(answered)); }
  void giveUp(int request); // who asked is told that there is no answer
  void sendDataAndTestTimeout(int id, const Fields& fields = {}, int timeoutMs = -1);
  void sendDataToGameConnectServer(int id, const Fields& fields = {});
  bool isConnected() const;
  // For questions to which no tap leads: while the line is away they would cover the screen. All is asked anew on the
  // next one, which is made for them when the last one was idle.
  bool mayAskUntapped();
  bool awaits() const { return awaited_ > 0 || renewal_.covers(); } // what the player waits for
  static void addLoading() { hooks.busy(true); }                    // both are counted
  static void removeLoading() { hooks.busy(false); }

  // The road into the game: ask for the servers, choose one, connect to it.
  void setDelegate(YNetManagerDelegate* delegate) { delegate_ = delegate; }
  void removeDelegate(const YNetManagerDelegate* delegate) { // unless there is another one by now
    if (delegate_ == delegate) delegate_ = nullptr;
  }
  void requestServerList();
  void selectNewGameServer(int index);
  void connectGameConnectServer();
  static Fields loginFields(bool first); // the request that logs in; later ones repeat it on their own
  void refreshLogin();                   // on the open connection

  // Asks anew for all that the player has: each system and each open screen asks for its own, see systems::Load. It
  // happens by itself on each new line, and after a request that the player waited for and that was not answered whole.
  // What he taps goes out only when it is over: see Renewal.
  void renew();

  std::vector<ServerInfoModel> serverList;
  YServerAndDataVersionModel* getServerData() const { return serverData_.get(); }
  void initServerDataModel();                    // reads what this account chose
  bool getIsInGame() const { return isInGame_; } // the player is in the game's world
  void setIsInGame(bool on);
  PROP(std::string, NoticeUrl)

  // In the background the line is down, and nothing repairs it.
  void disconnectGameServer();
  void reconnectGameServer(); // logs in again

  void setAlertDel(eng::Listener<WNetAlertDelegate> delegate) { alertDelegates_.add(delegate); }
  void removeAlertDel(WNetAlertDelegate* delegate) { alertDelegates_.remove(delegate); }
  void netErrorAlertShow();
  void jumpToGameStartAlertShow();
  void serverMaintainAlertShow();
  void serverErrorAlertShow();

  // All of them end this manager and every system of the game; see support/systems.h.
  static void cleanAllSystem();
  static void closeNetConnect();
  static void needUpdate(); // back to the start screen
  static void logout();     // the same, and the account is forgotten

  // The demo before the first login: requests are answered at once, from a file.
  PROP(bool, SataSimulationMode)
  PROP(std::string, SelectHeroId) // the hero chosen in it

private:
  template <class T> static const void* identity(const T* target) {
    if constexpr (std::is_convertible_v<const T*, const eng::Object*>) return static_cast<const eng::Object*>(target);
    else return target;
  }
  struct Registered {
    const void* target;
    Handler handler;
  };
  void addCallback(int id, const void* target, Handler handler);
  void removeCallback(int id, const void* target);
  void send(int id, const Fields& fields, bool waiting, Handler answered, int timeoutMs = -1);
  Handler handlerOf(int id) {
    return {this, [=, this](bool failed, const Fields& fields) { tell(failed, id, fields); }};
  }
  void tell(bool failed, int id, const Fields& fields);
  bool comesTooEarly(); // a tap
  void onPush(int id, const Fields& fields);
  void onGameEvent(network::ConnEvent event);
  void onLine();
  void onNoLine(std::optional<int> refusal);
  void onServerList(const Fields& answer);
  void protocolCallback1(bool failed, const Fields& answer);
  void initHandshakeMessage();
  void tellAlertDelegates();

  std::map<int, Registered> handlers_;
  eng::Ref<CCConnector> game_, distribute_;
  std::shared_ptr<LoginHandshake> handshake_;
  eng::Ref<YServerAndDataVersionModel> serverData_;
  YNetManagerDelegate* delegate_ = nullptr;
  eng::Listeners<WNetAlertDelegate> alertDelegates_;
  bool asking_ = false;     // for the server list, with the screen covered
  bool loginWaits_ = false; // the login flow is told of the next connection
  bool saysInStep_ = false; // to the server, on the next connection
  bool isInGame_ = false;
  int connectFailCount_ = 0;
  int awaited_ = 0; // answers
  Renewal renewal_;
};
