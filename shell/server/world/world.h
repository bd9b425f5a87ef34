#pragma once
// The people of a server and what they have in common. Handlers reach it as call.world:
//
//   for (auto& person : call.world->people()) …              inhabitants and accounts alike
//   call.world->player(id).pay("coins", stolen);             all that is kept for one of them
//   auto ranking = call.world->ranking("tower-floor", 80);   the sorted list, and ranking.placeOf(id)
//   call.world->shared("world-boss").add("health", -damage); kept for all, first values in assets/server/shared
//
// All handlers run one after the other, so nobody changes the same thing meanwhile, and what they change is kept when
// the request is over.
#include "shell/server/clock.h"
#include "shell/server/player.h"
#include "shell/server/world/inhabitants.h"

#include <functional>
#include <memory>

namespace server {

struct Call;

class World {
public:
  // What it asks of the server that it belongs to.
  struct Host {
    std::filesystem::path texts; // a folder with "world" and "shared"
    std::filesystem::path data;
    const Values& fresh; // what a new player has
    std::map<std::string, std::unique_ptr<Player>>& accounts;
    std::function<bool(const Player&)> isOnline;
  };
  explicit World(Host host);

  std::vector<Person> people();
  Person person(const std::string& id); // by his number; with an empty id when there is nobody
  // As accounts are kept: with cards, equipment, pets and teams. Those of inhabitants are made anew each day, and with
  // them what others took or gave; all other values stay. Raises runtime_error when there is nobody.
  Player& player(const std::string& id);

  // By a value of the players; the best inhabitants reach about the score that is given, the others less.
  Ranking ranking(const std::string& value, long long best);
  long long score(const Person& person, const std::string& value, long long best); // of one of them, as it stands there
  Ranking ranking(const std::function<long long(const Person&)>& score);           // leaves out who has none
  // From 0 to 1, how well somebody does at something; with his level, his liking for it, and from day to day.
  double success(const Person& person, const std::string& what) const;

  // How inhabitants take what others ask of them: whether they agree, when they answer, and what they say. The kinds of
  // texts are those of assets/server/world/words.txt.
  bool agrees(const Person& person, const std::string& what, const std::string& asker) const;
  long long answersAt(const Person& person, long long asked) const;
  std::string says(const Person& person, const std::string& kind, long long when, const std::string& listener) const;

  // Lets something happen at a time to come, such as somebody's reply: it is told with call.tell. What is still to come
  // when the server ends is forgotten.
  void later(long long when, std::function<void(Call&)> happens);
  // For the server itself.
  long long nextPlan() const { return plans_.empty() ? never : plans_.begin()->first; }
  void passPlans(Call& call);

  // A record for all. Its name tells the file with its first values: "guild-7" begins as guild.txt does.
  Record& shared(const std::string& name);
  bool has(const std::string& name) const { return shared_.contains(name); }
  std::vector<Record*> allShared(const std::string& kind); // such as "guild"
  void remove(const std::string& name);

  // Guilds are such records.
  Record* guild(const std::string& id);   // none when there is no such guild, as a client may ask for any
  Record* guildOf(const std::string& id); // by the number of a person; none when he is in no guild
  Record& foundGuild(const std::string& name, const std::string& leader);

  void save();

private:
  void settle(); // the guilds, when the server starts for the first time
  Person personOf(const Player& player) const;
  void correct(Person& inhabitant) const; // by what others took or gave today
  Player* accountOf(const std::string& id) const;

  std::filesystem::path firstValues(const std::string& name) const; // of a shared record

  Host host_;
  std::map<std::string, Record> shared_;
  std::multimap<long long, std::function<void(Call&)>> plans_;
  Values words_;
  std::unique_ptr<Inhabitants> inhabitants_;
  std::map<std::string, Record> kept_; // what differs from what is made, by inhabitant
  Record& keptFor(const std::string& id);
  struct Known {
    std::string day;
    Values made;
    std::unique_ptr<Player> player;
  };
  void keep(const std::string& id, Known& known); // when something has changed
  std::map<std::string, Known> known_;
};

} // namespace server
