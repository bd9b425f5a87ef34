// What the server refuses to heroes who are to grow, by its codes.
#include "shell/server/client.h"

// One player goes through all the rows, and nothing is put back between them, so a row rests on
// what the earlier ones have ordered and bought: moving one can change the codes of others.
// Command 131 for 1028124 is asked three times and answers 2 without the fragments, 4 while the
// coins are still 0, and 0 once they are 1000000.
TEST_F(ServerTest, RefusesWhatAHeroCannotLearnOrPay) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  // The fourth field is 9 here and 1 in twins: 135 refuses the first with 5 and gets to other
  // reasons with the second. The twins differ in their ids alone, so b can be offered for a,
  // unless it is in the team.
  const std::string highest = "a; 1032134; 0; 9; 80000; 0; 20; 0; 0; 0; 0; 0; 0; 0; 0; 0; 0",
                    twins = "a; 1032134; 0; 1; 800000; 0; 20; 0; 0; 0; 0; 0; 0; 0; 0; 0; 0; "
                            "b; 1032134; 0; 1; 800000; 0; 20; 0; 0; 0; 0; 0; 0; 0; 0; 0; 0";
  const struct {
    std::string order; // given before
    int command;
    Fields request;
    const char* code;
  } cases[] = {
      {"", 33, {"nobody", "card-1"}, "2"},
      {"", 33, {"card-1", "card-1"}, "2"},
      {"", 33, {"card-9", "card-1"}, "3"},
      {"", 34, {"nobody", "1"}, "2"},
      {"", 34, {"card-1", "1"}, "3"},
      {"", 34, {"card-1", "4"}, "5"},
      {"", 131, {"1028124"}, "2"},
      {"", 131, {"5"}, "3"},
      {"", 133, {"0", "5", "0"}, "4"},
      {"", 133, {"0", "160", "0"}, "4"}, // the last price
      {"", 133, {"7", "5", "0"}, "5"},
      {"", 134, {"nobody"}, "1"},
      {"", 136, {"7"}, "1"},
      {"", 137, {"10341251", "2"}, "1"},
      {"", 249, {"nobody"}, "1"},
      {"", 357, {"5"}, "5"},
      {"", 357, {"102"}, "3"},
      {"set talents 101; 5", 357, {"101"}, "2"},
      {"set level 9", 357, {"201"}, "1"},
      {"set level 40", 358, {"nobody", "0"}, "1"},
      {"", 358, {"card-1", "0"}, "3"},
      {"", 369, {"5"}, "3"},
      {"set combinations 101; 10", 369, {"101"}, "4"},

      {"set coins 0", 23, {"1"}, "1"},
      {"", 33, {"card-3", "card-1"}, "1"},
      {"", 34, {"card-11", "1"}, "1"},
      {"", 35, {"card-1036111", "equip-4", "equip-7"}, "1"},
      {"", 135, {"card-1032134", "0"}, "1"},
      {"", 357, {"201"}, "4"},
      {"set fragments 10281241; 5; 10281242; 5; 10281243; 5; 10281244; 5", 131, {"1028124"}, "4"},
      {"set coins 1000000", 131, {"1028124"}, "0"},
      {"set card-cores 0", 133, {"0", "10341252", "1"}, "1"},
      {"", 133, {"0", "10341252", "0"}, "0"},
      {"", 133, {"0", "10341252", "0"}, "2"},
      {"", 135, {"card-1032134", "0"}, "2"},
      {"set diamonds 0", 133, {"1", "10341253", "1"}, "3"},
      {"", 136, {"1"}, "2"},
      {"", 62, {}, "1"},
      {"set burning-fruit 0", 369, {"102"}, "1"},
      {"set equipment", 358, {"card-10", "1"}, "2"},
      {"set card-cores 5000", 135, {"card-1006113", "0"}, "7"},
      {"set cards " + highest, 135, {"a", "0"}, "5"},
      {"set cards " + twins, 135, {"a", "0"}, "4"},
      {"set team-4 b", 135, {"a", "b"}, "8"},
      {"set team-4", 135, {"a", "b"}, "0"},
  };
  // Just the code is compared; the command and its fields name the row that failed.
  for (auto& [order, command, request, code] : cases) {
    // An empty order leaves everything as the row before left it.
    if (!order.empty()) server.control(order);
    // Written by hand rather than with ask, which would fail on the changes that come before the
    // answer.
    network::writeMessage(client.channel, network::Message(command, network::joinFields(request)));
    auto answer = network::readMessage(client.channel);
    while (answer->getCommandId() != command) answer = network::readMessage(client.channel); // changes told before
    EXPECT_EQ(network::splitFields(answer->getData()).at(0), code) << command << " " << server::formatFields(request);
  }
}
