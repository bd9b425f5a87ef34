/*
 * Presses two kinds of button, LMenu and LButton, with a simulated finger and reads what they tell
 * as a string of letters. The order of the letters matters as much as their presence: a plain tap
 * reads "but", so the release is told before the tap. Other tests cover the state, the sounds, the
 * colours of the children and which of two overlapping buttons gets the press. Several of them
 * change or remove a button from within its own callback, where the rest of the touch must cope
 * with it.
 */
#include "ui/buttons.h"

#include "engine/text/label.h"
#include "ui/item_menu.h"
#include "widgets.h"

using namespace eng;

namespace {

// Buttons of 100 x 40 units, their middle at 160, 200. What they tell is a letter an event.
constexpr Vec in{160, 200}, near{162, 200}, beside{180, 200}, out{160, 300};

struct ButtonTest : Widgets {
  std::string told;
  // Gives each event its own letter; the target set without an event is the one for a tap. A later
  // setTarget() for the same event replaces the letter, which the tests below use.
  template <class B> B* button() {
    auto* button = put(rig.scene(), B::create(DS(100, 40)), {.at = in});
    button->setTarget([this] { told += 'b'; }, TouchBegin);
    button->setTarget([this] { told += 'm'; }, TouchMoved);
    button->setTarget([this] { told += 'o'; }, TouchMovedOutSide);
    button->setTarget([this] { told += 't'; });
    button->setTarget([this] { told += 'u'; }, TouchUpSide);
    return button;
  }
};

TEST_F(ButtonTest, TellsWhatTheFingerDoes) {
  // The button spans 110 to 210 across, so beside is still on it, and 20 units count as a move
  // where the 2 units to near do not. Leaving tells o, coming back tells m again, and a release
  // outside gives u without t. A finger that comes down outside is not followed.
  struct {
    std::vector<Vec> way;
    const char* told;
  } cases[]{
      {{in}, "but"},
      {{in, near}, "but"}, // a finger is never quite still
      {{in, beside, out}, "bmou"},
      {{in, beside, out, beside}, "bmomut"},
      {{out, in}, ""},
  };
  for (auto& c : cases) {
    for (bool menu : {true, false}) {
      PressSprite* button = menu ? (PressSprite*)this->button<LMenu>() : this->button<LButton>();
      told.clear();
      rig.down(c.way[0]);
      for (size_t i = 1; i < c.way.size(); i++) rig.move(c.way[i]);
      // Lit only if the button took the press, which the expected letters show, and the finger has
      // not ended outside.
      EXPECT_EQ(button->getTouchState() == Highlighted, *c.told && c.way.back() != out);
      rig.up();
      EXPECT_EQ(told, c.told);
      EXPECT_EQ(button->getTouchState(), Normal);
      // A button left behind would lie under the next one at the same place.
      button->remove();
    }
  }
}

TEST_F(ButtonTest, SoundsWhenPressedOrTapped) {
  auto* menu = button<LMenu>();
  rig.down(in);
  // An LMenu sounds when the tap is completed, an LButton already when the finger comes down.
  EXPECT_EQ(rig.sounds.size(), 0);
  rig.up();
  EXPECT_EQ(rig.sounds.size(), 1);
  menu->remove();
  auto* other = button<LButton>();
  rig.down(in);
  EXPECT_EQ(rig.sounds.size(), 2);
  rig.up();
  other->setCloseTapSound(true);
  rig.tap(in);
  EXPECT_EQ(rig.sounds.size(), 2);
}

TEST_F(ButtonTest, RefusedPressesGoToWhatLiesBelow) {
  auto* below = button<LMenu>();
  below->setTarget([this] { told += '!'; });
  auto* list = put(rig.scene(), make<Node>());
  list->setSize({320, 480});
  list->setClip(true);
  // This button has no targets, so an empty string means that it took the press, and "bu!" that
  // the press went through to the one below.
  auto* top = put(list, LButton::create(DS(100, 40)), {.at = in});
  struct {
    const char* what;
    std::function<void(bool)> set;
  } cases[]{
      {"hidden", [&](bool on) { top->setVisible(!on); }},
      {"in a hidden list", [&](bool on) { list->setVisible(!on); }},
      {"outside its list",
       [&](bool on) {
         // At a height of 190 the tap at 200 falls outside the list, though the button itself
         // reaches from 180 to 220.
         list->setSize({320, on ? 190.f : 480.f});
       }},
      {"disabled", [&](bool on) { top->setTouchEnabled(!on); }},
      {"selected", [&](bool on) { top->setTouchState(on ? Selected : Normal); }},
      {"refused by its target", [&](bool on) { top->setTarget([on] { return !on; }, TouchBegin); }},
      {"asked later", [&](bool on) { top->setTouchDispatcher(true, on ? -127 : -129); }},
  };
  for (auto& c : cases) {
    c.set(true);
    told.clear();
    rig.tap(in);
    EXPECT_EQ(told, "bu!") << c.what;
    c.set(false);
    told.clear();
    rig.tap(in);
    EXPECT_EQ(told, "") << c.what;
  }
}

TEST_F(ButtonTest, DarkensAndLightensItsChildrenOnce) {
  auto* menu = button<LMenu>();
  menu->setSprite(text("Fight", 12, {.color = {255, 200, 101}}));
  auto* caption = menu->getSprite();
  for (int tap = 0; tap < 2; tap++) {
    rig.down(in);
    // Each part is halved, dropping the remainder, and doubled on release: 255 becomes 127 and
    // then 254, and 101 becomes 50 and then 100. The second tap starts from even numbers and loses
    // nothing more.
    EXPECT_EQ(caption->color(), (Color{127, 100, 50}));
    rig.up();
    EXPECT_EQ(caption->color(), (Color{254, 200, 100}));
  }
  // A caption that comes, and a colour that is given, while a finger lies on the button.
  rig.down(in);
  menu->setSprite(text("Win", 12, {.color = {200, 200, 200}}));
  EXPECT_EQ(menu->getSprite()->color(), (Color{100, 100, 100}));
  rig.up();
  EXPECT_EQ(menu->getSprite()->color(), (Color{200, 200, 200}));
  rig.down(in);
  menu->setColor({60, 60, 60});
  rig.up();
  // The colour given during the press counts as the full one and is not doubled to 120.
  EXPECT_EQ(menu->getSprite()->color(), (Color{60, 60, 60}));

  menu->setTouchEnabled(false);
  auto* late = put(menu, text("Later", 12, {.color = {200, 100, 50}}));
  menu->setTouchEnabled(true);
  // Enabling must not lighten a child beyond the colour it came with.
  EXPECT_EQ(late->color(), (Color{200, 100, 50}));

  menu->setHighSprite(text("Win!", 12));
  rig.down(in);
  EXPECT_FALSE(menu->getSprite()->visible());
  EXPECT_TRUE(menu->getHighSprite()->visible());
  // With a picture of its own for the pressed state the button swaps the two and darkens neither.
  EXPECT_EQ(menu->getHighSprite()->color(), white);
  rig.up();
  EXPECT_TRUE(menu->getSprite()->visible());
  EXPECT_FALSE(menu->getHighSprite()->visible());
}

TEST_F(ButtonTest, StaysDisabledWhenSwitchedOffByItsOwnTap) {
  for (bool menu : {true, false}) {
    PressSprite* button = menu ? (PressSprite*)this->button<LMenu>() : this->button<LButton>();
    for (auto event : {TouchUpInSide, TouchMoved}) {
      auto disable = [=] { button->setTouchEnabled(false); };
      if (menu) static_cast<LMenu*>(button)->setTarget(disable, event);
      else static_cast<LButton*>(button)->setTarget(disable, event);
      rig.down(in);
      rig.move(beside);
      rig.up();
      // The end of the touch must not set the state back to Normal after the callback has disabled
      // the button.
      EXPECT_EQ(button->getTouchState(), Disabled);
      told.clear();
      rig.tap(in);
      EXPECT_EQ(told, "");
      button->setTouchEnabled(true);
      rig.down(in);
      EXPECT_EQ(button->getTouchState(), Highlighted);
      rig.cancel();
    }
    button->remove();
  }
}

TEST_F(ButtonTest, ATabStaysSelected) {
  auto* tab = button<LButton>();
  tab->setStateSelected(true);
  rig.tap(in);
  EXPECT_EQ(tab->getTouchState(), Selected);
  rig.tap(in);
  // The second tap tells nothing, as a selected tab takes no press until its state is set back.
  EXPECT_EQ(told, "but");
  tab->setTouchState(Normal);
  rig.tap(in);
  EXPECT_EQ(told, "butbut");
}

TEST_F(ButtonTest, MayGoAtAnyMomentOfATouch) {
  for (auto event : {TouchBegin, TouchMoved, TouchUpSide, TouchUpInSide}) {
    // Held here because the callback takes the button out of the scene, which would otherwise
    // destroy it in the middle of its own touch.
    Ref<LButton> button = this->button<LButton>();
    button->setTarget([&] { button->remove(); }, event);
    rig.down(in);
    rig.move(beside);
    rig.up();
    EXPECT_FALSE(button->onStage());
    // Shown again it takes the next press.
    button->setTarget([&] { told = "again"; });
    // Clears the target that removes the button. For TouchUpInSide the line above has already
    // replaced it, so a harmless event is overwritten instead.
    button->setTarget([] {}, event == TouchUpInSide ? TouchBegin : event);
    put(rig.scene(), button, {.at = in});
    told.clear();
    rig.tap(in);
    EXPECT_EQ(told, "again") << event;
    button->remove();
  }
}

struct Ear : Object, LMenuDelegate {
  std::string& told;
  explicit Ear(std::string& told) : told(told) {}
  void setTouchUpInSide(LMenu*, Vec) override { told += 'd'; }
};

TEST_F(ButtonTest, TellsItsDelegateFirstAsLongAsItLives) {
  auto* menu = button<LMenu>();
  auto ear = make<Ear>(told);
  menu->setDelegate(ear.get());
  rig.tap(in);
  // The delegate's d comes between the release and the button's own t. The button does not keep
  // its delegate alive, so the d is missing once the ear is gone.
  EXPECT_EQ(told, "budt");
  ear = nullptr;
  told.clear();
  rig.tap(in);
  EXPECT_EQ(told, "but");
}

TEST_F(ButtonTest, ItemsOfAListFireAtTheEndOfEveryTouch) {
  auto* menu = put(rig.scene(), make<KMenu>());
  auto box = make<Sprite>();
  box->setSize(DS(100, 40));
  put(menu, item(box, {}, [this](Item*) { told += 'f'; }), {.at = in});
  button<LMenu>()->setTouchDispatcher(false, 0); // stands for the list
  menu->setTouchBegan([this](Item*) { told += 'i'; });
  rig.down(in);
  rig.move(out);
  rig.up();
  // The item and the button beneath it follow the same touch. The item fires its f although the
  // finger was lifted outside, while the button tells o and u but no t.
  EXPECT_EQ(told, "ibofu");
  rig.tap(out);
  EXPECT_EQ(told, "ibofu");
}

} // namespace
