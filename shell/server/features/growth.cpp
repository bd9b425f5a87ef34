// Heroes who evolve, break through and become souls.
#include "shell/server/features/cards.h"
#include "shell/server/features/chat.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/tasks.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// Uses up cards, equipment, fragments and coins to improve heroes or to turn them into souls. Each
// command checks the whole request before it takes anything, so a refusal leaves the player's
// things as they were. Souls gained from sacrificed heroes and fragments go to "card-cores", from
// which breaking through pays. Cards in one of the four teams can be neither sacrificed nor used
// as material. Several refusals send the cards, pieces or fragments concerned again, so that the
// other side can correct what it shows.
static bool isInTeam(const Player& player, const std::string& card) {
  for (const char* team : {"team-1", "team-2", "team-3", "team-4"})
    if (std::ranges::count(player.list(team), card)) return true;
  return false;
}

// What the new form needs, each piece once: free ones, or those that the hero wears himself.
static bool brings(const Call& call, const Fields& card, const Row& rule) {
  Fields needed, brought;
  for (int i = 1; i <= 6; i++)
    if (auto& item = rule.text("item" + std::to_string(i)); !item.empty()) needed.push_back(item);
  // A piece counts if the request names it exactly once after the hero, and if it is free, with
  // owner "0", or worn by this hero. One named twice doesn't count at all.
  for (auto& piece : pieces(*call.player))
    if (std::count(call.request.begin() + 1, call.request.end(), piece[PieceId]) == 1 &&
        (piece[PieceOwner] == "0" || piece[PieceOwner] == card[CardId]))
      brought.push_back(piece[PieceItem]);
  // The rule and the player's pieces come in different orders, so both are sorted before they are
  // compared. A kind needed twice must be brought twice.
  std::ranges::sort(needed);
  std::ranges::sort(brought);
  // The one added is the hero's own field. With six pieces needed the request has seven fields; an
  // eighth that names an unknown piece or somebody else's makes the lengths differ.
  return needed == brought && brought.size() + 1 == call.request.size();
}

// A hero's next form has the next number.
static Fields evolve(Call& call) {
  const std::string tooFewCoins = "1", unknownHero = "2", otherEquipment = "3", highest = "4", tooLow = "5";
  const Fields card = findCard(*call.player, call.field(0));
  if (card.empty()) return {unknownHero};
  const Fields used(call.request.begin() + 1, call.request.end());
  const std::string next = std::to_string(std::stoi(card[CardHero]) + 1);
  const Row* rule = findRow("hero_evolve", next);
  // Without a rule for the next number there is no higher form. With one, the hero must first have
  // reached the limit of his present form.
  if (!rule || cardLevel(card) < rowOf("hero_info", card[CardHero]).number("levelLimit")) {
    tellAgain(call, {card[CardId]});
    tellPiecesAgain(call, used);
    return {rule ? tooLow : highest};
  }
  if (!brings(call, card, *rule)) return {otherEquipment};
  // Paid only after the equipment has been checked, and before it is removed, so that too few
  // coins cost no pieces.
  if (!call.player->pay("coins", rule->number("coins"))) return {tooFewCoins};
  removeEquipment(call, used);
  const Row& hero = rowOf("hero_info", next);
  // The quality of the new form decides the level at which it starts; the experience of the old
  // one isn't kept.
  const std::string level = config("InitGrade_of_Evovle", hero.text("quality"));
  const Row* start = findRow("hero_upgrade", level);
  changeCard(*call.player, card[CardId], [&](auto now) {
    now[CardHero] = next;
    // Experience for that level stands in the column of the hero's curve, with curve 1 as the
    // least. If there is no such level, he starts from 0.
    now[CardExperience] =
        std::to_string(start ? start->number("curve" + std::to_string(std::max(1, hero.number("curve")))) : 0);
    // Only places that held a used piece are emptied. Without this the card would still name
    // equipment that is gone.
    for (auto item = now + CardItems; item != now + CardWidth; ++item)
      if (std::ranges::count(used, *item)) *item = "0";
  });
  tellCard(call, CardChanged, card[CardId]);
  did(call, "hero evolved");
  announce(call, HeroEvolved, {hero.text("name"), hero.text("quality")});
  return {"0", rule->text("coins"), "0", "0"};
}

