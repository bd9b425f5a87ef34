#include "engine/app/rig.h"

#include <gmock/gmock.h>

namespace eng {
namespace {
using testing::ElementsAre;

struct Told : Node {
  std::string name;
  std::vector<std::string>& story;
  Told(std::string name, std::vector<std::string>& story) : name(std::move(name)), story(story) {}
  ~Told() override { story.push_back("~" + name); }
  void onEnter() override {
    story.push_back(name + " enters");
    Node::onEnter();
    story.push_back(name + " entered");
  }
  void onEnterTransitionDidFinish() override {
    story.push_back(name + " settled");
    Node::onEnterTransitionDidFinish();
  }
  void onExitTransitionDidStart() override {
    story.push_back(name + " leaves");
    Node::onExitTransitionDidStart();
  }
  void onExit() override {
    story.push_back(name + (parent() ? " exits" : " exits alone"));
    Node::onExit();
  }
};

TEST(Nodes, EnterAndLeaveInOrder) {
  Rig rig;
  std::vector<std::string> story;
  auto parent = make<Told>("parent", story);
  parent->add(make<Told>("late", story), 1);
  parent->add(make<Told>("early", story));
  EXPECT_TRUE(story.empty());
  rig.scene()->add(parent);
  EXPECT_THAT(story, ElementsAre("parent enters", "early enters", "early entered", "late enters", "late entered",
                                 "parent entered", "parent settled", "early settled", "late settled"));
  story.clear();
  parent->remove();
  parent = nullptr;
  EXPECT_THAT(story, ElementsAre("parent leaves", "early leaves", "late leaves", "parent exits", "early exits",
                                 "late exits", "~parent", "~early", "~late"));
}

} // namespace
} // namespace eng
