/*
 * Lays out ground, body and title in the constructor, sized by the window of the tab bar
 * controller, which must therefore exist first. The helpers add to the screen itself: addList puts
 * a table into the frame from addFrame, which in turn uses insetFrame.
 */
#include "navigation/framed_screen.h"

#include "navigation/controller.h"
#include "support/layout.h"
#include "ui/tab_strip.h"
#include "ui/table_view.h"

using namespace eng;

Ref<Node> insetFrame(Size size) {
  const Size edge{size.w, D(20)};
  auto frame = slice("bg_layer.png", size);
  put(frame.get(), slice("bg_layer_out.png", edge), {.at = {size.w / 2, size.h}, .anchor = {.5f, 1}, .z = 10});
  // Turned half round about its upper edge, the strip covers the frame's lowest 20 units instead
  // of hanging below it.
  put(frame.get(), slice("bg_layer_out.png", edge), {.at = {size.w / 2, 0}, .anchor = {.5f, 1}, .z = 10, .turn = 180});
  return frame;
}

FramedScreen::FramedScreen(std::string_view title) {
  setSize(LTabBarController::shareLTabBarController()->getWindowSize());
  auto face = slice("other/card_upgrade_evolve_background_box.png");
  face->setSize({face->size().w, face->size().h + CCPDefine::extraHeight()});
  ground = put(this, face, {.at = {size().w / 2, size().h / 2 - D(4)}});
  body = put(ground, make<Node>(), {.at = {0, CCPDefine::extraHeight() / 2}});
  body->setSize(DS(320, 348));
  title_ = put(this, picture(title), {.at = {size().w / 2, ground->box().y + ground->size().h - D(20)}, .z = 11});
}

Node* FramedScreen::addFrame(float foot, float height, float width) {
  // Only the units go through D(); the extra height is added unscaled.
  return put(this, insetFrame({D(width), D(height) + CCPDefine::extraHeight()}),
             {.at = {size().w / 2, D(foot)}, .anchor = {.5f, 0}});
}

LTableView* FramedScreen::addList(float foot, float height, float width) {
  auto* frame = addFrame(foot, height, width);
  // Two units shorter and set in by one, the list leaves a unit free above and below.
  auto* list = put(frame, LTableView::create(frame->size().h - D(2)), {.at = DP(1, 1)});
  list->setIndicatorPointOff(-D(7));
  return list;
}

WMenuToggle* FramedScreen::addTabs(const std::vector<std::string>& names) {
  std::vector<TabLook> tabs;
  for (auto& name : names) tabs.push_back({fmt("%s_unselected.png", name), fmt("%s_selected.png", name)});
  return put(this, tabStrip(tabs), {.at = {size().w / 2, size().h - D(46)}, .z = 5});
}
