#pragma once
// Where one extra attribute of a piece is exchanged for another by a turn of the wheel, or trained.
#include "forge/extra_attribute.h"
#include "navigation/framed_screen.h"
#include "player/equipment_requests.h"

class CCPickerView;
class LMenu;
class NumberSlot;
namespace eng {
class Digits;
} // namespace eng

class PBaptizeOperationView : public FramedScreen, public KEquipConnectionServerNotification {
public:
  PBaptizeOperationView(eng::Ref<KEquipInfoModel> equip, const TExtAttributeInfo& attribute);
  void comfrimViewReturn(int times); // trains it so often, as PMultTrainingConfrimView tells

private:
  void addHeader();
  void addWheel();
  void addTraining();
  void refresh(); // to the attribute as it is in the bag
  void show();
  void showPrices();
  bool lacksDiamonds() const;
  bool lacksCoins() const;
  bool lacksRareSmelt() const;
  bool isUnsure(); // then it asks the server how things stand

  std::vector<eng::Ref<eng::Node>> wheelRows() const;
  int positionOf(int type) const;
  void askToReroll();
  void reroll();
  void equipFreeBaptizeNotification(int result, int freeCount, const std::string& equipId, int a, int b) override;
  void equipBaptizeNotification(int result, const std::string& equipId, int place, int attribute, bool rerolled,
                                const Texts& types) override;
  void spun();

  void train();
  void equipTrainingNotification(int result, const std::string& equipId, int a, int gain, int value) override;
  void trained(int gain);

  void equipListRefreshNotification(int) override { after("refresh", 0, {this, &PBaptizeOperationView::refresh}); }
  void equipListNotification(int) override { refresh(); }

  const eng::Sheet sheet_{"baptize.plist"};
  eng::Ref<KEquipInfoModel> equip_;
  const int quality_;
  const std::vector<int> rerollPrice_, trainingPrice_;
  TExtAttributeInfo attribute_;
  int freeRerolls_ = 0;
  bool rerollAsked_ = false, trainingAsked_ = false; // answers go to all who listen
  bool playing_ = false;                             // what an answer has brought shows at the end
  bool precious_ = false;                            // the player is warned before he gives it away
  std::vector<int> types_;                           // on the wheel

  eng::Node* plate_; // what the attribute is
  eng::Digits* number_;
  LMenu* reroll_;
  CCPickerView* wheel_;
  eng::Node* wheelSlot_;
  NumberSlot *diamonds_, *coins_, *rareSmelt_; // prices
};
