/*
 * Takes the player from a ladder list into a fight, settles it with the server and brings him
 * back. fight() and takeRevenge() note the rival and the kind of fight in the shared controller
 * before they push the screen before the battle. When the battle is over, the hook calls
 * balanceAction(), whose answer reaches settled(). A victory goes straight on to comeBack(), a
 * defeat first to its own screen, which calls comeBack() when it is left. comeBack() relies on
 * what the earlier steps stored, so that order has to hold.
 */
#include "ladder/fights.h"

#include "battle/replay/hooks.h"
#include "battle/replay/mode.h"
#include "battle/replay/scene.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "ladder/screens.h"
#include "navigation/screens.h"
#include "navigation/way_back.h"
#include "network/manager.h"
#include "player/listed.h"
#include "player/user.h"
#include "player/vigor.h"
#include "support/systems.h"
#include "team/pre_battle.h"
#include "team/special_starts.h"
#include "ui/alerts.h"

using namespace eng;

static const systems::Hook clean(systems::Clean::Player, Single<RHightLadderController>::clean);
// The controller is looked up when a battle ends and not captured, so the hook keeps no pointer to
// an older instance.
static const systems::Hook battles(systems::Launch::Entrance, [] {
  battleHooks.ladder.balanceAction = [](bool won) {
    RHightLadderController::shareHightLadderController()->balanceAction(won);
  };
});

// Asks for one group at a time and calls itself with the longer list. With two groups known it
// asks for number 3, so group n always ends up at index n - 1, which the screen of the groups
// relies on.
void requestGroups(Answer<LadderGroups> told, LadderGroups known) {
  constexpr int groups = 4;
  const int next = int(known.size()) + 1;
  request242(next, [=](const RHightLadderRankData& group) {
    // One failure drops the groups already collected: whoever asked gets all four or an empty
    // list.
    if (group.code != 0) return told({});
    LadderGroups all = known;
    all.push_back(group);
    if (next == groups) told(all);
    else requestGroups(told, std::move(all));
  });
}

// When the answer carries an error code, no screen opens.
void RHightLadderController::open() {
  request241([](const RHightLadderInterInfor& ladder) {
    if (ladder.code == 0) pushScreen(ladderHome(ladder));
  });
}

// Fights.

PlayerEntry ladderRow(const RHightLadderRankItem& player, const RHightLadderRankData& list, Call<void()> outdated) {
  // The player's own row shows his energy. A rival gets a fight button if a callback was given and
  // his rank lies between bestRival and the player's: with myRank 50 and bestRival 40, ranks 40 to
  // 49 have one. With myRank 0 no rank from 1 on has one.
  auto row = entryOf(player);
  if (isMe(player.userId))
    row.lines.push_back({"pvp_tili.png", std::to_string(KVigorSystem::shareKVigorSystem()->getEnergy()), 30});
  else if (outdated && player.rank < list.myRank && player.rank >= list.bestRival)
    row.buttons = {{.picture = "pvp_battle_pk.png",
                    .tapped = [player, outdated, rank = list.myRank, qualifying = list.battleId != AllPlayers] {
                      // The row outlives the list it was made from, so the rival, the rank and the
                      // stage are captured as copies.
                      RHightLadderController::shareHightLadderController()->fight(player, rank, qualifying, outdated);
                    }}};
  return row;
}

void RHightLadderController::fight(const RHightLadderRankItem& rival, int myRank, bool qualifying,
                                   Call<void()> outdated) {
  setNickName(rival.name);
  setTeamPower(rival.power);
  qualifying_ = qualifying;
  // Cleared here because an earlier takeRevenge() may have left it set, and comeBack() would then
  // lead to the mailbox.
  revenge_ = false;
  // Leaves the screen before the battle, then has the list asked for anew. For code 11 it also
  // posts the notice on which the ladder's first screen refreshes itself. It calls outdated
  // unchecked; ladderRow() makes no button without one.
  const auto backToList = [outdated](int code) {
    constexpr int closed = 11;
    if (auto* main = LTabBarController::shareLTabBarController()) main->goBackLayer();
    outdated();
    if (code == closed) notices::post("ladder stage ended");
  };
  pushScreen(make<WStarGameLayer>(make<LadderStart>(LadderOpponent{.userId = toInt(rival.userId),
                                                                   .rank = rival.rank,
                                                                   .myRank = myRank,
                                                                   .qualifying = qualifying,
                                                                   .outdated = backToList})));
}

