/*
 * Builds actions as trees of steps that change a node over time. The functions at the end wrap a
 * step in an Action, and combining steps hold their own copies of the steps they are given. In
 * normal running, advance() passes a frame's time down the tree, and each finished step leaves the
 * rest to the next. Under an easing, ease() passes a progress down instead, which Crossed turns
 * back into time for steps that depend on order. Steps keep their state in themselves, so rewind()
 * has to come before another round.
 */
#include "engine/scene/actions.h"
#include "engine/scene/node.h"
#include "engine/scene/steps.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

namespace eng {
namespace {
using Step = Action::Step;
constexpr double endless = std::numeric_limits<double>::infinity();

// A step within another one, copied with it.
struct Part {
  std::unique_ptr<Step> step;
  // The action must have a step; partsOf(), times(), on() and eased() see to that before they
  // build a Part.
  explicit Part(const Action& action) : step(action.step()->copy()) {}
  Part(const Part& other) : step(other.step->copy()) {}
  Step* operator->() const { return step.get(); }
};

// Actions without a step are dropped, as they do nothing and take no time.
std::vector<Part> partsOf(const std::vector<Action>& actions) {
  std::vector<Part> parts;
  for (auto& action : actions)
    if (action.step()) parts.emplace_back(action);
  return parts;
}

template <class T> Action made(T step) { return Action(std::make_shared<const T>(std::move(step))); }

// Length 0: does one thing, once.
struct Once : Copied<Once> {
  std::function<void(Node&)> function;
  bool done = false;

  explicit Once(std::function<void(Node&)> function) : function(std::move(function)) {}
  void rewind() override { done = false; }
  bool advance(Run& run, Node& node, double& time) override {
    // The flag is set before the function is called, so further calls just report the end. The
    // time stays untouched and goes to the next step in full.
    if (std::exchange(done, true)) return true;
    Row::keep(run.node); // the steps behind a removal still work on the node
    Row counted(false);  // and what else leaves the tree ends at once
    // Actions::start() gives this rest to actions that the function starts: with 0.01 seconds
    // left, their first update gets 0.01.
    Actions::Left left(time);
    function(node);
    return true;
  }
  bool ease(Run& run, Node& node, double) override {
    double none = 0;
    return advance(run, node, none);
  }
};
Action once(std::function<void(Node&)> function) { return made(Once(std::move(function))); }

// Steps that have to be crossed in order: under an easing their time never runs backwards.
template <class T> struct Crossed : Copied<T> {
  // Seconds already handed to advance() in this round; it only grows until rewind().
  double reached = 0;
  bool begun = false, finished = false;

  void rewind() override {
    reached = 0;
    begun = finished = false;
  }
  bool ease(Run& run, Node& node, double progress) override {
    double target = progress * this->length;
    // A progress that falls back changes nothing. With length 2, progress 0.5, 0.4 and 0.6 advance
    // by 1, nothing and 0.2 seconds. The first call always goes through, even at progress 0, so
    // that steps without length at the start get their turn.
    if (finished || (begun && target <= reached)) return finished || !run.stopped;
    double time = std::max(target - reached, 0.0);
    reached += time;
    begun = true;
    finished = this->advance(run, node, time);
    return finished || !run.stopped;
  }
};

struct Sequence : Crossed<Sequence> {
  std::vector<Part> steps;
  size_t at = 0;

  // A negative sum makes the whole sequence negative, and advance() then finishes without running
  // anything. Otherwise negative steps count as 0: lengths 2 and -1 give 2, lengths 1 and -3 give
  // -2.
  explicit Sequence(std::vector<Part> parts) : steps(std::move(parts)) {
    double total = 0, taken = 0;
    for (auto& step : steps) {
      total += step->length;
      taken += std::max(step->length, 0.0);
    }
    length = total < 0 ? total : taken;
  }
  void rewind() override {
    Crossed::rewind();
    at = 0;
    for (auto& step : steps) step->rewind();
  }
  bool advance(Run& run, Node& node, double& time) override {
    if (length < 0) return true;
    // What one step leaves over goes to the next within the same frame. An unfinished step keeps
    // its place in `at` and goes on there next time.
    for (; at < steps.size(); ++at)
      if (!steps[at]->advance(run, node, time)) return false;
    return true;
  }
};

struct Together : Copied<Together> {
  std::vector<Part> branches;
  std::vector<bool> finished;

