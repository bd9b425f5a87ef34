/*
 * Feeds the battle messages one server answer after another and compares the title and the text
 * made of each. The kind and the outcome choose the sentence, and the days passed go into the
 * title: a ladder attack of today has B-469, one of two days ago B-470 with the 2.
 */
#include "mail/battle_messages.h"

#include "data/texts.h"
#include "navigation/main_scene.h"

struct BattleReports : MainScene {};
TEST_F(BattleReports, TellWhatHasHappened) {
  auto* messages = BattleMessages::shareBattleMessages();
  const struct { // as the server tells: kind, whether the player won, and a rank or a round
    int kind, won;
    const char* place;
    int days;
    std::string title, text;
  } cases[] = {
      {LadderAttack, 1, "7", 0, words("B-469"), "Ben attacked you, and you won."},
      {LadderAttack, 0, "7", 2, words("B-470", 2), "Ben attacked you and won. Your rank is now 7."},
      {LadderRevenge, 0, "7", 0, words("B-469"), "Ben took revenge on you. Your rank is now 7."},
      {FriendRaid, 1, "0", 0, words("A-225"), words("A-227", "Ben")},
      {FriendRaid, 0, "90", 1, words("A-226", 1), words("A-228", "Ben", 90)},
      {WarQualifier, 1, "0", 0, words("A-266"), ""},
      {WarGroupStage, 0, "0", 0, words("A-266"), words("A-248", words("A-254"), "Ben")},
      {WarRound, 1, "Final", 3, words("A-267", 3), words("A-246", "Final", "Ben")},
      {WarPrediction, 0, "0", 3, words("A-265"), "Ben"},
  };
  for (auto& one : cases) {
    // A message takes nine fields, from the 5 on. The second one breaks off after three, so it
    // must not count, and each new answer replaces the list instead of adding to it.
    messages->protocolCallback364(false,
                                  {0, 1, 5, 77, "Ben", one.kind, one.won, one.place, 1, one.days, 0, 6, 78, "cut off"});
    ASSERT_EQ(messages->getVideoMessageInfoModelArr().size(), 1u);
    const auto& message = messages->getVideoMessageInfoModelArr()[0];
    EXPECT_EQ(message.title(), one.title);
    EXPECT_EQ(message.text(), one.text);
  }
  // Neither a refusal nor a failed request may clear the last list.
  messages->protocolCallback364(false, {1});
  messages->protocolCallback364(true, {});
  EXPECT_EQ(messages->getVideoMessageInfoModelArr().size(), 1u);
}
