#pragma once
// Labels that take typed text.
#include "engine/text/label.h"

namespace eng {

class TextField;

// May refuse what happens to a field: true refuses.
class TextFieldOwner {
public:
  virtual ~TextFieldOwner() = default;
  virtual bool refuseOpen(TextField&) { return false; }
  virtual bool refuseClose(TextField&) { return false; }
  virtual bool refuseInsert(TextField&, std::string_view) { return false; }
  virtual bool refuseDelete(TextField&, std::string_view) { return false; }
};

class TextField : public Label {
public:
  TextField(std::string_view placeholder, float fontSize, Style style = {});
  void setOwner(TextFieldOwner* owner); // held weakly when it is an Object, else it must be taken back
  void setText(std::string_view text) override;
  void setPlaceholder(std::string_view placeholder, Color color);
  void setMask(bool password);

  void open(); // the keyboard
  void close();
  bool isOpen() const;
  bool opensOnTap = false;
  int tapPriority = 0;
  int limit = 0; // characters, 0 = none
  virtual void insert(std::string_view piece);
  virtual void erase(); // the last character

  static TextField* current(); // the field that has the keyboard, or none

protected:
  void onEnter() override;
  void onExit() override;
  bool ccTouchBegan(const Touch& touch) override;
  void ccTouchEnded(const Touch& touch) override;

private:
  std::string typed_, placeholder_;
  Color placeholderColor_{160, 160, 160}, typedColor_;
  Weak<Object> ownerObject_;
  TextFieldOwner* owner_ = nullptr;
  bool mask_ = false;
  void show();
};

class EditBox;
class EditBoxOwner {
public:
  virtual ~EditBoxOwner() = default;
  virtual void editBegan(EditBox&) {}
  virtual void editChanged(EditBox&, const std::string&) {}
  virtual void editReturned(EditBox&) {}
  virtual void editEnded(EditBox&) {}
};

enum class Keyboard;

// A text field on a nine-slice that opens on a tap.
class EditBox : public Node {
public:
  EditBox(Size size, Ref<Slice> background, float fontSize = 16);
  TextField& field() const { return *field_; }
  void setOwner(EditBoxOwner* owner);
  void setKeyboard(Keyboard keyboard);
  const std::string& text() const;
  void setText(std::string_view text);

private:
  TextField* field_;
};

} // namespace eng
