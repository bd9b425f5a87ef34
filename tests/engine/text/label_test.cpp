#include "engine/app/rig.h"
#include "engine/draw/letters.h"
#include "engine/io/files.h"
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "engine/text/layout.h"
#include "folder.h"
#include "places.h"

#include <gmock/gmock.h>
#include <set>

using namespace eng;
using namespace testing;

namespace {

struct LabelTest : Test {
  LabelTest() { files::setPackage(places::package); }
};

// How many glyphs each line has, told by the heights of the glyphs.
std::vector<int> charsPerLine(std::string_view text, float width) {
  auto layout = layOut(text, 10, {.box = {width, 0}, .align = Align::Left});
  std::vector<int> lines;
  float line = 0;
  for (auto& glyph : layout.glyphs) {
    if (lines.empty() || glyph.pen.y < line - 6) lines.push_back(0), line = glyph.pen.y;
    ++lines.back();
    EXPECT_LE(glyph.pen.x, width) << text;
  }
  return lines;
}

TEST_F(LabelTest, BreaksLines) {
  struct {
    const char* text;
    float width;
    std::vector<int> lines; // glyphs, blanks included
  } cases[]{
      {"aaa bbb", 500, {7}},
      {"aaa\nbbb", 500, {3, 3}},
      {"aaa bbb ccc", 22, {4, 4, 3}},    // at blanks, which hang over the end
      {"英雄等级不足", 31, {3, 3}},      // between any two
      {"英雄abc等级", 25, {2, 3, 2}},    // a foreign word stays whole
      {"aa mmmmmmmm", 32, {3, 3, 3, 2}}, // inside of a word only when it is wider than the box
      {"mmm", 1, {1, 1, 1}},             // never none
      {"英雄,等级", 21, {1, 2, 2}},      // no sign that ends something begins a line
      {"英雄（等级", 31, {2, 3}},        // nor ends one that opens something
      {"ดาบของทีม", 42, {6, 3}},          // between Thai words: a sword of the team
      {"ดาบ\u200Bของ", 20, {4, 3}},      // and where a writer has marked one
  };
  for (auto& c : cases) EXPECT_EQ(charsPerLine(c.text, c.width), c.lines) << c.text;
}

TEST_F(LabelTest, MeasuresExactly) {
  Size line = measure("x", "", 12);
  EXPECT_GT(line.w, 4);
  struct {
    const char* text;
    Size box, size; // 0: as wide as the text
  } cases[]{
      {"", {}, {0, line.h}},          {"x\n\nx", {}, {line.w, 3 * line.h}},
      {"x", {100, 0}, {100, line.h}}, {"x\nx", {100, 0}, {100, 2 * line.h}},
      {"x\nx", {100, 20}, {100, 20}},
  };
  for (auto& c : cases) EXPECT_EQ(text(c.text, 12, {.box = c.box})->size(), c.size) << c.text;

  auto width = [](const char* text, const char* font = "", float size = 12) { return measure(text, font, size).w; };
  EXPECT_GT(width("     "), 10);
  EXPECT_GT(width(" x "), width("x "));
  EXPECT_GT(width("x "), width("x"));
  EXPECT_EQ(width("Abc", "No Such Font"), width("Abc", "Tahoma"));
  EXPECT_NE(width("Abcdefgh", "Helvetica-Bold"), width("Abcdefgh", "Helvetica"));
  EXPECT_GT(width("Abcdefgh", "", 9.5), width("Abcdefgh", "", 9));
  EXPECT_EQ(width("％－英"), 36);
}

TEST_F(LabelTest, HasAGlyphForEveryCharacterInUse) {
  for (auto* font : {"Tahoma", "Avenir-Black"})
    for (auto* sample : {"Az09%", "％－，！", "英雄等级", "สวัสดีน้ำปู่", "é…→★"})
      for (auto& glyph : layOut(sample, 12, {.font = font}).glyphs) EXPECT_NE(glyph.number, 0u) << sample;
}

TEST_F(LabelTest, AlignsInItsBox) {
  auto first = [](Align align, VAlign valign) {
    return layOut("x", 10, {.box = {100, 50}, .align = align, .valign = valign}).glyphs[0].pen;
  };
  Vec left = first(Align::Left, VAlign::Top), centre = first(Align::Centre, VAlign::Centre),
      right = first(Align::Right, VAlign::Bottom);
  EXPECT_EQ(left.x, 0);
  EXPECT_FLOAT_EQ(centre.x, right.x / 2);
  EXPECT_FLOAT_EQ(left.y - centre.y, 19); // a line is 12 high
  EXPECT_FLOAT_EQ(left.y - right.y, 38);
  // What does not fit below is left out; the beginning always shows.
  EXPECT_EQ(layOut("a\nb\nc", 10, {.box = {100, 26}}).glyphs.size(), 2u);
  EXPECT_EQ(layOut("a\nb\nc", 10, {.box = {100, 5}, .valign = VAlign::Bottom}).glyphs.size(), 1u);
}

TEST_F(LabelTest, ChangesWhileItLives) {
  Rig rig;
  auto* label = put(rig.scene(), text("one", 12, {.color = {255, 0, 0}}), {.at = {100, 100}});
  Size one = label->size();
  label->setPart({0, 0, 5, 5});
  label->setText("one");
  EXPECT_EQ(label->size(), (Size{5, 5})) << "the same text changes nothing";
  label->setText("one and more");
  EXPECT_GT(label->size().w, 2 * one.w) << "new text shows whole";
  Size small = label->size();
  label->setFontSize(24);
  EXPECT_GT(label->size().w, 1.8f * small.w);
  label->setColor({0, 255, 0});
  auto style = label->style();
  style.box = {40, 0};
  label->setStyle(style);
  EXPECT_EQ(label->size().w, 40);
  EXPECT_EQ(label->color(), (Color{0, 255, 0}));
  EXPECT_EQ(rig.drawn().size(), 1u);
}

TEST_F(LabelTest, GivesItsPictureAway) {
  Rig rig;
  auto label = text("Hello", 20);
  auto sprite = make<Sprite>(frameOf(label->texture()));
  EXPECT_EQ(sprite->size(), label->size());
  auto kept = label->texture();
  label->setText("Something else");
  EXPECT_EQ(sprite->texture(), kept);
  EXPECT_NE(label->texture(), kept);
}

// Looks at pixels.
struct DrawnLabels : Drawing {
  DrawnLabels() { files::setPackage(places::package); }
  static std::vector<uint8_t> pixels(Node* node, int w, int h) {
    node->setAnchor({0, 0});
    return snapshot(node, {float(w), float(h)})->image().bytes;
  }
};

TEST_F(DrawnLabels, ShowThePartAskedFor) {
  auto label = text("Marquee 英雄", 12);
  int w = int(label->size().w), h = int(label->size().h);
  auto all = pixels(label.get(), w, h);
  EXPECT_GT(std::count_if(all.begin(), all.end(), [](uint8_t value) { return value > 200; }), 100);
  for (int x : {0, 11, w - 10}) { // the last one reaches beyond the text, where there is nothing
    label->setPart({float(x), 0, 20, float(h)});
    auto part = pixels(label.get(), 20, h);
    for (int i = 0; i < 20 * h; i++) {
      int from = x + i % 20;
      EXPECT_EQ(part[size_t(i) * 4], from < w ? all[size_t(i / 20 * w + from) * 4] : 0) << x << " at " << i;
    }
  }
}

TEST_F(DrawnLabels, LookLikeTheirTexture) {
  auto label = text("Hello", 20, {.box = {70, 30}, .valign = VAlign::Centre});
  auto sprite = make<Sprite>(eng::frameOf(label->texture()));
  EXPECT_EQ(pixels(sprite.get(), 70, 30), pixels(label.get(), 70, 30));
}

// An upright label on half a point is as sharp as one on a whole point.
TEST_F(DrawnLabels, StandOnWholePixels) {
  auto label = text("Hello", 12);
  auto sharp = pixels(label.get(), 40, 20);
  label->setAt({0.4f, 0.3f});
  EXPECT_EQ(pixels(label.get(), 40, 20), sharp);
}

TEST(BrokenFonts, FallBackWithOneLineEach) {
  const Folder folder;
  std::filesystem::create_directory(folder.root + "/fonts");
  files::write(folder.root + "/fonts/regular.ttf", "no font at all");
  files::setPackage(folder.root);
  Rig rig;
  // Faces that were read before stay; this is the first text of a process when the test runs alone.
  EXPECT_GT(text("some words 英雄", 12)->size().w, 40);
  auto lines = rig.log;
  text("other words 等级", 12);
  EXPECT_EQ(rig.log, lines);
  EXPECT_THAT(std::set(lines.begin(), lines.end()), SizeIs(lines.size()));
}

TEST(Digits, TakeACellForEachCharacter) {
  Rig rig;
  rig.pictureSize("digits.png", {104, 11}); // 0 to 9 and three signs
  struct {
    const char* text;
    Size cell;
    char first;
    Size size;
  } cases[]{
      {"120", {8, 11.5f}, '0', {24, 11}},
      {"", {8, 11}, '0', {0, 11}},
      {"1x2", {8, 11}, '0', {24, 11}},
      {"1.5", {8.9f, 11}, '.', {24, 11}},
  };
  for (auto& c : cases) EXPECT_EQ(digits(c.text, "digits.png", c.cell, c.first)->size(), c.size) << c.text;
  auto* number = put(rig.scene(), digits("xyz", "digits.png", {8, 11}));
  EXPECT_THAT(rig.drawn(), IsEmpty()) << "characters outside of the picture draw nothing";
  number->setText(":;<");
  EXPECT_THAT(rig.drawn(), SizeIs(1));
}

} // namespace
