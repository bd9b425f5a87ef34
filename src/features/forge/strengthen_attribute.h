#pragma once
// Strengthens one of the three attributes of a piece of equipment. Diamonds raise the chance of a perfect stroke.
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "equipment/dialogs.h"
#include "navigation/detail_page.h"
#include "ui/number_slider.h"

class HammerScene;
class NumberSlot;

class KStrengthenDetailLayer : public DetailPage, public LSliderDelegate {
public:
  // Who opens it may hear when the player leaves after he has strengthened the piece.
  KStrengthenDetailLayer(eng::Ref<KEquipInfoModel> equip, tEquipTypeTag attribute, eng::Call<void()> left = {});
  void strengthenSuccess();

private:
  void readLevel(); // of the piece, and what the next one brings
  void showLevel();
  void sliderChanged() override;
  int diamonds() const; // for the chance that is chosen
  void ask();
  void leave() override;

  eng::Ref<KEquipInfoModel> equip_;
  const tEquipTypeTag attribute_;
  const eng::Call<void()> left_;
  const eng::Ref<KStrengthenInfoList> table_ = eng::make<KStrengthenInfoList>();
  eng::Ref<KStrengthenInfo> next_;
  int level_ = 0, value_ = 0, rate_ = 0; // of perfect strokes, in percent
  bool strengthened_ = false;
  eng::Label *levelText_, *values_[2];
  eng::Digits *normalGain_, *perfectGain_, *chance_;
  NumberSlot *price_, *coins_, *smelt_;
  LSlider* slider_;
  eng::Weak<HammerScene> scene_;
};

// What an answer to such a request would lead to. The server has none for a single attribute, so nothing is sent.
class KStrengthenEquipment : public EquipDialog {
public:
  explicit KStrengthenEquipment(eng::Call<void()> done) : EquipDialog("", std::move(done)) {}
  void equipStrengthenNotification(int result);

private:
  void send() override {}
};
