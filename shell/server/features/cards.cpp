// The player's hero cards and pets.
#include "shell/server/features/cards.h"

#include "shell/server/dice.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/goods.h"
#include "shell/server/features/skills.h"
#include "shell/server/features/tasks.h"
#include "shell/server/features/teams.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// Keeps a player's hero cards as one flat list of strings, "cards", with CardWidth fields to a
// card, and answers the commands that sell, raise and protect cards, enlarge the pack or buy a
// pet. Reading goes through findCard, which hands out a copy; changeCard writes in the list
// itself. Sale and upgrade gather the request's cards with cardsOf, work out price or experience
// while the equipment is still worn, and then let removeCards take both away. The level is not
// stored: cardLevel derives it from the experience.
std::string addCard(Player& player, const std::string& hero) {
  Fields card(CardWidth, "0");
  card[CardId] = "1" + hero;
  for (int i = 0; i < 32; i++) card[CardId] += "0123456789abcdef"[dice(16)];
  card[CardHero] = hero;
  card[CardPoints] = "20";
  if (const Row* row = findRow("hero_info", hero))
    for (int i = 0; i < 4; i++)
      if (const auto& skill = row->text("skill" + std::to_string(i + 1)); !skill.empty()) card[CardSkills + i] = skill;
  Fields& cards = player.change("cards");
  append(cards, card);
  return card[CardId];
}

// Also of a list that cannot be changed.
static auto find(auto& cards, const std::string& id) {
  // Goes from card to card, so an id is compared with first fields alone. An incomplete card at
  // the end of the list is passed over, which keeps the callers' reach of CardWidth fields inside
  // the list.
  for (auto at = cards.begin(); cards.end() - at >= CardWidth; at += CardWidth)
    if (*at == id) return at;
  return cards.end();
}

Fields findCard(const Player& player, const std::string& id) {
  const Fields& cards = player.list("cards");
  const auto card = find(cards, id);
  return card == cards.end() ? Fields() : Fields(card, card + CardWidth);
}

Fields itemsOf(const Player& player, const Fields& card) {
  Fields items(2 * (CardWidth - CardItems), "0");
  for (auto& piece : wornBy(player, card)) {
    // The place comes from where the piece's id stands in the card: an id in field CardItems + 2
    // fills values 4 and 5. An empty place keeps "0" for both. The id must be in one of the six
    // fields.
    const auto place =
        std::size_t(std::ranges::find(card.begin() + CardItems, card.end(), piece[PieceId]) - card.begin());
    items[2 * (place - CardItems)] = piece[PieceItem];
    items[2 * (place - CardItems) + 1] = piece[PieceLevel];
  }
  return items;
}

Fields cardForOthers(const Player& player, const Fields& card) {
  const std::string workedOut = "-99";
  Fields told = {card[CardHero], card[CardBreakthroughs], card[CardExperience]};
  told.insert(told.end(), card.begin() + CardSkills, card.begin() + CardItems);
  append(told, itemsOf(player, card));
  // Comes to 35 values: 3 + 4 skills + 12 for equipment + these 16.
  told.resize(told.size() + 16, workedOut);
  return told;
}

// For each curve, with how much experience each level begins, from 2 on.
static const std::vector<int>& levelsOf(int curve) {
  static const auto curves = [] {
    std::map<int, std::vector<int>> curves;
    for (auto& [serial, hero] : table("hero_info")) {
      const int curve = std::max(1, hero.number("curve"));
      if (curves.contains(curve)) continue;
      std::vector<int>& levels = curves[curve];
      // The vector's index 0 belongs to level 2, hence the + 2. The first level without a row ends
      // the curve.
      while (const Row* next = findRow("hero_upgrade", std::to_string(levels.size() + 2)))
        levels.push_back(next->number("curve" + std::to_string(curve)));
    }
    return curves;
  }();
  return curves.at(curve);
}

int cardLevel(const Fields& card) {
  const Row& hero = rowOf("hero_info", card[CardHero]);
  const auto& levels = levelsOf(std::max(1, hero.number("curve")));
  // Counts the thresholds already reached. If level 2 begins at 100 and level 3 at 300, experience
  // 99 gives level 1, 100 gives 2 and 300 gives 3. The search needs thresholds in ascending order;
  // the hero's own limit then caps the result, however much experience is stored.
  const auto reached = std::ranges::upper_bound(levels, std::stoi(card[CardExperience])) - levels.begin();
  return std::clamp(int(reached) + 1, 1, std::max(1, hero.number("levelLimit")));
}