  explicit Together(std::vector<Part> parts) : branches(std::move(parts)), finished(branches.size()) {
    if (branches.empty()) return;
    // Starting below everything lets negative lengths through: -1 and -3 give -1. Without branches
    // the length stays 0.
    length = -endless;
    for (auto& branch : branches) length = std::max(length, branch->length);
  }
  void rewind() override {
    finished.assign(branches.size(), false);
    for (auto& branch : branches) branch->rewind();
  }
  bool advance(Run& run, Node& node, double& time) override {
    double least = time; // left over by the branch that took longest
    bool all = true;
    for (size_t i = 0; i < branches.size(); ++i) {
      if (finished[i]) continue;
      // Branches run side by side, so each gets the full time in a variable of its own. If two end
      // in this frame with 0.04 and 0.01 left over, 0.01 is passed on.
      double left = time;
      finished[i] = branches[i]->advance(run, node, left);
      if (finished[i]) least = std::min(least, left);
      else all = false;
    }
    time = least;
    return all;
  }
  bool ease(Run& run, Node& node, double progress) override {
    bool all = true;
    for (size_t i = 0; i < branches.size(); ++i) {
      Step& branch = *branches[i].step;
      // The longest branch gets the progress as it is, so an easing may carry it past its end.
      // Shorter ones are scaled and held within 0 to 1: in a length of 4, a branch of 1 is
      // complete at progress 0.25. The &= keeps calling the remaining branches after one has
      // answered false.
      if (branch.length == length) all &= branch.ease(run, node, progress);
      else if (branch.length > 0)
        all &= branch.ease(run, node, std::clamp(progress * length / branch.length, 0.0, 1.0));
      else if (!finished[i]) {
        // A branch without length has no progress to show, so it is advanced by no time until it
        // reports its end.
        double none = 0;
        finished[i] = branch.advance(run, node, none);
      }
    }
    return all;
  }
};

struct Repeat : Crossed<Repeat> {
  Part round;
  uint32_t count; // the largest one means "for ever"
  uint32_t done = 0;

  // A count of 0 leaves the length at 0, and advance() then finishes without a round. A negative
  // round makes the product negative, which ends the repeat at once.
  Repeat(uint32_t count, const Action& action) : round(action), count(count) {
    if (count == forEver) length = endless;
    else if (count) length = round->length * count;
  }
  static constexpr uint32_t forEver = std::numeric_limits<uint32_t>::max();

  void rewind() override {
    Crossed::rewind();
    done = 0;
    round->rewind();
  }
  bool advance(Run& run, Node& node, double& time) override {
    if (length < 0) return true;
    for (int timeless = 0; done < count;) {
      const double before = time;
      if (!round->advance(run, node, time)) return false;
      // The last round is left as it ended; only a round that is followed by another gets rewound.
      if (count != forEver && ++done == count) break;
      if (run.stopped) return false;
      round->rewind();
      // Rounds that take no time: one a frame when endless, else all at once as long as that is no endless work either.
      const bool took = round->length > tolerance && time < before;
      // times(5000, ...) of a plain call therefore does 1000 rounds a frame and ends in the fifth.
      // The counter starts anew with each call, while `done` carries on.
      if (!took && (count == forEver || ++timeless == 1000)) return false;
    }
    return true;
  }
};

struct Elsewhere : Copied<Elsewhere> {
  Weak<Node> target;
  Part part;

  Elsewhere(Node* node, const Action& action) : target(node), part(action) { length = part->length; }
  void rewind() override { part->rewind(); }
  bool advance(Run& run, Node&, double& time) override {
    // The reference holds the node while its step runs, even if that step removes it. Once the
    // node is gone, the step counts as finished and leaves all its time over.
    Ref<Node> node = target.get();
    return !node || part->advance(run, *node, time);
  }
  bool ease(Run& run, Node&, double progress) override {
    Ref<Node> node = target.get();
    return !node || part->ease(run, *node, progress);
  }
};

using Curve = double (*)(double progress, double rate);

struct Ease : Copied<Ease> {
  Part part;
  Curve curve;
  double rate;
  double elapsed = 0;

