// The skills of heroes: lessons, forgetting, and what they lend each other. The value "skill-links" holds for each card
// that is lent something its id, and four times the card that lends and the skill.
#include "shell/server/features/skills.h"

#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/tasks.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

static constexpr int places = 4, linkWidth = 1 + 2 * places;

// Changes one field of a card, and tells the client, who may not have heard of it the last time.
static void change(Call& call, const std::string& id, int field, const std::string& value) {
  changeCard(*call.player, id, [&](auto card) {
    card[field] = value;
    tellCard(call, CardChanged, id);
  });
}

// Who is lent the skill has it as the lender does.
static void changeSkill(Call& call, const Fields& card, int place, const std::string& now) {
  const std::string before = card[CardSkills + place];
  change(call, card[CardId], CardSkills + place, now);
  Fields& links = call.player->change("skill-links");
  for (std::size_t i = 0; i < links.size(); i++)
    if (i % linkWidth % 2 == 1 && links[i] == card[CardId] && links[i + 1] == before) links[i + 1] = now;
}

// Takes so many of an item out of the bag.
static bool payItems(Call& call, const std::string& item, int count) {
  Fields used;
  for (auto& piece : pieces(*call.player))
    if (int(used.size()) < count && piece[PieceItem] == item && piece[PieceOwner] == "0")
      used.push_back(piece[PieceId]);
  if (int(used.size()) < count) return false;
  if (count > 0) removeEquipment(call, used);
  return true;
}

static Fields learn(Call& call) {
  const std::string tooFewCoins = "1", unknown = "2", missing = "3", highest = "5";
  const Fields card = findCard(*call.player, call.field(0));
  const int place = std::atoi(call.field(1).c_str()) - 1;
  if (card.empty() || place < 0 || place >= places) return {unknown};
  std::string next = card[CardSkills + place];
  if (next == "0") next = rowOf("hero_info", card[CardHero]).text("skill" + std::to_string(place + 1));
  else next = std::to_string(std::stoi(next) + 1);
  const Row* lesson = findRow("skill_upgrade", next);
  if (!lesson || !findRow("skill_info", next)) return {highest};
  if (call.player->number("coins") < lesson->number("coins")) return {tooFewCoins};
  if (!payItems(call, lesson->text("material"), lesson->number("count"))) return {missing};
  call.player->pay("coins", lesson->number("coins"));
  changeSkill(call, card, place, next);
  did(call, "skill learnt");
  return {"0", lesson->text("coins"), next};
}

// The first skill goes back to its first level, the others are gone.
static Fields forget(Call& call) {
  const std::string unknown = "1", noBook = "2", impossible = "3";
  const Fields card = findCard(*call.player, call.field(0));
  const int place = std::atoi(call.field(1).c_str());
  if (card.empty() || place < 0 || place >= places) return {unknown};
  const std::string& skill = card[CardSkills + place];
  const std::string left = place == 0 && skill != "0" ? skill.substr(0, skill.size() - 1) + "1" : "0";
  if (skill == left) {
    tellAgain(call, {card[CardId]});
    return {impossible};
  }
  if (!payItems(call, "500008", 1)) return {noBook};
  changeSkill(call, card, place, left);
  return {"0", card[CardId], std::to_string(place)};
}

// The links of a card, empty ones when it has none.
static Fields linksOf(const Player& player, const std::string& card) {
  const Fields& all = player.list("skill-links");
  for (auto at = all.begin(); all.end() - at >= linkWidth; at += linkWidth)
    if (*at == card) return Fields(at, at + linkWidth);
  Fields none(linkWidth, "0");
  none[0] = card;
  return none;
}

// The client itself ends what a card has lent that is sold, as long as it knows of it.
static void setLinks(Call& call, const Fields& links, const std::string& sold = "") {
  const Fields before = linksOf(*call.player, links[0]);
  Fields& all = call.player->change("skill-links");
  for (auto at = all.begin(); all.end() - at >= linkWidth; at += linkWidth)
    if (*at == links[0]) {
      all.erase(at, at + linkWidth);
      break;
    }
  bool lent = false;
  for (int i = 1; i < linkWidth; i += 2) lent |= links[i] != "0";
  if (lent) append(all, links);
  for (int i = 1; i < linkWidth; i += 2)
    if (before[i] != "0" && before[i] != sold && !std::ranges::count(links, before[i]))
      change(call, before[i], CardOwner, "0");
  for (int i = 1; i < linkWidth; i += 2)
    if (links[i] != "0") change(call, links[i], CardOwner, links[0]);
  if (links[0] != sold) change(call, links[0], CardOwner, lent ? links[0] : "0");
}

// Each place opens with the one before it. The first two are for the heroes that the table names.
static Fields link(Call& call) {
  const auto refuse = [&]() -> Fields {
    tellAgain(call, {call.field(0), call.field(1), call.field(3), call.field(5), call.field(7)});
    return {"1"};
  };
  const Fields master = findCard(*call.player, call.field(0));
  if (master.empty() || (master[CardOwner] != "0" && master[CardOwner] != master[CardId])) return refuse();
  const Row* row = findRow("chain_linkage", master[CardHero]);
  if (!row || call.request.size() < linkWidth) return refuse();
  Fields links(linkWidth, "0");
  links[0] = master[CardId];
  for (int place = 0; place < places; place++) {
    const std::string& id = call.request[1 + 2 * place];
    if (id == "0") continue;
    const Fields card = findCard(*call.player, id);
    const std::string number = std::to_string(place + 1);
    if (card.empty() || std::ranges::count(links, id)) return refuse();
    if (card[CardOwner] != "0" && card[CardOwner] != master[CardId]) return refuse();
    if (place < 2 && card[CardHero] != row->text("hero" + number)) return refuse();
    const int skill = std::atoi(call.request[2 + 2 * place].c_str());
    links[1 + 2 * place] = id;
    if (skill >= 0 && skill < places) links[2 + 2 * place] = card[CardSkills + skill];
  }
  setLinks(call, links);
  Fields answer = {"0"};
  append(answer, links);
  return answer;
}

void leaveLinks(Call& call, const std::string& card) {
  Fields own(linkWidth, "0");
  own[0] = card;
  setLinks(call, own, card);
  const Fields all = call.player->list("skill-links");
  for (auto at = all.begin(); all.end() - at >= linkWidth; at += linkWidth) {
    Fields links(at, at + linkWidth);
    const auto lent = std::find(links.begin() + 1, links.end(), card);
    if (lent == links.end()) continue;
    lent[0] = lent[1] = "0";
    setLinks(call, links, card);
  }
}

extern const Commands skillCommands = {{34, learn}, {249, link}, {358, forget}};

} // namespace server
