// What members pay for and gain, with its answer lost.
#include "guild/guild.h"
#include "player/lost_answers.h"

TEST_P(LostAnswers, OfAGuild) {
  // This keeps the function, not its result, so each use below fetches the guild system anew.
  const auto guild = NGuildManager::shareGuildSystem;
  const auto standing = [=] {
    auto* own = guild();
    // Everything a step can change in the guild goes into one text, so two states can be compared
    // as strings. Letter ids are included because a settled letter may disappear.
    std::string all = eng::fmt("%d %d %d %d %d %d\n", own->getGuildLevel(), own->getGuildExp(), own->getSignetSkillId(),
                               own->getGuildContribution(), own->getCanContribution(), own->getFightStatus());
    for (auto& letter : own->getMessages()) all += letter.messageId + "\n";
    return all;
  };
  ASSERT_TRUE(upToDate());
  server->control("set coins 5000000");
  server->control("set guild-contribution 1000");
  // The first value is the letter's id, which the last step names to take its reward. Coins and
  // contribution are set beforehand so that the steps can be paid for.
  server->control("set guild-letters 900; 8; Owls; Ann; Ben; Cid; 0; 2; 20; -; won; 1700000000; 0; 0");
  showsWhatIsTrue({{"a guild is founded", [=] { guild()->request381("Night Owls", ""); }},
                   {"coins are given", [=] { guild()->request398(NGuildManager::Coins, 80000); }},
                   {"a hero is given", [=] { guild()->request398(NGuildManager::Heroes, 0, {"card-10"}); }},
                   {"the signet is exchanged", [=] { guild()->request399(500105); }},
                   {"goods are taken", [=] { guild()->request396({"30"}, 0); }},
                   {"other neighbours are found", [=] { guild()->request424(); }},
                   {"the reward of a war is taken", [=] { guild()->request425("900"); }}},
                  standing);
}
