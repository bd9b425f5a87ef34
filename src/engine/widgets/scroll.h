#pragma once
#include "engine/scene/node.h"

namespace eng {

// A view on a larger content that follows the finger, coasts and springs back.
class Scroll : public Layer {
public:
  enum Direction { Horizontal = 1, Vertical = 2, Both = 3 };
  explicit Scroll(Size view, Ref<Node> content = {});
  Node* content() const { return content_; }
  void setContentSize(Size size);
  Size contentSize() const;
  virtual void setOffset(Vec offset, bool animated = false); // the only road by which anything moves the content
  Vec offset() const;
  Vec minOffset() const; // shows the top
  Vec maxOffset() const { return {}; }
  Direction direction = Both;
  bool bounces = true, draggable = true;
  Call<void(Scroll*)> onScroll;
  bool isDragging() const { return dragging; }
  bool isMoved() const { return moved; }

  bool ccTouchBegan(const Touch& touch) override;
  void ccTouchMoved(const Touch& touch) override;
  void ccTouchEnded(const Touch& touch) override;
  void ccTouchCancelled(const Touch& touch) override;

protected:
  void update(float dt) override;
  Rect viewInWorld() const;
  int finger = -1; // the tracked touch
  bool dragging = false, moved = false;
  Vec lastPoint, lastStep;

private:
  void relocate(bool animated);
  Node* content_;
  Vec target_;
};

} // namespace eng
