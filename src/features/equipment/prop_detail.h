#pragma once
// The pop-up that shows a prop, or a pile of them, and uses them.
#include "data/props.h"
#include "engine/text/label.h"
#include "navigation/detail_page.h"
#include "player/equipment_requests.h"

std::string lifeOf(const KRewardItemInfoModel& prop); // the time that is left, "Forever", or "Expired"

class KRewardItemDetail : public DetailPage {
public:
  explicit KRewardItemDetail(eng::Ref<KRewardItemInfoModel> prop);

private:
  void addButtons();
  void refresh();
  void look(); // at what is in the bag now
  bool hasExpired() const;
  int count() const;

  enum Amount { One, All };
  void use(Amount amount);
  bool mayUse(Amount amount); // at once; else the player is told or asked
  void sendOne();
  void sendAll();
  void send(const KRewardItemInfoModel& prop);
  void leave() override;
  void tell(std::string_view message); // one thing at a time; once all are used, the pop-up closes behind it

  void answered(const PropUsed& done);
  void used(const std::string& id, int64_t value);

  const eng::Ref<KRewardItemInfoModel> prop_;
  std::vector<eng::Ref<KRewardItemInfoModel>> left_; // of the pile, or the one
  eng::Label *number_, *life_;
  bool used_ = false; // or gone: the bag has to ask for its props again
  bool telling_ = false;
};
