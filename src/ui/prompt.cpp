/*
 * Shows one short hint at a time above the running scene and takes it away again. Both
 * shareLPromptBox methods get a box from open(), which reuses the one that shows or makes a new
 * one, and put their pictures in it. From then on update() counts left_ down and calls
 * promptFinish(). The weak pointer current names the box that shows; the scene keeps it alive.
 */
#include "ui/prompt.h"

#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "engine/scene/stage.h"
#include "engine/text/digits.h"
#include "support/layout.h"
#include "ui/over_scene.h"

using namespace eng;

static Weak<LPromptBox> current;

LPromptBox::LPromptBox() {
  setPicture("prompt_open_bg.png");
  stay();
}

bool LPromptBox::isOpen() { return bool(current); }

void LPromptBox::onEnter() {
  Sprite::onEnter();
  notices::post("alerts");
}

void LPromptBox::onExit() {
  Sprite::onExit();
  notices::post("alerts");
}

void LPromptBox::stay() {
  left_ = 1.2f;
  everyFrame(true);
}

// Time runs on under a finger: after a touch of three seconds the box closes on the first frame
// without it.
void LPromptBox::update(float dt) {
  left_ -= dt;
  if (stage().touched() || left_ > 0) return;
  everyFrame(false);
  // A box already dismissed counts on while it shrinks, and must not close the one that came after
  // it.
  if (current.get() == this) promptFinish();
}

LPromptBox* LPromptBox::shareLPromptBox(std::string_view name, bool animated) {
  auto* prompt = open(animated);
  if (prompt) put(prompt, picture(name), {.at = prompt->middle() + DP(0, 3)});
  return prompt;
}

LPromptBox* LPromptBox::shareLPromptBox(int level, bool animated) {
  if (level < 0) return shareLPromptBox("prompt_not_open.png", animated);
  auto* prompt = shareLPromptBox("prompt_level_open.png", animated);
  if (!prompt) return nullptr;
  // open() hands out an emptied box, so the picture just added is its first child.
  auto* words = prompt->childAt(0);
  auto number = digits(fmt("%d", level), "other/prompt_level.png", DS(14, 25));
  // Placed from where the words stand before they move left, so the gap between the two grows by
  // those 14.
  put(prompt, number, {.at = words->at() + Vec{D(40), -number->size().h / 2}, .anchor = {0, 0}});
  words->setAt(words->at() - DP(14, 0));
  return prompt;
}

// The one that shows says something else from now on.
LPromptBox* LPromptBox::open(bool animated) {
  if (!stage().running()) return nullptr;
  if (current) {
    current->clear();
    current->stay();
    return current.get();
  }
  const Size window = stage().windowSize();
  auto prompt = make<LPromptBox>();
  current = prompt; // before it is on the stage, which tells everybody of it
  put(stage().running(), prompt,
      {.at = {window.w / 2, window.h / 2 + D(20)}, .z = over::news.z, .scale = animated ? 0.f : 1.f});
  if (animated) prompt->run(scaleTo(.1f, 1));
  // Read anew, since whoever heard the notice may have finished the prompt; callers therefore
  // check for null.
  return current.get();
}

void LPromptBox::promptFinish() {
  // current is cleared before the box shrinks, so a hint opened meanwhile gets a box of its own.
  if (Ref<LPromptBox> prompt = std::exchange(current, nullptr).get()) {
    prompt->stopActions(); // it may still be growing
    prompt->run(seq(scaleTo(.1f, 0), removeSelf()));
  }
}
