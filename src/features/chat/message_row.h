#pragma once
#include "player/chat.h"
#include "ui/table_cell.h"

// One message in the chat's window. A tap on the name asks for the one who wrote it; the rest of the row takes none.
class LBigHornChatCell : public LTableViewCell {
public:
  LBigHornChatCell(const LBigHornPlayer& message, eng::Call<void()> nameTapped);
};
