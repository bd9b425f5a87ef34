// What activities bring, with its answer lost.
#include "activities/invitations.h"
#include "activities/raffle.h"
#include "activities/wishes.h"
#include "navigation/news.h"
#include "player/lost_answers.h"

static auto* raffle() { return JCarnivalSystem::shareJCarnivalSystem(); }

TEST_P(LostAnswers, OfActivities) {
  // Puts all that these activities change for the player into one line, so that two states can be
  // compared as text.
  const auto standing = [] {
    return eng::fmt("card of the day %d, may pray %d, free draws %d",
                    KUserInformationModel::shareKUserInformationModel()->getIsLoginRewards(),
                    newsOf("KWelfareLayer", "wishes"), raffle()->hintNumber());
  };
  ASSERT_TRUE(upToDate());
  // The server is prepared before anything is asked, so that the wish and the invitations have
  // something to give.
  server->control("set wish 101");
  server->control("set wish-end 4000000000");
  server->control("set wish-prayers 4");
  server->control("set invited 1; 2; 3");
  // The requests pass empty callbacks: what counts is the state that the player's systems keep,
  // not what a screen makes of the answer.
  showsWhatIsTrue(
      {{"a card of the day", [this] { net->ask(26, {}, {}); }},
       {"a wish comes true", [] { WPrayDesireConnectServer::shareWPrayDesireConnectServer()->doPrayDesire({}); }},
       {"the lucky draw", [] { raffle()->requestLuckDraw(LuckyDraw, {}); }},
       {"the grand draw", [] { raffle()->requestLuckDraw(GrandDraw, {}); }},
       {"friends have come", [] { WInvitationConnectServer::receiveInvitationAwards(2, {}); }}},
      standing);
}
