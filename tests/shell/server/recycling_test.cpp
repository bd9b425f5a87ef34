/*
 * Sends a list of requests for one new player and compares the answers, then looks at what is left
 * in his bag. 41 gives points for equipment, 93 takes strengthening back and 94 takes a thing
 * apart. The rows build on each other, as things and tools are used up on the way.
 */
#include "shell/server/client.h"

using testing::ElementsAre;

// Of a new player: a strengthened sword, a shield that can be taken apart, simple swords, and two of each tool.
TEST_F(ServerTest, TurnsEquipmentIntoPointsAndMaterials) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  const struct {
    int command;
    Fields request, answer;
    // How many messages of command 8 follow the answer. The loop reads just as many, so none is
    // left for the next row.
    int pushes = 0;
  } cases[] = {
      {41, {}, {"1"}},
      {41, {"nobody's"}, {"1"}, 1},
      {41, {"equip-4"}, {"1"}, 2}, // a material
      {41, {"equip-7", "nobody's"}, {"1"}, 3},
      {41, {"equip-7", "equip-7"}, {"1"}, 2},
      {41, {"equip-7", "equip-1"}, {"0", "20", "0"}, 1},
      {41, {"equip-7"}, {"1"}, 1}, // once more
      {93, {"nobody's"}, {"2"}, 1},
      {93, {"equip-9"}, {"2"}, 2}, // not strengthened
      {94, {"sword-1"}, {"4"}, 2},
      {93, {"sword-1"}, {"0", "120000", "160", "0", "0"}, 2},
      {93, {"sword-1"}, {"2"}, 2},
      {94, {"nobody's"}, {"3"}, 1},
      {94, {"equip-2"}, {"5"}, 2},
      {94, {"equip-9"}, {"0", "130020", "2", "130055", "7", "130040", "3"}, 4},
      {94, {"sword-1"}, {"0", "130038", "2", "130055", "7", "130040", "3"}, 4},
      {94, {"equip-2"}, {"1"}, 2}, // no chisel is left
  };
  for (auto& [command, request, answer, pushes] : cases) {
    EXPECT_EQ(client.ask(command, request), answer) << command << " " << server::formatFields(request);
    for (int i = 0; i < pushes; i++) client.read(8);
  }
  const Fields state = client.ask(10), bag = client.ask(12);
  // Includes the 120000 that the sword's strengthening gave back.
  EXPECT_EQ(state[8], "220000");
  // Two things were taken apart for seven each. Both chisels went with them, which is why the last
  // row is refused.
  EXPECT_EQ(std::ranges::count(bag, "130055"), 14);
  for (auto gone : {"equip-7", "equip-9", "sword-1", "chisel-1", "chisel-2", "stone-1"})
    EXPECT_THAT(bag, testing::Not(testing::Contains(gone)));
}
