/*
 * Asks the server about the ladder and turns its answers, which are plain rows of fields, into
 * records. Each request hands its answer to a reader that checks the code first and, on an error,
 * returns a record with nothing but that code. The callback is told in either case, so whoever
 * asks has to look at the code before the rest. Honour goes into the user model before the
 * callback runs, which lets screens read it from there. entryOf() finally makes a record into a
 * row for the lists.
 */
#include "ladder/records.h"

#include "navigation/screens.h"
#include "network/manager.h"
#include "player/card_system.h"
#include "player/listed.h"
#include "player/others_card.h"
#include "player/rewards.h"
#include "player/user.h"
#include "ui/alerts.h"

using namespace eng;

static auto* net() { return YNetManager::shareYNetManager(); }

// The enums name positions in the answer, so their order is the server's. The qualifying stage
// fills 1 to 4 and the total one 7 to 10; TotalRank merely moves the count on, so that TotalLeft
// becomes 11.
static RHightLadderInterInfor readLadder(bool failed, const Fields& answer) {
  enum { Code, Qualifying, ResultsEvery = 5, QualifyingLeft, Total, TotalRank = 10, TotalLeft, Honour, Group, First };
  enum { Open, From, To, Rank };
  constexpr int nextChange = 15;
  // Four fields in a row, and the time left from a place of its own: stage(7, 11) reads 7 to 10
  // and then 11.
  const auto stage = [&](int at, int left) {
    return LadderStage{.isOpen = answer.flag(at + Open),
                       .from = answer.num64(at + From),
                       .to = answer.num64(at + To),
                       .rank = answer.num(at + Rank),
                       .left = answer.num(left)};
  };
  const int code = answer.result(failed, nextChange);
  if (code != 0) return {.code = code};
  // A group outside 1 to 4 becomes 0, that is none. The screens use the number less one as an
  // index into four groups, so a 5 would reach past the end.
  return {.code = code,
          .qualifying = stage(Qualifying, QualifyingLeft),
          .total = stage(Total, TotalLeft),
          .resultsEvery = answer.num(ResultsEvery),
          .honour = answer.num(Honour),
          .group = answer.num(Group) >= 1 && answer.num(Group) <= 4 ? answer.num(Group) : 0,
          .isFirst = answer.flag(First),
          .nextChange = answer.num(nextChange)};
}

void request241(Answer<RHightLadderInterInfor> told) {
  net()->ask(241, {}, [told](bool failed, const Fields& answer) {
    const auto ladder = readLadder(failed, answer);
    // Stored before told() runs, because the ladder's first screen shows the honour from the user
    // model and not from this record.
    if (ladder.code == 0) KUserInformationModel::shareKUserInformationModel()->setMarking(ladder.honour);
    told(ladder);
  });
}

// Four fields, then the rows, nine fields each: the first starts at 4, the second at 13. The check
// of the length goes as far as BestRival, so a list without rows is still valid.
static RHightLadderRankData readList(bool failed, const Fields& answer) {
  enum { Code, List, MyRank, BestRival, Rows };
  enum { Rank, Honour, User, Name, Level, Hero, Breakthroughs, Experience, Power, Width };
  RHightLadderRankData list{.code = answer.result(failed, BestRival)};
  if (list.code != 0) return list;
  list.battleId = answer.num(List);
  list.myRank = answer.num(MyRank);
  list.bestRival = answer.num(BestRival);
  for (auto& row : answer.groups(Rows, Width))
    list.rows.push_back({.rank = row.num(Rank),
                         .honour = row.num(Honour),
                         .userId = row.text(User),
                         .name = row.text(Name),
                         .level = row.num(Level),
                         .hero = row.num(Hero),
                         .breakthroughs = row.num(Breakthroughs),
                         .experience = row.num(Experience),
                         .power = row.num(Power)});
  return list;
}

void request242(int list, Answer<RHightLadderRankData> told) {
  net()->ask(242, {list}, [told](bool failed, const Fields& answer) { told(readList(failed, answer)); });
}

// Position 7 is skipped but counts, so the heroes start at 8.
static RCCPvpOpponent readOpponent(bool failed, const Fields& answer) {
  enum { Code, User, Name, Level, Account, FirstPet, SecondPet, Unused, Heroes };
  RCCPvpOpponent player{.code = answer.result(failed, Unused)};
  if (player.code != 0) return player;
  player.userId = answer.text(User);
  player.name = answer.text(Name);
  player.account = answer.text(Account);
  player.level = answer.num(Level);
  player.pets[0] = answer.num(FirstPet);
  player.pets[1] = answer.num(SecondPet);
  // Keeps the server's order, in which the first hero is shown as the leader. A card that cannot
  // be made is left out, so the list holds no null, but the later ones move up.
  for (auto& hero : answer.groups(Heroes, othersCardWidth))
    if (auto card = othersCard(player.userId, hero, 0)) player.heroes.push_back(card);
  return player;
}

void request209(const std::string& userId, Answer<RCCPvpOpponent> told) {
  net()->ask(209, {userId}, [told](bool failed, const Fields& answer) { told(readOpponent(failed, answer)); });
}

// Honour.

static int honourTold(bool failed, const Fields& answer) {
  const int code = answer.result(failed, 1);
  if (code == 0) KUserInformationModel::shareKUserInformationModel()->setMarking(answer.num(1));
  return code;
}

void request213(Answer<> told) {
  net()->ask(213, {}, [told](bool failed, const Fields& answer) { told(honourTold(failed, answer)); });
}

void request243(const std::vector<int>& offers, Answer<> told) {
  Fields request;
  // The offers are sent one after another as the fields of the request, without a count before
  // them.
  for (int offer : offers) request.add(offer);
  const auto exchanged = [told](bool failed, const Fields& answer) {
    constexpr int rewards = 2;
    // Sets the new honour before the rewards, which start at position 2, right behind it.
    const int code = honourTold(failed, answer);
    if (code == 0) {
      for (auto& reward : YDropNode::read(answer, rewards)) reward->getAwardLogic();
      alert("Z-410");
    } else {
      refused(code, {"Z-771", "B-359"});
    }
    // Told after success and refusal alike, once the rewards are given and the message is shown.
    told(code);
  };
  net()->ask(243, request, exchanged, 5000);
}

// How lists show them.

PlayerEntry entryOf(const RHightLadderRankItem& player) {
  // The player's own power is worked out now, since the one in the list may be older than his last
  // change of team.
  const bool own = isMe(player.userId);
  const int power = own ? myPower() : player.power;
  return {.userId = player.userId,
          .name = player.name,
          .place = player.rank,
          .hero = player.hero,
          .breakthroughs = player.breakthroughs,
          .level = heroLevel(player.hero, player.experience),
          .lines = {{"pvp_zdll.png", std::to_string(power), 50}},
          .faceTapped = [id = player.userId, power] {
            // The id and the power are copied, as the record may be gone when the face is tapped.
            // The detail screen then shows the same power as the row. No third entry is given, so
            // it uses the style for other players.
            overlayScreen(screen("RCCpvpOppInfor", list({id, power})));
          }};
}
