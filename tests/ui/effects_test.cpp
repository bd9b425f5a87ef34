#include "ui/effects.h"

#include "engine/draw/letters.h"
#include "folder.h"
#include "places.h"
#include "soon.h"
#include "ui/preloading.h"
#include "ui/widgets.h"

using namespace eng;

TEST(Effects, TurnPicturesTowardsAPoint) {
  struct {
    Vec to;
    float turn;
  } cases[] = {{{10, 0}, 90}, {{-10, 0}, 270}, {{0, 0}, 90}, {{0, 10}, 360}, {{0, -10}, 180}, {{10, 10}, 405}};
  for (auto& [to, turn] : cases)
    EXPECT_NEAR(KCommonFunction::getDoublePointRotation({5, 5}, to + Vec{5, 5}), turn, .1f) << to.x << " " << to.y;
}

class Pictured : public Drawing {
protected:
  Rig rig{{64, 64}};
};

TEST_F(Pictured, OutlinesSurroundTheirLabels) {
  files::setPackage(places::package);
  auto label = text("I", 20);
  label->setAnchor({0, 1});
  label->setAt({30, 40});
  const Rect inner = label->box();
  auto stroke = KCommonFunction::createStroke(label.get(), 3, {255, 0, 0});
  EXPECT_EQ(label->box(), inner);
  EXPECT_EQ(label->color(), white);
  const Rect outer = stroke->box();
  EXPECT_NEAR(outer.x, inner.x - 3, 1);
  EXPECT_NEAR(outer.y, inner.y - 3, 1);

  auto reach = [](Canvas& canvas) { // of what is painted, across
    const Pixels pixels = canvas.image();
    int first = pixels.w, last = 0;
    for (int i = 0; i < pixels.w * pixels.h; i++)
      if (pixels.bytes[size_t(i) * 4 + 3] > 128)
        first = std::min(first, i % pixels.w), last = std::max(last, i % pixels.w);
    return last - first;
  };
  label->setAnchor({0, 0});
  label->setAt({0, 0});
  const int bare = reach(*snapshot(label.get(), label->size()));
  EXPECT_NEAR(reach(*stroke), bare + 6, 1);

  label->setAt({20, 20});
  for (int i = 0; i < 2; i++) outline(label.get(), 3, {255, 0, 0}); // a second one takes the place of the first
  auto whole = make<Node>();
  whole->add(label);
  EXPECT_NEAR(reach(*snapshot(whole.get(), {64, 64})), bare + 6, 1);
}

TEST_F(Pictured, SnapshotsShowTheNodeWhereverItStands) {
  const Folder folder;
  files::setWritable(folder.root);
  auto node = shade({0, 0, 255}, 255, {4, 2});
  node->setAt({100, 100});
  EXPECT_TRUE(YCardImage::importImg(node.get(), "shot.png"));
  const Pixels shot = decodePicture(files::read(files::writable() + "shot.png").value_or(""));
  EXPECT_EQ(rowsOf(shot), (Rows{"bbbb", "bbbb"}));
  EXPECT_EQ(node->at(), (Vec{100, 100}));
}

TEST_F(Widgets, PicturesAreThereBeforeTheirScreen) {
  auto* loader = YAddImagesAsync::shareAddImagesAsync();
  int done = 0;
  auto count = [&] { done++; };
  EXPECT_TRUE(loader->addImagesAndCallback({}, count));
  EXPECT_EQ(done, 1);
  EXPECT_TRUE(loader->addImagesAndCallback({"button_bg.png", "missing.png"}, count));
  EXPECT_FALSE(loader->addImagesAndCallback({}, count));
  EXPECT_TRUE(soon([&] { return done == 2; }));
  EXPECT_TRUE(loader->addImagesAndCallback({}, count));
}
