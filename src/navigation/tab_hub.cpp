#include "navigation/tab_hub.h"

#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "navigation/screens.h"
#include "player/levels.h"
#include "support/layout.h"
#include "ui/badge.h"
#include "ui/buttons.h"
#include "ui/prompt.h"

using namespace eng;

TabHub::TabHub() : ModalPage(-128) {
  auto upper = picture("message_box_up.png"), lower = picture("message_box_down.png");
  const float foot = lower->size().h - D(1);
  put(this, slice("message_box_center.png", {size().w, size().h - upper->size().h - lower->size().h + D(8)}),
      {.at = {size().w / 2, foot}, .anchor = {.5f, 0}});
  put(this, upper, {.at = {size().w / 2, size().h}, .anchor = {.5f, 1}});
  put(this, lower, {.at = {size().w / 2, 0}, .anchor = {.5f, 0}});
  put(this, LButton::create("message_box_exit.png"),
      {.at = {size().w - D(4), size().h - D(4)}, .anchor = {1, 1}, .z = 6})
      ->setTarget(this, &TabHub::tryToLeave);
  title_ = put(this, make<Sprite>(), {.at = {size().w / 2, size().h - D(20)}, .z = 5});
  body_ = put(this, make<Node>(), {.at = {(size().w - getRoom().w) / 2, D(71)}});
  body_->setSize(getRoom());
  notices::on(this, "news", &TabHub::countNews);
}

void TabHub::addTabs(std::vector<HubTab> tabs) {
  tabs_ = std::move(tabs);
  for (int i = 0; i < int(tabs_.size()); i++) addTab(i);
}

Size TabHub::getRoom() { return {D(280), CCPDefine::getWindowSize().h - D(71 + 42)}; }

void TabHub::addTab(int index) {
  const auto& tab = tabs_[size_t(index)];
  const std::string chosen =
      eng::fmt("%s.png", tab.chosenLook.empty() ? eng::fmt("%s_select", tab.look) : tab.chosenLook);
  auto button = LButton::create(tab.look + ".png", chosen);
  button->setBgTexture(Selected, chosen);
  for (auto state : {Normal, Highlighted, Selected}) {
    auto words = picture(tab.words);
    const Vec foot{button->size().w / 2, words->size().h / 2};
    button->setSprite(state, words, foot);
  }
  button->setTarget(
      this,
      [this, index] {
        if (!isOpen(index)) LPromptBox::shareLPromptBox(tabs_[size_t(index)].opensAt());
      },
      TouchBegin);
  button->setTarget(this, [this, index] {
    if ((index != tab_ || renewsPage_) && isOpen(index)) showTab(index);
  });
  const Vec at{size().w * float(index + 1) / float(tabs_.size() + 1), D(38)};
  badges_.push_back(put(this, TNumberIcon::create(0), {.at = at + DP(17, 18), .z = 6, .hidden = true}));
  buttons_.push_back(put(this, button, {.at = at, .z = 5, .scale = .8f}));
}

bool TabHub::isOpen(int tab) const {
  const auto& opensAt = tabs_[size_t(tab)].opensAt;
  if (!opensAt) return true;
  const int level = opensAt();
  return level >= 0 && KExpLevelSystem::shareKExpLevelSystem()->getLevel() >= level;
}

void TabHub::showTab(int tab) {
  if (tab < 0 || tab >= int(tabs_.size())) return;
  const Ref<Node> keep(this);
  tab_ = tab;
  for (int i = 0; i < int(buttons_.size()); i++) buttons_[size_t(i)]->setTouchState(i == tab ? Selected : Normal);
  title_->setPicture(tabs_[size_t(tab)].title);
  body_->clear();
  if (auto* page = put(body_, tabs_[size_t(tab)].page())) {
    const Rect box = page->box();
    const Vec room{getRoom().w - box.w, getRoom().h - box.h};
    const Vec corner = room.x < 0 ? Vec{} - body_->at() : Vec{room.x / 2, room.y / 2}; // wider ones fill the window
    page->setAt(page->at() + corner - Vec{box.x, box.y});
    page_ = page;
  }
  countNews();
}

void TabHub::countNews() {
  for (size_t i = 0; i < badges_.size(); i++) {
    const int news = tabs_[i].news();
    badges_[i]->setNumber(news);
    badges_[i]->setVisible(news != 0);
  }
}

void TabHub::onEnter() {
  if (tab_ < 0) showTab(0);
  ModalPage::onEnter();
}

void TabHub::leave() { closeScreen(this); }
