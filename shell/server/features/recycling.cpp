// What equipment becomes again: smelt points, what its strengthening has cost, or the materials that it was made of.
#include "shell/server/dice.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/tasks.h"

#include <algorithm>

namespace server {

static int quality(const Fields& piece) { return rowOf("item_info", piece[PieceItem]).number("quality"); }

// The client may not have heard what became of the pieces that it names.
static Fields refuse(Call& call, int why) {
  tellPiecesAgain(call, call.request);
  return {std::to_string(why)};
}

// All or none. Fine pieces may give rare points, too.
static Fields smelt(Call& call) {
  int points = 0, rarePoints = 0;
  std::size_t smelted = 0;
  for (auto& piece : pieces(*call.player)) {
    // Walks the player's own pieces, not the request, so ids that he does not have are simply
    // never met; the count below finds them out.
    if (!std::ranges::count(call.request, piece[PieceId])) continue;
    const Row* item = findRow("item_info", piece[PieceItem]);
    // An owner other than "0" means that the piece is in use.
    if (piece[PieceOwner] != "0" || !item || !item->number("canFuse")) return refuse(call, 1);
    smelted++;
    points += std::stoi(returns(piece)[Smelted]);
    // One in four of the pieces above quality 2 brings rare points: 2 for quality 4, 3 for quality
    // 5.
    if (quality(piece) > 2 && dice(4) == 0) rarePoints += quality(piece) - 2;
  }
  // An id that is unknown or named twice makes the counts differ. Until here the points were only
  // summed up, so a refusal changes nothing.
  if (!smelted || smelted != call.request.size()) return refuse(call, 1);
  removeEquipment(call, call.request);
  call.player->add("smelt-points", points);
  call.player->add("rare-smelt-points", rarePoints);
  did(call, "piece melted", int(call.request.size()));
  return {"0", std::to_string(points), std::to_string(rarePoints)};
}

// Gives a list with the id of the first such piece, or an empty one, so that it can go straight to
// removeEquipment.
static Fields findTool(const Player& player, const char* serial) {
  for (auto& piece : pieces(player))
    if (piece[PieceItem] == serial) return {piece[PieceId]};
  return {};
}

static Fields purge(Call& call) {
  enum Refusal { NoTool = 1, NotStrengthened };
  Player& player = *call.player;
  const Fields tool = findTool(player, "500004");
  if (tool.empty()) return refuse(call, NoTool);
  // A copy with its returns at the end; it still holds the old values after the piece is made new
  // below.
  const Fields piece = findPiece(player, call.field(0));
  if (piece.empty() || piece[PieceLevel] == "0") return refuse(call, NotStrengthened);

  Fields answer = {"0"};
  // What purging returns stands at the end of the piece, in the order of the balances below. The
  // two orders must stay the same, since the loop pairs them by position.
  answer.insert(answer.end(), piece.end() - ReturnWidth + PurgedCoins, piece.end());
  std::size_t field = 1;
  for (auto balance : {"coins", "smelt-points", "rare-smelt-points", "diamonds"})
    player.add(balance, std::stoll(answer[field++]));
  changePiece(player, piece[PieceId], [](Fields& now) {
    const std::string owner = now[PieceOwner];
    // Starts the piece afresh under its old id, which loses the strengthening. The owner is put
    // back, so a piece in use stays with its hero.
    now = newPiece(now[PieceId], rowOf("item_info", now[PieceItem]));
    now[PieceOwner] = owner;
  });
  tellPiece(call, piece[PieceId]);
  removeEquipment(call, tool);
  return answer;
}

static Fields takeApart(Call& call) {
  enum Refusal { NoTool = 1, NoRoom, Gone, Strengthened, Solid };
  Player& player = *call.player;
  const Fields tool = findTool(player, "500005"), piece = findPiece(player, call.field(0));
  if (tool.empty()) return refuse(call, NoTool);
  if (piece.empty() || piece[PieceOwner] != "0") return refuse(call, Gone);
  if (piece[PieceLevel] != "0") return refuse(call, Strengthened);
  const Row *item = findRow("item_info", piece[PieceItem]), *recipe = findRow("item_combine", piece[PieceItem]);
  // Gathers the answer before anything is taken, since the checks below need to know the
  // materials. Without a recipe it keeps its single field and the request is refused.
  Fields answer = {"0"};
  for (int i = 1; recipe && i <= 4; i++)
    if (const std::string number = std::to_string(i); !recipe->text("material" + number).empty())
      append(answer, {recipe->text("material" + number), recipe->text("count" + number)});
  static constexpr int lowestQuality = 4;
  if (answer.size() == 1 || !item->number("canTakeApart") || quality(piece) < lowestQuality) return refuse(call, Solid);
  // The answer has one field and two for each material: three materials make 7 fields, and 7 / 2 -
  // 1 asks for 2 more places.
  if (placesTaken(player) + int(answer.size()) / 2 - 1 > player.number("bag-limit")) return refuse(call, NoRoom);

  // All checks are done by now; the piece and the tool go first, then the materials come.
  removeEquipment(call, {piece[PieceId], tool[0]});
  for (std::size_t i = 1; i < answer.size(); i += 2) addEquipment(call, answer[i], std::stoi(answer[i + 1]));
  did(call, "piece melted");
  return answer;
}

extern const Commands recyclingCommands = {{41, smelt}, {93, purge}, {94, takeApart}};

} // namespace server
