// What the player does with his bag: he dresses heroes, sells, repairs and combines pieces, and uses props.
#include "shell/server/dice.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/goods.h"
#include "shell/server/features/rewards.h"
#include "shell/server/features/tasks.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// Dressing heroes

static constexpr int slots = 6;

// Who wears what is noted twice, in the card's place and as the piece's owner. This sets the owner
// and dress the place, so the two must change together. "0" stands for nobody. The pairs in told
// are for the client.
static void wear(Call& call, const std::string& piece, const std::string& wearer, Fields& told) {
  changePiece(*call.player, piece, [&](Fields& now) {
    now[PieceOwner] = wearer;
    append(told, {piece, wearer});
  });
}

// Works in two passes: first each change is checked and noted, then all are made, so a refusal in
// the middle leaves card and pieces as they were.
static Fields dress(Call& call) {
  enum { TakeOff, PutOn, TakeAllOff };
  enum Refusal { NoHero = 2, NoPiece, NoPlace, TooWeak };
  const auto refuse = [](Refusal why) { return Fields{std::to_string(why)}; };
  // The client may not have heard who wears the piece now.
  const auto refuseMoved = [&](const Fields& piece, Refusal why) {
    tellAgain(call, {call.field(0)});
    tellPiecesAgain(call, {piece[PieceId]});
    return refuse(why);
  };
  Player& player = *call.player;
  const Fields card = findCard(player, call.field(0));
  if (card.empty()) return refuse(NoHero);
  const int operation = std::atoi(call.field(3).c_str());
  std::vector<std::pair<std::size_t, std::string>> changes; // places, and what is in them then
  if (operation == TakeAllOff)
    for (std::size_t slot = 0; slot < slots; slot++) changes.emplace_back(CardItems + slot, "0");
  else
    for (std::size_t i = 1; i + 1 < call.request.size(); i += i == 1 ? 3 : 2) {
      // The request is the card, a place, a piece and the operation, and then more places and
      // pieces, so pairs begin at 1, 4, 6 and so on. Places count from 1 here, and from 0 in the
      // card's fields.
      const int slot = std::atoi(call.field(i).c_str());
      if (slot < 1 || slot > slots) return refuse(NoPlace);
      const std::size_t place = CardItems + std::size_t(slot) - 1;
      const Fields piece = findPiece(player, call.field(i + 1));
      if (piece.empty()) return refuse(NoPiece);
      if (operation == TakeOff) {
        // The client must name the very piece that is in this place; otherwise what it shows is
        // out of date and is sent anew.
        if (card[place] != piece[PieceId]) return refuseMoved(piece, NoPlace);
        changes.emplace_back(place, "0");
        continue;
      }
      if (piece[PieceOwner] != "0") return refuseMoved(piece, NoPiece);
      if (std::ranges::count(changes, piece[PieceId], [](auto& change) { return change.second; }))
        return refuse(NoPiece); // only once
      const Row& item = rowOf("item_info", piece[PieceItem]);
      if (item.number("qualityNeed") > rowOf("hero_info", card[CardHero]).number("quality") ||
          item.number("level") > cardLevel(card))
        return refuse(TooWeak);
      changes.emplace_back(place, piece[PieceId]);
    }

  Fields told = {"2", "0"};
  changeCard(player, card[CardId], [&](auto now) {
    for (auto& [place, piece] : changes) {
      // The old piece is set free before the new one takes the place; otherwise it would keep an
      // owner who no longer wears it. A place that is empty before and after touches no piece.
      if (now[place] != "0") wear(call, now[place], "0", told);
      if (piece != "0") wear(call, piece, card[CardId], told);
      now[place] = piece;
    }
  });
  tellCard(call, CardChanged, card[CardId]);
  // Two fields are the bare head of the message, so nothing is sent when no piece has moved.
  if (told.size() > 2) call.pushes.push_back({8, told});
  if (operation == PutOn) did(call, "piece worn", int(changes.size()));
  return {"0", call.field(3), "0"};
}

// All about a piece that a hero wears, by his card and the place from 0.
static Fields tellWorn(Call& call) {
  const Fields card = findCard(*call.player, call.field(0));
  const int slot = std::atoi(call.field(1).c_str());
  if (card.empty() || slot < 0 || slot >= slots) return {"1"};
  Fields answer = findPiece(*call.player, card[std::size_t(CardItems + slot)]);
  answer.insert(answer.begin(), answer.empty() ? "1" : "0");
  return answer;
}

// Pieces

