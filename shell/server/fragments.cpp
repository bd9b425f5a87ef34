// Heroes who are made of their fragments.
#include "shell/server/cards.h"
#include "shell/server/equipment.h"
#include "shell/server/tables.h"

namespace server {

static Fields combine(Call& call) {
  const std::string tooFewFragments = "2", unknownHero = "3", tooFewCoins = "4";
  const Row* recipe = findRow("hero_chip", call.field(0));
  if (!recipe) return {unknownHero};
  // The example gives two needs: 10 fragments of "7" and 20 of "8".
  const Fields needs = split(recipe->text("needs"), '+'); // 7*10+8*20
  const auto count = [](const Fields& need) { return std::atoi(need.at(1).c_str()); };
  // Every need is checked before anything is taken, so a refusal costs neither fragments nor
  // coins.
  for (auto& need : needs)
    if (const Fields parts = split(need, '*'); call.player->numberOf("fragments", parts[0]) < count(parts))
      return {tooFewFragments};
  // Paying is the last thing that can refuse; before the other checks, it could cost coins for no
  // hero.
  if (!call.player->pay("coins", recipe->number("coins"))) return {tooFewCoins};
  for (auto& need : needs) {
    const Fields parts = split(need, '*');
    // The count goes in negative, which takes the fragments away.
    addFragments(call, parts[0], -count(parts));
  }
  const std::string card = addCard(*call.player, call.field(0));
  tellCard(call, CardAdded, card);
  return {"0", std::to_string(cardLevel(findCard(*call.player, card)))};
}

const Commands fragmentCommands = {{131, combine}};

} // namespace server
