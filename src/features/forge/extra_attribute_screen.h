#pragma once
// Where one extra attribute of a piece is exchanged for another by a turn of the wheel, or trained.
#include "forge/extra_attribute.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/equipment_requests.h"
#include "player/follow.h"
#include "support/systems.h"

class CCPickerView;
class LMenu;
class NumberSlot;
namespace eng {
class Digits;
} // namespace eng

class PBaptizeOperationView : public FramedScreen {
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

  std::vector<eng::Ref<eng::Node>> wheelRows() const;
  int positionOf(int type) const;
  void askToReroll();
  void reroll();
  void askFreeRerolls();
  void rerolled(const EquipRerolled& done);
  void spun();

  void train();
  void trained(const EquipTrained& done);
  void showGain(int gain);

  const eng::Sheet sheet_{"baptize.plist"};
  Followed<KEquipInfoModel> equip_{this, &PBaptizeOperationView::refresh, [this] { closeScreen(this); }};
  const int quality_;
  const std::vector<int> rerollPrice_, trainingPrice_;
  TExtAttributeInfo attribute_;
  int freeRerolls_ = 0;
  bool playing_ = false;   // what an answer has brought shows at the end
  bool precious_ = false;  // the player is warned before he gives it away
  std::vector<int> types_; // on the wheel

  eng::Node* plate_; // what the attribute is
  eng::Digits* number_;
  LMenu* reroll_;
  CCPickerView* wheel_;
  eng::Node* wheelSlot_;
  NumberSlot *diamonds_, *coins_, *rareSmelt_; // prices
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { askFreeRerolls(); }};
};
