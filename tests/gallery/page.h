#pragma once
// Pages that show widgets in their main states. A file of this folder adds one by a line:
//   static Page page("lists", [](eng::Scene* scene) { … });
#include "engine/draw/sprite.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/sheets.h"

#include <string>
#include <vector>

struct Page {
  Page(std::string name, void (*build)(eng::Scene*), double seconds = .5)
      : name(std::move(name)), build(build), seconds(seconds) {
    all().push_back(this);
  }
  static std::vector<Page*>& all() {
    static std::vector<Page*> pages;
    return pages;
  }
  const std::string name;
  void (*const build)(eng::Scene*);
  const double seconds; // until its picture is taken
};
