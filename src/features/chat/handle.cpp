// The chat's handle at the left edge of the main scene. A tap draws the chat's window in or out, and so does a finger
// that pulls it.
#include "chat/window.h"
#include "data/config.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "navigation/chat_hooks.h"
#include "navigation/controller.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/levels.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/buttons.h"

using namespace eng;

// While the guide covers the screen, the chat can't be opened by talkTo, and a press on the handle
// is answered with false.
static bool isGuided() { return KPlayerGuideSystem::shareKPlayerGuideSystem()->covers(); }

class LCharInterface : public Layer {
public:
  LCharInterface();
  void openBigHornChat();
  void closeBigHornChat();
  bool isWorking() const { return open_; }
  void talkTo(const std::string& userId, const std::string& nickname);
  void showHandle(bool visible) { handle_->setVisible(visible); }

  // A wish only: the layer stays hidden if the switch is off or the player's level is below the
  // limit.
  void setVisible(bool visible) override;
  bool ccTouchBegan(const Touch& touch) override;
  bool key(Key key) override;

private:
  float opened() const { return window_->size().w - D(5); } // where the window's right edge lies then
  void slideTo(float edge);
  void place(float edge);
  void drag(float x);
  void release();
  void tellUnmuted();

  // In units, so it goes through D wherever it is used, while opened() is already converted.
  static constexpr float closed = 4;
  const bool on_ = config::num("LoudSpeaker_Switch", {}, 1) != 0;
  const int level_ = config::num("LoudSpeaker_LevelLimit");
  LBigHornChatNode* window_;
  LButton* handle_;
  bool open_ = false, dragged_ = false;
};

// Weak, so the hooks find null once the layer is gone, instead of a dangling pointer.
static Weak<LCharInterface> current;

LCharInterface::LCharInterface() {
  current = this;
  // Anchored at its right edge, so the window's x is the edge that place, slideTo and release work
  // with.
  window_ = put(this, make<LBigHornChatNode>(), {.at = {0, size().h / 2}, .anchor = {1, .5f}});
  handle_ = put(this, LButton::create(DS(50, 80)), {.at = {0, size().h / 2 + D(20)}});
  put(handle_, picture("bg_chat_frame_handle.png"), {.at = handle_->middle()});
  put(handle_, picture("btn_chat_frame_direction.png"), {.at = handle_->middle() + DP(3, 2)});
  handle_->setTouchDispatcher(true, 0); // never in the way of a button
  handle_->setTarget(
      [this] {
        // Each touch starts as a tap; only a move turns it into a pull, and release tells them
        // apart by this.
        dragged_ = false;
        return !isGuided();
      },
      TouchBegin);
  // The touch is given within the handle, which itself moves with the finger, so the handle's own
  // position is added to get x in the layer.
  const auto drag = [this](LButton* handle, Vec at) { this->drag(handle->at().x + at.x - handle->middle().x); };
  handle_->setTarget(drag, TouchMoved);
  // A quick finger leaves the handle, and the pull has to go on there too.
  handle_->setTarget(drag, TouchMovedOutSide);
  handle_->setTarget(this, &LCharInterface::release, TouchUpSide);
  place(D(closed));
  takeKeys(true);

  notices::on(this, "closeBigHornChat", &LCharInterface::closeBigHornChat);
  notices::on(this, "may speak again", [this] {
    // If the chat is closed, the flag stays set, and the player is told when he opens it.
    if (open_) tellUnmuted();
  });
}

// The handle lies at the window's edge. As long as that is closed, most of it is outside, and lies over no list.
static float handleAt(float edge) { return std::min(edge + D(8), 2 * edge - D(3)); }

// Moves both at once, without a slide. In units, the closed edge at 4 puts the handle at min(12,
// 5) = 5. From an edge of 11 on the first term is the smaller one, and the handle keeps 8 to the
// right of the edge.
void LCharInterface::place(float edge) {
  window_->setAt({edge, window_->at().y});
  handle_->setAt({handleAt(edge), handle_->at().y});
}

