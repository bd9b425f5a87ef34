/*
 * Sends the arena's requests and turns the numbered fields of the answers into the models of the
 * screens. Each request checks the result code first, and reads the other fields when that is 0.
 * Where something was bought, the price in the answer is booked here, so callers must not book it
 * again. The callback is told of refusals too, through the code or, for a bonus, through 0.
 */
#include "arena/records.h"

#include "network/manager.h"
#include "player/coins.h"
#include "player/prepaid.h"
#include "ui/alerts.h"

using namespace eng;

static auto* net() { return YNetManager::shareYNetManager(); }

void request205(BonusWheel wheel, Answer<int> told) {
  // Positions of the fields in the answer; the order is the server's and must not change.
  enum { Code, Kind, Price, Skill };
  net()->ask(205, {int(wheel)}, [=](bool failed, const Fields& answer) {
    // A refusal ends here with 0, before anything is taken from the player's balance.
    if (refused(answer.result(failed, Skill), {"B-015", "B-129", "Z-773"})) return told(0);
    // The balance is changed by the price with its sign turned: a price of 500 is booked as -500.
    // Coins are read as a 64-bit number, diamonds as a plain one.
    if (wheel == CoinWheel) KCoinSystem::shareKCoinSystem()->rectifyCoin(-answer.num64(Price));
    else KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(-answer.num(Price));
    told(answer.num(Skill));
  });
}

void request206(Answer<RCCPvpStartModel> told) {
  enum { Code, Rank, Score, Qualifies, Joined, Left };
  net()->ask(206, {}, [told](bool failed, const Fields& answer) {
    // Here result() is given Joined and not the last field, Left, whose value may be unknown and
    // is then 0.
    RCCPvpStartModel standing{.code = answer.result(failed, Joined)};
    // With another code the rest of the model keeps its defaults.
    if (standing.code == 0)
      standing = {.code = 0,
                  .rank = answer.num(Rank),
                  .score = answer.num(Score),
                  .joinBattle = answer.flag(Joined),
                  .haveQua = answer.flag(Qualifies),
                  .left = answer.num(Left)};
    told(standing);
  });
}

// From the number of somebody on, both lists tell the same in the same order.
static RCCPvpRankItem readPlayer(const Fields& row, int first) {
  // Offsets from first, 0 to 8. Rivals start at 0 and fill 9 fields; in the ranking the rank comes
  // before them, so they start at 1 and the row has 10.
  enum { User, Name, Level, Hero, Breakthroughs, Experience, Score, Kills, Power };
  RCCPvpRankItem player;
  player.userId = row.text(first + User);
  player.name = row.text(first + Name);
  player.level = row.num(first + Level);
  player.hero = row.num(first + Hero);
  player.breakthroughs = row.num(first + Breakthroughs);
  player.experience = row.num(first + Experience);
  player.score = row.num(first + Score);
  player.kills = row.num(first + Kills);
  player.power = row.num(first + Power);
  return player;
}

void request207(Answer<RCCPvpRankModel> told) {
  enum { Code, Rewards };
  constexpr int rewardWidth = YDropNode::Plain, width = 10;
  net()->ask(207, {}, [told](bool failed, const Fields& answer) {
    RCCPvpRankModel ranking{.code = answer.result(failed, Rewards)};
    if (ranking.code == 0) {
      // Room is how many whole rewards fit behind the code and the count. If a reward took 4
      // fields, an answer of 18 would have room for (18 - 2) / 4 = 4, and a told count of 9 would
      // be cut to 4.
      const int room = (answer.count() - Rewards - 1) / rewardWidth, rewards = std::clamp(answer.num(Rewards), 0, room);
      // The players follow the rewards directly: 4 rewards of 4 fields would put the first player
      // at 2 + 16 = 18.
      const int players = Rewards + 1 + rewards * rewardWidth;
      ranking.rewards = YDropNode::read(answer, Rewards + 1);
      // read() was not told how many rewards there are, so what it took from the players' fields
      // is cut off.
      ranking.rewards.resize(size_t(rewards));
      for (auto& row : answer.groups(players, width)) {
        ranking.players.push_back(readPlayer(row, 1));
        ranking.players.back().rank = row.num(0);
      }
    }
    told(ranking);
  });
}

// Shared by requests 208 and 210, whose answers have the same fields.
static RCCPvpFindOpponent readRivals(bool failed, const Fields& answer) {
  enum { Code, Type, PaidWith, Paid, FreeLeft, NextCurrency, NextPrice, Players };
  constexpr int width = 9;
  RCCPvpFindOpponent rivals{.code = answer.result(failed, NextPrice)};
  if (rivals.code != 0) return rivals;
  // Books what this search has cost. The return above keeps a refused search from being booked.
  payWith(answer.num(PaidWith), answer.num(Paid));
  rivals.type = answer.num(Type);
  rivals.nextCurrency = answer.num(NextCurrency);
  rivals.nextPrice = answer.num(NextPrice);
  for (auto& row : answer.groups(Players, width)) rivals.players.push_back(readPlayer(row, 0));
  return rivals;
}

void request208(int type, Answer<RCCPvpFindOpponent> told) {
  net()->ask(208, {type}, [told](bool failed, const Fields& answer) {
    const auto rivals = readRivals(failed, answer);
    // A plain failure gets no alert here, but the callback still learns its code.
    if (rivals.code != 0 && rivals.code != Fields::failed) alert("B-381");
    told(rivals);
  });
}

// Sends the currency that the player was last shown along with the type. If others are no longer
// free, the code is NoneFree, and the rivals' screen reacts to it.
void request210(const RCCPvpFindOpponent& known, Answer<RCCPvpFindOpponent> told) {
  net()->ask(210, {known.type, known.nextCurrency}, [told](bool failed, const Fields& answer) {
    // This code is tested apart and has the same text as a refusal in request208().
    constexpr int closed = 11;
    const auto rivals = readRivals(failed, answer);
    if (rivals.code == closed) alert("B-381");
    else refused(rivals.code, {nullptr, "B-129", "B-015", "B-380"});
    told(rivals);
  });
}

// The cast picks the overload for the ladder's item, which fills the common part. Without it the
// function would call itself without end.
PlayerEntry entryOf(const RCCPvpRankItem& player) {
  auto row = entryOf(static_cast<const RHightLadderRankItem&>(player));
  row.score = player.score;
  return row;
}
