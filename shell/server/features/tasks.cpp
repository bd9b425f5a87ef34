// What the player is asked to do, and what he gets for it. Tasks are rows of task_info; activities, which come and go,
// and the tasks of the day, which raise the active degree, are rows of activity. Their last columns are the server's:
// deed     what is counted; see did()
// count    how often
// rewards  see readRewards()
// period   begins anew each "today", "week" or "season"; else it can be done once
// turn     "1/3": only in the second of each three such periods
// level    of the player from which on he hears of it
// hours    "12-14": is there to be taken at that time, and needs no deed
#include "shell/server/features/tasks.h"

#include "shell/server/tables.h"

#include <algorithm>

namespace server {

enum View { Mail = 6, Stars, Fairyland = 9 }; // as the client numbers its screens; the fairyland keeps its own tasks
enum Notice { TasksMoved = 0, ActivitiesMoved = 3 }; // of push 9
enum DegreeState { Doing, Done, Taken, Offered };
enum Degree { None, Daily, Dare }; // a dare counts from when it is accepted

static std::string withPeriod(const Row& task, const std::string& name) {
  const std::string& period = task.text("period");
  return period.empty() ? name : period + "-" + name;
}

static int claims(const Player& player, const std::string& id, const Row& task) {
  return player.numberOf(withPeriod(task, "claimed-tasks"), id);
}

static bool isOffered(const Player& player, const Row& task) {
  const int view = task.number("view");
  if (player.number("level") < task.number("level") || view == Mail || view == Fairyland) return false;
  const Fields turn = split(task.text("turn"), '/');
  if (turn.empty()) return true;
  constexpr long long days = 86400, halfDay = days / 2; // changes of the hour move midnight a little
  const bool daily = task.text("period") == "today";
  const long long periods = daily ? (dailyAt(0)(now()) + halfDay) / days : (weeklyAt(1, 0)(now()) + halfDay) / days / 7;
  return periods % std::stoi(turn.at(1)) == std::stoi(turn[0]);
}

static int starsOf(const Player& player, int chapter) { // of all its stages
  int stars = 0;
  for (int stage = chapter + 1; stage < chapter + 100; stage++)
    stars += player.numberOf("stage-stars", std::to_string(stage));
  return stars;
}

static bool isOpen(const Fields& hours) {
  return secondsUntil(dailyAt(std::stoi(hours.at(1)))) < secondsUntil(dailyAt(std::stoi(hours[0])));
}

static int reached(const Player& player, const std::string& id, const Row& task) {
  const std::string& deed = task.text("deed");
  if (task.number("view") == Stars) return starsOf(player, task.number("value"));
  if (!task.text("hours").empty()) return isOpen(split(task.text("hours"), '-'));
  if (player.values().contains(deed)) return int(player.number(deed));
  return player.numberOf(withPeriod(task, "deeds"), deed) - player.numberOf("today-dares", id);
}

static bool isClaimable(const Player& player, const std::string& id, const Row& task) {
  return isOffered(player, task) && !claims(player, id, task) && reached(player, id, task) >= task.number("count");
}

// Goal and progress, which is below 0 once the reward has been taken.
static Fields progress(const Player& player, const std::string& id, const Row& task) {
  const int goal = task.number("count"), now = std::min(reached(player, id, task), goal);
  return {std::to_string(goal), std::to_string(claims(player, id, task) ? -goal : now)};
}

static void appendCounted(Fields& answer, const std::vector<Reward>& rewards) {
  answer.push_back(std::to_string(rewards.size()));
  append(answer, rewards, false);
}

// The seconds for which an activity and its reward are there.
static Fields timesLeft() { return Fields(2, std::to_string(secondsUntil(weeklyAt(1, 0)))); }

static bool isActivity(const Row& row) { return row.number("view") != 0; } // others are tasks of the day, or chests

// How those tasks stand that fit, for push 9.
template <class Fits> static std::vector<Fields> news(const Player& player, Fits fits) {
  Fields tasks = {std::to_string(TasksMoved)}, activities = {std::to_string(ActivitiesMoved)};
  for (const char* name : {"task_info", "activity"})
    for (auto& [id, task] : table(name)) {
      if (!isOffered(player, task) || !fits(id, task)) continue;
      const bool comesAndGoes = name == std::string("activity") && isActivity(task);
      Fields& told = comesAndGoes ? activities : tasks;
      told.push_back(id);
      if (comesAndGoes) append(told, timesLeft());
      append(told, progress(player, id, task));
    }
  std::vector<Fields> pushes;
  for (Fields& told : {std::ref(tasks), std::ref(activities)})
    if (told.size() > 1) pushes.push_back(told);
  return pushes;
}

static std::vector<void (*)(Call&)>& listeners() {
  static std::vector<void (*)(Call&)> all;
  return all;
}
DeedListener::DeedListener(void (*heard)(Call&)) { listeners().push_back(heard); }

int timesDone(const Player& player, const std::string& deed) { return player.numberOf("deeds", deed); }

void did(Call& call, const std::string& deed, int times) {
  Player& player = *call.player;
  const bool counted = !player.values().contains(deed);
  for (const char* deeds : {"deeds", "today-deeds", "week-deeds", "season-deeds"})
    if (counted) player.setNumberOf(deeds, deed, player.numberOf(deeds, deed) + times);
  // Of those that had been done before nothing is new.
  const auto moved = [&](const std::string& id, const Row& task) {
    return task.text("deed") == deed && !claims(player, id, task) &&
           (!counted || reached(player, id, task) - times < task.number("count"));
  };
  for (auto& push : news(player, moved)) call.pushes.push_back({9, push});
  for (auto heard : listeners()) heard(call);
}

void sendReward(Call& call, Player& player, const std::string& letter, const std::vector<Reward>& rewards) {
  rowOf("task_info", letter);
  append(player.change("letters"), {letter, formatRewards(rewards)});
  call.tell(player.text("user-id"), 9, {std::to_string(TasksMoved), letter, "1", "1"});
}

static Fields list(Call& call) {
  Player& player = *call.player;
  if (!player.number("today-counted")) {
    player.set("today-counted", 1);
    if (player.list("deeds").empty()) sendReward(call, player, "600101", readRewards("1:1000 2:10"));
    did(call, "day played");
  }
  Fields answer = {"0"};
  for (auto& [id, task] : table("task_info")) {
    if (!isOffered(player, task)) continue;
    answer.push_back(id);
    append(answer, progress(player, id, task));
    appendCounted(answer, readRewards(task.text("rewards")));
  }
  const Fields& letters = player.list("letters");
  for (std::size_t i = 0; i + 1 < letters.size(); i += 2) {
    append(answer, {letters[i], "1", "1"});
    appendCounted(answer, readRewards(letters[i + 1]));
  }
  return answer;
}

static Fields listActivities(Call& call) {
  Fields answer = {"0"};
  for (auto& [id, task] : table("activity")) {
    if (!isActivity(task) || !isOffered(*call.player, task)) continue;
    answer.push_back(id);
    append(answer, timesLeft());
    append(answer, progress(*call.player, id, task));
    answer.push_back(claims(*call.player, id, task) ? "0" : "1"); // how often it can still be done
    appendCounted(answer, readRewards(task.text("rewards")));
  }
  return answer;
}

static void pay(Call& call, Fields& answer, const std::string& rewards) {
  give(call, readRewards(rewards));
  append(answer, readRewards(rewards), false);
}

// Takes the reward of a task that has been done.
static bool take(Call& call, Fields& answer, const std::string& id, const Row& task) {
  if (!isClaimable(*call.player, id, task)) return false;
  call.player->setNumberOf(withPeriod(task, "claimed-tasks"), id, 1);
  pay(call, answer, task.text("rewards"));
  if (!task.text("hours").empty()) did(call, "fountain emptied");
  return true;
}

static Fields claim(Call& call) {
  const std::string notNow = "1", id = call.field(0);
  Fields answer = {"0", id};
  const Fields& letters = call.player->list("letters");
  for (std::size_t i = 0; i + 1 < letters.size(); i += 2)
    if (letters[i] == id) {
      pay(call, answer, letters[i + 1]);
      Fields& left = call.player->change("letters");
      left.erase(left.begin() + i, left.begin() + i + 2);
      return answer;
    }
  const Row* task = findRow("task_info", id);
  return task && take(call, answer, id, *task) ? answer : Fields{notNow};
}

static Fields claimActivity(Call& call) {
  const std::string notNow = "1", nothingLeft = "2", id = call.field(0);
  const Row* task = findRow("activity", id);
  if (!task || !isActivity(*task)) return {notNow};
  Fields answer = {"0", id};
  if (take(call, answer, id, *task)) return answer;
  return {claims(*call.player, id, *task) ? nothingLeft : notNow};
}

static DegreeState stateOf(const Player& player, const std::string& id, const Row& task) {
  if (claims(player, id, task)) return Taken;
  if (task.number("degree") == Dare && player.numberOf("today-dares", id, -1) < 0) return Offered;
  return reached(player, id, task) >= task.number("count") ? Done : Doing;
}

static Fields describe(const Player& player, const std::string& id, const Row& task) {
  const int goal = task.number("count");
  const DegreeState state = stateOf(player, id, task);
  const int now = state == Offered ? 0 : std::min(reached(player, id, task), goal);
  return {id, std::to_string(now), std::to_string(goal), std::to_string(state)};
}

// The tasks of the day: of a chain only the first one whose reward has not been taken.
static std::vector<std::string> tasksOfTheDay(const Player& player) {
  std::vector<std::string> tasks, followers;
  for (auto& [id, task] : table("activity")) followers.push_back(task.text("next"));
  for (auto& [id, task] : table("activity")) {
    if (task.number("degree") <= None || !isOffered(player, task) || std::ranges::count(followers, id)) continue;
    std::string open = id;
    for (const Row* row = &task; claims(player, open, *row) && row->number("next"); row = &rowOf("activity", open))
      open = row->text("next");
    tasks.push_back(open);
  }
  return tasks;
}

// A chest of the active degree: what must be reached, and the row of its rewards.
struct Chest {
  std::string step, rewards;
};

static std::vector<Chest> chests(const std::string& key) { // {'30':'101','70':'102'}
  std::vector<Chest> chests;
  for (auto& pair : split(config(key), ',')) {
    const Fields quoted = split(pair, '\'');
    chests.push_back({quoted.at(1), quoted.at(3)});
  }
  return chests;
}

static Fields tellDegree(Call& call) {
  const Player& player = *call.player;
  Fields answer = {"0", player.text("today-degree")};
  for (auto& chest : chests("Lively_Reward_Day"))
    append(answer, {chest.step, std::to_string(player.numberOf("today-chests", chest.step))});
  append(answer, {player.text("week-degree"), player.text("week-chest"), std::to_string(secondsUntil(weeklyAt(1, 0))),
                  std::to_string(secondsUntil(dailyAt(0)))});
  for (auto& id : tasksOfTheDay(player)) {
    append(answer, describe(player, id, rowOf("activity", id)));
    appendCounted(answer, readRewards(rowOf("activity", id).text("rewards")));
  }
  return answer;
}

// The request is 0 and the step of the day's chest, or 1 for the week's.
static Fields openChest(Call& call) {
  Player& player = *call.player;
  const bool week = call.field(0) == "1";
  const std::string refused = "1";
  const auto all = chests(week ? "Lively_Reward_Week" : "Lively_Reward_Day");
  const auto chest = std::ranges::find_if(all, [&](auto& chest) { return week || chest.step == call.field(1); });
  if (chest == all.end() || player.number(week ? "week-degree" : "today-degree") < std::stoi(chest->step))
    return {refused};
  if (week ? player.number("week-chest") : player.numberOf("today-chests", chest->step)) return {refused};
  if (week) player.set("week-chest", 1);
  else player.setNumberOf("today-chests", chest->step, 1);
  Fields answer = {"0", week ? "1" : "0", chest->step};
  pay(call, answer, rowOf("activity", chest->rewards).text("rewards"));
  return answer;
}

// The request is a task of the day and its kind. The next one of its chain comes with the answer.
static Fields claimOfTheDay(Call& call) {
  const std::string refused = "1", id = call.field(0);
  const Player& player = *call.player;
  if (!std::ranges::count(tasksOfTheDay(player), id)) return {refused};
  const Row& task = rowOf("activity", id);
  Fields rewards;
  if (stateOf(player, id, task) != Done || !take(call, rewards, id, task)) return {refused};
  Fields answer = {"0", "0", id, task.number("next") ? "1" : "0"};
  if (task.number("next")) append(answer, describe(player, task.text("next"), rowOf("activity", task.text("next"))));
  append(answer, rewards);
  return answer;
}

static Fields accept(Call& call) {
  const std::string refused = "1", id = call.field(0);
  Player& player = *call.player;
  if (!std::ranges::count(tasksOfTheDay(player), id)) return {refused};
  const Row& task = rowOf("activity", id);
  if (stateOf(player, id, task) != Offered) return {refused};
  player.setNumberOf("today-dares", id, player.numberOf("today-deeds", task.text("deed")));
  Fields answer = {"0"};
  append(answer, describe(player, id, task));
  return answer;
}

// Who is logged in hears that something is there to be taken, or no longer.
template <class Fits> static void tellAll(Call& call, Fits fits) {
  for (Player* player : call.players()) {
    if (!call.isHere(*player)) continue;
    for (auto& push : news(*player, fits)) call.tell(player->text("user-id"), 9, push);
  }
}

static const Moment dayBegins(dailyAt(0), [](Call& call) {
  tellAll(call, [](const std::string&, const Row& task) { return !task.text("period").empty(); });
});

static long long hourOfTask(long long after) {
  long long next = never;
  for (auto& [id, task] : table("task_info"))
    for (auto& hour : split(task.text("hours"), '-')) next = std::min(next, dailyAt(std::stoi(hour))(after));
  return next;
}

static const Moment fountainTurns(hourOfTask, [](Call& call) {
  tellAll(call, [](const std::string&, const Row& task) { return !task.text("hours").empty(); });
});

extern const Commands taskCommands = {{22, list},        {38, claim},      {120, listActivities}, {121, claimActivity},
                                      {170, tellDegree}, {171, openChest}, {172, claimOfTheDay},  {173, accept}};

} // namespace server
