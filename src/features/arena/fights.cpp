/*
 * Starts a fight with a chosen rival and carries the bonus and the streak of victories over from
 * fight to fight. prepareFight() opens the team's screen around an ArenaFight, which reads the
 * server's answer, drops the bonus and takes over the streak. When a battle ends, a hook stores
 * the new streak. They share the single RCCPvpBattleManager, which a second hook cleans with the
 * player's data.
 */
#include "arena/fights.h"

#include "arena/screens.h"
#include "battle/replay/hooks.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "support/systems.h"
#include "team/pre_battle.h"
#include "team/special_starts.h"
#include "ui/alerts.h"

using namespace eng;

static auto* manager() { return RCCPvpBattleManager::shareRCCPvpBattleManager(); }

static const systems::Hook clean(systems::Clean::Player, RCCPvpBattleManager::cleanRCCPvpBattleManager);
static const systems::Hook battles(systems::Launch::Entrance, [] {
  battleHooks.arena.endsStreak = [](int kills) {
    // Read the old count before it is overwritten. With 3 stored and 0 coming in, the hook returns
    // true and leaves 0.
    const bool had = manager()->getKillCount() > 0;
    manager()->setKillCount(kills);
    return had;
  };
});

namespace {
// Uses up the bonus.
class ArenaFight : public ArenaStart {
public:
  using ArenaStart::ArenaStart;

protected:
  int reasonOf(int code, const Fields& answer) const override {
    if (code == Fields::failed) manager()->setBuffSkill(0); // if it is not used up, the next draw tells it again
    constexpr int notNow = 2; // the server no longer offers this rival, or knows of less energy
    // Code 2 gets its own alert, which leads back to the arena, and is then passed on as a plain
    // failure. Other codes keep the treatment of ArenaStart.
    if (code != notNow) return ArenaStart::reasonOf(code, answer);
    YNetManager::shareYNetManager()->renew();
    alert("B-221", returnToArena);
    return Fields::failed;
  }
  Ref<BattleInitInfo> battleOf(const Fields& answer) const override {
    auto battle = ArenaStart::battleOf(answer);
    // The bonus is dropped even when no battle could be read from the answer.
    manager()->setBuffSkill(0);
    // A count of 0 leaves the stored streak as it is.
    if (battle && battle->getKillCount() > 0) manager()->setKillCount(battle->getKillCount());
    return battle;
  }
};
} // namespace

void prepareFight(int type, const std::string& userId) {
  pushScreen(make<WStarGameLayer>(make<ArenaFight>(type, toInt(userId))));
}
