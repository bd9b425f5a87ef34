#pragma once
// The player's teams, as the server keeps them. Each kind of battle has one of them.
#include "network/fields.h"
#include "player/cards.h"
#include "support/single.h"

#include <map>

enum tGameMode { StageMode, PvpMode, BossMode, FairylandMode = 4, GuildMode, FriendMode };

struct WTeamInfoModel {
  int id = 0;
  std::vector<std::string> heroes; // ids of cards, the captain first
  std::vector<std::string> pets;   // for each place: an id, "0" when it is free, "-1" when it is locked
  std::vector<std::string> queue;  // the six places in a battle: an id, "0" when free; a hired hero stands in the last
};

// A team changes only when the server has agreed. What it says is then posted as a notice, a list that begins with the
// result: 0, the reason of a refusal, or -1 when there was no whole answer.
class WHeroTeamManager : public eng::Object {
public:
  SINGLETON(WHeroTeamManager)
  bool init() override;

  void requestTeamInfo();                             // "W_Recieve_TeamHero_Notification"
  void requestTeamHeroPositions();                    // "W_Recieve_TeamHero_Position_Notification"
  void changeTeamHeros(const Fields& teamAndHeroes);  // "W_Change_TeamHero_Notification"
  void changeTeamPets(const Fields& teamAndPets);     // "W_Change_TeamPet_Notification"
  void changeGameModeTeamId(tGameMode mode, int id);  // "W_Change_TeamId_Notification"
  void changeTeamHeroPositions(const Fields& places); // team, then six; "W_Change_TeamHero_Position_Notification"
  enum SlotKind { HeroSlot = 1, PetSlot };
  void openSlot(SlotKind kind, int index); // "W_Open_Slot_Notification", with the whole answer

  void keepPlaces(int team, std::vector<std::string> places); // of a battle that has begun: the server does, too

  const std::vector<WTeamInfoModel>& getTeams() const { return teams_; }
  int getTeamId(tGameMode mode) const; // 0 when the server has not told it
  // An empty one when the server has not told it.
  const WTeamInfoModel& getTeam(tGameMode mode) const { return getTeamById(getTeamId(mode)); }
  const WTeamInfoModel& getTeamById(int id) const;
  std::vector<std::string> getAllTeamHeros() const; // each once
  // Five places, into which a hero that stands in the sixth moves up.
  std::vector<std::string> getTeamHeroQueneWithoutEmployByGameModeId(tGameMode mode) const;

  static std::vector<KCardInfoModel*> cardsOf(const WTeamInfoModel& team); // those that the player still has
  static int getTeamLeaderShip(const WTeamInfoModel& team);                // that it takes
  static int getTeamStrength(const WTeamInfoModel& team);

  void protocolCallback18(bool failed, const Fields& answer);
  void protocolCallback30(bool failed, const Fields& answer);
  void protocolCallback183(bool failed, const Fields& answer);
  void protocolCallback197(bool failed, const Fields& answer);
  void protocolCallback214(bool failed, const Fields& answer);
  void protocolCallback215(bool failed, const Fields& answer);
  void protocolCallback216(bool failed, const Fields& answer);

private:
  WTeamInfoModel* find(int id);
  WTeamInfoModel& findOrAdd(int id);

  std::vector<WTeamInfoModel> teams_; // in the order in which the server named them first
  std::map<tGameMode, int> teamOfMode_;
};
