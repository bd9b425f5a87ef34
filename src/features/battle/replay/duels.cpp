// Battles with another player: on the ladder, in the arena, and with a friend.
#include "battle/replay/controller.h"
#include "battle/replay/results.h"
#include "battle/replay/scene.h"
#include "navigation/screens.h"
#include "player/user.h"

using namespace eng;

namespace {

// A revenge goes straight to a screen, while any other fight is settled through the ladder's hook.
class LadderMode : public BattleMode {
  const char* timeLimit() const override { return "pvp"; }
  const char* music() const override { return "audio/pvp_bgm.mp3"; }

  void settle() override {
    battle->resetBattleSpeed();
    const auto& ladder = battleHooks.ladder;
    constexpr auto defeat = "WPvpLadderAccountUI";
    const bool won = battle->getIsWin();
    // A lost revenge opens the defeat screen if that can be filled; otherwise the way leads back
    // to the replay. The hook is not called in either case.
    if (about().getIsAvenge())
      return won || !screens::filled(defeat) ? BattleScene::replaceToReplay() : BattleScene::leave(defeat);
    if (!ladder.balanceAction) return BattleScene::leave();
    ladder.balanceAction(won);
  }
};

// Both outcomes lead to the same result screen. After a victory it waits until the menu is left,
// which calls eixtBalanceMenu(); after a defeat it comes by itself a second later.
class ArenaMode : public BattleMode {
  const char* music() const override { return "audio/pvp_bgm.mp3"; }
  // Declaring showBanner(bool) here hides the base's version with three arguments, so the call has
  // to name BattleMode.
  void showBanner(bool win) override { BattleMode::showBanner(win, YBattleUI::WinningStreak, about().getKillCount()); }

  void settle() override {
    battle->resetBattleSpeed();
    request(212, {now()});
  }
  bool settled(int code, const Fields& answer) override {
    // Field 3 is the last one read, so four are needed. For a shorter answer with code 0, false
    // lets hear() offer another try; with a different code it brings up the refusal.
    if (code != 0 || answer.count() < 4) return false;
    result_->setCurScore(answer.num(1));
    result_->setCurFriendScore(answer.num(2));
    result_->setFearless(answer.num(3));
    result_->setdropArr(about().getDropArr());
    if (battle->getIsWin()) openMenu(WonArena);
    else battle->after(1, {this, &ArenaMode::showResult});
    return true;
  }
  void eixtBalanceMenu(int, int) override {
    menu->locked = true;
    showResult();
  }
  void showResult() { BattleScene::leave("WPvpIntegralAccountUI", result_); }

  // A member, because after a victory it is shown only once the menu is left, when settled() has
  // long returned.
  Ref<WPvpIntegralResultInfo> result_ = make<WPvpIntegralResultInfo>();
};

class FriendMode : public BattleMode {
  void finished(const battle::FinishedEvent& event) override { finishWithSurvivors(event); }
  void showBanner(bool win) override { BattleMode::showBanner(win, battle->getStarCount()); }

  void settle() override {
    if (about().getIsFriendReplay()) BattleScene::replaceToReplay();
    else request(418, {now()});
  }
  const char* refusal() const override { return "X-020"; }
  bool settled(int code, const Fields& answer) override {
    if (code != 0 || answer.count() < 4) return false;
    auto result = make<PFriendAccountBalanceDataNode>();
    result->setUserId(answer.text(1));
    result->setIsWin(answer.flag(2));
    result->setLootCion(answer.num(3));
    result->setIsFriendAvenge(about().getIsAvenge());
    KUserInformationModel::shareKUserInformationModel()->requestUserInformation(false); // tells his coins
    BattleScene::leave("PFriendAccountUi", result);
    return true;
  }
};

// Constructing these rows registers the classes, so that BattleMode::of() can make a mode from the
// number of its kind.
const BattleMode::Row<LadderMode> ladder(LadderBattle);
const BattleMode::Row<ArenaMode> arena(ArenaBattle);
const BattleMode::Row<FriendMode> withFriend(FriendBattle);

} // namespace
