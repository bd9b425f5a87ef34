#pragma once
// Heroes who are stronger together: while all of a combination stand in the player's main team, each of them has its
// skill, which the player can raise. Nothing of it is there while hero teams are closed to the player's level.
#include "data/combinations.h"
#include "network/fields.h"
#include "player/card_system.h"

#include <map>

class CardsCombsNoti {
public:
  virtual ~CardsCombsNoti() = default;
  virtual void updateCardCombInfo(int result) = 0; // of requestCardCombLevelup()
};

// Posts the notice "combinations" when the server has told all levels.
class MCardsCombSystem : public eng::Object {
public:
  SINGLETON(MCardsCombSystem)
  bool init() override;

  void requestCardCombDetail();
  void requestCardCombLevelup(int combination);
  void registDelegate(eng::Listener<CardsCombsNoti> delegate) { delegate_.set(delegate); } // in place of the one before
  void removeDelegate() { delegate_.set(nullptr); }

  MCardsCombInfo* getCardsCombInfoById(int combination) const; // none when unknown
  int getCardsCombLevel(int combination) const;                // 1 until it is raised

  using Combinations = std::vector<MCardsCombInfo*>;
  Combinations getAllCardCombs() const; // those that the main team makes up come first, here and below
  Combinations getAllCardComsByheroModel(const KCardInfoModel& card) const;

  // The combinations that such a formation makes up, in the table's order, each with its cards. Of two cards of a hero
  // the better one belongs to it.
  using Cards = std::vector<KCardInfoModel*>;
  using Groups = std::vector<std::pair<int, Cards>>;
  Groups getCardCombDICTByTeamCardID(Cards formation) const;
  static std::vector<int> combinationsOf(const KCardInfoModel& card, const Groups& groups);
  std::vector<int> getActiveCardCombsByHeroModel(const KCardInfoModel& card) const; // of the main team

  std::string getCombsDescByLevel(int combination, int level) const;
  std::string getCombsDescByID(int combination) const; // at the player's level
  std::string getCombsHeroDesc(int combination) const;
  std::string getCombsHeroAndSkillDesc(int combination) const;

  void protocolCallback368(bool failed, const Fields& answer);
  void protocolCallback369(bool failed, const Fields& answer);

private:
  Combinations activeFirst(Combinations rows) const;
  eng::Ref<MCardsCombInfoList> table_;
  std::map<int, int> levels_;
  eng::Listeners<CardsCombsNoti, 1> delegate_;
};