// Single precision and whole numbers after each step, as the client shows it.
int priceOf(const Player& player, const Fields& card) {
  const Row& hero = rowOf("hero_info", card[CardHero]);
  int price = hero.number("price");
  // A price in the table wins over the formula. Otherwise level 10, quality 3 and a factor of 20
  // give 600, which a breakthrough value of 0.5 raises to 900. Equipment and skills are added
  // afterwards, so breakthroughs do not raise their share.
  if (!price) {
    const float more = std::strtof(config("Config_of_Card_Sale_Breakup", card[CardBreakthroughs]).c_str(), nullptr);
    price = cardLevel(card) * hero.number("quality") * configNumber("Factor_of_HeroPrice");
    price = int(float(price) * (more + 1));
  }
  for (auto& piece : wornBy(player, card)) price += piecePrice(piece);
  for (int i = 0; i < 4; i++)
    if (const Row* skill = findRow("skill_info", card[CardSkills + i])) price += skill->number("price");
  return price;
}

// That it gives when it is devoured.
static int experienceOf(const Player& player, const Fields& card) {
  const Row& hero = rowOf("hero_info", card[CardHero]);
  int experience = hero.number("devourExp");
  if (!experience) experience = cardLevel(card) * hero.number("quality") * configNumber("Factor_of_HeroUpgrade");
  // The rating loses its fraction before it is multiplied here, but not for skills below: 2.5 at
  // quality 3 adds 2 * 3 * 10 = 60 for a piece, while a skill rated 2.5 adds 25.
  for (auto& piece : wornBy(player, card))
    if (const Row* item = findRow("item_info", piece[PieceItem]))
      experience += int(item->real("rating")) * item->number("quality") * 10;
  for (int i = 0; i < 4; i++)
    if (const Row* skill = findRow("skill_info", card[CardSkills + i]))
      experience = int(float(experience) + float(skill->real("rating")) * 10);
  return experience;
}

// The iterator stands on the card's first field, so `change` indexes it with CardField. It must
// not lengthen or shorten the list, which would invalidate the iterator. An unknown id changes
// nothing.
void changeCard(Player& player, const std::string& id, const std::function<void(Fields::iterator card)>& change) {
  Fields& cards = player.change("cards");
  if (const auto card = find(cards, id); card != cards.end()) change(card);
}

std::vector<Fields> cardsOf(const Call& call, std::size_t from) {
  std::vector<Fields> cards;
  // Unknown and repeated ids are left out silently, so a result shorter than the request tells the
  // caller that some were.
  for (std::size_t i = from; i < call.request.size(); i++)
    if (auto card = findCard(*call.player, call.request[i]); !card.empty() && !std::ranges::count(cards, card))
      cards.push_back(std::move(card));
  return cards;
}

// Each card must be one that the player has, and come once, as cardsOf delivers them: the place
// found is erased without a check. What the cards wore is collected on the way and removed
// together at the end, after the push about the cards.
void removeCards(Call& call, const std::vector<Fields>& removed) {
  Fields gone = {"0", "0"}, worn;
  for (auto& card : removed) {
    leaveLinks(call, card[CardId]);
    leaveTeams(*call.player, card[CardId]);
    for (auto& piece : wornBy(*call.player, card)) worn.push_back(piece[PieceId]);
    Fields& cards = call.player->change("cards");
    const auto at = find(cards, card[CardId]);
    cards.erase(at, at + CardWidth);
    gone.push_back(card[CardId]);
  }
  call.pushes.push_back({7, gone});
  if (!worn.empty()) removeEquipment(call, worn);
}

static Fields sell(Call& call) {
  const auto sold = cardsOf(call, 0);
  if (sold.empty()) { // he has sold them before, but did not hear of it
    tellAgain(call, call.request);
    return {"1"};
  }
  // One protected card stops the whole sale; the client is then told the state of each card it
  // named.
  if (std::ranges::any_of(sold, isProtected)) {
    tellAgain(call, call.request);
    return {"1"};
  }
  long long coins = 0;
  // Must come before removeCards, as the price includes the equipment that goes with the card.
  for (auto& card : sold) coins += priceOf(*call.player, card);
  removeCards(call, sold);
  call.player->add("coins", coins);
  return {"0", std::to_string(coins)};
}