static Fields sell(Call& call) {
  Fields sold;
  long long coins = 0;
  // Goes through the bag and not the request, so an id named twice is paid once, and worn or
  // unknown pieces are passed over. The sale succeeds if at least one piece remains.
  for (auto& piece : pieces(*call.player)) {
    if (piece[PieceOwner] != "0" || !std::ranges::count(call.request, piece[PieceId])) continue;
    sold.push_back(piece[PieceId]);
    coins += piecePrice(piece);
  }
  if (sold.empty()) {
    tellPiecesAgain(call, call.request);
    return {"1"};
  }
  removeEquipment(call, sold);
  call.player->add("coins", coins);
  return {"0", std::to_string(coins)};
}

static Fields repair(Call& call) {
  enum Refusal { NoCoins = 1, Changed };
  const Fields piece = findPiece(*call.player, call.field(0));
  const Row* broken = piece.empty() ? nullptr : findRow("item_info", piece[PieceItem]);
  const Row* whole = broken ? findRow("item_info", broken->text("repaired")) : nullptr;
  if (!whole) return {std::to_string(Changed)};
  // Takes no more pieces than the repair needs, even if the player named more; the rest stay in
  // his bag.
  Fields used;
  for (auto& own : pieces(*call.player))
    if (int(used.size()) < broken->number("repairCount") && own[PieceOwner] == "0" &&
        own[PieceItem] == broken->text("repairMaterial") && std::ranges::count(call.request, own[PieceId]))
      used.push_back(own[PieceId]);
  if (int(used.size()) < broken->number("repairCount")) return {std::to_string(Changed)};
  const int price = broken->number("repairCoins");
  // Paid when all else is settled, so that a refusal takes neither coins nor material.
  if (!call.player->pay("coins", price)) return {std::to_string(NoCoins)};

  changePiece(*call.player, piece[PieceId], [&](Fields& now) {
    now[PieceItem] = broken->text("repaired");
    // The piece keeps its id and wearer and changes its kind. Its values double, so 35 becomes 70;
    // the loop stops before the extras.
    for (int at = PieceValues; at < PieceExtras; at++) now[at] = std::to_string(2 * std::stoi(now[at]));
    returns(now)[Smelted] = std::to_string(whole->number("fusion"));
  });
  removeEquipment(call, used);
  tellPiece(call, piece[PieceId]);
  return {"0", std::to_string(price)};
}

// One piece of others. The player names them, and they must be what the recipe asks for, each once.
static Fields combine(Call& call) {
  enum Refusal { NoCoins = 1, Changed };
  // The recipe bears the serial of the piece it makes, which is why field 0 serves again in
  // addEquipment.
  const Row* recipe = findRow("item_combine", call.field(0));
  if (!recipe || !recipe->number("open")) return {std::to_string(Changed)};
  Fields used;
  for (int i = 1; i <= 4; i++) {
    const std::string material = recipe->text("material" + std::to_string(i));
    // An empty material needs nothing. For a count of 2, two fitting pieces must be named. If one
    // is missing, nothing has been taken yet, since pieces are gathered first and removed after
    // the payment.
    int missing = material.empty() ? 0 : recipe->number("count" + std::to_string(i));
    for (auto& piece : pieces(*call.player))
      if (missing && piece[PieceItem] == material && piece[PieceOwner] == "0" &&
          std::find(call.request.begin() + 1, call.request.end(), piece[PieceId]) != call.request.end()) {
        used.push_back(piece[PieceId]);
        missing--;
      }
    if (missing) return {std::to_string(Changed)};
  }
  if (!call.player->pay("coins", recipe->number("coins"))) return {std::to_string(NoCoins)};
  removeEquipment(call, used);
  addEquipment(call, call.field(0), 1);
  did(call, "piece made");
  return {"0", recipe->text("coins")};
}

static constexpr int mostRoom = 500;

static Fields extend(Call& call) {
  const int price = configNumber("Money_for_ExtendItemMax"), more = configNumber("Unit_for_ExtendItemMax");
  // The whole step must fit: with a step of 10, a limit of 490 may still grow, one of 495 may not.
  if (call.player->number("bag-limit") + more > mostRoom) return {"2"};
  if (!call.player->pay("diamonds", price)) return {"1"};
  call.player->add("bag-limit", more);
  return {"0", std::to_string(price), call.player->text("bag-limit")};
}

// Props

enum PropType { Chest = 1, Voucher = 4, Horn = 7, ExpTime, CoinTime, HeroRoom, BagRoom, Vigour, Energy };

// Needs at least one undamaged piece of this quality in the table, because the dice cannot roll
// with 0 sides.
static std::string randomPiece(int quality) {
  std::vector<std::string> found;
  for (auto& [serial, row] : table("item_info"))
    if (row.number("type") == 1 && row.number("quality") == quality && !row.number("damaged")) found.push_back(serial);
  return found[std::size_t(dice(int(found.size())))];
}

