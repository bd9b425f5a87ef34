#pragma once
// Moments that concern many systems at once, each in a fixed order. A system hooks itself in beside its own code:
//
//   static const systems::Hook clean(systems::Clean::Talents, WTalentSystem::exitSystem);
//
// and nothing else has to know of it.
#include <functional>
#include <map>

namespace systems {

// The game starts: layers give those below them what they need from above.
enum class Launch { Network, Player, Entrance };

// clang-format off
// On the way back to the start screen, everything that belongs to the player goes. Whatever runs here and whatever dies
// here uses peek…(), so that no system comes back to life.
enum class Clean {
  Save, Config, CardLevels, Cards, Equipment, Talents, Guild, Guide, Monsters, Skills, Illustrations, Tasks, Player,
  Friends, SkillRequests, CardRequests, EquipmentRequests, Lottery, Coins, PlayerLevels, Prepaid, Vigor, Tower,
  Fragments, Busy, Settings, HeroHub, PetTeams, Props, HeroTeams, Combinations, War, Carnival, GiftBags, Sheets, Data,
  Network,
};

// After the login of a known player, everything is asked for. The entrance waits for player, equipment, cards and pets,
// and also for Tasks, HeroTeams and TeamPositions when they are hooked in: see KEntranceData.
enum class Load {
  Fragments, Friends, Player, Skills, HeroHub, HeroTeams, TeamPositions, Stages, Talents, Combinations, Carnival,
  GuildSkills, Videos, War, Guild, Tasks, Messages, Presents, Equipment, Cards, Monsters, Props,
};
// clang-format on

// The connection was lost and has logged in again: the player's numbers may be old, and what he changed last may have
// been done although no answer came.
enum class Relogin { Player, Teams, Talents, Combinations };

// The server says that what the game holds is out of date.
enum class Resync { Player, StageProgress, Stages };

// A data table cannot be read: what rests on it begins anew.
enum class TableMissing { Guide };

template <class Moment> class Hook {
public:
  Hook(Moment place, std::function<void()> function) : entry_(all().emplace(place, std::move(function))) {}
  ~Hook() { all().erase(entry_); }
  Hook(const Hook&) = delete;
  static void run() {
    for (auto& [place, function] : all()) function();
  }
  static void run(Moment first, Moment last) {
    for (auto hook = all().lower_bound(first); hook != all().upper_bound(last); ++hook) hook->second();
  }
  static bool filled(Moment place) { return all().contains(place); }

private:
  static auto& all() {
    static std::multimap<Moment, std::function<void()>> hooks;
    return hooks;
  }
  typename std::multimap<Moment, std::function<void()>>::iterator entry_;
};

} // namespace systems