// Leaves qualifying_ as it was, since comeBack() returns for a revenge before it reads that flag.
void RHightLadderController::takeRevenge(const std::string& message, std::string name, int power) {
  setNickName(std::move(name));
  setTeamPower(power);
  revenge_ = true;
  pushScreen(make<WStarGameLayer>(make<LadderRevengeStart>(message)));
}

// The way back.

void RHightLadderController::balanceAction(bool won) {
  // The result travels in the capture: settled() needs it to choose between the way back and the
  // screen of a defeat.
  YNetManager::shareYNetManager()->ask(
      247, {KUserInformationModel::deviceTime()},
      {this, [=, this](bool failed, const Fields& answer) { settled(won, failed, answer); }});
}

// A failed request with no tab bar present is left to BattleMode::unanswered(); in the other cases
// the home menu opens.
static void goHome(bool failed) {
  if (failed && !LTabBarController::shareLTabBarController()) return BattleMode::unanswered();
  mainScene()->gotoHomeMenuLayer();
}

void RHightLadderController::settled(bool won, bool failed, const Fields& answer) {
  enum { Code, Rose, Before, After };
  // Returns before settlement_ and places_ are written, so a failed request leaves the values of
  // the fight before.
  if (failed) return goHome(failed);
  settlement_ = answer.result(failed, After);
  // A smaller rank is better, hence before minus after: from 120 to 95 is a rise of 25. Without a
  // rise, or with a code other than 0, it is 0 and no places are announced.
  places_ = settlement_ == 0 && answer.flag(Rose) ? answer.num(Before) - answer.num(After) : 0;
  won ? comeBack() : BattleScene::leave("WPvpLadderAccountUI");
}

void RHightLadderController::comeBack() {
  if (revenge_) return backToMail(1);
  enum { Settled, Broken, NotCounted };
  // Codes 0 to 2 lead back to the ladder, any other to the home menu.
  if (settlement_ < Settled || settlement_ > NotCounted) return goHome(false);
  // Copies the code and the places, because the message comes later than this call. The list goes
  // on top of the ladder's first screen, so that screen lies beneath it.
  const auto show = [code = settlement_, places = places_](const RHightLadderInterInfor& ladder,
                                                           const Call<Ref<Node>()>& makeList) {
    auto* main = backTo(duelsTab, [] { return screen("RPvpInter"); });
    main->pushLayerNoVisible(ladderHome(ladder));
    main->pushLayerNoVisible(makeList());
    main->after(1, [=] {
      if (!refused(code, {"B-360", "B-361"}) && places > 0) alert(words("B-366", places));
    });
  };
  request241({this, [=, this](const RHightLadderInterInfor& ladder) {
                if (ladder.code != 0) return goHome(ladder.code == Fields::failed);
                // The ladder is asked for again after the fight, so the group is the present one.
                // A player who is in no group now skips this branch.
                if (qualifying_ && ladder.group > 0)
                  return requestGroups([=](const LadderGroups& groups) {
                    show(ladder, [=] { return groups.empty() ? nullptr : ladderGroups(ladder, groups); });
                  });
                // A qualifying fight gets this far if the player has no group any more, and then
                // makeList gives null. After a fight of the total stage the ranking follows if the
                // code is 0 or he is in no group.
                const bool inTotal = !qualifying_ && (settlement_ == Settled || ladder.group == 0);
                show(ladder, [=] { return inTotal ? totalRanking(ladder.total) : nullptr; });
              }});
}
