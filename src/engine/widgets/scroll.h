#pragma once
#include "engine/scene/draggable.h"

namespace eng {

// A view on a larger content that follows the finger, coasts and springs back. Its size is the view.
class Scroll : public Layer, public Draggable {
public:
  enum Direction { Horizontal = 1, Vertical = 2, Both = 3 };
  explicit Scroll(Size view, Ref<Node> content = {}); // an empty content of its own when none is given
  Node* content() const { return content_.get(); }
  void setContentSize(Size size) { content_->setSize(size); }
  Size contentSize() const { return content_->size(); }
  // The content's place. The only road by which anything moves it; set by code it is not held to the bounds.
  virtual void setOffset(Vec offset, bool animated = false);
  Vec offset() const { return content_->at(); }
  Vec minOffset() const; // shows the top
  Direction direction = Both;
  bool bounces = true, draggable = true;
  Call<void(Scroll*)> onScroll;                // after each move of the content
  bool isDragging() const { return dragging; } // a finger holds it
  bool isMoved() const override;

  bool ccTouchBegan(const Touch& touch) override;
  void ccTouchMoved(const Touch& touch) override;
  void ccTouchEnded(const Touch& touch) override;
  void ccTouchCancelled(const Touch& touch) override;
  void onExit() override;

protected:
  void update(float dt) override;
  int finger = -1; // the tracked touch
  bool dragging = false, moved = false;
  Vec lastPoint, lastStep;                              // of the finger, in the view
  Vec throwSpeed() const { return fingerSpeed_.now(); } // of a finger that lets go now

private:
  enum class Motion { None, Coasting, Gliding };
  Vec held(Vec offset) const; // within the bounds
  void letGo(bool coasts);
  void step(Vec offset);

  Ref<Node> content_;
  Motion motion_ = Motion::None;
  bool stepping_ = false;
  FingerSpeed fingerSpeed_;
  Vec speed_;         // of coasting, in points a frame
  Vec from_, target_; // of a glide
  float gone_ = 0;
};

} // namespace eng
