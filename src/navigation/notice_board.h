#pragma once
// The line of news in the upper bar. Whoever keeps the notices fills the hooks and shows one notice at a time; the
// board asks for the next one when it has run through.
#include "engine/scene/node.h"

#include <string>
#include <vector>

struct Notice {
  enum Kind { System, HeroEvolved, HeroDrawn, HeroesDrawn, HeroRaised, PackBought, PackOpened };
  Kind kind = System;
  std::string text;                 // of the system, else the player's name
  std::vector<std::string> names{}; // heroes; or a gift pack, and behind it what was inside
  std::string level{};              // that the hero has reached
};

struct NoticeHooks {
  eng::Call<void()> begin; // a board has opened
  eng::Call<void()> next;
};
inline NoticeHooks noticeHooks;

class LNoticeBoard : public eng::Layer {
public:
  static LNoticeBoard* shareLNoticeBoard(); // none outside the main scene
  LNoticeBoard();
  void freshNotice(const Notice& notice); // in place of the one that runs
  void onEnter() override;

private:
  eng::Weak<eng::Node> line_;
};
