#pragma once
// The world boss comes at times that the server sets, and everybody fights him together. What it tells of him:
//
//   WWorldBossConnectServer::requestWBActivityListProtocol({this, &Hub::told}); // void told(const BossActivity&)
#include "network/fields.h"

struct BossActivity {
  int code = Fields::failed;
  bool open = false;
  int seconds = 0; // until the event closes, or until the next one
};

struct BossEvent {
  int code = Fields::failed;
  bool open = false;
  int players = 0;
  int stage = 0;              // of the boss who stands there now
  float health = 0;           // of 1
  int coolDown = 0;           // seconds until the player can fight again
  int interval = 5;           // seconds until it is worth while to ask again
  int revival = 0, super = 0; // diamonds to fight at once, the second time as a stronger team
};

namespace WWorldBossConnectServer {
void requestWBActivityListProtocol(Answer<BossActivity> told);
void requestBossInfoProtocol(bool wait, Answer<BossEvent> told);
} // namespace WWorldBossConnectServer
