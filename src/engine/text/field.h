#pragma once
// Labels that take typed text.
#include "engine/core/call.h"
#include "engine/text/label.h"

namespace eng {

enum class Keyboard;
class TextField;

// Hears what is about to happen to a field, and may refuse it: true refuses.
class TextFieldOwner {
public:
  virtual ~TextFieldOwner() = default;
  virtual bool refuseOpen(TextField&) { return false; }
  virtual bool refuseClose(TextField&) { return false; }                    // in vain when the field leaves the stage
  virtual bool refuseInsert(TextField&, std::string_view) { return false; } // "\n" is the return key
  virtual bool refuseDelete(TextField&, std::string_view) { return false; }
};

class TextField : public Label {
public:
  TextField(std::string_view placeholder, float fontSize, Style style = {});
  ~TextField() override;
  // Held weakly when it is an Object, else it must be taken back.
  void setOwner(Listener<TextFieldOwner> owner) { owner_.set(owner); }
  void setPlaceholder(std::string_view placeholder, Color color = {160, 160, 160});
  const std::string& placeholder() const { return placeholder_; }
  void setMask(bool password);
  void setKeyboard(Keyboard keyboard) { keyboard_ = keyboard; }

  void open(); // the keyboard
  void close();
  bool isOpen() const { return current() == this; }
  int limit = 0;                               // characters, 0 = none; a piece that begins below it is taken whole
  int bytes = 0;                               // the same in bytes, but what goes beyond is cut off
  virtual void insert(std::string_view piece); // as the keyboard gives it; the return key closes the keyboard
  virtual void erase();                        // the last character

  static TextField* current(); // the field that has the keyboard, or none

  void onExit() override;

protected:
  bool append(std::string_view piece); // unless the owner refuses it
  virtual void keyboardWillShow() {}
  virtual void keyboardDidShow() {}
  virtual void keyboardWillHide() {}
  virtual void keyboardDidHide() {}
  virtual void edited() {}   // after typed text has changed it
  virtual void returned() {} // the return key, before the keyboard closes
  std::string shown() const override;
  Color ink(const Painter& painter) const override;

private:
  template <class... A> bool refused(bool (TextFieldOwner::*question)(TextField&, A...), A... about);
  void hideKeyboard();

  std::string placeholder_;
  Color placeholderColor_{160, 160, 160};
  Listeners<TextFieldOwner, 1> owner_;
  Keyboard keyboard_{};
  bool mask_ = false;
};

} // namespace eng
