#pragma once
// The six pieces that a hero wears, for the lower half of his page.
#include "engine/scene/node.h"
#include "player/cards.h"

class HeroEquipment : public eng::Node {
public:
  enum Use {
    Framed,  // empty places only
    Shown,   // what he wears
    Asked,   // the same, but the server tells what is to know of each piece
    Changed, // and the player may change it
  };
  HeroEquipment(Use use, bool protects);
  void show(eng::Ref<KCardInfoModel> card);

private:
  void addPlace(int place);
  void addButtons();
  void open(int place);
  void protect();
  void takeAllOff();
  void takenOff(int result);

  const Use use_;
  const bool protects_;
  eng::Ref<KCardInfoModel> card_;
};
