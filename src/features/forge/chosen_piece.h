#pragma once
// The piece of equipment that a screen of the forge works on: in a slot that blinks and opens the bag, with name, level
// and places for extra attributes beside it.
//
//   piece_ = put(ground, make<ChosenPiece>(DP(115, 19), Call<void()>{this, &Screen::choose}), {.at = DP(87, 270)});
//   piece_->show(*equip, extraSlots(*equip));
#include "engine/text/label.h"
#include "equipment/attributes.h"

class LButton;

// An empty place for a piece, which blinks.
eng::Ref<LButton> blinkingSlot(eng::Call<void()> tapped);

class ChosenPiece : public eng::Node {
public:
  ChosenPiece(eng::Vec name, eng::Call<void()> tapped); // where the name stands, from the slot's middle
  void show(const KEquipInfoModel& equip, eng::Ref<TExtAttributeNode> places);
  eng::Node* slot() const; // for effects
  TExtAttributeNode* places() const { return places_.get(); }

private:
  LButton* slot_;
  eng::Node *badge_, *plate_;
  eng::Label* level_;
  eng::Weak<eng::Node> icon_;
  eng::Weak<TExtAttributeNode> places_;
};
