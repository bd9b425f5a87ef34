// Heroes of other players, for one battle each. The value "heroes-for-hire" keeps them as the client reads them.
#include "shell/server/features/hire.h"

#include "shell/server/dice.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/teams.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

enum OfferField {
  OfferIsFriend,
  OfferOwner,
  OfferName,
  OfferLevel,
  OfferHero,
  OfferBreakthroughs,
  OfferExperience,
  OfferSkills,
  OfferItems = OfferSkills + 4,  // with the level of each
  OfferValues = OfferItems + 12, // strength, health and others; the client works out those that are not told
  OfferFee = OfferValues + 16,
  OfferWidth
};

// Any of those who fight for him. He comes without his equipment.
static Fields offer(const Player& owner) {
  const Fields& team = owner.list("team-" + shownTeam(owner));
  const Fields card = findCard(owner, team.at(std::size_t(dice(int(team.size())))));
  const int fee = cardLevel(card) * rowOf("hero_info", card[CardHero]).number("quality") * 5;
  Fields offer = {"0", owner.text("user-id"), owner.text("nickname"), owner.text("level")};
  const Fields told = cardForOthers(owner, card);
  append(offer, told);
  std::fill(offer.begin() + OfferItems, offer.begin() + OfferValues, std::string("0"));
  offer.push_back(std::to_string(fee));
  return offer;
}

// Some of the people whose level is nearest to the player's.
static void invite(Call& call) {
  constexpr std::size_t near = 24, most = 8;
  Player& player = *call.player;
  auto people = call.world->people();
  std::erase_if(people, [&](auto& person) { return person.id == player.text("user-id"); });
  std::ranges::stable_sort(people, std::ranges::less(),
                           [&](auto& person) { return std::abs(person.level - player.number("level")); });
  people.resize(std::min(people.size(), near));
  Fields offers;
  for (std::size_t i = 0; i < most && !people.empty(); i++) {
    const auto chosen = people.begin() + dice(int(people.size()));
    const Fields one = offer(call.world->player(chosen->id));
    append(offers, one);
    people.erase(chosen);
  }
  player.set("heroes-for-hire", offers);
}

// The request is 1 for others, who cost coins.
static Fields tellHeroes(Call& call) {
  Player& player = *call.player;
  int price = 0;
  if (call.field(0) == "1") {
    price = configNumber("Coin_of_HireRefresh");
    if (!player.pay("coins", price)) return {"1"};
  }
  if (price || player.list("heroes-for-hire").empty()) invite(call);
  Fields answer = player.list("heroes-for-hire");
  answer.insert(answer.begin(), {"0", std::to_string(price)});
  return answer;
}

static Fields find(const Player& player, const std::string& owner) {
  const Fields& all = player.list("heroes-for-hire");
  for (std::size_t at = 0; at + OfferWidth <= all.size(); at += OfferWidth)
    if (all[at + OfferOwner] == owner) return {all.begin() + long(at), all.begin() + long(at) + OfferWidth};
  return {};
}

Fields hiredCard(const Player& player, const std::string& owner) {
  const Fields offer = find(player, owner);
  if (offer.empty()) return {};
  Fields card(CardWidth, "0");
  card[CardId] = owner;
  card[CardHero] = offer[OfferHero];
  card[CardBreakthroughs] = offer[OfferBreakthroughs];
  card[CardExperience] = offer[OfferExperience];
  std::copy_n(offer.begin() + OfferSkills, 4, card.begin() + CardSkills);
  return card;
}

long long hireFee(const Player& player, const Fields& places) {
  long long fee = 0;
  for (auto& id : places)
    if (const Fields offer = find(player, id); !offer.empty()) fee += std::stoll(offer[OfferFee]);
  return fee;
}

void hire(Player& player, const Fields& places) {
  Fields& all = player.change("heroes-for-hire");
  for (std::size_t at = 0; at + OfferWidth <= all.size();)
    if (std::ranges::count(places, all[at + OfferOwner]))
      all.erase(all.begin() + long(at), all.begin() + long(at) + OfferWidth);
    else at += OfferWidth;
}

extern const Commands hireCommands = {{23, tellHeroes}};

} // namespace server
