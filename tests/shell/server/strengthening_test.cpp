#include "shell/server/client.h"

using testing::ElementsAre;

TEST_F(ServerTest, StrengthensEquipment) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  const auto piece = [&](const std::string& id) {
    const Fields all = client.ask(12);
    const auto at = std::ranges::find(all, id);
    return Fields(at, at + 27);
  };

  const std::string sword = "equip-7", hammer = "equip-3", shield = "equip-9", material = "equip-4",
                    broken = "equip-10";
  const struct {
    Fields request; // a piece, the kind of strokes, and the level to reach
    const char* code;
  } refusals[] = {
      {{}, "3"},
      {{"nobody's", "1", "1"}, "3"},
      {{material, "1", "1"}, "5"},
      {{broken, "1", "1"}, "5"},
      {{sword, "1", "11"}, "4"},
      {{sword, "1", "0"}, "6"},
      {{sword, "1"}, "6"},
      {{sword, "4", "1"}, "6"},
      {{shield, "1", "30"}, "1"},
      {{shield, "3", "20"}, "2"},
  };
  const Fields before = client.ask(12);
  for (auto& [request, code] : refusals) {
    EXPECT_THAT(client.ask(42, request), ElementsAre(code)) << server::formatFields(request);
    // The client may have missed what became of the piece.
    if (code == std::string("3") || code == std::string("6")) {
      EXPECT_EQ(client.read(8)[0], *code == '3' ? "0" : "3");
    }
  }
  EXPECT_EQ(client.ask(12), before);

  // Perfect strokes bring three times as much.
  EXPECT_THAT(client.ask(42, {sword, "3", "2"}), ElementsAre("0", sword, "0", "2", "6", "2800", "0", "0", "2", "0"));
  EXPECT_EQ(client.read(8)[0], "3");
  const Fields strong = piece(sword);
  EXPECT_THAT(Fields(strong.begin() + 3, strong.begin() + 24),
              ElementsAre("2", "0", "2", "5", "4", "3", "4", "0", "0", "10", "4", "0", "0", "0", "0", "0", "10", "2240",
                          "4", "0", "0"));
  EXPECT_THAT(client.ask(42, {sword, "3", "2"}), ElementsAre("6")); // the same stroke again
  client.read(8);

  // The tenth level of a fine piece brings an extra attribute, which is locked.
  const Fields risen = client.ask(42, {hammer, "1", "10"});
  ASSERT_EQ(risen.size(), 11u);
  EXPECT_THAT(Fields(risen.begin(), risen.begin() + 6), ElementsAre("0", hammer, "0", "10", "0", "12000"));
  client.read(8);
  const Fields fine = piece(hammer);
  EXPECT_EQ(fine[18], "1");
  EXPECT_EQ(fine[19], risen[10]);
  EXPECT_EQ(fine[21], "0");
  EXPECT_EQ(client.ask(10)[8], "85200");
}