static Fields breakThrough(Call& call) {
  const std::string tooFewCoins = "1", tooFewSouls = "2", unknownHero = "3", unknownMaterial = "4", highest = "5",
                    otherHero = "6", tooLow = "7", materialInTeam = "8", failed = "10";
  Player& player = *call.player;
  const Fields card = findCard(player, call.field(0));
  // Sends the named cards again along with the reason.
  const auto refuse = [&](const std::string& reason) -> Fields {
    tellAgain(call, call.request);
    return {reason};
  };
  if (card.empty()) return refuse(unknownHero);
  const int level = std::stoi(card[CardBreakthroughs]) + 1;
  if (level > 9) return refuse(highest);
  Fields needs = split(config("Hero_Breakup_Need", std::to_string(level)), '/'); // coins/souls/cards/level
  if (needs.size() < 3) return {failed};
  // The level may be missing. It is then empty and reads as 0, so any level will do.
  needs.resize(4);
  if (cardLevel(card) < std::atoi(needs[3].c_str())) return refuse(tooLow);
  // With 0 cards no material is needed, and a second field in the request is ignored.
  if (needs[2] != "0") {
    const Fields material = findCard(player, call.field(1));
    // The hero can't be his own material, or he would be removed after breaking through.
    if (material.empty() || material[CardId] == card[CardId]) return refuse(unknownMaterial);
    if (material[CardHero] != card[CardHero]) return {otherHero};
    if (material[CardProtected] == "1") return refuse(unknownMaterial);
    if (isInTeam(player, material[CardId])) return {materialInTeam};
  }
  const int coins = std::stoi(needs[0]), souls = std::stoi(needs[1]);
  // Coins are only checked here and paid after the souls. If the souls don't suffice nothing has
  // been taken, and if they do, the coins are known to be there.
  if (player.number("coins") < coins) return {tooFewCoins};
  if (!player.pay("card-cores", souls)) return {tooFewSouls};
  player.pay("coins", coins);
  changeCard(player, card[CardId], [&](auto now) { now[CardBreakthroughs] = std::to_string(level); });
  if (needs[2] != "0") removeCards(call, {findCard(player, call.field(1))});
  tellCard(call, CardChanged, card[CardId]);
  did(call, "hero broken through");
  return {"0"};
}

// The answer holds the new totals, not what was gained.
static Fields gainSouls(Player& player, int souls, int rare) {
  player.add("card-cores", souls);
  player.add("singularity", rare);
  return {"0", player.text("card-cores"), player.text("singularity")};
}

// At once, for each level and each breakthrough.
static int soulsOf(const Fields& card) {
  const Row& hero = rowOf("hero_info", card[CardHero]);
  // Heroes who can't rise above level 1 give a single soul, whatever the settings say.
  if (hero.number("levelLimit") == 1) return 1;
  // A setting for this very hero goes before the one for his quality.
  std::string souls = config("Hero_Soul_Output_Special", card[CardHero]);
  if (souls.empty()) souls = config("Hero_Soul_Output_Reg", hero.text("quality"));
  Fields parts = split(souls, '/');
  // Missing parts count as 0. With 10/2/5, a hero of level 20 with 3 breakthroughs gives 10 + 40 +
  // 15 = 65.
  parts.resize(3);
  return std::atoi(parts[0].c_str()) + std::atoi(parts[1].c_str()) * cardLevel(card) +
         std::atoi(parts[2].c_str()) * std::stoi(card[CardBreakthroughs]);
}

// The best heroes leave a rare soul, too.
static Fields sacrificeHeroes(Call& call) {
  const std::string refused = "1";
  const auto cards = cardsOf(call, 0);
  // Fewer cards than fields means that some weren't found, and then the whole request is refused.
  // So is one with more than 30.
  if (cards.empty() || cards.size() != call.request.size() || cards.size() > 30) {
    tellAgain(call, call.request);
    return {refused};
  }
  int souls = 0, rare = 0;
  for (auto& card : cards) {
    // One protected card or one in a team refuses them all. Cards are removed only after this
    // loop, so none is lost by then.
    if (card[CardProtected] == "1" || isInTeam(*call.player, card[CardId])) return {refused};
    souls += soulsOf(card);
    // The comparison counts as 1 or 0, so each hero of quality 4 or above adds one.
    rare += rowOf("hero_info", card[CardHero]).number("quality") >= 4;
  }
  removeCards(call, cards);
  return gainSouls(*call.player, souls, rare);
}

static Fields sacrificeFragments(Call& call) {
  const std::string refused = "1";
  std::map<std::string, int> given;
  // The request is pairs of a fragment and a number.
  for (std::size_t i = 0; i < call.request.size(); i += 2) {
    const int count = std::atoi(call.field(i + 1).c_str());
    // Text that isn't a number reads as 0 and is refused. A fragment may be named only once, since
    // each pair is checked alone: with 5 in hand, 3 and 3 would both pass.
    if (count <= 0 || count > call.player->numberOf("fragments", call.field(i)) || given.contains(call.field(i))) {
      if (findRow("chip_info", call.field(i))) addFragments(call, call.field(i), 0); // tells how many there are
      return {refused};
    }
    given[call.field(i)] = count;
  }
  if (given.empty()) return {refused};
  int souls = 0;
  // Fragments are taken only here, when every pair has passed. The negative number takes them
  // away.
  for (auto& [fragment, count] : given) {
    if (const Row* row = findRow("chip_info", fragment)) souls += row->number("souls") * count;
    addFragments(call, fragment, -count);
  }
  return gainSouls(*call.player, souls, 0);
}

extern const Commands growthCommands = {
    {35, evolve}, {134, sacrificeHeroes}, {135, breakThrough}, {137, sacrificeFragments}};

} // namespace server
