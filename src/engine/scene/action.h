#pragma once
// Actions change a node over time. They are values: built once, copied, run on many nodes.
#include "engine/core/call.h"
#include "engine/core/geometry.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace eng {

class Node;
class Frames;

class Action {
public:
  struct Step;                   // what a kind of action does; its own copy in every run
  Action() = default;            // does nothing, takes no time
  Action(Call<void()> function); // a call step
  template <class L>
  requires(!std::is_same_v<L, Action> && !std::is_same_v<L, Call<void()>> && std::is_invocable_v<L&>) Action(L function)
      : Action(Call<void()>(std::move(function))) {}
  explicit Action(std::shared_ptr<const Step> step) : step_(std::move(step)) {}

  Action tag(int tag) const; // the same action under a tag, for Node::stopActions(tag)
  double length() const;
  int tag() const { return tag_; }
  const std::shared_ptr<const Step>& step() const { return step_; }

private:
  std::shared_ptr<const Step> step_;
  int tag_ = -1;
};

Action seq(std::vector<Action> steps);    // one after another
Action all(std::vector<Action> branches); // together; ends with the longest
template <class... A> Action seq(Action first, A... more) {
  return seq(std::vector<Action>{std::move(first), Action(std::move(more))...});
}
template <class... A> Action all(Action first, A... more) {
  return all(std::vector<Action>{std::move(first), Action(std::move(more))...});
}
Action times(uint32_t count, Action action);
Action forever(Action action);
Action on(Node* node, Action action); // runs on another node, ends when that one dies

Action delay(float seconds);
Action call(Call<void()> function);
Action show();
Action hide();
Action removeSelf();
Action place(Vec at);
Action play(Frames frames); // shows each frame for its time; the last stays

Action moveTo(float seconds, Vec at);
Action moveBy(float seconds, Vec way);
Action jumpBy(float seconds, Vec way, float height, int jumps);
Action curveTo(float seconds, Vec a, Vec b, Vec end); // cubic, in the parent's space
Action curveBy(float seconds, Vec a, Vec b, Vec end); // the same, counted from the start
Action scaleTo(float seconds, float scale);
Action scaleTo(float seconds, float x, float y);
Action scaleBy(float seconds, float factor);
Action turnTo(float seconds, float angle); // the shorter way round
Action turnBy(float seconds, float angle);
Action tiltXTo(float seconds, float angle);
Action tiltYTo(float seconds, float angle);

// Shows the node turned by turn + p·turnBy about an upright axis that leans by axis + p·axisBy in the picture plane.
struct Orbit {
  float turn = 0, turnBy = 0, axis = 0, axisBy = 0;
};
Action orbit(float seconds, Orbit orbit);

Action fadeIn(float seconds);  // 0 to 255, whatever it was
Action fadeOut(float seconds); // 255 to 0, whatever it was
Action fadeTo(float seconds, int opacity);
Action fillTo(float seconds, float percent); // of a Bar
Action fillFromTo(float seconds, float from, float percent);

Action easeIn(float rate, Action action);
Action easeOut(float rate, Action action);
Action sineIn(Action action);
Action sineOut(Action action);
Action sineInOut(Action action);
Action backOut(Action action);
Action backInOut(Action action);
Action bounceOut(Action action);
Action elasticOut(float period, Action action);

} // namespace eng
