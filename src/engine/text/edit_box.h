#pragma once
#include "engine/text/field.h"

namespace eng {

class EditBox;

class EditBoxOwner { // told in this order
public:
  virtual ~EditBoxOwner() = default;
  virtual void editBegan(EditBox&) {}
  virtual void editChanged(EditBox&, const std::string&) {}
  virtual void editReturned(EditBox&) {}
  virtual void editEnded(EditBox&) {}
};

// A text field of one line on a nine-slice. A tap opens it.
class EditBox : public Node {
public:
  EditBox(Size size, Ref<Slice> background, float fontSize = 16);
  TextField& field() const { return *field_; } // placeholder, mask, limit and keyboard are set there
  // Held weakly when it is an Object, else it must be taken back.
  void setOwner(Listener<EditBoxOwner> owner) { owner_.set(owner); }
  const std::string& text() const { return field_->text(); }
  void setText(std::string_view text) { field_->setText(text); }

  bool ccTouchBegan(const Touch& touch) override;
  void ccTouchEnded(const Touch& touch) override;

private:
  class Input;
  Ref<TextField> field_;
  Listeners<EditBoxOwner, 1> owner_;
};

} // namespace eng
