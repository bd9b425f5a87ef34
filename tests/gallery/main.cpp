// Shows the pages one by one: a window, or with --headless only pictures. The menu key turns the page.
#include "engine/io/files.h"
#include "page.h"
#include "places.h"
#include "shell/desktop.h"
#include "shell/java_machine.h"
#include "shell/road.h"

#include <algorithm>
#include <cstdlib>
#include <iostream>
#include <limits>

namespace {
using namespace eng;

struct Gallery : App {
  struct Shown : Scene {
    size_t page;
    explicit Shown(size_t page) : page(page) {
      put(this, shade({60, 52, 44}, 255));
      put(this, text(Page::all()[page]->name, D(9), {.color = {190, 180, 160}}),
          {.at = {size().w / 2, size().h - D(8)}});
      takeKeys(true);
    }
    void onEnter() override {
      Scene::onEnter();
      if (!built_) Page::all()[page]->build(this);
      built_ = true;
    }
    bool key(Key key) override {
      if (key == Key::Menu) stage().replace(make<Shown>((page + 1) % Page::all().size()));
      else stage().end();
      return true;
    }
    bool built_ = false;
  };
  void launched() override {
    const bool large = stage().surfaceSize().w >= 640;
    stage().setDesign(large ? Size{640, 960} : Size{320, 480});
    CCPDefine::unitIdentifier();
    files::addPath(large ? "iphonehd" : "iphone");
    Sheet::keep("button_bg_default.plist");
    if (const char* part = std::getenv("PAGES"))
      std::erase_if(Page::all(), [=](auto* page) { return page->name.find(part) == std::string::npos; });
    std::sort(Page::all().begin(), Page::all().end(), [](auto* a, auto* b) { return a->name < b->name; });
    stage().run(make<Shown>(0));
  }
  void toBackground() override {}
  void toForeground() override {}
};
} // namespace

int main(int count, char** arguments) try {
  const Options options = readOptions({arguments + 1, arguments + count});
  files::setPackage(places::package);
  files::setWritable(places::package + "/../data");
  const JavaMachine phone;
  Desktop desktop(options);
  Gallery gallery;
  desktop.start();
  walk(readRoads(options.roads), desktop);
  if (!options.headless) desktop.run(std::numeric_limits<double>::infinity());
  for (size_t i = 0; options.headless && options.roads.empty() && i < Page::all().size(); i++) {
    desktop.run(Page::all()[i]->seconds);
    if (!desktop.savePicture(Page::all()[i]->name + (options.small ? "_small.png" : ".png"))) return 1;
    pressed(Key::Menu);
    desktop.run(0);
  }
  desktop.close();
} catch (const std::exception& error) {
  std::cerr << error.what() << std::endl;
  return 1;
}
