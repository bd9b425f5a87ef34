#pragma once
// Menus hold items that fire when tapped.
#include "engine/scene/node.h"

#include <array>

namespace eng {

class Item : public Node {
public:
  Item(Ref<Node> normal, Ref<Node> pressed, Ref<Node> disabled, Call<void(Item*)> fired);
  // Any nodes; without the latter two the normal one stays, and one node may serve for several.
  void setPictures(Ref<Node> normal, Ref<Node> pressed = {}, Ref<Node> disabled = {});
  Node* normal() const { return pictures_[0].get(); }
  Node* pressed() const { return pictures_[1].get(); }
  Node* disabled() const { return pictures_[2].get(); }
  void enable(bool enabled);
  bool enabled() const { return enabled_; }
  virtual void press(bool down); // the look only
  virtual void fire();
  void setFired(Call<void(Item*)> fired) { fired_ = std::move(fired); }
  void setOpacity(int opacity) override; // both go on to the pictures
  void setColor(Color color) override;

private:
  void show();
  std::array<Ref<Node>, 3> pictures_;
  Call<void(Item*)> fired_;
  bool enabled_ = true, down_ = false;
};
Ref<Item> item(Ref<Node> normal, Ref<Node> pressed, Call<void(Item*)> fired);
Ref<Item> item(Ref<Node> normal, Ref<Node> pressed, Ref<Node> disabled, Call<void(Item*)> fired);

class Menu : public Layer {
public:
  Menu();
  void enable(bool enabled); // the whole menu
  bool enabled() const { return enabled_; }
  virtual Item* itemAt(Vec world); // the topmost that is enabled, visible and reachable
  // Press mode: called at touch begin with phase 0 and again at end or cancel with phase 1, instead of firing.
  void setPressMode(Call<void(Item*, int phase)> pressed) { pressMode_ = std::move(pressed); }

  bool ccTouchBegan(const Touch& touch) override;
  void ccTouchMoved(const Touch& touch) override;
  void ccTouchEnded(const Touch& touch) override;
  void ccTouchCancelled(const Touch& touch) override;
  void onExit() override;

protected:
  Weak<Item> chosen; // what the end of the touch fires, whatever it looks like meanwhile

private:
  void release(bool fires);
  Call<void(Item*, int)> pressMode_;
  int finger_ = -1;
  bool enabled_ = true;
};

} // namespace eng
