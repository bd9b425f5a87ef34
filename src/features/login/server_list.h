#pragma once
// The list from which the player picks a server. Those under maintenance can be seen, but not chosen.
#include "network/servers.h"
#include "ui/table_cell.h"

class WBaseLayer;

class WSelectServerLayer : public eng::Modal {
public:
  explicit WSelectServerLayer(WBaseLayer* title);

private:
  void choose(const ServerInfoModel& server);
  WBaseLayer* title_; // its parent
};

class WServerCell : public LTableViewCell {
public:
  explicit WServerCell(const ServerInfoModel& server);
  static const char* stateMark(int status); // the picture that tells a server's state
};
