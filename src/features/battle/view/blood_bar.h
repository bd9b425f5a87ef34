#pragma once
// Health and energy below a hero's card in battle. Its place is the lower left corner of the energy row.
#include "engine/draw/sprite.h"

class YBloodBar : public eng::Node {
  struct Row {
    int max = 0, now = 0;
    eng::Sprite* fill = nullptr;
    int length() const; // of the fill, in units
  };

public:
  static eng::Ref<YBloodBar> create(int maxHp, int maxEn) { return eng::make<YBloodBar>(maxHp, maxEn); }
  YBloodBar(int maxHp, int maxEn);

  // The fill runs to the new value, which stays between nothing and the maximum.
  void addHp(int amount) { add(hp_, amount); }
  void addEn(int amount) { add(en_, amount); }
  void minusHp(int amount) { minus(hp_, amount); }
  void minusEn(int amount) { minus(en_, amount); }
  // The same, to a share of the maximum in percent.
  void addHpTo(int percent) { add(hp_, missing(hp_, percent)); }
  void addEnTo(int percent) { add(en_, missing(en_, percent)); }
  void minusHpTo(int percent) { minus(hp_, -missing(hp_, percent)); }
  void minusEnTo(int percent) { minus(en_, -missing(en_, percent)); }
  // At once, to any value; and another maximum, of which the row shows the same share.
  void setHp(int value) { set(hp_, value); }
  void setEn(int value) { set(en_, value); }
  void changeHpLimit(int max) { changeLimit(hp_, max); }
  void changeEnLimit(int max) { changeLimit(en_, max); }

  int getMaxEn() const { return en_.max; }
  int getCurrentHp() const { return hp_.now; }

  void setOpacity(int opacity) override; // these two go to the pictures, and the parent's do not
  void setColor(eng::Color color) override;
  bool inherits() const override { return false; }

private:
  Row build(int max, float y, float column);
  void add(Row& row, int amount);
  void minus(Row& row, int amount);
  void run(Row& row, int to);
  void set(Row& row, int value);
  void changeLimit(Row& row, int max);
  static int missing(const Row& row, int percent);
  Row hp_, en_;
};
