// Extra attributes of equipment: the player unlocks them, exchanges them for others and trains them.
#include "shell/server/features/extra_attributes.h"

#include "shell/server/dice.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/tasks.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// Unlocks, exchanges and trains the extra attributes that lie inside a piece of equipment, three
// fields for each. The commands read a copy of the piece, check the place, write the new fields
// through changePiece and send the piece with tellPiece. Unlocking costs nothing and has to come
// before an exchange or training, whose price is taken before the piece is written. A part of that
// price is noted in the piece's returns. Both newExtra and change draw from what possible finds.
enum ExtraField { ExtraId, ExtraValue, ExtraCounts, ExtraWidth };

// Behind the field with their number: the first begins at 18 + 1 = 19, the second at 22.
static std::size_t placeOf(int extra) { return std::size_t(PieceExtras + 1 + ExtraWidth * extra); }

// Those that suit the piece's quality and that it does not have.
static std::vector<const Row*> possible(const Fields& piece) {
  const Row* item = findRow("item_info", piece[PieceItem]);
  // Quality 3 and below gives rating 1, quality 4 gives 2, and 5 and above gives 3. An unknown
  // item counts as rating 1.
  const int rating = std::clamp(item ? item->number("quality") - 2 : 1, 1, 3);
  // Types are compared, not ids, so a type that the piece has under another rating is left out as
  // well.
  Fields had;
  for (int i = 0; i < std::stoi(piece[PieceExtras]); i++)
    if (const Row* row = findRow("strengthen_adds", piece[placeOf(i)])) had.push_back(row->text("type"));
  std::vector<const Row*> found;
  for (auto& [id, row] : table("strengthen_adds"))
    if (row.number("rating") == rating && !std::ranges::count(had, row.text("type"))) found.push_back(&row);
  return found;
}

Fields newExtra(const Fields& piece) {
  const auto rows = possible(piece);
  // At least one type must be left that the piece lacks, for the dice need something to choose
  // from.
  const Row& row = *rows[std::size_t(dice(int(rows.size())))];
  return {row.text("id"), row.text("value"), "0"};
}

namespace {
enum Refusal { NoCoins = 1, NoRareSmelt, NoDiamonds, NoPiece, NotNow };
Fields refuse(Refusal why) { return {std::to_string(why)}; }

// What a step costs at a place of a piece: the three numbers that the configuration has for it.
std::vector<long long> prices(const char* key, const Fields& piece, int place) {
  const Row* item = findRow("item_info", piece[PieceItem]);
  // Places are parted by '-' and their numbers by '/': of "10/2/5-20/4/8" place 1 gets 20, 4 and
  // 8. Training takes the first two as coins and rare smelt points, an exchange the third as
  // diamonds. A missing place, or other than three numbers, gives an empty list, which the callers
  // refuse.
  const Fields places = split(config(key, item ? item->text("quality") : "0"), '-');
  std::vector<long long> prices;
  if (place < int(places.size()))
    for (auto& price : split(places[std::size_t(place)], '/')) prices.push_back(std::stoll(price));
  return prices.size() == 3 ? prices : std::vector<long long>();
}
} // namespace

// Unlocks an attribute, or exchanges one that is unlocked. The client shows the types that can come on a wheel.
static Fields change(Call& call) {
  Player& player = *call.player;
  const Fields piece = findPiece(player, call.field(0));
  if (piece.empty()) return refuse(NoPiece);
  const int place = std::atoi(call.field(1).c_str());
  if (place < 0 || place >= std::stoi(piece[PieceExtras])) return refuse(NotNow);
  const auto extra = piece.begin() + long(placeOf(place));
  // The first request for a locked attribute merely unlocks it and ends here, before a price is
  // looked up.
  if (extra[ExtraCounts] == "0") {
    changePiece(player, piece[PieceId], [&](Fields& now) { now[placeOf(place) + ExtraCounts] = "1"; });
    tellPiece(call, piece[PieceId]);
    return {"0", piece[PieceId], std::to_string(place), extra[ExtraId], "0", "0", "0", "0", "0"};
  }

  const auto price = prices("baptize_cost", piece, place);
  // Refused before the next line, which would already use up a free exchange.
  if (price.empty()) return refuse(NotNow);
  const bool free = player.pay("today-free-rerolls", 1);
  const long long diamonds = free ? 0 : price[2];
  if (!player.pay("diamonds", diamonds)) return refuse(NoDiamonds);
  // The old attribute is still in this copy of the piece, so its type is not among the rows and
  // the exchange brings another one.
  const auto rows = possible(piece);
  const std::string id = rows[std::size_t(dice(int(rows.size())))]->text("id");
  changePiece(player, piece[PieceId], [&](Fields& now) {
    now[placeOf(place) + ExtraId] = id;
    // Training starts from nothing again, unlike an attribute from newExtra, which begins with the
    // value of its row.
    now[placeOf(place) + ExtraValue] = "0";
    addReturn(now, PurgedDiamonds, diamonds);
  });
  tellPiece(call, piece[PieceId]);
  Fields answer = {"0",
                   piece[PieceId],
                   std::to_string(place),
                   id,
                   "0",
                   "0",
                   std::to_string(diamonds),
                   "1",
                   std::to_string(rows.size())};
  for (auto* row : rows) answer.push_back(row->text("type"));
  did(call, "attribute rerolled");
  return answer;
}

// As many times as asked, but not beyond the highest value.
static Fields train(Call& call) {
  Player& player = *call.player;
  const Fields piece = findPiece(player, call.field(0));
  if (piece.empty()) return refuse(NoPiece);
  const int place = std::atoi(call.field(1).c_str()), times = std::atoi(call.field(2).c_str());
  if (place < 0 || place >= std::stoi(piece[PieceExtras])) return refuse(NotNow);
  const auto extra = piece.begin() + long(placeOf(place));
  const Row* row = findRow("strengthen_adds", extra[ExtraId]);
  const auto price = prices("baptize_attr_cost", piece, place);
  const int before = std::stoi(extra[ExtraValue]), most = row ? row->number("most") : 0;
  // Without a row the highest value is 0, so the request is refused here and the loop below can
  // rely on the row.
  if (extra[ExtraCounts] == "0" || before >= most || times < 1 || price.empty()) return refuse(NotNow);

  int value = before, trained = 0;
  for (; trained < times && value < most; trained++) {
    const int step = row->number("value");
    // A step of 10 adds 5 to 10, as dice(6) takes off 0 to 5. The last step is cut at the highest
    // value but costs as much as the others.
    value = std::min(most, value + step - dice(step / 2 + 1));
  }
  const long long coins = trained * price[0], rareSmelt = trained * price[1];
  // Looked at before the coins are paid, so that a lack of points does not cost him coins. Up to
  // here the piece is unchanged.
  if (player.number("rare-smelt-points") < rareSmelt) return refuse(NoRareSmelt);
  if (!player.pay("coins", coins)) return refuse(NoCoins);
  player.pay("rare-smelt-points", rareSmelt);
  changePiece(player, piece[PieceId], [&](Fields& now) {
    now[placeOf(place) + ExtraValue] = std::to_string(value);
    addReturn(now, PurgedCoins, coins);
    addReturn(now, PurgedRareSmelt, rareSmelt);
  });
  tellPiece(call, piece[PieceId]);
  return {"0",
          piece[PieceId],
          std::to_string(place),
          std::to_string(value - before),
          std::to_string(value),
          std::to_string(coins),
          std::to_string(rareSmelt),
          "0"};
}

extern const Commands extraAttributeCommands = {{90, change}, {236, train}};

} // namespace server
