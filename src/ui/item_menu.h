#pragma once
#include "engine/scene/draggable.h"
#include "engine/widgets/menu.h"

// Items inside a list that scrolls: a touch may go on to the list, and it is told as soon as it lies on an item. A move
// only takes the pressed look away; the end fires the item all the same, unless the list was dragged.
class KMenu : public eng::Menu {
public:
  KMenu() { retake({.priority = -128, .sparesLists = true}); }
  void setTouchBegan(eng::Call<void(eng::Item*)> began) { began_ = std::move(began); }
  bool ccTouchBegan(const eng::Touch& touch) override {
    if (eng::Draggable::drags(this)) return false;
    if (auto* item = itemAt(touch.at)) began_(item);
    return Menu::ccTouchBegan(touch);
  }
  void ccTouchMoved(const eng::Touch&) override {
    if (chosen) chosen->press(false);
  }
  void ccTouchEnded(const eng::Touch& touch) override {
    if (eng::Draggable::drags(this)) ccTouchCancelled(touch);
    else Menu::ccTouchEnded(touch);
  }

private:
  eng::Call<void(eng::Item*)> began_;
};
