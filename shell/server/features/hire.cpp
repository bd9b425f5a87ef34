// Heroes of other players, for one battle each. The value "heroes-for-hire" keeps them as the client reads them.
#include "shell/server/features/hire.h"

#include "shell/server/features/cards.h"
#include "shell/server/dice.h"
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

static Fields offer(const Player& player, const std::string& owner, const std::string& name) {
  const std::string notTold = "-99";
  static const std::vector<const Row*> heroes = [] {
    std::vector<const Row*> fighters;
    for (auto& [serial, row] : table("hero_info"))
      if (row.number("leadership") > 0) fighters.push_back(&row);
    return fighters;
  }();
  const Row& hero = *heroes[std::size_t(dice(int(heroes.size())))];
  const int owners = std::clamp(int(player.number("level")) + dice(9) - 4, 1, 99);
  const int level = std::min(owners, hero.number("levelLimit"));
  Fields offer(OfferWidth, "0");
  offer[OfferIsFriend] = dice(4) == 0 ? "1" : "0";
  offer[OfferOwner] = owner;
  offer[OfferName] = name;
  offer[OfferLevel] = std::to_string(owners);
  offer[OfferHero] = hero.text("serial");
  offer[OfferBreakthroughs] = std::to_string(dice(1 + level / 15));
  if (const Row* row = findRow("hero_upgrade", std::to_string(level)))
    offer[OfferExperience] = row->text("curve" + std::to_string(std::max(1, hero.number("curve"))));
  for (int i = 0; i < 4; i++)
    if (const auto& skill = hero.text("skill" + std::to_string(i + 1)); !skill.empty()) offer[OfferSkills + i] = skill;
  std::fill(offer.begin() + OfferValues, offer.begin() + OfferFee, notTold);
  offer[OfferFee] = std::to_string(level * hero.number("quality") * 5);
  return offer;
}

static void invite(Player& player) {
  static const char* const names[] = {"Alba", "Cedric", "Fenna", "Ilse", "Jorun", "Marek", "Oriel", "Tamsin"};
  Fields offers;
  int owner = 900001 + dice(90000);
  for (auto* name : names) {
    const Fields one = offer(player, std::to_string(owner++), name);
    offers.insert(offers.end(), one.begin(), one.end());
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
  if (price || player.list("heroes-for-hire").empty()) invite(player);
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

const Commands hireCommands = {{23, tellHeroes}};

} // namespace server