  Ease(Curve curve, double rate, const Action& action) : part(action), curve(curve), rate(rate) {
    length = part->length;
  }
  void rewind() override {
    elapsed = 0;
    part->rewind();
  }
  // The ends bypass the curve because not every curve meets them: elasticOut with period 0.3 would
  // stop at about 1.0005.
  double eased(double progress) const { return progress == 0 || progress == 1 ? progress : curve(progress, rate); }
  bool advance(Run& run, Node& node, double& time) override {
    if (length < 0) return true;
    elapsed += time;
    // Summed frame times can miss the length by a rounding error, hence the tolerance. A length of
    // 0 is finished on the first call, which keeps it away from the division below.
    bool finished = elapsed + tolerance >= length;
    const bool begun = part->ease(run, node, finished ? 1 : eased(std::max(elapsed / length, 0.0)));
    time = std::max(elapsed - length, 0.0);
    // The end is held back while the part reports that a stopped run has not begun all of it.
    return finished && begun;
  }
  bool ease(Run& run, Node& node, double progress) override { return part->ease(run, node, eased(progress)); }
};

Action eased(Curve curve, double rate, const Action& action) {
  if (!action.step() || action.step()->length == endless) return action; // there is no end to ease towards
  return made(Ease(curve, rate, action));
}

// What timed steps change. begin() reads the present value, show() writes the one at p; at 1 exactly the end.
float between(float a, float b, float p) { return p == 1 ? b : a + (b - a) * p; }
// A progress above 1 goes past b on purpose: from 0 to 10, 1.2 gives 12.
Vec between(Vec a, Vec b, float p) { return {between(a.x, b.x, p), between(a.y, b.y, p)}; }

struct Nothing {
  void begin(Node&) {}
  void show(Node&, float) {}
};

struct Move {
  Vec end, start{};
  void begin(Node& node) { start = node.at(); }
  void show(Node& node, float p) { node.setAt(between(start, end, p)); }
};

// Relative moves take over whatever else moved the node since their last step, so together they add up.
struct Way {
  Vec start{}, last{};
  void begin(Node& node) { start = last = node.at(); }
  void go(Node& node, Vec way) {
    Vec now = node.at();
    // Suppose this move started at 0 and last set 50, and something else has added 10 since. The
    // node is found at 60, start becomes 10, and a way of 60 now leads to 70.
    if (now != last) start += now - last;
    node.setAt(start + way);
    // Read back from the node, not taken from the sum, so that a difference in what it stores is
    // not mistaken for a foreign move.
    last = node.at();
  }
};

struct MoveBy : Way {
  Vec way;
  explicit MoveBy(Vec way) : way(way) {}
  void show(Node& node, float p) { go(node, way * p); }
};

struct Jump : Way {
  Vec way;
  float height;
  int jumps;
  Jump(Vec way, float height, int jumps) : way(way), height(height), jumps(jumps) {}
  void show(Node& node, float p) {
    // f runs from 0 to 1 within each jump, and the parabola peaks at `height` where f is 0.5. With
    // two jumps, p = 0.25 is the top of the first. At p = 1 f is 0, so the node lands exactly on
    // the way.
    float f = p * jumps - std::floor(p * jumps);
    go(node, way * p + Vec{0, 4 * height * f * (1 - f)});
  }
};

Vec curved(Vec start, Vec a, Vec b, Vec end, float p) {
  // The cubic's four weights add up to 1, at p = 0.5 they are 1/8, 3/8, 3/8 and 1/8; returning the
  // end itself avoids their rounding.
  if (p == 1) return end;
  float q = 1 - p;
  return start * (q * q * q) + a * (3 * p * q * q) + b * (3 * p * p * q) + end * (p * p * p);
}

struct CurveTo {
  Vec a, b, end, start{};
  void begin(Node& node) { start = node.at(); }
  void show(Node& node, float p) { node.setAt(curved(start, a, b, end, p)); }
};

struct CurveBy : Way {
  Vec a, b, end;
  CurveBy(Vec a, Vec b, Vec end) : a(a), b(b), end(end) {}
  // The curve is worked out from the origin, since go() adds the start.
  void show(Node& node, float p) { go(node, curved({}, a, b, end, p)); }
};

struct Scale {
  Vec end;
  bool factor = false;
  Vec start{}, target{};
  void begin(Node& node) {
    start = {node.scaleX(), node.scaleY()};
    // As a factor, `end` multiplies the scale found at the start: 2 on a scale of 1.5 leads to 3.
    target = factor ? Vec{start.x * end.x, start.y * end.y} : end;
  }
  void show(Node& node, float p) {
    Vec now = between(start, target, p);
    if (now.x == now.y) return node.setScale(now.x);
    node.setScaleX(now.x);
    node.setScaleY(now.y);
  }
};

struct Turn {
  float end;
  float start = 0, way = 0;
  void begin(Node& node) {
    start = node.turn();
    // Brings the way into the range above -180 up to 180. From 350 to 10 the difference of -340
    // becomes 20; from 0 to 270 it becomes -90.
    way = std::fmod(end - start, 360.0f);
    if (way > 180) way -= 360;
    if (way <= -180) way += 360; // half a turn goes clockwise
  }
  // The last step sets the angle that was asked for: 350 plus 20 would leave the node at 370
  // instead of 10.
  void show(Node& node, float p) { node.setTurn(p == 1 ? end : start + way * p); }
};

struct TurnBy {
  float way;
  float start = 0;
  void begin(Node& node) { start = node.turn(); }
  // The way is not shortened, so 720 makes two full turns.
  void show(Node& node, float p) { node.setTurn(start + way * p); }
};

struct Tilt {
  float end;
  bool x;
  float start = 0;
  void begin(Node& node) { start = x ? node.tiltX() : node.tiltY(); }
  void show(Node& node, float p) {
    float now = between(start, end, p);
    x ? node.setTiltX(now) : node.setTiltY(now);
  }
};

struct Circle {
  Orbit orbit;
  void begin(Node&) {}
  void show(Node& node, float p) {
    // Counts from the orbit's own values, so nothing has to be read from the node in begin().
    node.setOrbitState({orbit.turn + p * orbit.turnBy, 0, orbit.axis + p * orbit.axisBy, 0});
  }
};

struct Fade {
  float end;
  float start = -1; // -1: from the present opacity
  float from = 0;
  // The result goes into `from`, so the -1 in start survives and another begin() reads the opacity
  // afresh.
  void begin(Node& node) { from = start < 0 ? node.opacity() : start; }
  void show(Node& node, float p) { // an easing beyond the end must not wrap around
    // Adding 0.5 before the cut to int rounds to the nearest: halfway from 0 to 255 gives 128.
    node.setOpacity(int(std::clamp(between(from, end, p), 0.0f, 255.0f) + 0.5f));
  }
};

// Rises to about 1.1 near p = 0.58 and then settles back to 1.
double backOutCurve(double p, double) {
  constexpr double s = 1.70158;
  double q = p - 1;
  return q * q * ((s + 1) * q + s) + 1;
}
// Dips below 0 in the first half and passes 1 in the second; the halves meet at 0.5.
double backInOutCurve(double p, double) {
  constexpr double s = 2.5949095;
  double q = 2 * p;
  if (q < 1) return q * q * ((s + 1) * q - s) / 2;
  q -= 2;
  return (q * q * ((s + 1) * q + s) + 2) / 2;
}
double bounceOutCurve(double p, double) {
  constexpr double k = 7.5625, d = 2.75;
  // A parabola that sinks to `floor` at middle / d. The pieces meet at 1, so the value falls back
  // to 0.75, 0.9375 and 0.984375 in ever shorter hops before it ends at 1.
  auto hop = [&](double middle, double floor) { return k * (p - middle / d) * (p - middle / d) + floor; };
  if (p < 1 / d) return k * p * p;
  if (p < 2 / d) return hop(1.5, 0.75);
  if (p < 2.5 / d) return hop(2.25, 0.9375);
  return hop(2.625, 0.984375);
}
// An outer easing may hand in a negative progress, for which a fractional exponent would give no
// number.
double power(double p, double exponent) { return std::pow(std::max(p, 0.0), exponent); }
constexpr double pi = std::numbers::pi;

} // namespace

Action::Action(Call<void()> function) : Action(once([function = std::move(function)](Node&) { function(); })) {}

Action Action::tag(int tag) const {
  // The copy shares the step with the original; only the tag differs.
  Action tagged = *this;
  tagged.tag_ = tag;
  return tagged;
}
double Action::length() const { return step_ ? step_->length : 0; }

Action seq(std::vector<Action> steps) { return made(Sequence(partsOf(steps))); }
Action all(std::vector<Action> branches) { return made(Together(partsOf(branches))); }
Action times(uint32_t count, Action action) { return action.step() ? made(Repeat(count, action)) : action; }
Action forever(Action action) { return times(Repeat::forEver, std::move(action)); }
Action on(Node* node, Action action) { return action.step() ? made(Elsewhere(node, action)) : action; }

Action delay(float seconds) { return timed(seconds, Nothing{}); }
Action call(Call<void()> function) { return Action(std::move(function)); }
Action show() {
  return once([](Node& node) { node.setVisible(true); });
}
Action hide() {
  return once([](Node& node) { node.setVisible(false); });
}
Action removeSelf() {
  return once([](Node& node) { node.remove(); });
}
Action place(Vec at) {
  return once([at](Node& node) { node.setAt(at); });
}

Action moveTo(float seconds, Vec at) { return timed(seconds, Move{at}); }
Action moveBy(float seconds, Vec way) { return timed(seconds, MoveBy(way)); }
Action jumpBy(float seconds, Vec way, float height, int jumps) { return timed(seconds, Jump(way, height, jumps)); }
Action curveTo(float seconds, Vec a, Vec b, Vec end) { return timed(seconds, CurveTo{a, b, end}); }
Action curveBy(float seconds, Vec a, Vec b, Vec end) { return timed(seconds, CurveBy(a, b, end)); }
Action scaleTo(float seconds, float scale) { return timed(seconds, Scale{{scale, scale}}); }
Action scaleTo(float seconds, float x, float y) { return timed(seconds, Scale{{x, y}}); }
Action scaleBy(float seconds, float factor) { return timed(seconds, Scale{{factor, factor}, true}); }
Action turnTo(float seconds, float angle) { return timed(seconds, Turn{angle}); }
Action turnBy(float seconds, float angle) { return timed(seconds, TurnBy{angle}); }
Action tiltXTo(float seconds, float angle) { return timed(seconds, Tilt{angle, true}); }
Action tiltYTo(float seconds, float angle) { return timed(seconds, Tilt{angle, false}); }
Action orbit(float seconds, Orbit orbit) { return timed(seconds, Circle{orbit}); }
Action fadeIn(float seconds) { return timed(seconds, Fade{255, 0}); }
Action fadeOut(float seconds) { return timed(seconds, Fade{0, 255}); }
Action fadeTo(float seconds, int opacity) { return timed(seconds, Fade{float(opacity)}); }

Action easeIn(float rate, Action action) { return eased(power, rate, action); }
Action easeOut(float rate, Action action) { return eased(power, 1.0 / rate, action); }
Action sineIn(Action action) {
  return eased([](double p, double) { return 1 - std::cos(p * pi / 2); }, 0, action);
}
Action sineOut(Action action) {
  return eased([](double p, double) { return std::sin(p * pi / 2); }, 0, action);
}
Action sineInOut(Action action) {
  return eased([](double p, double) { return (1 - std::cos(p * pi)) / 2; }, 0, action);
}
Action backOut(Action action) { return eased(backOutCurve, 0, action); }
Action backInOut(Action action) { return eased(backInOutCurve, 0, action); }
Action bounceOut(Action action) { return eased(bounceOutCurve, 0, action); }
Action elasticOut(float period, Action action) {
  // The period travels as the curve's rate and must not be 0, as it is divided by. Shifting by a
  // quarter of it makes the wave start at -1, so the curve begins at 0; the power of two then
  // shrinks the swings around 1.
  return eased([](double p, double c) { return std::pow(2, -10 * p) * std::sin((p - c / 4) * 2 * pi / c) + 1; }, period,
               action);
}

} // namespace eng
