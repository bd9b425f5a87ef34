// The player's hero cards and pets.
#include "shell/server/cards.h"

#include "shell/server/commands.h"
#include "shell/server/teams.h"

#include <algorithm>
#include <random>

namespace server {

// The value "cards" holds 17 fields for each card: its id and hero first, then these and others.
static constexpr int width = 17, experienceField = 4, protectField = 5;

// The id is "1", the hero and 32 random hexadecimal digits, so that two cards of the same hero can
// be told apart. Fields not set here start as "0".
std::string addCard(Player& player, const std::string& hero) {
  std::random_device random;
  std::string id = "1" + hero;
  for (int i = 0; i < 32; i++) id += "0123456789abcdef"[random() % 16];
  Fields card(width, "0");
  card[0] = id;
  card[1] = hero;
  card[6] = "20"; // skill points
  Fields cards = player.list("cards");
  cards.insert(cards.end(), card.begin(), card.end());
  player.set("cards", cards);
  return id;
}

static Fields::iterator find(Fields& cards, const std::string& id) {
  // Steps from card to card, so an id is compared only with ids and not with other fields. The
  // condition also keeps the iterator from passing the end when the last card is incomplete.
  for (auto at = cards.begin(); cards.end() - at >= width; at += width)
    if (*at == id) return at;
  return cards.end();
}

bool ownsCard(const Player& player, const std::string& id) {
  Fields cards = player.list("cards");
  return find(cards, id) != cards.end();
}

// Takes those cards away that the player has and tells the client; the result is their number.
static int removeCards(Call& call, Fields::const_iterator from, Fields::const_iterator to) {
  // The first two fields of the push are no ids, which is why they are taken off the result.
  Fields cards = call.player->list("cards"), gone = {"0", "0"};
  for (; from != to; ++from) {
    auto card = find(cards, *from);
    // Also skips an id that is given twice, as its card is gone from this copy by then. So callers
    // can pay out by the result.
    if (card == cards.end()) continue;
    gone.push_back(*from);
    cards.erase(card, card + width);
    leaveTeams(*call.player, *from);
  }
  call.player->set("cards", cards);
  call.pushes.push_back({7, gone});
  return gone.size() - 2;
}

static Fields sell(Call& call) {
  // Pays for cards really removed: three ids of which one is unknown bring 1000 coins.
  long long coins = 500 * removeCards(call, call.request.begin(), call.request.end());
  call.player->add("coins", coins);
  return {"0", std::to_string(coins)};
}

// The first field is the card that grows, the others are cards it consumes, for 100 coins and 1000
// experience each.
static Fields upgrade(Call& call) {
  // With no card to consume this is 0, and with an empty request -100; both are refused below.
  int price = 100 * (int(call.request.size()) - 1);
  Fields cards = call.player->list("cards");
  bool eatsItself = std::count(call.request.begin(), call.request.end(), call.field(0)) > 1;
  // Paying comes last, so that a refusal for another reason costs nothing.
  if (price <= 0 || eatsItself || find(cards, call.field(0)) == cards.end() || !call.player->pay("coins", price))
    return {"1"};
  int eaten = removeCards(call, call.request.begin() + 1, call.request.end());
  // removeCards has stored a shorter list, so the old copy must be read anew, or storing it would
  // bring the consumed cards back. The card itself is still there, since it was found before and
  // is not among the consumed ones.
  cards = call.player->list("cards");
  std::string& experience = find(cards, call.field(0))[experienceField];
  experience = std::to_string(std::atoi(experience.c_str()) + 1000 * eaten);
  Fields answer = {"0", std::to_string(price), experience};
  call.player->set("cards", cards);
  return answer;
}

// Takes the given pieces out of the player's equipment and tells the client.
static void removeEquipment(Call& call, Fields::const_iterator from, Fields::const_iterator to) {
  // The field at 18 tells how many extras follow, so pieces differ in length: one with 2 extras
  // takes 24 + 6 = 30 fields.
  constexpr std::size_t fixed = 24, extras = 18; // three more fields for each extra attribute
  Fields kept, gone = {"0", "0"};
  const Fields all = call.player->list("equipment");
  for (auto piece = all.begin(); std::size_t(all.end() - piece) >= fixed;) {
    // Never reaches beyond the list, even if the last piece has fewer fields than its number of
    // extras asks for.
    const auto end = piece + std::min<long>(all.end() - piece, fixed + 3 * std::stoi(piece[extras]));
    if (std::find(from, to, *piece) == to) kept.insert(kept.end(), piece, end);
    else gone.push_back(*piece);
    piece = end;
  }
  call.player->set("equipment", kept);
  call.pushes.push_back({8, gone});
}

// A hero's next form has the next number, whose last digit is his quality. It costs as the client's table says, too.
static Fields evolve(Call& call) {
  // The key is the last digit of the hero's number. There is no price for 5, so a hero of that
  // quality is refused, and adding 1 changes no digit but the last.
  static const std::map<char, int> prices = {{'1', 3000}, {'2', 12000}, {'3', 50000}, {'4', 200000}};
  Fields cards = call.player->list("cards");
  auto card = find(cards, call.field(0));
  const auto price = card == cards.end() ? prices.end() : prices.find(card[1].back());
  if (price == prices.end() || !call.player->pay("coins", price->second)) return {"1"};
  // Touches only the value "equipment", so the copy of the cards and the iterator into it stay
  // valid.
  removeEquipment(call, call.request.begin() + 1, call.request.end());
  card[1] = std::to_string(std::stoi(card[1]) + 1);
  Fields changed = {"2", "0"};
  changed.insert(changed.end(), card, card + width);
  // The client gets the card without this field: 16 of the 17, behind the two leading ones.
  changed.erase(changed.begin() + 2 + protectField);
  call.player->set("cards", cards);
  call.pushes.push_back({7, changed});
  return {"0", std::to_string(price->second), "0", "0"};
}

static Fields protect(Call& call) {
  Fields cards = call.player->list("cards");
  auto card = find(cards, call.field(0));
  if (card == cards.end()) return {"1"};
  card[protectField] = call.field(1);
  call.player->set("cards", cards);
  return {"0", call.field(1)};
}

// Each purchase adds 5 to the limit; the answer brings the new total.
static Fields extendPack(Call& call) {
  constexpr int price = 20;
  if (!call.player->pay("diamonds", price)) return {"1"};
  call.player->add("card-limit", 5);
  return {"0", std::to_string(price), call.player->text("card-limit")};
}

// The client's table of pets has the same prices.
static Fields buyPet(Call& call) {
  const std::string coins = "1", diamonds = "2", pet = call.field(0);
  static const std::map<std::string, std::pair<std::string, int>> prices = {
      {"3001321", {coins, 20000}},  {"3002322", {diamonds, 100}}, {"3003323", {diamonds, 180}},
      {"3004324", {diamonds, 300}}, {"3005325", {diamonds, 480}}, {"3006326", {diamonds, 680}},
      {"3007323", {diamonds, 180}}, {"3008322", {coins, 60000}}};
  // Throws for a pet that is not in the list, before anything is paid.
  const auto& [currency, price] = prices.at(pet);
  if (!call.player->pay(currency == coins ? "coins" : "diamonds", price)) return {"1", currency};
  Fields pets = call.player->list("pets");
  pets.push_back(pet);
  call.player->set("pets", pets);
  return {"0", pet, currency, std::to_string(price)};
}

// The numbers are those of the client's commands, so they must stay as they are.
const Commands cardCommands = {{31, sell}, {33, upgrade}, {35, evolve}, {37, protect}, {62, extendPack}, {195, buyPet}};

} // namespace server