static Fields upgrade(Call& call) {
  const std::string tooFewCoins = "1", unknown = "2", highest = "3";
  const Fields grown = findCard(*call.player, call.field(0));
  const auto devoured = cardsOf(call, 1);
  // The sizes agree only if each id after the first is the player's and comes once: four fields
  // must give three cards. The raised card may not be among those devoured.
  if (grown.empty() || devoured.size() + 1 != call.request.size() || devoured.empty() ||
      std::ranges::count(devoured, grown) || std::ranges::any_of(devoured, isProtected))
    return {unknown};
  if (cardLevel(grown) >= rowOf("hero_info", grown[CardHero]).number("levelLimit")) return {highest};
  const int price = configNumber("Factor_of_HeroQuality", rowOf("hero_info", grown[CardHero]).text("quality")) *
                    cardLevel(grown) * int(devoured.size());
  // Payment is the last step that can refuse, so a refusal leaves cards and coins as they were.
  // With a factor of 50, level 10 and three cards cost 1500.
  if (!call.player->pay("coins", price)) return {tooFewCoins};
  int total = std::stoi(grown[CardExperience]);
  // Worked out before the cards are removed, because what they wear adds to it.
  for (auto& card : devoured) total += experienceOf(*call.player, card);
  const std::string experience = std::to_string(total);
  changeCard(*call.player, grown[CardId], [&](auto card) { card[CardExperience] = experience; });
  removeCards(call, devoured);
  tellCard(call, CardChanged, grown[CardId]); // the client drops an answer that comes late
  did(call, "hero raised");
  return {"0", std::to_string(price), experience};
}

void tellCard(Call& call, CardChange change, const std::string& id) {
  Fields told = {std::to_string(change), "0"};
  const Fields card = findCard(*call.player, id);
  append(told, card);
  // The client gets the card without this field, after the two leading values, so the fields
  // behind it move up by one. The card must be the player's; otherwise there is nothing to erase
  // here.
  told.erase(told.begin() + 2 + CardProtected);
  call.pushes.push_back({7, told});
}

void tellAgain(Call& call, const Fields& ids) {
  Fields gone = {"0", "0"};
  for (auto& id : ids)
    if (!findCard(*call.player, id).empty()) tellCard(call, CardChanged, id);
    else if (id != "0") gone.push_back(id);
  if (gone.size() > 2) call.pushes.push_back({7, gone});
}

static Fields protect(Call& call) {
  if (findCard(*call.player, call.field(0)).empty()) return {"1"};
  // Just "1" counts for isProtected; with another value the card can be sold or devoured again.
  changeCard(*call.player, call.field(0), [&](auto card) { card[CardProtected] = call.field(1); });
  return {"0", call.field(1)};
}

static Fields extendPack(Call& call) {
  constexpr int more = 5;
  const int price = configNumber("Money_for_ExtendHeroMax");
  // Checked before paying, so that nobody pays for room he does not get. From 495 the step to 500
  // is still allowed, from 496 it is not.
  if (call.player->number("card-limit") + more > mostCards) return {"2"};
  if (!call.player->pay("diamonds", price)) return {"1"};
  call.player->add("card-limit", more);
  return {"0", std::to_string(price), call.player->text("card-limit")};
}

// The client's table of pets has the same prices.
static Fields buyPet(Call& call) {
  const std::string pet = call.field(0);
  if (std::ranges::count(call.player->list("pets"), pet)) return {"2"};
  const Row& row = table("pet_info").at(pet);
  const std::string currency = row.text("currency");
  if (!pay(*call.player, row.number("currency"), row.number("price"))) return {"1", currency};
  call.player->change("pets").push_back(pet);
  return {"0", pet, currency, row.text("price")};
}

// Without `extern` a constant at namespace scope would be visible in this source file alone.
extern const Commands cardCommands = {{31, sell}, {33, upgrade}, {37, protect}, {62, extendPack}, {195, buyPet}};

} // namespace server
