#pragma once
#include "engine/text/field.h"

class NCursorTextField;
class NCursorTextFieldDelegate {
public:
  virtual ~NCursorTextFieldDelegate() = default;
  virtual void onGTextFieldAttachWithIME(NCursorTextField*) {} // the keyboard comes, and goes
  virtual void onGTextFieldDetachWithIME(NCursorTextField*) {}
  virtual void onGTextFieldInsertText(NCursorTextField*, std::string_view) {} // what was typed, and taken away
  virtual void onGTextFieldDeleteBackward(NCursorTextField*, std::string_view) {}
};

// A box for several lines of text, with a cursor behind the last character. Lines that grow too wide are broken, and
// the breaks belong to the text; what would not fit into the box is refused. A tap opens the keyboard, and one beside
// the box closes it.
class NCursorTextField : public eng::TextField {
public:
  NCursorTextField(std::string_view placeholder, float fontSize, eng::Size box, std::string font = "Tahoma");
  void setMaxBytes(int characters) { limit = characters; } // without line breaks; 100 at first

  void setNCursorTextFieldDelegate(eng::Listener<NCursorTextFieldDelegate> delegate) { delegate_.set(delegate); }

  void setText(std::string_view text) override;
  void insert(std::string_view typed) override;
  void erase() override;
  bool ccTouchBegan(const eng::Touch&) override { return true; }
  void ccTouchEnded(const eng::Touch& touch) override;

protected:
  void keyboardDidShow() override;
  void keyboardWillHide() override;

private:
  std::string broken(std::string_view text) const; // into lines that fit
  void moveCursor();
  eng::Listeners<NCursorTextFieldDelegate, 1> delegate_;
  const float lineHeight_;
  eng::Node* cursor_;
};
