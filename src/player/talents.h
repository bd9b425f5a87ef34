#pragma once
// The player's talents, which strengthen all his heroes of their type.
#include "data/talents.h"
#include "engine/core/call.h"
#include "network/fields.h"
#include "support/single.h"

class WTalentSystemNotification {
public:
  virtual ~WTalentSystemNotification() = default;
  virtual void TalentUpdate(int /*result*/) {} // of requestTalentLevelup()
};

// Posts the notice "talents" when the server has told all levels.
class WTalentSystem : public eng::Object {
public:
  static WTalentSystem* shareSystem() { return Single<WTalentSystem>::share(); }
  static void exitSystem() { Single<WTalentSystem>::clean(); }
  bool init() override;

  enum TALENTKIND { AllTalents, PowerTalents, AgilityTalents, IntelligenceTalents }; // as the types of heroes
  void requestTalentTree(TALENTKIND kind);
  void requestTalentLevelup(int talent);
  void registerNotificationList(WTalentSystemNotification* listener) { listeners_.add(listener); }
  void removeFromNotificationList(WTalentSystemNotification* listener) { listeners_.remove(listener); }

  std::vector<WTalentInfo*> getTalentArrayByTalentKind(TALENTKIND kind) const;
  WTalentInfo* getTalentInfoByTalentId(int talent) const { return table_->find(talent); }
  std::string getTalentNameByTalentId(int talent, int level) const; // "" for an unknown one
  int getCurLevel(int talent) const;                                // 0 until it is learned
  int getPlayerLevelNeeded(int talent) const;                       // for its next level
  bool isMet(const WTalentInfo::Requirement& requirement) const {
    return getCurLevel(requirement.talent) >= requirement.level;
  }
  bool getChildReqirementByFaminlyId(int parent, int child) const; // whether the child asks no more of the parent
  void upTalentLevel(int talent, int level);                       // unknown talents are left out
  std::vector<int> skillsOf(int heroType) const;                   // of the levels that have been reached

  void protocolCallback356(bool failed, const Fields& answer);
  void protocolCallback357(bool failed, const Fields& answer);

private:
  eng::Ref<WTalentInfoList> table_;
  std::map<int, int> levels_;
  eng::Listeners<WTalentSystemNotification> listeners_;
};
