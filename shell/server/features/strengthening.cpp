// The smith's hammer. Each stroke raises a piece of equipment by a level, and lucky ones bring two or three times as
// much.
#include "shell/server/dice.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/extra_attributes.h"
#include "shell/server/features/tasks.h"
#include "shell/server/tables.h"

namespace server {

namespace {
// The numbers matter: the request names a kind by them, they pick the cost column and the row of
// ItemQuality_Radio, and they index the tally of strokes.
enum Stroke { Normal = 1, Lucky, Perfect };

// What the player pays for is the least that he gets.
Stroke strike(int kind) {
  // Luck below 5 is perfect whatever was paid, and 5 to 19 is at least lucky: a roll of 12 lifts a
  // normal stroke to lucky but leaves a perfect one perfect.
  const int luck = dice(100);
  if (kind == Perfect || luck < 5) return Perfect;
  return kind == Lucky || luck < 20 ? Lucky : Normal;
}

// The field must already hold a number, since std::stoll throws on an empty one.
void add(std::string& field, long long amount) { field = std::to_string(std::stoll(field) + amount); }
} // namespace

static Fields strengthen(Call& call) {
  enum Refusal { NoCoins = 1, NoSmelt, NoPiece, AtMost, Never, NotNow };
  const auto refuse = [](Refusal why) { return Fields{std::to_string(why)}; };
  Player& player = *call.player;
  // A copy, so it still shows the old level after changePiece() below.
  const Fields piece = findPiece(player, call.field(0));
  if (piece.empty()) {
    tellPiecesAgain(call, {call.field(0)});
    return refuse(NoPiece);
  }
  static constexpr int equipment = 1;
  const Row* item = findRow("item_info", piece[PieceItem]);
  if (!item || item->number("type") != equipment || item->number("damaged")) return refuse(Never);
  const std::string quality = item->text("quality");
  const int kind = std::atoi(call.field(1).c_str()), level = std::stoi(piece[PieceLevel]),
            target = std::atoi(call.field(2).c_str());
  if (target > configNumber("ItemQuality_Max_Times", quality)) return refuse(AtMost);
  // The bounds on kind also keep strike() and the column lookup within the three known kinds.
  if (target <= level || kind < Normal || kind > Perfect) {
    tellPiece(call, piece[PieceId]); // the client may have missed the last stroke
    return refuse(NotNow);
  }

  long long coins = 0, smelt = 0;
  const std::string column = item->text("cost" + std::to_string(kind));
  // Each level has its own price: from 3 to 5 the rows 4 and 5 are summed.
  for (int step = level + 1; step <= target; step++) {
    const Row* cost = findRow("strengthen_cost", std::to_string(step));
    if (!cost) return refuse(AtMost);
    coins += cost->number("coins" + column);
    smelt += cost->number("smelt" + column);
  }
  // Smelt is checked before coins are taken, so that a lack of it costs nothing; this is why the
  // later smelt payment isn't tested.
  if (player.number("smelt-points") < smelt) return refuse(NoSmelt);
  if (!player.pay("coins", coins)) return refuse(NoCoins);
  player.pay("smelt-points", smelt);

  int strokes[Perfect + 1] = {};
  // One stroke for each level gained, so the tallies add up to target - level.
  for (int step = level; step < target; step++) strokes[strike(kind)]++;
  Fields extras;
  changePiece(player, piece[PieceId], [&](Fields& now) {
    now[PieceLevel] = std::to_string(target);
    add(now[PieceLevel + 1], strokes[Lucky]);
    add(now[PieceLevel + 2], strokes[Perfect]);
    int at = PieceValues;
    // Each attribute has two neighbouring fields from PieceValues on: usual growth, then the
    // surplus of lucky strokes. The order of these names therefore decides which field grows.
    for (auto growth : {"strGrowth", "agiGrowth", "intGrowth", "apGrowth", "hpGrowth", "mpGrowth"}) {
      const auto times = [](Stroke kind) { return configNumber("ItemQuality_Radio", std::to_string(kind)); };
      const int each = item->number(growth), usual = times(Normal);
      add(now[at++], each * usual * (target - level));
      // Only what exceeds the usual growth counts here. With a growth of 10, factors 1, 2 and 3,
      // and four levels with one lucky and one perfect stroke, the first field gains 40 and this
      // one 10 * (1 + 2) = 30.
      add(now[at++], each * ((times(Lucky) - usual) * strokes[Lucky] + (times(Perfect) - usual) * strokes[Perfect]));
    }
    addReturn(now, PurgedCoins, coins);
    addReturn(now, PurgedSmelt, smelt);
    for (auto& threshold : split(config("ItemQuality_add", quality), '/')) {
      // Only thresholds crossed now open an extra: from level 3 to 6, "3/6/9" opens just the one
      // at 6.
      if (const int opens = std::stoi(threshold); opens <= level || opens > target) continue;
      const Fields extra = newExtra(now);
      extras.push_back(extra[0]);
      // The position is asked for anew each time, because every insertion lengthens the piece.
      now.insert(returns(now), extra.begin(), extra.end());
      add(now[PieceExtras], 1);
    }
  });
  tellPiece(call, piece[PieceId]);

  Fields answer = {"0", piece[PieceId]};
  for (long long number : {(long long)level, (long long)target, smelt, coins, 0LL, (long long)strokes[Lucky],
                           (long long)strokes[Perfect], (long long)extras.size()})
    answer.push_back(std::to_string(number));
  // Their count closes the numbers above, so the client knows how many follow.
  append(answer, extras);
  did(call, "piece strengthened");
  return answer;
}

extern const Commands strengtheningCommands = {{42, strengthen}};

} // namespace server
