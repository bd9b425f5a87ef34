// Buttons and tabs that stay chosen, and what they tell.
#include "engine/text/label.h"
#include "ui/toggles.h"
#include "ui/touch_buttons.h"
#include "widgets.h"

using namespace eng;

namespace {

// Well clear of the buttons, which are 60 x 40 with their middle at 160, 200.
constexpr Vec out{160, 300};

struct ChoiceTest : Widgets {
  std::string told;
  ChoiceTest() {
    rig.pictureSize("plain.png", {60, 40});
    rig.pictureSize("lit.png", {60, 41}); // told apart by its height
  }
  // Both pictures must have been given a size in the constructor, or initWithNormalAndSelect()
  // gives false.
  template <class B> B* button() {
    auto button = make<B>();
    EXPECT_TRUE(button->initWithNormalAndSelect("plain.png", "lit.png"));
    return put(rig.scene(), button, {.at = {160, 200}});
  }
  static bool lit(const Sprite* sprite) { return sprite->pictureSize().h == 41; }
};

TEST_F(ChoiceTest, AButtonIsLitWhilePressed) {
  auto* button = this->button<RUICCUIButton>();
  // Notes whether the button is still lit at the moment it tells: the capital T shows that it goes
  // dark only after its callback.
  button->setTargetAndFun([&] { told += lit(button) ? 'T' : 't'; });
  button->setTargetAndFun({}); // keeps the first
  struct {
    void (*end)(Rig&);
    const char* told;
  } cases[]{
      {[](Rig& rig) { rig.up(); }, "T"},
      {[](Rig& rig) { rig.up(out); }, ""},
      {[](Rig& rig) { rig.cancel(); }, ""},
  };
  for (auto& c : cases) {
    told.clear();
    rig.down(button->at());
    EXPECT_TRUE(lit(button));
    c.end(rig);
    EXPECT_FALSE(lit(button));
    EXPECT_EQ(told, c.told);
  }
  told.clear();
  // A finger that comes down elsewhere and is lifted on the button is no tap, and a hidden button
  // takes none.
  rig.down(out);
  rig.up(button->at());
  button->setVisible(false);
  rig.tap(button->at());
  EXPECT_EQ(told, "");
  EXPECT_FALSE(make<RUICCUIButton>()->initWithNormalAndSelect("plain.png", "none.png"));
}

TEST_F(ChoiceTest, ASelectButtonTellsEachChangeOnce) {
  auto* button = this->button<RCCUISelectButton>();
  button->setSelectTargetAndFun([&] { told += '+'; });
  button->setUnselectTargetAndFun([&] { told += '-'; });
  rig.tap(button);
  EXPECT_TRUE(lit(button));
  // Setting the state that the button already has tells nothing; the minus comes from the second
  // tap.
  button->setSelectState(true);
  rig.tap(button);
  EXPECT_FALSE(lit(button));
  EXPECT_EQ(told, "+-");
}

struct Ear : Object, RInterfaceMenuEvent {
  std::string& told;
  explicit Ear(std::string& told) : told(told) {}
  void selectItem(int index) override { told += "+" + std::to_string(index); }
  void unSelectItem(int index) override { told += "-" + std::to_string(index); }
  void FirstSelect(int index) override { told += "!" + std::to_string(index); }
};

TEST_F(ChoiceTest, AMenuChangesItsTabInTheNextFrame) {
  auto menu = make<RCCUIMenu>();
  menu->setSize({300, 40});
  for (int i = 0; i < 3; i++) menu->addMenuButton(RCCUIMenuButton::create("plain.png", "lit.png"));
  // The tabs share out the length with the outer ones flush to the ends: of 300 the first middle
  // is at 30, the last at 270 and the other halfway. The column starts at the top, at 200 - 20 =
  // 180.
  EXPECT_EQ(menu->getItemByIndex(1)->at(), (Vec{150, 20}));
  EXPECT_EQ(menu->getItemByIndex(2)->at(), (Vec{270, 20}));
  EXPECT_EQ(menu->getItemByIndex(3), nullptr);
  auto column = make<RCCUIMenu>(RCCUIMenu::Column);
  column->setSize({60, 200});
  for (int i = 0; i < 2; i++) column->addMenuButton(RCCUIMenuButton::create("plain.png", "lit.png"));
  EXPECT_EQ(column->getItemByIndex(0)->at(), (Vec{30, 180}));
  EXPECT_EQ(column->getItemByIndex(1)->at(), (Vec{30, 20}));
  auto ear = make<Ear>(told);
  menu->setRInterfaceMenuEvent(ear.get());
  menu->setDefaultSelect(1);
  put(rig.scene(), menu, {.at = {10, 100}});
  EXPECT_EQ(std::exchange(told, ""), "!1");

  // The cases follow on from each other, starting with tab 1. Taps only note a wish, and the next
  // frame compares the last one with the tab that is lit: 0 and then 1 gives "-2+1" without a word
  // about 0, and nothing at all if 1 is lit already. The old tab is told before the new one.
  struct {
    std::vector<int> taps;
    const char* told;
    int lit;
  } cases[]{{{1}, "", 1}, {{2}, "-1+2", 2}, {{0, 1}, "-2+1", 1}, {{0, 1}, "", 1}};
  for (auto& c : cases) {
    for (int tap : c.taps) rig.tap(menu->getItemByIndex(tap));
    EXPECT_EQ(told, "") << "told during the touch";
    rig.step();
    EXPECT_EQ(std::exchange(told, ""), c.told);
    for (int i = 0; i < 3; i++) EXPECT_EQ(lit(menu->getItemByIndex(i)), i == c.lit) << i;
  }
}

TEST_F(ChoiceTest, TheWordsOfATabMayBeLitWithIt) {
  EXPECT_FALSE(RMessageBoxMenuItem::create("plain.png", "lit.png", "nowhere.png"));
  for (const char* litWords : {"", "lit.png"}) {
    auto* tab = put(rig.scene(), RMessageBoxMenuItem::create("plain.png", "lit.png", "plain.png", litWords));
    // Counts the sprites that are drawn with the lit picture: the ground alone, or the ground and
    // the words when they have a lit picture too.
    const auto litParts = [&] {
      const auto drawn = rig.drawn();
      return std::ranges::count_if(drawn, [](auto& one) { return as<Sprite>(one.node) && lit(as<Sprite>(one.node)); });
    };
    tab->setSelect(true);
    EXPECT_EQ(litParts(), *litWords ? 2 : 1);
    tab->setSelect(false);
    EXPECT_EQ(litParts(), 0);
    tab->remove();
  }
}

TEST_F(ChoiceTest, ASwitchDarkensAllButOne) {
  std::vector<Ref<TStateButton>> items;
  std::vector<Node*> faces;
  for (int i = 0; i < 3; i++) {
    auto face = picture("plain.png");
    face->setColor({200, 100, 50});
    // Even numbers, so that halving to 127 and doubling back to 254 loses nothing.
    faces.push_back(put(face.get(), text("Tab", 12, {.color = {254, 254, 254}})));
    items.push_back(TStateButton::createWithSprite(face));
    items[i]->setAt({20 + 100.f * float(i), 200});
    items[i]->setTarget([this, i](TStateButton*, TStateButtonState state) {
      told += std::to_string(i) + (state == TStateButtonStateSelected ? "+" : "-");
    });
  }
  put(rig.scene(), TSwitchButton::create(items));
  // The bright item has its full colours and the others exactly half, on the face and on its words
  // alike. An item that stays dark through several changes must not be darkened again.
  auto expectBright = [&](int bright) {
    for (int i = 0; i < 3; i++) {
      EXPECT_EQ(faces[i]->color(), i == bright ? (Color{254, 254, 254}) : (Color{127, 127, 127}));
      EXPECT_EQ(faces[i]->parent()->color(), i == bright ? (Color{200, 100, 50}) : (Color{100, 50, 25}));
    }
  };
  expectBright(0);
  rig.tap(items[0].get());
  rig.tap(items[2].get());
  rig.tap(items[2].get());
  expectBright(2);
  rig.tap(items[0].get());
  expectBright(0);
  // The first item is chosen from the start, so tapping it tells nothing, and neither does the
  // second tap on item 2. The item that loses the choice is not told with a minus.
  EXPECT_EQ(told, "2+0+");

  // A button on its own goes there and back.
  auto* alone = put(rig.scene(), TStateButton::createWithSprite(picture("plain.png")), {.at = {20, 300}});
  alone->setTarget(
      [&](TStateButton*, TStateButtonState state) { told += state == TStateButtonStateSelected ? "+" : "-"; });
  told.clear();
  rig.tap(alone);
  rig.tap(alone);
  alone->setTouchEnabled(false);
  rig.tap(alone);
  // A button on its own begins as selected, so the first tap tells the minus.
  EXPECT_EQ(told, "-+");
}

TEST_F(ChoiceTest, TabsOnAGroundTellWhichOneWasTapped) {
  auto* tabs = put(rig.scene(), WMenuToggle::createWithBackground("", {}, -128));
  // The second tab with tag 1 is not added, which leaves three.
  for (int tag : {0, 1, 1, 2}) tabs->addMenuItem({60 + 80.f * float(tag), 200}, "plain.png", "lit.png", tag);
  EXPECT_EQ(tabs->count(), 3);
  tabs->setTarget([this](LButton* tab) { told += std::to_string(tab->tag()); });
  tabs->setStateSelected(false, 2); // says that it is closed
  auto selected = [&] {
    std::string tags;
    for (int tag : {0, 1, 2})
      if (as<LButton>(tabs->child(tag))->getTouchState() == Selected) tags += std::to_string(tag);
    return tags;
  };
  // The cases continue from one another. A closed tab tells every tap but never becomes the
  // selected one, so 0 stays. The last case is told although tab 0 is already selected, unlike a
  // tap on it.
  struct {
    const char* what;
    std::function<void()> act;
    const char *told, *selected;
  } cases[]{
      {"only shown", [&] { tabs->setSelectedMenuItem(1); }, "", "1"},
      {"the first", [&] { rig.tap(tabs->child(0)); }, "0", "0"},
      {"again", [&] { rig.tap(tabs->child(0)); }, "", "0"},
      {"a closed one, twice", [&] { rig.tap(tabs->child(2)), rig.tap(tabs->child(2)); }, "22", "0"},
      {"chosen by the screen", [&] { tabs->setSelectedMenuItemAndActive(0); }, "0", "0"},
  };
  for (auto& c : cases) {
    c.act();
    EXPECT_EQ(std::exchange(told, ""), c.told) << c.what;
    EXPECT_EQ(selected(), c.selected) << c.what;
  }
}

} // namespace
