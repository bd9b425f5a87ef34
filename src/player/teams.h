#pragma once
// The player's teams, as the server keeps them. Each kind of battle has one of them.
#include "network/fields.h"
#include "player/cards.h"
#include "support/single.h"

#include <map>

enum tGameMode { StageMode, PvpMode, BossMode, FairylandMode = 4, GuildMode, FriendMode };

struct WTeamInfoModel {
  std::vector<std::string> heroes; // ids of cards, the captain first
  std::vector<std::string> pets;   // for each place: an id, "0" when it is free, "-1" when it is locked
};

class WHeroTeamManager : public eng::Object {
public:
  SINGLETON(WHeroTeamManager)
  bool init() override;
  void requestTeamInfo(); // posts "W_Recieve_TeamHero_Notification" when it is there

  int getTeamId(tGameMode mode) const; // 0 when the server has not told it
  const WTeamInfoModel& getTeam(tGameMode mode) const; // an empty one when the server has not told it
  static std::vector<KCardInfoModel*> cardsOf(const WTeamInfoModel& team); // those that the player still has
  static int getTeamLeaderShip(const WTeamInfoModel& team);                // that it takes
  static int getTeamStrength(const WTeamInfoModel& team);

  void protocolCallback18(bool failed, const Fields& answer);

private:
  std::map<int, WTeamInfoModel> teams_;
  std::map<tGameMode, int> teamOfMode_;
};
