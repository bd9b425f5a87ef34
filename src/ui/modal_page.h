#pragma once
#include "engine/scene/node.h"

// A page that claims every touch, with a way out that the back key takes, too.
class ModalPage : public eng::Modal {
public:
  explicit ModalPage(int priority, int dim = 0);
  bool key(eng::Key key) override;

protected:
  virtual void leave() = 0; // may do nothing as long as the player has to wait
};
