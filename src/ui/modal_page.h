#pragma once
#include "engine/scene/node.h"

// A page that claims every touch, with a way out that the back key takes, too.
class ModalPage : public eng::Modal {
public:
  explicit ModalPage(int priority, int dim = 0);
  bool key(eng::Key key) override;

protected:
  virtual void leave() = 0;                      // closes it, whoever wants that
  virtual bool mayLeave() const { return true; } // the player; false as long as he has to wait
  void tryToLeave();                             // for his ways out
};
