#pragma once
// Moments that concern many systems at once, each in a fixed order. A system hooks itself in beside its own code:
//
//   static const systems::Hook clean(systems::Clean::Talents, WTalentSystem::exitSystem);
//
// and nothing else has to know of it.
#include <functional>
#include <limits>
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
  Fragments, Busy, Settings, HeroHub, HeroTeams, Combinations, War, Carnival, GiftBags, Sheets, Data, Network,
};

// Each system asks for all that it holds, after the login of a known player and whenever it may be old: see
// YNetManager::renew(). An open screen that shows what no system keeps joins with a member:
//
//   systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { askRivals(); }};
//
// The entrance waits for player, equipment, cards and pets, and also for Tasks, HeroTeams and TeamPositions when they
// are hooked in: see KEntranceData.
enum class Load {
  Fragments, Friends, Player, Skills, HeroHub, HeroTeams, TeamPositions, Stages, Talents, Combinations, Carnival,
  Videos, War, Guild, Tasks, Messages, Presents, Equipment, Cards, Props, Screens,
};
// clang-format on

// A data table cannot be read: what rests on it begins anew.
enum class TableMissing { Guide };

template <class Moment> class Hook {
public:
  Hook(Moment place, std::function<void()> function) : key_(place, ++count()) { all()[key_] = std::move(function); }
  ~Hook() { all().erase(key_); }
  Hook(const Hook&) = delete;
  static void run() { run(Moment(0), Moment(std::numeric_limits<int>::max())); }
  static void run(Moment first, Moment last) {
    // A screen may close, and take its hook along, while this runs.
    for (auto next = all().lower_bound({first, 0}); next != all().end() && next->first.first <= last;) {
      const auto [key, function] = *next;
      function();
      next = all().upper_bound(key);
    }
  }
  static bool filled(Moment place) {
    const auto first = all().lower_bound({place, 0});
    return first != all().end() && first->first.first == place;
  }

private:
  using Key = std::pair<Moment, int>; // those of one place run in the order in which they came
  static int& count() {
    static int hooks = 0;
    return hooks;
  }
  static auto& all() {
    static std::map<Key, std::function<void()>> hooks;
    return hooks;
  }
  const Key key_;
};

} // namespace systems
