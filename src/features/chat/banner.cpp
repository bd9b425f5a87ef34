// Messages of the chat pop up, in the main scene's upper bar and over battles: one after the other, and those with a
// horn as a line that runs through a banner. It takes no touches.
#include "data/texts.h"
#include "engine/draw/sprite.h"
#include "navigation/screens.h"
#include "player/chat.h"
#include "player/listed.h"
#include "support/layout.h"
#include "ui/moving_label.h"

using namespace eng;

namespace {

// Comes in from the right, and scrolls when it is longer than its place.
class LMessageLayerColor : public Node {
public:
  explicit LMessageLayerColor(const LBigHornPlayer& message) {
    setSize(DS(265, 20));
    setClip(true);
    cascade(true, false);
    const float start = D(30), middle = size().h / 2;
    const bool own = isMe(message.userId);
    const Color urgent{255, 50, 50};
    auto* line = put(this, make<Node>(), {.at = {size().w, middle}});
    line->cascade(true, false);
    const Color color = message.isUrgent ? urgent : own ? Color{90, 160, 220} : Color{255, 255, 0};
    auto* name = put(line, fittedName(message.nickName + ": ", D(16), D(110)), {.anchor = {0, .5f}, .color = color});

    auto* window = put(line, make<Node>(), {.at = {name->size().w, 0}, .anchor = {0, .5f}});
    window->setSize({size().w - start - name->size().w, size().h});
    window->setClip(true);
    window->cascade(true, false);
    auto* said = put(window, text(message.text, D(16)), {.at = {0, middle}, .anchor = {0, .5f}});
    if (message.isUrgent) said->setColor(urgent);

    line->run(backInOut(moveTo(.5f, {start, middle})));
    fits_ = said->size().w <= window->size().w;
    if (fits_) return;
    const float way = said->size().w, speed = D(90);
    said->run(seq(delay(1), moveBy(way / speed, {-way, 0})));
    seconds_ = 1 + way / speed;
  }
  float seconds() const { return seconds_; }
  bool fits() const { return fits_; }

private:
  float seconds_ = 3;
  bool fits_ = true;
};

class LBigHornShow : public Sprite {
public:
  LBigHornShow() {
    setPicture("horn_frame.png");
    cascade(true, false);
    setOpacity(0);
    put(this, picture("horn_sprite.png"), {.at = DP(28, 19)})
        ->run(forever(seq(moveTo(.1f, DP(30, 22)), moveTo(.1f, DP(28, 19)))));
  }
  bool getIsShow() const { return shows_; }

  void show(const LBigHornPlayer& message) {
    shows_ = true;
    stopActions(); // it may be about to hide
    const auto begin = [=, this] {
      line_ = put(this, make<LMessageLayerColor>(message), {.at = DP(13, 7), .anchor = {0, 0}});
      left_ = line_->seconds();
      everyFrame(true);
    };
    if (opacity() == 255) begin();
    else run(seq(fadeTo(.3f, 255), Call<void()>(this, begin)));
  }

  // When others wait, a line that can be read at a glance makes way sooner.
  void update(float seconds) override {
    left_ -= seconds;
    auto* messages = ChatMessages::peekChatMessages();
    if (left_ > (messages && messages->isWaiting(PublicChat) && line_->fits() ? 1 : 0)) return;
    everyFrame(false);
    line_->remove();
    shows_ = false;
    run(seq(delay(.5f), fadeTo(.3f, 0)));
  }

private:
  LMessageLayerColor* line_ = nullptr;
  float left_ = 0; // seconds of the line
  bool shows_ = false;
};

// One message of each channel a frame, however many come at once. Public ones keep their order, so they wait for the
// banner.
class LBigHornShowController : public Node {
public:
  LBigHornShowController() { everyFrame(true); }
  void update(float) override {
    auto* messages = ChatMessages::peekChatMessages();
    if (!messages) return; // a logout ends the scene
    messages->takeNext(PrivateChat);
    if (banner_->getIsShow()) return;
    if (auto message = messages->takeNext(PublicChat); message && message->isHorn) banner_->show(*message);
  }

private:
  LBigHornShow* banner_ = put(this, make<LBigHornShow>());
};

const screens::Row row("LBigHornShowController", [] { return make<LBigHornShowController>(); });

} // namespace
