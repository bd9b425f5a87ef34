/*
 * Shows a title scene that counts taps, tells where the latest fell, and ends the application on
 * the Back key.
 */
#include "shell/title.h"

#include "engine/core/text.h"
#include "engine/draw/sprite.h"
#include "engine/text/label.h"

namespace {
using namespace eng;

class Title : public Scene {
public:
  Title() {
    const Size size = stage().windowSize();
    // 1 at a width of 320 and 2 at 640, so that the texts keep their share of the screen.
    const float unit = size.w / 320;
    put(this, shade({24, 30, 58}, 255));
    put(this, text("Hero Cards", 36 * unit, {.color = {255, 214, 120}}), {.at = {size.w / 2, size.h * .62f}});
    taps_ = put(this, text("Tap anywhere", 14 * unit), {.at = {size.w / 2, size.h * .5f}});
    takeTouches();
    takeKeys(true);
  }
  bool ccTouchBegan(const Touch& touch) override {
    taps_->setText(fmt("Tap %d at %d, %d", ++count_, touch.view.x, touch.view.y));
    return true;
  }
  bool key(Key key) override {
    if (key == Key::Back) stage().end();
    return true;
  }

private:
  Label* taps_;
  int count_ = 0;
};
} // namespace

void TitleApp::launched() {
  const bool large = stage().surfaceSize().w >= 600;
  // Set before the scene is made, because Title reads the window size in its constructor.
  stage().setDesign(large ? Size{640, 960} : Size{320, 480});
  stage().run(make<Title>());
}