// Complements effect: here are things to be handed out, there changes to the player's limits,
// horns and times. Other types give nothing here. A chest of quality 3 holds 500 * 9 = 4500 coins,
// and its piece is capped at quality 4.
static std::vector<Reward> contents(const Row& prop) {
  const int quality = prop.number("quality");
  switch (prop.number("type")) {
  case Chest:
    return {{Reward::Coins, "0", 500 * quality * quality}, {Reward::Equipment, randomPiece(std::min(quality, 4))}};
  case Voucher: return {{Reward::Diamonds, "0", 20}};
  case Vigour: return {{Reward::Vigour, "0", 30}};
  case Energy: return {{Reward::Energy, "0", 5}};
  default: return {};
  }
}

// What the client is told besides the rewards: a new number, or when a time ends.
static long long effect(Player& player, int type) {
  static constexpr int roomForHeroes = 5, roomForPieces = 5, bonus = 3600;
  switch (type) {
  case Horn: player.add("horns", 1); return player.number("horns");
  case ExpTime: return prolong(player, "exp-buff", bonus);
  case CoinTime: return prolong(player, "coin-buff", bonus);
  case HeroRoom: player.add("card-limit", roomForHeroes); return player.number("card-limit");
  case BagRoom: player.add("bag-limit", roomForPieces); return player.number("bag-limit");
  default: return 0;
  }
}

// What has expired is gone by then. Until the client asks, it may show that.
static Fields tellProps(Call& call) {
  Fields kept;
  const Fields& props = call.player->list("props");
  // Props lie in threes: the id, the serial in award_items, and the end in seconds since 1970,
  // where 0 means that it does not expire. An incomplete rest is not kept.
  for (std::size_t i = 0; i + 3 <= props.size(); i += 3)
    if (const long long end = std::atoll(props[i + 2].c_str()); end == 0 || end > now())
      kept.insert(kept.end(), props.begin() + long(i), props.begin() + long(i) + 3);
  if (kept.size() != props.size()) call.player->set("props", kept);
  return call.file("227");
}

static Fields use(Call& call) {
  enum Refusal { Expired = 1, LevelTooLow, NotNow, NoRoom, Gone, AtMost };
  const auto refuse = [&](Refusal why) { return Fields{std::to_string(why), call.field(0)}; };
  Player& player = *call.player;
  Fields& props = player.change("props");
  // Field 0 looks for one prop by its id, field 1 for the first of a kind.
  const auto find = [&](std::size_t field, const std::string& text) {
    for (std::size_t i = 0; i + 3 <= props.size(); i += 3)
      if (props[i + field] == text) return props.begin() + long(i);
    return props.end();
  };
  const auto prop = find(0, call.field(0));
  const Row* row = prop == props.end() ? nullptr : findRow("award_items", prop[1]);
  if (!row) return refuse(Gone);
  const int type = row->number("type");
  if (prop[2] != "0" && std::stoll(prop[2]) < now()) return refuse(Expired);
  if (row->number("level") > player.number("level")) return refuse(LevelTooLow);
  if (!row->number("use")) return refuse(NotNow);
  // A chest brings a piece, so there must be a place for it before the chest is used up.
  if (type == Chest && placesTaken(player) >= player.number("bag-limit")) return refuse(NoRoom);
  if (type == BagRoom && player.number("bag-limit") >= mostRoom) return refuse(AtMost);
  if (type == HeroRoom && player.number("card-limit") >= mostCards) return refuse(AtMost);

  // The head of the message, and then the ids that go. They are copied, as prop is no longer valid
  // once something has been erased.
  Fields gone = {"7", "0", prop[0]};
  if (const std::string key = row->text("costItem"); !key.empty()) {
    const auto used = find(1, key);
    if (used == props.end()) return refuse(NotNow);
    gone.push_back(used[0]);
  }
  for (std::size_t i = 2; i < gone.size(); i++) {
    // Looked up anew for each id, because erasing moves what lies behind it.
    const auto used = find(0, gone[i]);
    props.erase(used, used + 3);
  }
  call.pushes.push_back({8, gone});

  Fields answer = {"0", call.field(0), std::to_string(effect(player, type))};
  // Drawn once and kept: a second call could give a chest another piece than the one the client is
  // told of.
  const auto rewards = contents(*row);
  give(call, rewards);
  append(answer, rewards, false);
  return answer;
}

extern const Commands bagCommands = {{32, combine}, {36, dress},      {39, sell}, {40, repair},
                                     {63, extend},  {227, tellProps}, {228, use}, {367, tellWorn}};

} // namespace server
