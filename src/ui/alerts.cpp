/*
 * Builds message boxes and keeps count of those on stage. create() makes the box, covers the scene
 * for a moment with a layer against stray taps and adds the box to the scene; the constructor puts
 * the parts in and arrange() places them, once more when a component is added. A tap runs the
 * button's function through press() and then removes the box. alert(), ask(), refused() and
 * coinsSuffice() are short ways into create(), and the keyed alerts add a guard against doubles.
 */
#include "ui/alerts.h"

#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "engine/scene/stage.h"
#include "player/coins.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/no_click.h"
#include "ui/over_scene.h"
#include "ui/prompt.h"

#include <algorithm>
#include <cmath>

using namespace eng;

namespace {
enum Part { Title = 100, Caption, Component, Message, Buttons }; // the children of the box, by tag

int openAlerts = 0;
} // namespace

Ref<Label> alertTitle() {
  return fitted(told("T-011"), D(11), DS(240, 20), {.font = "Tahoma-Bold", .color = {246, 226, 154}});
}

int GAlertView::open() { return openAlerts; }

void GAlertView::countOpen(int change) {
  openAlerts += change;
  // Posted after the change, so that a listener that asks open() gets the new number.
  notices::post("alerts");
}

Ref<GAlertView> GAlertView::create(std::string_view message, std::vector<GButtonParameter> buttons, AlertPlace place) {
  auto alert = make<GAlertView>(message, std::move(buttons), place.priority);
  if (!stage().running()) return alert;
  LPromptBox::promptFinish(); // it would lie above
  // A second tap on whatever opened the alert must not answer it.
  alert->block_ = put(stage().running(), make<LNoClickLayer>(), {.z = over::untouched.z});
  alert->after(.2f, {alert.get(), &GAlertView::unlock});
  post([opened = Weak<GAlertView>(alert)] { // timers stand still in a paused game
    if (opened && stage().paused()) opened->unlock();
  });
  stage().running()->add(alert, place.z);
  return alert;
}

GAlertView::GAlertView(std::string_view message, std::vector<GButtonParameter> buttons, int priority)
    : buttons_(std::move(buttons)) {
  // No buttons become a single "T-009", and more than four are cut to the first four.
  buttons_.resize(std::clamp<size_t>(buttons_.size(), 1, 4), {"T-009"});
  takeTouches({.priority = priority, .swallow = true, .leads = true});
  const int n = int(buttons_.size());
  box_ = put(this, slice("alertView_box.png"), {.at = {size().w / 2, size().h / 2 - D(20)}, .z = 5});
  put(box_, alertTitle(), {.anchor = {.5f, 0}, .z = 1, .tag = Title});
  const Size room{D(220), size().h / 2};
  put(box_, fitted(told(message), std::floor(D(10)), room, {.box = {room.w, 0}}), {.anchor = {.5f, 1}, .tag = Message});

  const Size button = DS(n < 3 ? 109 : 80, 39);
  auto* block = put(box_, make<Node>(), {.z = 1, .tag = Buttons});
  for (int i = 0; i < n; i++) {
    Vec at{(button.w + (n == 2 ? D(15) : 0)) * i, D(9)};
    // Two rows of two: buttons 0 and 1 get (3 - i) / 2 = 1 and stand above, 2 and 3 get 0 and
    // stand below.
    if (n == 4) at = {(button.w + D(15)) * (i % 2), D(9) + (button.h + D(2)) * ((3 - i) / 2)};
    put(block, captioned(buttons_[i].name, button, {this, [=, this] { press(i); }}),
        {.at = at, .anchor = {0, 0}, .tag = i});
  }
  // For two buttons the numbers make a span of 109 + 15 + 109 = 233 but a block of only 223;
  // arrange() moves the block 5 to the left, which centres the pair.
  block->setSize(n == 4 ? Size{2 * button.w + D(5), 2 * button.h}
                        : Size{n * button.w + D(n == 1   ? 0
                                                : n == 2 ? 5
                                                         : -8),
                               button.h});
  arrange();
}

