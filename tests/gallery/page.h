#pragma once
// Pages to look at. A file of this folder adds one by a line: a whole screen of a player whom the local server keeps,
//
//   static Page ladder("ladder", [] { return screen("LadderScreen"); });
//
// or widgets in their main states, on a stage of their own:
//
//   static Page lists("lists", [](eng::Scene* scene) { … });
#include "engine/draw/sprite.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/sheets.h"

#include <functional>
#include <string>
#include <vector>

class LTabBarController;

struct Page {
  Page(std::string name, std::function<void(eng::Scene*)> build, double seconds = .5)
      : name(std::move(name)), build(std::move(build)), seconds(seconds) {
    all().push_back(this);
  }
  Page(std::string name, std::function<eng::Ref<eng::Node>()> screen, double seconds = .5)
      : Page(
            std::move(name), [=](eng::Scene* scene) { show(scene, screen); }, seconds) {
    ofPlayer = true;
  }
  // Puts a screen between the bars of the main scene, and what covers the screen over them.
  static LTabBarController* show(eng::Scene* scene, const std::function<eng::Ref<eng::Node>()>& screen);
  static std::vector<Page*>& all() {
    static std::vector<Page*> pages;
    return pages;
  }
  const std::string name;
  const std::function<void(eng::Scene*)> build;
  const double seconds; // until its picture is taken
  bool ofPlayer = false;
};
