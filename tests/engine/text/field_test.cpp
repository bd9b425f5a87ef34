/*
 * Types into text fields and edit boxes through a rig and checks the text, what their owners hear
 * and when the keyboard is shown. The owner is asked before a field opens, closes, inserts or
 * deletes, and can refuse; the owner of an edit box is only told. Both test owners write each call
 * into a string, which makes the order of calls part of what is checked.
 */
#include "engine/text/edit_box.h"

#include "engine/app/app.h"
#include "engine/app/rig.h"

#include <gtest/gtest.h>

using namespace eng;

namespace {

struct Desk : Platform {
  std::string shown;
  void showKeyboard(bool show, Keyboard) override { shown += show ? '+' : '-'; }
  // Registers itself for as long as it lives, so that no pointer to it stays behind.
  Desk() { setPlatform(this); }
  ~Desk() override { setPlatform(nullptr); }
};

struct Owner : TextFieldOwner {
  std::string heard;
  bool refuses = false;
  std::function<void()> onDelete;
  bool refuseOpen(TextField&) override { return heard += "open ", refuses; }
  bool refuseClose(TextField&) override { return heard += "close ", refuses; }
  bool refuseInsert(TextField&, std::string_view piece) override {
    return heard.append("+").append(piece).append(" "), refuses;
  }
  bool refuseDelete(TextField&, std::string_view piece) override {
    if (onDelete) onDelete();
    return heard.append("-").append(piece).append(" "), refuses;
  }
};

struct FieldTest : testing::Test {
  // Comes before the rig so that it outlives the field, which is given its address.
  Owner owner;
  Rig rig;
  Desk desk;
  TextField* field = put(rig.scene(), make<TextField>("name", 12), {.at = {100, 100}});
  FieldTest() { field->setOwner(&owner); }
};

TEST_F(FieldTest, TakesTypedText) {
  struct {
    const char *typed, *text, *heard;
    int limit;
    bool staysOpen;
  } cases[]{
      {"ab", "ab", "+ab ", 0, true},
      {"ab\b", "a", "+ab -b ", 0, true},
      {"a英\b", "a", "+a英 -英 ", 0, true},
      {"\b", "", "", 0, true},
      {"ab\n", "ab", "+ab +\n close ", 0, false},
      {"英雄等级", "英雄等级", "+英雄等级 ", 3, true}, // one piece is taken whole
      {"abc\bd", "abd", "+abc -c +d ", 3, true},
  };
  for (auto& c : cases) {
    field->limit = c.limit;
    field->setText("");
    // A line end in an earlier case has closed the field; for a field still open this does
    // nothing.
    field->open();
    owner.heard.clear();
    rig.type(c.typed);
    EXPECT_EQ(field->text(), c.text);
    EXPECT_EQ(owner.heard, c.heard);
    EXPECT_EQ(field->isOpen(), c.staysOpen);
  }
  field->limit = 3;
  field->setText("abc");
  field->insert("d");
  EXPECT_EQ(field->text(), "abc");
}

TEST_F(FieldTest, ObeysItsOwner) {
  owner.refuses = true;
  field->open();
  EXPECT_FALSE(field->isOpen());
  owner.refuses = false;
  field->open();
  field->setText("ab");
  owner.refuses = true;
  // Each of the three is refused, and a refused line end does not close the field either.
  rig.type("c\b\n");
  field->close();
  EXPECT_EQ(field->text(), "ab");
  EXPECT_TRUE(field->isOpen());
  owner.refuses = false;
  // The field must notice this and not take a second character, which would leave it empty.
  owner.onDelete = [&] { field->setText("a"); }; // has shortened it already
  field->erase();
  EXPECT_EQ(field->text(), "a");
}

TEST_F(FieldTest, OpensAndCloses) {
  field->close();
  EXPECT_EQ(desk.shown + owner.heard, "") << "closing a closed field tells nobody";
  field->open();
  field->open();
  auto* other = put(rig.scene(), make<TextField>("", 12));
  other->open();
  EXPECT_EQ(TextField::current(), other);
  // Opening twice shows the keyboard once; the other field's opening first closes this one, hence
  // the minus between.
  EXPECT_EQ(desk.shown, "+-+");
  other->remove();
  EXPECT_EQ(TextField::current(), nullptr);
  EXPECT_EQ(desk.shown, "+-+-");

  field->open();
  EXPECT_TRUE(field->isOpen());
  owner.refuses = true; // in vain when the field goes
  field->remove();
  EXPECT_EQ(TextField::current(), nullptr);
}

TEST_F(FieldTest, ShowsPlaceholderAndMask) {
  Size placeholder = field->size();
  EXPECT_EQ(placeholder, measure("name", "", 12));
  EXPECT_EQ(field->text(), "");
  field->setText("a rather long name");
  EXPECT_EQ(field->size(), measure("a rather long name", "", 12));
  field->setMask(true);
  // The mask puts one dot for each character, blanks included; the placeholder below stays
  // unmasked.
  EXPECT_EQ(field->size(), measure("••••••••••••••••••", "", 12));
  field->setText("");
  EXPECT_EQ(field->size(), placeholder);
}

TEST(EditBoxes, TellInOrder) {
  struct Listener : EditBoxOwner {
    std::string heard;
    void editBegan(EditBox&) override { heard += "began "; }
    void editChanged(EditBox&, const std::string& text) override { heard += "changed:" + text + " "; }
    void editReturned(EditBox&) override { heard += "returned "; }
    void editEnded(EditBox&) override { heard += "ended "; }
  } listener;
  Rig rig;
  auto* box = put(rig.scene(), make<EditBox>(Size{100, 20}, nullptr), {.at = {300, 300}});
  box->setOwner(&listener);
  rig.tap(box);
  rig.type("hi\n");
  EXPECT_EQ(listener.heard, "began changed:hi returned ended ");
  listener.heard.clear();
  rig.tap(Vec{345, 295});
  // The reference keeps the field alive after its box has gone.
  Ref<TextField> field = &box->field();
  box->remove();
  // Removal ends the editing without a change or a return being told.
  EXPECT_EQ(listener.heard, "began ended ");
  rig.step();
  field->open(); // outlives its box
  field->insert("x");
}

} // namespace
