#pragma once
#include "shell/server/commands.h"
#include "shell/server/tables.h"

namespace server {

// The value "equipment" holds at least these fields for each piece, and three more for each extra attribute.
enum EquipmentField { PieceId, PieceItem, PieceOwner, PieceLevel, PieceValues = 6, PieceExtras = 18, PieceWidth = 24 };
// Its last fields: smelt points when it is smelted, and what comes back when it is purged.
enum ReturnField { Smelted, PurgedCoins, PurgedSmelt, PurgedRareSmelt, PurgedDiamonds, ReturnWidth };
inline Fields::iterator returns(Fields& piece) { return piece.end() - ReturnWidth; }
void addReturn(Fields& piece, ReturnField kind, long long paid); // of that a purge gives most back

std::vector<Fields> pieces(const Player& player);
Fields findPiece(const Player& player, const std::string& id); // none when it is not his
// Changes a piece that he has, in place. Nothing else writes it.
void changePiece(Player& player, const std::string& id, const std::function<void(Fields& piece)>& change);
void tellPiece(Call& call, const std::string& id); // to the client
std::vector<Fields> wornBy(const Player& player, const Fields& card);
int placesTaken(const Player& player); // in the bag, where materials lie in piles
Fields newPiece(const std::string& id, const Row& item);
int piecePrice(const Fields& piece); // when it is sold

// They tell the client, too.
void addEquipment(Call& call, const std::string& item, int count);
void addFragments(Call& call, const std::string& fragment, int count);
void addProps(Call& call, const std::string& kind, int count);
void removeEquipment(Call& call, const Fields& ids);
void tellPiecesAgain(Call& call, const Fields& ids); // the client may not have heard what became of them

} // namespace server
