// What the fairyland gives and sells, with its answer lost.
#include "fairyland/exploration.h"
#include "player/lost_answers.h"

TEST_P(LostAnswers, OfTheFairyland) {
  const systems::Hook map(systems::Load::Screens, [] { fairyland()->explore(); }); // as an open one does
  // Describes the fairyland as text for comparison: resets, bags and which adventures are present.
  const auto standing = [] {
    std::string all = eng::fmt("resets %d, bags", fairyland()->getResets());
    for (auto bag : {CopperBag, GoldBag, SilverBag}) all += eng::fmt(" %d", fairyland()->getBags(bag));
    all += ", adventures";
    for (auto kind : adventures) all += eng::fmt(" %d", fairyland()->getAdventure(kind).present);
    return all;
  };
  ASSERT_TRUE(upToDate());
  // These lines give each action below something to work on: tears to spend, a fought gate to
  // reset, a running task, and a trader who still has 205.
  server->control("set goddess-tears 1000");
  server->control("set today-fairyland-fought 1; 1");
  server->control("set fairyland-task 4000000000; 701001; 0");
  server->control("set fairyland-trader 4000000000; 201; 0; 205; 0");
  // Must follow the settings above, because the client learns of the gates, the task and the
  // trader by asking.
  fairyland()->explore();
  showsWhatIsTrue({{"gates are reset", [] { fairyland()->resetGates({}); }},
                   {"a bag is opened", [] { fairyland()->openBag(CopperBag); }},
                   {"a task is finished for diamonds", [] { fairyland()->finishTask({}); }},
                   {"the trader sells something", [] { fairyland()->buyGoods(205, {}); }},
                   {"tears are exchanged", [this] { net->ask(408, {103}, {}); }}},
                  standing);
}
