// Texts that move, count or are typed.
#include "engine/core/text.h"
#include "ui/badge.h"
#include "ui/cursor_text_field.h"
#include "ui/moving_label.h"
#include "widgets.h"

#include <cstring>

using namespace eng;

namespace {

using TextTest = Widgets;

TEST_F(TextTest, ALongNameMovesInItsRoom) {
  auto* name = put(rig.scene(), make<GLabelMoveable>("Guardian of the gate", 12));
  const float whole = name->size().w;
  name->makeLabel(whole);
  rig.step(1. / 60, 10);
  EXPECT_EQ(name->part().x, 0);
  EXPECT_EQ(name->size().w, whole);

  name->makeLabel(whole - 10, 2);
  for (auto& way : {std::vector{2, 4, 6, 8, 10}, {8, 6, 4, 2, 0}, {2}}) {
    const float end = name->part().x;
    rig.step(1. / 60, 60);
    EXPECT_EQ(name->part().x, end) << "It rests, so that it can be read";
    for (int i = 0; i < 60 && name->part().x == end; i++) rig.step();
    for (float at : way) {
      EXPECT_NEAR(name->part().x, at, .01);
      EXPECT_EQ(name->size().w, whole - 10);
      if (at != way.back()) rig.step();
    }
  }

  name->makeLoop(50, 2);
  name->makeLoop(50, 2); // pads it no further
  const float padded = name->pictureSize().w;
  EXPECT_EQ(padded, measure("  Guardian of the gate  ", "Tahoma", 12).w);
  int frames = 0;
  for (; name->part().x >= 0 && frames < 1000; frames++) rig.step();
  EXPECT_EQ(frames, int(std::ceil(padded / 2)));
  EXPECT_EQ(name->part().x, -50);
  name->setText("Gate");
  rig.step();
  EXPECT_EQ(name->part().x, 0);
  EXPECT_EQ(name->text(), "Gate");
}

TEST_F(TextTest, ABadgeGrowsWithItsNumber) {
  rig.pictureSize("reward_number.png", {20, 20});
  auto badge = TNumberIcon::create(0);
  for (auto [number, text] : {std::pair{0, "0"}, {99, "99"}, {100, "99+"}, {12345, "99+"}, {-1, "N"}}) {
    badge->setNumber(number);
    auto* label = as<Label>(badge->childAt(0));
    EXPECT_EQ(label->text(), text);
    EXPECT_EQ(badge->size().w, number < 100 ? 20 : label->size().w + 5);
  }
}

TEST_F(TextTest, TypedTextStaysInItsBox) {
  const float line = measure("d", "Tahoma", 15).h, wide = measure("wwww", "Tahoma", 15).w + 1;
  struct {
    const char *typed, *text;
    bool open;
  } cases[]{
      {"wwww", "wwww", true},
      {"wwwww", "wwww\nw", true},
      {"ww www", "ww \nwww", true}, // words stay whole
      {"wwwww\b", "wwww\n", true},
      {"wwwww\b\b", "wwww", true},
      {"wwwwwwwwwwww", "wwww\nwwww", false}, // what finds no room closes the keyboard
      {"w\nw\n", "w\nw", false},
      {"i\niiiiii", "i\niiii", true}, // five characters at most
      {"勇勇\b士", "勇士", true},
  };
  for (auto& c : cases) {
    auto* field = put(rig.scene(), make<NCursorTextField>("Name", 15, Size{wide, 2 * line}), {.at = {160, 200}});
    if (strchr(c.typed, 'i')) field->setMaxBytes(5);
    rig.tap(field);
    ASSERT_TRUE(field->isOpen());
    for (std::string_view left = c.typed; !left.empty() && field->isOpen();) {
      const auto key = left.substr(0, std::max<size_t>(cutChars(left, 1).size(), 1));
      rig.type(key);
      left.remove_prefix(key.size());
    }
    EXPECT_EQ(field->text(), c.text) << c.typed;
    EXPECT_EQ(field->isOpen(), c.open) << c.typed;
    EXPECT_EQ(field->childAt(0)->visible(), c.open); // the cursor
    rig.tap({20, 20});
    EXPECT_FALSE(field->isOpen());
    field->remove();
  }
}

} // namespace
