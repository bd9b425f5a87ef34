// The player's bag of equipment.
#include "shell/server/features/equipment.h"

#include "shell/server/features/cards.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// Keeps a player's pieces in one flat list of texts and tells the client of changes by message 8,
// whose first field names the kind of change. Readers such as findPiece get copies that piecesWith
// cuts out of the list; changePiece and removeEquipment write a new list back, while addEquipment
// appends to it. A piece grows with its extra attributes, so its last five fields are found from
// its end, where addReturn adds four fifths of what was paid, rounded down: 7 becomes 5.
void addReturn(Fields& piece, ReturnField kind, long long paid) {
  std::string& field = returns(piece)[kind];
  field = std::to_string(std::stoll(field) + paid * 4 / 5);
}

// Those whose id fits.
template <class Fits> static std::vector<Fields> piecesWith(const Player& player, Fits fits) {
  std::vector<Fields> pieces;
  const Fields& all = player.list("equipment");
  // The width comes from the piece itself: with two extra attributes it is 24 + 3 * 2 = 30 fields.
  // Taking the smaller of this and what is left keeps the end within the list.
  for (auto at = all.begin(); all.end() - at >= PieceWidth;) {
    const auto end = at + std::min<long>(all.end() - at, PieceWidth + 3 * std::stoi(at[PieceExtras]));
    if (fits(at[PieceId])) pieces.emplace_back(at, end);
    at = end;
  }
  return pieces;
}

std::vector<Fields> pieces(const Player& player) {
  return piecesWith(player, [](auto&) { return true; });
}

Fields findPiece(const Player& player, const std::string& id) {
  const auto found = piecesWith(player, [&](auto& piece) { return piece == id; });
  return found.empty() ? Fields() : found[0];
}

// The change works on a copy that then goes into a rebuilt list, so it may alter the length of the
// piece. An id that he does not have changes no piece.
void changePiece(Player& player, const std::string& id, const std::function<void(Fields& piece)>& change) {
  Fields all;
  for (auto& piece : pieces(player)) {
    if (piece[PieceId] == id) change(piece);
    append(all, piece);
  }
  player.set("equipment", all);
}

// Takes the piece by value, so that the caller's keeps its owner. It must not be empty, or there
// is no owner to erase.
static void addWithoutOwner(Fields& told, Fields piece) {
  piece.erase(piece.begin() + PieceOwner);
  append(told, piece);
}

void tellPiece(Call& call, const std::string& id) {
  Fields told = {"3", "0"};
  addWithoutOwner(told, findPiece(*call.player, id));
  call.pushes.push_back({8, told});
}

std::vector<Fields> wornBy(const Player& player, const Fields& card) {
  return piecesWith(player, [&](auto& piece) { return std::count(card.begin() + CardItems, card.end(), piece) > 0; });
}

int placesTaken(const Player& player) {
  static constexpr int material = 2, inPile = 20;
  std::map<std::string, int> materials;
  int places = 0;
  for (auto& piece : pieces(player)) {
    if (piece[PieceOwner] != "0") continue;
    const Row* item = findRow("item_info", piece[PieceItem]);
    // The first of every twenty of a material opens a pile: 41 of one kind take 3 places. An item
    // that the table does not know takes a place of its own.
    if (!item || item->number("type") != material || materials[piece[PieceItem]]++ % inPile == 0) places++;
  }
  return places;
}

int piecePrice(const Fields& piece) {
  const Row* item = findRow("item_info", piece[PieceItem]);
  if (!item) return 0;
  return item->number("price") +
         item->number("quality") * configNumber("Config_of_Equipment_Sale") * std::stoi(piece[PieceLevel]);
}

// The counter is raised before it is read, so that things made in a row differ. Equipment and
// props share it; from 0 the first id ends in 1001.
static std::string newId(Player& player, const std::string& kind) {
  player.add("things", 1);
  return kind + std::to_string(1000 + player.number("things"));
}

Fields newPiece(const std::string& id, const Row& item) {
  Fields piece(PieceWidth, "0");
  piece[PieceId] = id;
  piece[PieceItem] = item.text("serial");
  // The six values stand in every second field from 6 to 16; those between stay "0".
  int at = PieceValues;
  for (auto value : {"str", "agi", "int", "ap", "hp", "mp"}) {
    piece[at] = std::to_string(item.number(value));
    at += 2;
  }
  returns(piece)[Smelted] = std::to_string(item.number("fusion"));
  return piece;
}

void addEquipment(Call& call, const std::string& item, int count) {
  const Row* row = findRow("item_info", item);
  if (!row) return;
  Fields told = {"1", "0"}, &all = call.player->change("equipment");
  for (; count > 0; count--) {
    const Fields piece = newPiece(newId(*call.player, "equip-"), *row);
    append(all, piece);
    append(told, {piece[PieceId], item, "0", "0", "0", "0", "0", "0"});
  }
  call.pushes.push_back({8, told});
}

// The count may be negative, or 0 when the client is merely to hear the number; combine uses both.
void addFragments(Call& call, const std::string& fragment, int count) {
  const int now = call.player->numberOf("fragments", fragment) + count;
  call.player->setNumberOf("fragments", fragment, now);
  call.pushes.push_back({8, {"5", "0", fragment, std::to_string(now)}});
}

void addProps(Call& call, const std::string& kind, int count) {
  const Row* row = findRow("award_items", kind);
  if (!row) return;
  const int life = row->number("life"); // in seconds, 0 for ever
  Fields told = {"6", "0"}, &props = call.player->change("props");
  for (; count > 0; count--) {
    const Fields prop = {newId(*call.player, "prop-"), kind, std::to_string(life ? now() + life : 0)};
    append(props, prop);
    append(told, prop);
  }
  call.pushes.push_back({8, told});
}

void removeEquipment(Call& call, const Fields& ids) {
  Fields kept, gone = {"0", "0"};
  for (auto& piece : pieces(*call.player))
    if (std::ranges::count(ids, piece[PieceId])) gone.push_back(piece[PieceId]);
    else append(kept, piece);
  call.player->set("equipment", kept);
  call.pushes.push_back({8, gone});
}

void tellPiecesAgain(Call& call, const Fields& ids) {
  Fields gone = {"0", "0"}, wearers = {"2", "0"}, changed = {"3", "0"};
  for (auto& id : ids) {
    const Fields piece = findPiece(*call.player, id);
    if (piece.empty()) gone.push_back(id);
    else {
      append(wearers, {id, piece[PieceOwner]});
      addWithoutOwner(changed, piece);
    }
  }
  // Two fields are the heading alone, so a message without contents is not sent.
  for (auto* told : {&gone, &wearers, &changed})
    if (told->size() > 2) call.pushes.push_back({8, *told});
}

} // namespace server
