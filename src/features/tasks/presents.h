#pragma once
// Vigour that friends send: what the player is told of it, and its row in a list.
#include "navigation/player_row.h"
#include "tasks/tasks.h"

namespace KPresentAlertFactory {
void addCanNotPresentAlert();
void addCanNotGetPresentAlert();
void addPresentVigorSuccessAlert(eng::Call<void()> tellHim = {}); // with a button for it
void addGetPresentSuccessAlert(eng::Call<void()> giveBack = {});
void addGetAllPresentAlert(int gain, eng::Call<void()> yes); // asks
} // namespace KPresentAlertFactory

class KPresentCell : public PlayerRow {
public:
  KPresentCell(const KPresentVigorInfo& present, eng::Call<void()> accept);
};
