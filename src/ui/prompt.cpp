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

void LPromptBox::update(float dt) {
  left_ -= dt;
  if (stage().touched() || left_ > 0) return;
  everyFrame(false);
  if (current.get() == this) promptFinish();
}

LPromptBox* LPromptBox::shown() {
  if (current) current->stay();
  return current.get();
}

LPromptBox* LPromptBox::shareLPromptBox(std::string_view name, bool animated) {
  if (auto* prompt = shown()) return prompt;
  auto prompt = make<LPromptBox>();
  const Vec middle{prompt->size().w / 2, prompt->size().h / 2 + D(3)};
  put(prompt.get(), picture(name), {.at = middle});
  return open(prompt, animated);
}

LPromptBox* LPromptBox::shareLPromptBox(int level, bool animated) {
  if (level < 0) return shareLPromptBox("prompt_not_open.png");
  if (auto* prompt = shown()) return prompt;
  auto prompt = make<LPromptBox>();
  const Vec middle{prompt->size().w / 2, prompt->size().h / 2 + D(3)};
  put(prompt.get(), picture("prompt_level_open.png"), {.at = middle - DP(14, 0)});
  auto number = digits(fmt("%d", level), "other/prompt_level.png", DS(14, 25));
  const float height = number->size().h;
  put(prompt.get(), number, {.at = middle + Vec{D(40), -height / 2}, .anchor = {0, 0}});
  return open(prompt, animated);
}

LPromptBox* LPromptBox::open(Ref<LPromptBox> prompt, bool animated) {
  if (!stage().running()) return nullptr;
  current = prompt;
  const Size window = stage().windowSize();
  put(stage().running(), prompt,
      {.at = {window.w / 2, window.h / 2 + D(20)}, .z = over::news.z, .scale = animated ? 0.f : 1.f});
  if (animated) prompt->run(scaleTo(.1f, 1));
  return current.get();
}

void LPromptBox::promptFinish() {
  if (Ref<LPromptBox> prompt = std::exchange(current, nullptr).get()) {
    prompt->stopActions(); // it may still be growing
    prompt->run(seq(scaleTo(.1f, 0), removeSelf()));
  }
}
