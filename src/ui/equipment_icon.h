#pragma once
#include "engine/draw/sprite.h"

class KEquipInfoModel;

// A piece of equipment or a material, in the rim of its quality.
class LEquipShow : public eng::Sprite {
public:
  static eng::Ref<LEquipShow> create(int serial, bool withRim = true); // none for 0, and without rim and picture
  static eng::Ref<LEquipShow> create(const KEquipInfoModel& piece); // with the level that it has been strengthened to
  int getNumber() const { return number_; }                         // what is shown: for a worn-out piece, what it was
  void setGap(bool broken);
  void addStrengthenLv(int level);
  void makeGetMeRay(); // a glow that pulses, for the third quality only
  void addTurn();      // swings into view

private:
  int number_ = 0, quality_ = 1;
  eng::Weak<eng::Node> cracks_, level_;
};
