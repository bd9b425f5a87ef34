#pragma once
// The six pieces that a hero wears, for the lower half of his page.
#include "engine/scene/node.h"
#include "player/card_requests.h"
#include "player/cards.h"

class HeroEquipment : public eng::Node, public KCardConnectionServerNotification {
public:
  enum Use { Framed, Shown, Changed }; // empty places only; what he wears; and the player may change it
  HeroEquipment(Use use, bool protects);
  void show(eng::Ref<KCardInfoModel> card);

private:
  void addPlace(int place);
  void open(int place);
  void cardProtectNotification(int code, int protect) override;

  const Use use_;
  const bool protects_;
  eng::Ref<KCardInfoModel> card_;
  bool protectAsked_ = false;
};
