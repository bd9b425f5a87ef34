#pragma once
#include "shell/server/fields.h"

#include <memory>

namespace server {

// With what players begin: at level 1 with new_player/, or with the account that waits for anyone who wants to look
// around, in which veteran/ stands over it. Each of them has a game server, from which the player picks one.
enum class Account { AsPicked, Newcomer, Veteran };

Values firstValues(const std::filesystem::path& answers, Account account);

// When tests and runs without a window begin, so that they go the same at any hour: a Monday morning, the first of
// its month.
inline constexpr const char* quietMoment = "2027-02-01 08:00";

// Ports of 0 stand for any free one.
struct Settings {
  std::filesystem::path answers;    // a folder for each server, the first values of a player, and the pages to serve
  std::filesystem::path data;       // the accounts
  std::filesystem::path packs = {}; // tables and pictures for clients with older ones, if there are any
  Values begin = {};                // first values of new players, where they differ from those in new_player/
  Account account = Account::AsPicked;
  std::string clock = {}; // what it shows in a new folder, such as "2027-01-05 20:00"; none = as this computer's
  int distributePort = 0;
  int gamePort = 0;
  int veteranPort = 0;
  int accountPort = 0;
  int httpPort = 0;
};

// The operator's side of the game on the loopback address: the server that distributes players, the game server, the
// account server, and a host for pages and packs.
class Server {
public:
  // Raises runtime_error when a port is taken or an answer file is faulty.
  explicit Server(const Settings& settings);
  ~Server();

  int distributePort() const;
  int gamePort() const;
  int veteranPort() const; // the same game, for veterans
  int accountPort() const;
  int httpPort() const;

  // Orders that make life hard for a client, also taken by the HTTP host as POST /control:
  //   late MS                every answer waits so long
  //   silent on|off          requests are read but not answered
  //   pieces on|off          answers arrive byte by byte
  //   closed on|off          all lines are closed, and new ones at once
  //   answer COMMAND FIELDS  this is the game server's answer from now on; without fields the usual one again
  //   offer COMMAND FIELDS   the same for the server that distributes players; both know {host} and {http-port}
  //   packs WAY              how tables and pictures arrive: "good", "cut" off half-way, "broken" with half the file,
  //                          or "slow"; all but good also refuse what players write to the operator
  //   push COMMAND FIELDS    goes to all players who are logged in
  //   set VALUE FIELDS       of all these players, by the names of assets/server/new_player
  //   begin VALUE FIELDS     of those who come new from now on
  //   begin KIND             "veteran" or "newcomer": what these are, whichever server they pick
  //   clock +SECONDS         puts the clock on
  //   clock MOMENT           the same, up to "2027-01-05 20:00", "Tuesday 20:00", "20:00", or "day 5 20:00 +0800", the
  //                          next such day of a month by the clocks of another place
  //   paid SERVER ACCOUNT PRODUCT TRANSACTION [SECONDS]
  //                          the publisher tells of a purchase, perhaps so much too late
  //   rubbish                some bytes without sense go to everybody
  //   drop                   all lines are closed
  //   after COUNT ORDER      gives an order when so many requests have come, before the last of them is answered
  // Raises invalid_argument when it is none of these.
  void control(const std::string& order);

private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
};

} // namespace server
