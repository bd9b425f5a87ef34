/*
 * Puts a text field with a blinking cursor into a clipped room and reports its editing to the
 * box's owners. A tap that ends on the box opens the field; the field's keyboard and edit
 * callbacks then pass through tell to each owner. Any change of the shown text or of the open
 * state goes through arrange, which places cursor and text anew.
 */
#include "engine/text/edit_box.h"

#include <algorithm>
#include <cmath>

namespace eng {

// The field with its cursor. While it is open, the end of a long text shows, else the beginning.
class EditBox::Input : public TextField {
public:
  Input(EditBox& box, float fontSize, Size room)
      : TextField("", fontSize, {.align = Align::Left}), box_(&box), room_(room) {
    setAnchor({0, 0.5f});
    // A twelfth of the font size wide, but at least 1: size 24 gives 2.
    auto line = shade(white, 255, {std::max(1.f, std::round(fontSize / 12)), fontSize});
    line->setVisible(false);
    cursor_ = line.get();
    add(std::move(line));
    cursor_->run(forever(seq(fadeTo(0.4f, 255), fadeTo(0.3f, 0), fadeTo(0.3f, 255))));
    arrange();
  }
  void setFrame(Ref<Frame> frame) override { // comes with each change of what is shown
    TextField::setFrame(std::move(frame));
    if (cursor_) arrange();
  }

private:
  void arrange() {
    // An empty text counts as 0 wide whatever the field shows then, so the cursor stands at the
    // beginning.
    float end = text().empty() ? 0 : size().w;
    cursor_->setVisible(isOpen());
    cursor_->setAt({end, (size().h - cursor_->size().h) / 2});
    // In a room 100 wide, a text of 130 with a cursor of 2 moves to -32, which brings its end into
    // view. A text of 60 would give 38 and stays at 0.
    setAt({isOpen() ? std::min(0.f, room_.w - end - cursor_->size().w) : 0, room_.h / 2});
  }
  void keyboardDidShow() override {
    arrange();
    tell(&EditBoxOwner::editBegan);
  }
  void edited() override { tell(&EditBoxOwner::editChanged, text()); }
  void returned() override { tell(&EditBoxOwner::editReturned); }
  void keyboardDidHide() override {
    arrange();
    tell(&EditBoxOwner::editEnded);
  }

  template <class... P, class... A> void tell(void (EditBoxOwner::*event)(EditBox&, P...), const A&... about) {
    // The reference keeps the box alive until all owners are told, even if one of them removes it.
    // If the box is gone, nobody is told.
    if (Ref<EditBox> box = box_.get()) box->owner_.each([&](EditBoxOwner& owner) { (owner.*event)(*box, about...); });
  }

  Weak<EditBox> box_; // the field may outlive it
  Size room_;
  Node* cursor_ = nullptr;
};

EditBox::EditBox(Size size, Ref<Slice> background, float fontSize) {
  setAnchor({0.5f, 0.5f});
  setTintable(true);
  cascade(true, true);
  setSize(size);
  takeTouches({.priority = -128, .swallow = true});
  if (background) {
    background->setSize(size);
    put(this, std::move(background), {.at = {size.w / 2, size.h / 2}});
  }
  // Font size 16 in a box 200 wide gives 8 on either side; in one only 40 wide it is 5, which
  // leaves 30 for the text.
  float margin = std::min(fontSize / 2, size.w / 8);
  auto room = make<Node>();
  room->setSize({size.w - 2 * margin, size.h});
  // A long text is moved beyond the left edge of the room and must not show there.
  room->setClip(true);
  room->cascade(true, true);
  field_ = make<Input>(*this, fontSize, room->size());
  room->add(field_);
  put(this, std::move(room), {.at = {margin, 0}});
}

bool EditBox::ccTouchBegan(const Touch& touch) { return hit(touch.at); }

void EditBox::ccTouchEnded(const Touch& touch) {
  if (hit(touch.at)) field_->open();
}

} // namespace eng
