#pragma once
// Pages that show widgets in their main states. A file of this folder adds one by a line:
//   static Page page("lists", [](eng::Scene* scene) { … });
#include "engine/draw/sprite.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/sheets.h"

#include <functional>
#include <string>
#include <vector>

struct Page {
  Page(std::string name, std::function<void(eng::Scene*)> build, double seconds = .5)
      : name(std::move(name)), build(std::move(build)), seconds(seconds) {
    all().push_back(this);
  }
  static std::vector<Page*>& all() {
    static std::vector<Page*> pages;
    return pages;
  }
  const std::string name;
  const std::function<void(eng::Scene*)> build;
  const double seconds; // until its picture is taken
};
