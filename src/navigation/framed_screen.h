#pragma once
// The look of most screens of the main scene: a ground as high as the area between the bars, with a title on its upper
// band and tabs below that, and an inset frame for a list or a board.
//
//   LTollGateLayer::LTollGateLayer() : FramedScreen("title_toll_gate.png") {
//     addTabs({"s2_normal", "s2_pick", "s2_activity"})->setTarget(this, &LTollGateLayer::showTab);
//     list_ = addList(24, 242);
//   }
#include "engine/draw/sprite.h"

#include <vector>

class LTableView;
class WMenuToggle;

eng::Ref<eng::Node> insetFrame(eng::Size size); // for what lies on another ground

class FramedScreen : public eng::Layer {
public:
  explicit FramedScreen(std::string_view title); // a picture
  void setTitle(std::string_view picture) { title_->setPicture(picture); }

protected:
  // In units, from the lower edge of the screen. On long screens it is as much higher as they are.
  eng::Node* addFrame(float foot, float height, float width = 284);
  LTableView* addList(float foot, float height, float width = 284); // of rows, in such a frame
  // Each has the pictures NAME_unselected.png and NAME_selected.png, and its place in the row as tag. The first is
  // selected.
  WMenuToggle* addTabs(const std::vector<std::string>& names);
  eng::Node* body;   // 320 x 348 units in the middle of the ground, for what lies in no frame; the title covers the
                     // upper 40
  eng::Node* ground; // all of it, higher on long screens

private:
  eng::Sprite* title_;
};