void LCharInterface::slideTo(float edge) {
  // A slide that still runs would pull against the new one.
  window_->stopActions();
  handle_->stopActions();
  window_->run(sineOut(moveTo(.3f, {edge, window_->at().y})));
  handle_->run(sineOut(moveTo(.3f, {handleAt(edge), handle_->at().y})));
}

void LCharInterface::openBigHornChat() {
  if (open_) return;
  open_ = true;
  // Touches are taken only while the chat is open; closeBigHornChat drops them again.
  takeTouches({.priority = -128, .swallow = true, .leads = true});
  window_->setShown(true);
  slideTo(opened());
  // As long as the slide takes, so the alert comes when the window has arrived.
  after(.3f, {this, &LCharInterface::tellUnmuted});
}

void LCharInterface::closeBigHornChat() {
  if (!open_) return;
  open_ = false;
  dropTouches();
  window_->setShown(false);
  slideTo(D(closed));
}

void LCharInterface::tellUnmuted() {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  if (!user->getIsOpeningSpeakLock()) return;
  // Cleared first, so the player is told once for each time the flag is set.
  user->setIsOpeningSpeakLock(false);
  alert("B-690");
}

void LCharInterface::talkTo(const std::string& userId, const std::string& nickname) {
  if (isGuided()) return;
  // The partner and the private room are set before opening. If the chat is open already,
  // openBigHornChat returns at once and just the content changes.
  window_->setPrivateChatPlayer({userId, nickname});
  window_->setTableState(kChatRoomPrivate);
  openBigHornChat();
}

void LCharInterface::drag(float x) {
  dragged_ = true;
  // Takes off the 8 that handleAt adds, so the open handle stays under the finger, and keeps the
  // edge between closed and open.
  place(std::clamp(x - D(8), D(closed), opened()));
}

// After a short drag it springs back.
void LCharInterface::release() {
  const float far = D(30), edge = window_->at().x;
  // A tap turns the state round. A pull must go more than 30 units: with an open edge at 300, an
  // open window closes at 270 or less, and a closed one opens beyond 34.
  const bool opens = !dragged_ ? !open_ : open_ ? edge > opened() - far : edge > D(closed) + far;
  // Opening or closing would return early here, as the state is the same, so the window is slid
  // back directly.
  if (opens == open_) slideTo(open_ ? opened() : D(closed));
  else if (opens) openBigHornChat();
  else closeBigHornChat();
}

// Asked each frame, also while a logout ends the scene.
void LCharInterface::setVisible(bool visible) {
  // There may be no level system during a logout; then the layer is hidden.
  auto* levels = KExpLevelSystem::peekKExpLevelSystem();
  Layer::setVisible(visible && on_ && levels && levels->getLevel() >= level_);
}

// While it is open, nothing below is touched but the bottom bar beside the window.
bool LCharInterface::ccTouchBegan(const Touch& touch) {
  return visible() &&
         (window_->hit(touch.at) || touch.at.y > LTabBarController::shareLTabBarController()->getOffPoint().y);
}

bool LCharInterface::key(Key key) {
  // Any other key, or Back while the chat is closed or hidden, is left to others.
  if (key != Key::Back || !open_ || !visible()) return false;
  closeBigHornChat();
  return true;
}

static const screens::Row row("LCharInterface", [] { return make<LCharInterface>(); });

// The hooks look the layer up at each call and do nothing when there is none.
static const systems::Hook launch(systems::Launch::Player, [] {
  chatHooks.open = [] {
    if (auto* chat = current.get()) chat->openBigHornChat();
  };
  chatHooks.talkTo = [](const std::string& userId, const std::string& nickname) {
    if (auto* chat = current.get()) chat->talkTo(userId, nickname);
  };
  chatHooks.showHandle = [](bool visible) {
    if (auto* chat = current.get()) chat->showHandle(visible);
  };
});