// The blocking layer is a child of the scene, not of the alert, and would otherwise stay behind
// when the alert goes early.
GAlertView::~GAlertView() { unlock(); }

void GAlertView::unlock() {
  if (Ref<Node> block = std::exchange(block_, nullptr).get()) block->remove();
}

// Stacks title, component and message from the top of the box, which grows when they would reach its buttons.
void GAlertView::arrange() {
  const int n = int(buttons_.size());
  Node* block = box_->child(Buttons);
  Node* message = box_->child(Message);
  Size box = DS(284, n < 4 ? 135 : 140);
  float below = D(25 + 10); // the top of the box
  std::vector<std::pair<Node*, float>> parts{{box_->child(Title), below}};
  // Caption and component stand on their lower edge, so their own height goes into below first;
  // the message hangs from its upper edge and adds only a gap, a wider one when it is short.
  for (int tag : {Caption, Component})
    if (Node* part = box_->child(tag)) parts.push_back({part, below += std::floor(part->size().h) + D(10)});
  parts.push_back({message, below += D(chars(as<Label>(message)->text()) < 40 ? 15 : 5)});

  const Rect highest = block->child(0)->box();
  constexpr float foot = .068f; // of the box, below the buttons
  // The foot is a share of the final height, hence the division: parts that need 233 give a box of
  // 233 / .932 = 250.
  box.h = std::max(box.h, (below + message->size().h + D(3) + highest.y + highest.h) / (1 - foot));
  box_->setSize(box);
  for (auto [part, down] : parts) part->setAt({box.w / 2, box.h - down});
  block->setAt({(box.w - block->size().w) / 2 - (n == 2 || n == 3 ? D(5) : 0), box.h * foot});
}

void GAlertView::addComponent(Ref<Node> node, std::string_view caption) {
  if (!node) return;
  put(box_, text(told(caption), D(23)), {.anchor = {.5f, 0}, .z = 1, .tag = Caption});
  put(box_, node, {.anchor = {.5f, 0}, .z = 1, .tag = Component});
  arrange();
}

void GAlertView::changeButtonSprite(int index, std::string_view normal, std::string_view pressed) {
  index = std::clamp(index, 0, int(buttons_.size()) - 1);
  static_cast<LMenu*>(box_->child(Buttons)->child(index))->setTex(normal, pressed);
}

void GAlertView::press(int index) {
  auto function = buttons_[index].function;
  if (function) function();
  remove();
}

void GAlertView::onEnter() {
  Layer::onEnter();
  countOpen(1);
}

void GAlertView::onExit() {
  countOpen(-1);
  Layer::onExit();
}

// Keyed alerts

void LAlertViewController::createAlertView(std::string_view message, int key) {
  // The scene is checked before the entry is made: without one no alert would show, and no button
  // could free the key again.
  if (getLockState() || open_.count(key) || !stage().running()) return;
  auto open = open_[key] = make<Object>(); // an alert that outlives its entry frees no key
  GAlertView::create(message, {{"T-009", {open.get(), [this, key] { removeKey(key); }}}}, overAll);
}

Ref<GAlertView> alert(std::string_view message, Call<void()> then) {
  return GAlertView::create(message, {{"T-009", then}});
}
Ref<GAlertView> ask(std::string_view message, Call<void()> yes, Call<void()> no) {
  return GAlertView::create(message, {{"T-009", yes}, {"T-010", no}});
}
bool refused(int code, std::initializer_list<const char*> reasons) {
  // Code 2 takes the second reason. A code beyond the list, a negative one or a null reason still
  // counts as refused, but without an alert.
  const char* reason = code > 0 && code <= int(reasons.size()) ? reasons.begin()[code - 1] : nullptr;
  if (reason) alert(reason);
  return code != 0;
}
bool coinsSuffice(int64_t price) {
  const bool suffice = KCoinSystem::shareKCoinSystem()->getCoin() >= price;
  if (!suffice) alert("B-015");
  return suffice;
}
