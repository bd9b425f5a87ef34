/*
 * Draws small letter pictures into canvases and reads them back, to pin down which row comes
 * first, what each draw takes along and how many pixels a canvas has. A picture goes into a
 * sprite, through snapshot() or through begin(), draw() and end() by hand, and comes out as rows
 * to compare. The stage outlives a test, so a changed design is put back at the end.
 */
#include "engine/draw/canvas.h"

#include "engine/io/files.h"
#include "engine/scene/stage.h"
#include "folder.h"
#include "letters.h"

using namespace eng;

class Canvases : public Drawing {};

TEST_F(Canvases, AreUprightButForTheirRawTexture) {
  const Rows picture{"rg", "bw", ".y"}, turnedOver{".y", "bw", "rg"};
  auto sprite = make<Sprite>(frameOf(picture));
  sprite->setAnchor({0, 0});
  // Fractions of the size are dropped: 2.9 x 3.9 makes a canvas of 2 x 3, which the picture just
  // fills.
  auto canvas = snapshot(sprite.get(), {2.9f, 3.9f});
  EXPECT_EQ(canvas->size(), (Size{2, 3}));
  canvas->setAnchor({0, 0});
  EXPECT_EQ(drawn(canvas.get(), 2, 3), picture);
  auto show = [&](Ref<Sprite> sprite) {
    sprite->setAnchor({0, 0});
    return drawn(sprite.get(), 2, 3);
  };
  EXPECT_EQ(show(canvas->picture()), picture);
  EXPECT_EQ(show(make<Sprite>(eng::frameOf(canvas->texture()))), turnedOver);
  EXPECT_EQ(rowsOf(canvas->image()), picture);
  EXPECT_EQ(rowsOf(canvas->image(true)), turnedOver);

  auto kept = canvas->picture(); // outlives the canvas
  canvas = nullptr;
  EXPECT_EQ(show(kept), picture);
}

TEST_F(Canvases, TakePlaceColourAndTextureAtEachDraw) {
  auto texture = textureOf({"w"});
  auto dot = make<Sprite>(eng::frameOf(texture));
  dot->setAnchor({0, 0});
  Canvas canvas({3, 1});
  canvas.begin({}, 0);
  canvas.draw(dot.get());
  // One node is moved and tinted between draws, so each draw() has to take the state of its
  // moment; were it read at end(), all three dots would land on the last pixel.
  dot->setAt({1, 0});
  dot->setColor({0, 255, 0});
  canvas.draw(dot.get());
  texture->setPixels(pixelsOf({"y"})); // a label with new text
  dot->setAt({2, 0});
  dot->setColor(white);
  canvas.draw(dot.get());
  canvas.end();
  EXPECT_EQ(rowsOf(canvas.image()), (Rows{"wgy"}));
  canvas.begin(); // draws on
  dot->setAt({0, 0});
  // An opaque dot with these factors leaves 0 + below x (1 - 1) = 0: it wipes the first pixel, and
  // the other two show that begin() without arguments kept them.
  dot->setBlend({Factor::Zero, Factor::OneMinusSourceAlpha});
  canvas.draw(dot.get());
  canvas.draw(nullptr);
  canvas.end();
  EXPECT_EQ(rowsOf(canvas.image()), (Rows{".gy"}));
}

// On a surface with two pixels a point, nothing is lost by going through a canvas.
TEST_F(Canvases, HaveTheResolutionOfTheSurface) {
  stage().setSurface({64, 64});
  stage().setDesign({32, 32});
  auto sprite = make<Sprite>(frameOf({"rg", "by"}));
  sprite->setAnchor({0, 0});
  // Two by two texture pixels at half scale cover one point, which is two by two pixels here; a
  // canvas of 2 x 1 points therefore has rows of four letters.
  sprite->setScale(0.5f);
  auto canvas = snapshot(sprite.get(), {2, 1});
  EXPECT_EQ(canvas->size(), (Size{2, 1}));
  EXPECT_EQ(rowsOf(canvas->image()), (Rows{"rg..", "by.."}));
  canvas->setAnchor({0, 0});
  EXPECT_EQ(drawn(canvas.get(), 2, 1), (Rows{"rg..", "by.."}));
  stage().setDesign({64, 64});
}

TEST_F(Canvases, AreSavedAsPictures) {
  const Folder folder;
  files::setWritable(folder.root);
  // One plain colour, since JPEG is lossy and would blur the edges between letters.
  Rows picture(16, std::string(16, 'r'));
  auto sprite = make<Sprite>(frameOf(picture));
  sprite->setAnchor({0, 0});
  auto canvas = snapshot(sprite.get(), {16, 16});
  for (auto [name, saved] : {std::pair{"a.png", true}, {"b.jpg", true}, {"c.txt", false}}) {
    EXPECT_EQ(canvas->save(name), saved) << name;
    if (saved) {
      EXPECT_EQ(rowsOf(decodePicture(files::read(folder.root + "/" + name).value_or(""))), picture) << name;
    }
  }
}

// After the loss of the graphics context files are read and texts drawn again; a canvas comes back clear.
TEST_F(Canvases, AndAllTexturesSurviveTheLossOfTheGraphics) {
  auto sprite = make<Sprite>(frameOf({"rg"}));
  sprite->setAnchor({0, 0});
  auto canvas = snapshot(sprite.get(), {2, 1});
  canvas->setAnchor({0, 0});
  graphics::started();
  Texture::reloadAll();
  EXPECT_EQ(drawn(sprite.get(), 2, 1), (Rows{"rg"}));
  EXPECT_EQ(drawn(canvas.get(), 2, 1), (Rows{".."}));
  canvas->begin();
  canvas->draw(sprite.get());
  canvas->end();
  EXPECT_EQ(drawn(canvas.get(), 2, 1), (Rows{"rg"}));
}
