/*
 * Hands made-up answers to the callbacks of the team manager and checks the teams they leave
 * behind. One test follows the heroes' places through several arrangements, some with a hired
 * hero; the other collects the code told by each notice. Callback 18 has to come first, since
 * later answers refer to its teams by id.
 */
#include "player/teams.h"

#include "engine/io/notices.h"
#include "player/card_system.h"
#include "player/game.h"

using Texts = std::vector<std::string>;

// Letters up to F are the player's own cards.
TEST_F(Game, LeavesTheHiredHeroOutOfThePlaces) {
  for (const char* id : {"A", "B", "C", "D", "E", "F"})
    KCardSystem::shareKCardSystem()->addCardInfoModelToList(eng::make<KCardInfoModel>(id, 1));
  auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  EXPECT_TRUE(teams->getTeamHeroQueneWithoutEmployByGameModeId(StageMode).empty());
  // Three modes are put on team 7, whose record follows: no heroes and the pet slots 0 and -1.
  teams->protocolCallback18(false, {0, 7, 7, 7, 7, 0, 0, 0, 0, -1});
  struct Case {
    Texts places, own;
  };
  // Six places are reduced to five. The hired H leaves a "0" behind, or nothing if it stood sixth.
  // An own hero in the sixth place moves into a gap, as E does in the third case, and is dropped
  // when there is none, as F is.
  for (auto& [places, own] : std::vector<Case>{
           {{"A", "B", "C", "D", "E", "H"}, {"A", "B", "C", "D", "E"}},
           {{"A", "B", "H", "C", "D", "0"}, {"A", "B", "0", "C", "D"}},
           {{"A", "0", "B", "C", "D", "E"}, {"A", "E", "B", "C", "D"}},
           {{"A", "0", "B", "0", "C", "0"}, {"A", "0", "B", "0", "C"}},
           {{"A", "B", "C", "D", "E", "F"}, {"A", "B", "C", "D", "E"}},
           {{"A", "0", "H", "B", "C", "0"}, {"A", "0", "0", "B", "C"}},
       }) {
    Fields answer{0, 7};
    for (auto& place : places) answer.add(place);
    teams->protocolCallback216(false, answer);
    EXPECT_EQ(teams->getTeamHeroQueneWithoutEmployByGameModeId(StageMode), own);
  }
}

TEST_F(Game, ChangesTeamsOnlyByWholeAnswers) {
  auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  std::vector<std::string> results;
  for (const char* notice : {"W_Recieve_TeamHero_Notification", "W_Change_TeamHero_Notification",
                             "W_Change_TeamPet_Notification", "W_Recieve_TeamHero_Position_Notification"})
    eng::notices::on(teams, notice, [&](const eng::Value& told) { results.push_back(told.list()->at(0).string()); });
  // Team 13 is given to a mode but has no record, so that mode has no heroes. Hero "a" is in both
  // teams and is listed once.
  teams->protocolCallback18(false, {0, 11, 12, 13, 11, 0, 0, 1, "a", 0, -1, 12, 0, 0, 2, "b", "a", 0, -1});
  EXPECT_EQ(teams->getTeamId(FairylandMode), 11);
  EXPECT_TRUE(teams->getTeam(tGameMode(3)).heroes.empty());
  EXPECT_EQ(teams->getAllTeamHeros(), (Texts{"a", "b"}));
  // A count of -5 spoils the whole answer, so even the complete record with "other" before it is
  // not taken over.
  teams->protocolCallback18(false, {0, 11, 12, 13, 11, 0, 0, 1, "other", 0, -1, 12, 0, 0, -5});
  teams->protocolCallback30(true, {});
  teams->protocolCallback30(false, {0, 99, 0, 0, "x"}); // a team that nobody knows
  teams->protocolCallback197(false, {0, 11, "5001"});
  teams->protocolCallback197(false, {3});
  // The places of team 11 are complete, but those of team 12 break off, so neither is kept.
  teams->protocolCallback216(false, {0, 11, "a", 0, 0, 0, 0, 0, 12, "b"});
  // One code for each of the seven calls: -1 for a failed or incomplete answer, otherwise the
  // server's own. The unknown team 99 is reported with 0 yet not added.
  EXPECT_EQ(results, (Texts{"0", "-1", "-1", "0", "-1", "3", "-1"}));
  EXPECT_EQ(teams->getTeam(StageMode).heroes, (Texts{"a"}));
  EXPECT_TRUE(teams->getTeam(StageMode).queue.empty());
  EXPECT_EQ(teams->getTeams().size(), 2u);
}
