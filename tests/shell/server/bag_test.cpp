#include "shell/server/client.h"

TEST_F(ServerTest, TellsWhatAHeroWears) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  const std::string hero = "card-2009331";
  EXPECT_EQ(client.ask(36, {hero, "2", "equip-1", "1"})[0], "0");
  client.read(7);
  client.read(8);
  const Fields worn = client.ask(367, {hero, "1"});
  EXPECT_THAT(Fields(worn.begin(), worn.begin() + 4), testing::ElementsAre("0", "equip-1", "130004", hero));
  for (const Fields& request : {Fields{hero, "0"}, Fields{hero, "6"}, Fields{"nobody", "1"}, Fields{}})
    EXPECT_EQ(client.ask(367, request), Fields{"1"}) << server::formatFields(request);
}
