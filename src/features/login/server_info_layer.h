#pragma once
#include "engine/text/field.h"
#include "ui/buttons.h"

// Changes the address of the first server. Saving closes the game; the next start uses the new address. No button leads
// there yet.
class ServerInfoLayer : public eng::Layer, public eng::TextFieldOwner {
public:
  ServerInfoLayer();
  bool ccTouchBegan(const eng::Touch&) override { return true; }
  void ccTouchEnded(const eng::Touch& touch) override;
  bool refuseClose(eng::TextField& field) override;

private:
  void changeAction();
  void cancleAction();
  eng::TextField *ip_, *port_;
  LMenu* save_;
};
