/*
 * Keeps a tree of nodes and takes them from Off over Entered and Settled to Leaving, Exiting and
 * Off again. add() puts a child in by z and lets it enter if the parent is on stage; leaveParent()
 * and clear() lead it off before they unlink it. Hooks run in the midst of this and may edit the
 * same lists, so the loops that call them go through Walk or a list of their own, nodes are held
 * by Ref, and state is tested again afterwards. Timers, actions and touches wait in Extra; they
 * are started or registered as the node enters, and held or given up as it exits.
 */
#include "engine/scene/node.h"

#include "engine/draw/painter.h"
#include "engine/scene/actions.h"
#include "engine/scene/timers.h"
#include "engine/scene/touches.h"

#include <algorithm>

namespace eng {

struct Node::Extra {
  Value value;
  float tiltX = 0, tiltY = 0;
  Orbit orbit;
  std::vector<std::shared_ptr<Timer>> timers; // in order of their start
  std::vector<std::shared_ptr<Run>> runs;
  bool paused = false;
  TouchRule rule;
  std::shared_ptr<Touches::Entry> touches;
  bool takesKeys = false;
};

// A walk over the children, who may come and go meanwhile: every edit of the list moves the walks over it.
struct Node::Walk {
  const Node& parent;
  // Place of the first child not met yet; inserts, erasures and moves below it shift it.
  size_t next = 0;
  Walk* outer;

  // Walks nest as the calls do, so they must end in reverse order; innermost heads the chain.
  explicit Walk(const Node& parent) : parent(parent), outer(std::exchange(innermost, this)) {}
  ~Walk() {
    innermost = outer;
    // Leftovers must go, or a later walk at the same address would take them for its own.
    if (!passed.empty()) std::erase_if(passed, [this](auto& one) { return one.first == this; });
  }
  Node* peek() const { return next < parent.children_.size() ? parent.children_[next].get() : nullptr; }
  Node* step() {
    if (next < parent.children_.size()) return parent.children_[next++].get();
    return passed.empty() ? nullptr : stepBack();
  }
  Node* stepBack() {
    auto found = std::find_if(passed.begin(), passed.end(), [this](auto& one) { return one.first == this; });
    if (found == passed.end()) return nullptr;
    Node* child = found->second;
    passed.erase(found);
    return child;
  }

  static inline Walk* innermost = nullptr;
  static inline std::vector<std::pair<Walk*, Node*>> passed; // to be met, but moved to where the walk has been
  // With next 2, an insert at 1 makes it 3: the child due at 2 now stands at 3, and the newcomer
  // is not met. An insert at 2 is met next.
  static void inserted(const Node& parent, size_t at) {
    for (Walk* walk = innermost; walk; walk = walk->outer)
      if (&walk->parent == &parent && at < walk->next) ++walk->next;
  }
  // Needs child.parent_ still set. Also takes the child out of passed, which holds plain pointers.
  static void erased(Node& child, size_t at) {
    for (Walk* walk = innermost; walk; walk = walk->outer)
      if (&walk->parent == child.parent_ && at < walk->next) --walk->next;
    if (!passed.empty()) std::erase_if(passed, [&](auto& one) { return one.second == &child; });
  }
  // from counts in the list with the child, to in the list without it. With A B C D, next 2 and D
  // moved from 3 to 0, next becomes 3: step() gives C, then D out of passed. A met child that
  // lands at next or later is met again.
  static void moved(Node& child, size_t from, size_t to) {
    for (Walk* walk = innermost; walk; walk = walk->outer) {
      if (&walk->parent != child.parent_) continue;
      const bool met = from < walk->next;
      if (met) --walk->next;
      if (to >= walk->next) {
        if (!passed.empty()) std::erase(passed, std::pair(walk, &child));
      } else {
        ++walk->next;
        if (!met) passed.emplace_back(walk, &child);
      }
    }
  }
};

Node::Node() = default;

Node::~Node() {
  if (extra_) {
    dropClocks();
    dropTouches();
    takeKeys(false);
  }
  // First the links are cut, so that no hook finds the dying parent through parent(). The list
  // moved out keeps the children alive until the last has left.
  for (auto& child : children_) child->parent_ = nullptr;
  for (auto& child : std::exchange(children_, {})) // their hooks may look for the others
    if (child->onStage()) child->leaveStage();
}

Node::Extra& Node::extra() {
  if (!extra_) extra_ = std::make_unique<Extra>();
  return *extra_;
}

// Children

Node* Node::add(Ref<Node> child, int z, int tag) {
  // Tells whether child is this node or one above it, which would close a ring. Asked again after
  // the hooks, which may have moved either.
  const auto below = [&] {
    const Node* above = this;
    while (above && above != child.get()) above = above->parent_;
    return above;
  };
  if (!child || child->leaving_ || below()) return child.get(); // leaving: its parent is not done with it
  Node* added = child.get();
  Ref<Node> self(this); // hooks may end the parent
  if (child->parent_ || child->onStage()) {
    // Moves it without clean-up: its timers and actions stay listed for when it enters here.
    if (child->parent_) child->leaveParent(false);
    else child->leaveStage();        // it ran alone
    if (child->parent_ || below()) { // its hooks have found another place for it, or for this
      park(std::move(child));        // the caller gets a plain pointer
      return added;
    }
  }
  child->z_ = z;
  if (tag != -1) child->tag_ = tag;
  child->parent_ = this;
  size_t at = placeFor(z);
  children_.insert(children_.begin() + ptrdiff_t(at), std::move(child));
  Walk::inserted(*this, at);
  // A parent that is leaving takes the child without entering it. If the parent's own onEnter() is
  // still walking, it may meet the newcomer again, and enter() then returns at once.
  if (phase_ == Phase::Entered || phase_ == Phase::Settled) {
    Ref<Node> keep(added);
    added->enter();
    // If the parent has only entered, its own settle() will reach the child later.
    if (phase_ == Phase::Settled) added->settle();
    if (!added->parent_) park(keep);
    if (!onStage()) park(self); // the caller knows this by a plain pointer, too
  }
  return added;
}

void Node::remove() { leaveParent(true); }

Ref<Node> Node::detach() {
  Ref<Node> self(this);
  leaveParent(false);
  return self;
}

void Node::leaveParent(bool withCleanUp) {
  if (!parent_ || leaving_) return;
  Ref<Node> self(this);
  // Bars a second leave from within the hooks, and makes add() refuse the node meanwhile.
  leaving_ = 1;
  leaveStage();
  leaving_ = 0;
  if (parent_) { // a hook may have ended it
    auto& siblings = parent_->children_;
    size_t at = siblings.size();
    while (siblings[--at].get() != this) {}
    siblings.erase(siblings.begin() + at);
    // Before parent_ is cleared, as Walk::erased() finds the walks by it.
    Walk::erased(*this, at);
    parent_ = nullptr;
  }
  if (withCleanUp) cleanUp();
  Row::left(std::move(self));
}

void Node::clear() {
  Ref<Node> self(this);
  // A copy, as hooks may edit children_ while it is gone through.
  std::vector<Ref<Node>> gone(children_);
  for (auto& child : gone) {
    if (child->leaving_ || child->parent_ != this) {
      child = nullptr; // a hook was faster
      continue;
    }
    // Stays 2 until the list is swept, so a hook of a later sibling cannot remove or re-add it in
    // between.
    child->leaving_ = 2;
    child->leaveStage();
  }
  // Counts those kept so far, which is the child's place once the gone ones before it are out.
  // With A, B, C and only B staying, A is erased at 0 and C at 1.
  size_t kept = 0;
  std::erase_if(children_, [&](auto& child) {
    const bool goes = child->leaving_ == 2;
    if (goes) {
      Walk::erased(*child, kept);
      child->parent_ = nullptr;
      child->leaving_ = 0;
    } else {
      ++kept; // what hooks have added stays
    }
    return goes;
  });
  for (auto& child : gone) {
    if (!child) continue;
    child->cleanUp();
    Row::left(std::move(child));
  }
}

Node* Node::childAt(int index) const { return index >= 0 && index < count() ? children_[index].get() : nullptr; }

Node* Node::child(int tag) const {
  // -1 is what a node without a tag carries, so it matches nothing.
  if (tag == -1) return nullptr;
  for (auto& child : children_)
    if (child->tag_ == tag) return child.get();
  return nullptr;
}

// Behind the last of those that are as low.
size_t Node::placeFor(int z) const {
  // Children stand sorted by z, as the binary search needs. With z 0, 0, 5 a new 0 goes to place
  // 2.
  if (children_.empty() || children_.back()->z_ <= z) return children_.size();
  auto above = [](int z, const Ref<Node>& child) { return z < child->z_; };
  return size_t(std::upper_bound(children_.begin(), children_.end(), z, above) - children_.begin());
}

void Node::setZ(int z) {
  z_ = z;
  if (!parent_) return;
  auto& siblings = parent_->children_;
  auto here = std::find(siblings.begin(), siblings.end(), this);
  const size_t from = size_t(here - siblings.begin());
  Ref<Node> self = std::move(*here);
  siblings.erase(here);
  // Sought without this node, whose new z_ could break the sorting at its old place. With z 0, 1,
  // 2 and the first set to 1, the rest is 1, 2 and to is 1.
  const size_t to = parent_->placeFor(z);
  siblings.insert(siblings.begin() + ptrdiff_t(to), std::move(self));
  Walk::moved(*this, from, to);
}

Value Node::value() const { return extra_ ? extra_->value : Value(); }
void Node::setValue(Value value) { std::swap(extra().value, value); }

// Place and size

float Node::tiltX() const { return extra_ ? extra_->tiltX : 0; }
float Node::tiltY() const { return extra_ ? extra_->tiltY : 0; }
Orbit Node::orbitState() const { return extra_ ? extra_->orbit : Orbit(); }

// The setters only mark the transform stale; toParent() works it out at the next read, once for
// several changes.
void Node::setAt(Vec at) {
  at_ = at;
  localStale_ = true;
}
void Node::setSize(Size size) {
  size_ = size;
  localStale_ = true;
}
void Node::setScale(float scale) {
  scaleX_ = scaleY_ = scale;
  localStale_ = true;
}
void Node::setScaleX(float scale) {
  scaleX_ = scale;
  localStale_ = true;
}
void Node::setScaleY(float scale) {
  scaleY_ = scale;
  localStale_ = true;
}
void Node::setAnchor(Vec anchor) {
  anchor_ = anchor;
  localStale_ = true;
}
void Node::anchorPlaces(bool anchorStandsAtPlace) {
  anchorPlaces_ = anchorStandsAtPlace;
  localStale_ = true;
}
void Node::setTurn(float degrees) {
  turn_ = degrees;
  // refresh() reads sine and cosine from here, so angle_ must change along with turn_.
  angle_ = Angle(degrees);
  localStale_ = true;
}
void Node::setTiltX(float degrees) {
  extra().tiltX = degrees;
  noteTilt();
}
void Node::setTiltY(float degrees) {
  extra().tiltY = degrees;
  noteTilt();
}
void Node::setOrbitState(Orbit orbit) {
  extra().orbit = orbit;
  noteTilt();
}
void Node::noteTilt() { tilted_ = extra_->tiltX != 0 || extra_->tiltY != 0 || extra_->orbit.turn != 0; }

Transform Node::toWorld() const {
  Transform t = toParent();
  for (Node* above = parent_; above; above = above->parent_) t = t.in(above->toParent());
  return t;
}
Vec Node::fromWorld(Vec point) const { return toWorld().inverse()(point); }
Rect Node::box() const { return toParent()(Rect{0, 0, size_.w, size_.h}); }
Rect Node::worldBox() const { return toWorld()(Rect{0, 0, size_.w, size_.h}); }

bool Node::reachable(Vec world) const {
  for (const Node* node = this; node; node = node->parent_) {
    if (!node->visible_ || node->scaleX_ == 0 || node->scaleY_ == 0) return false;
    if (node != this && node->clips_ && !node->worldBox().has(world)) return false;
  }
  return true;
}

bool Node::hit(Vec world) const { return Rect{0, 0, size_.w, size_.h}.has(fromWorld(world)) && reachable(world); }

// Look

void Node::setVisible(bool visible) { visible_ = visible; }
void Node::setOpacity(int opacity) {
  if (tintable_) opacity_ = uint8_t(opacity);
}
void Node::setColor(Color color) {
  if (tintable_) color_ = color;
}
void Node::cascade(bool opacity, bool color) {
  cascadeOpacity_ = opacity;
  cascadeColor_ = color;
}
void Node::setClip(bool clip) { clips_ = clip; }

void Node::draw(Painter&) {}

void Node::visit(Painter& painter) {
  if (!visible_ || scaleX_ == 0 || scaleY_ == 0) return;
  painter.enter(*this);
  if (children_.empty()) {
    draw(painter);
  } else {
    Row row;
    Walk walk(*this);
    // Peeks, because the first child with z 0 or more must wait for the node's own picture. next
    // goes up before the visit, so that edits made in it count this child as met.
    for (Node* child; (child = walk.peek()) && child->z_ < 0;) {
      ++walk.next;
      child->visit(painter);
    }
    draw(painter);
    while (Node* child = walk.step()) child->visit(painter);
  }
  painter.leave(*this);
}

// Entering and leaving. Who starts one of these holds the node, as its hooks may end it.

void Node::enter() {
  if (onStage()) return;
  const bool hangs = parent_;
  onEnter();
  // An override of onEnter() may detach the node and then call the base, which puts it on stage
  // without a parent; this takes it off again.
  if (hangs && !(parent_ && parent_->onStage())) leaveStage(); // removed before the base call
}

void Node::onEnter() {
  // Must be set before the children enter, as enter() sends back a child whose parent is not on
  // stage.
  phase_ = Phase::Entered;
  entering_ = true;
  // Joined before the children, the node is older than they are, and of equal priority the
  // youngest is asked first.
  if (takesTouches_) registerWithTouchDispatcher();
  if (extra_ && extra_->takesKeys) Touches::all().joinKeys(*this);
  startClocks();
  Walk walk(*this);
  while (onStage()) { // a child may remove its parent
    Ref<Node> child = walk.step();
    if (!child) break;
    child->enter();
  }
  entering_ = false;
  // Catches up on a rule with afterChildren, which joinTouches() passes over while entering_ is
  // set.
  if (onStage() && takesTouches_ && !extra().touches) registerWithTouchDispatcher();
}

void Node::settle() {
  if (phase_ != Phase::Entered) return;
  phase_ = Phase::Settled;
  onEnterTransitionDidFinish();
}

void Node::onEnterTransitionDidFinish() {
  if (children_.empty()) return;
  Walk walk(*this);
  while (Ref<Node> child = walk.step()) child->settle();
}

void Node::leaveStage() {
  if (!onStage() || phase_ == Phase::Exiting) return;
  startLeaving();
  // The hooks may already have finished the leave by a nested call.
  if (!onStage() || phase_ == Phase::Exiting) return;
  phase_ = Phase::Exiting;
  onExit();
}

void Node::startLeaving() {
  if (phase_ != Phase::Entered && phase_ != Phase::Settled) return;
  phase_ = Phase::Leaving;
  onExitTransitionDidStart();
}

void Node::onExitTransitionDidStart() {
  if (children_.empty()) return;
  Walk walk(*this);
  while (Ref<Node> child = walk.step()) child->startLeaving();
}

void Node::onExit() {
  Walk walk(*this);
  while (Ref<Node> child = walk.step()) child->leaveStage();
  phase_ = Phase::Off;
  if (!extra_) return;
  // Emptied before the call, so a nested leave finds nothing left.
  if (auto entry = std::exchange(extra_->touches, nullptr)) Touches::all().leave(*entry);
  if (extra_->takesKeys) Touches::all().leaveKeys(*this);
  // Timers and runs stay listed, so that entering again takes them up.
  holdClocks();
}

void Node::runAlone(bool on) {
  // A parent on stage decides over its children, so the call is then ignored.
  if (on == onStage() || (parent_ && parent_->onStage())) return;
  Ref<Node> self(this);
  if (!on) return leaveStage();
  enter();
  settle();
}

void Node::dropClocks() {
  if (!extra_) return;
  stopActions();
  stopTimers();
}

void Node::cleanUp() {
  dropClocks();
  if (children_.empty()) return;
  Walk walk(*this);
  while (Node* child = walk.step())
    if (child->extra_ || !child->children_.empty()) {
      Ref<Node> held(child);
      child->cleanUp();
    }
}

// Actions

bool Node::clocksRun() const { return onStage() && !(extra_ && extra_->paused); }

void Node::startClocks() {
  if (!extra_ || extra_->paused) return;
  for (auto& timer : extra_->timers) Timers::all().start(timer);
  for (auto& run : extra_->runs) Actions::all().start(run);
}

void Node::holdClocks() {
  if (!extra_) return;
  for (auto& timer : extra_->timers) Timers::all().hold(*timer);
  for (auto& run : extra_->runs) Actions::all().hold(*run);
}

void Node::pause() {
  if (extra().paused) return;
  extra_->paused = true;
  if (onStage()) holdClocks();
}

void Node::resume() {
  if (!extra_ || !extra_->paused) return;
  extra_->paused = false;
  if (onStage()) startClocks();
}

void Node::run(Action action) {
  if (!action.step()) return;
  // A copy of the step, so one Action can be run many times, also on several nodes at once.
  auto run = std::make_shared<Run>(Run{this, action.step()->copy(), action.tag()});
  extra().runs.push_back(run);
  if (clocksRun()) Actions::all().start(run);
}

void Node::dropRun(Run& run) {
  auto& runs = extra().runs;
  auto found = std::find_if(runs.begin(), runs.end(), [&](auto& other) { return other.get() == &run; });
  if (found == runs.end()) return;
  // Taken out of the list but held until drop() returns, as the list may have had the last
  // reference.
  auto dropped = std::move(*found);
  runs.erase(found);
  Actions::all().drop(*dropped);
}

void Node::stopActions() {
  if (!extra_) return;
  // The list is emptied first, so runs added during the drops are kept.
  for (auto& run : std::exchange(extra_->runs, {})) Actions::all().drop(*run);
}

void Node::stopActions(int tag) {
  if (!extra_) return;
  auto runs = extra_->runs;
  for (auto& run : runs)
    if (run->tag == tag) dropRun(*run);
}

int Node::actions() const { return extra_ ? int(extra_->runs.size()) : 0; }
int Node::actions(int tag) const {
  return extra_
             ? int(std::count_if(extra_->runs.begin(), extra_->runs.end(), [&](auto& run) { return run->tag == tag; }))
             : 0;
}

// Timers

void Node::update(float) {}

void Node::addTimer(std::shared_ptr<Timer> timer) {
  timer->node = this;
  extra().timers.push_back(timer);
  if (clocksRun()) Timers::all().start(timer);
}

Timer* Node::timer(std::string_view name) const {
  if (extra_)
    for (auto& timer : extra_->timers)
      if (timer->named && timer->name == name) return timer.get();
  return nullptr;
}

void Node::dropTimer(Timer& timer) {
  auto& timers = extra().timers;
  auto found = std::find_if(timers.begin(), timers.end(), [&](auto& other) { return other.get() == &timer; });
  if (found == timers.end()) return;
  auto dropped = std::move(*found);
  timers.erase(found);
  Timers::all().drop(*dropped);
}

void Node::everyFrame(bool on) {
  auto& timers = extra().timers;
  auto present = std::find_if(timers.begin(), timers.end(), [](auto& timer) { return timer->kind == Timer::Update; });
  if (present != timers.end() && !on) dropTimer(**present);
  if (present == timers.end() && on) addTimer(std::make_shared<Timer>(Timer{Timer::Update}));
}

void Node::every(std::string_view name, float seconds, Call<void(float)> function, float first, int calls) {
  if (calls == 0) return stopTimer(name);
  // An interval of that name is changed in place, and first is then not used.
  if (Timer* present = timer(name); present && present->kind == Timer::Interval) { // keeps the elapsed time
    present->setInterval(seconds);
    present->calls = calls;
    std::swap(present->function, function);
    return;
  }
  // Here only a timer of another kind can bear the name; it goes, as names are unique.
  stopTimer(name);
  auto timer = std::make_shared<Timer>(Timer{.kind = Timer::Interval,
                                             .name = std::string(name),
                                             .named = true,
                                             .calls = calls,
                                             .function = std::move(function)});
  timer->setInterval(seconds);
  timer->setFirst(first);
  addTimer(std::move(timer));
}

void Node::after(float seconds, Call<void()> function) {
  auto timer = std::make_shared<Timer>(Timer{.kind = Timer::Delay, .calls = 1, .function = std::move(function)});
  timer->setInterval(seconds);
  addTimer(std::move(timer));
}

void Node::after(std::string_view name, float seconds, Call<void()> function) {
  stopTimer(name);
  after(seconds, std::move(function));
  // The call above has appended it, so it is the last; starting a timer must not change the list.
  auto& timer = *extra_->timers.back();
  timer.name = name;
  timer.named = true;
}

void Node::stopTimer(std::string_view name) {
  if (Timer* present = timer(name)) dropTimer(*present);
}

void Node::stopTimers() {
  if (!extra_) return;
  for (auto& timer : std::exchange(extra_->timers, {})) Timers::all().drop(*timer);
}

// Touches and keys

TouchRule Node::touchRule() const { return extra_ ? extra_->rule : TouchRule(); }

void Node::takeTouches(TouchRule rule) {
  // While registered, even the rule stays as it was; retake() changes it.
  if (extra().touches) return;
  extra_->rule = rule;
  takesTouches_ = true;
  if (onStage()) joinTouches();
}

void Node::joinTouches() {
  if (extra().touches || (entering_ && extra_->rule.afterChildren)) return;
  extra_->touches = Touches::all().join(*this, extra_->rule);
}

void Node::registerWithTouchDispatcher() { joinTouches(); }

void Node::setTouchEnabled(bool enabled) {
  if (enabled == takesTouches_) return;
  if (!enabled) return dropTouches();
  takesTouches_ = true;
  if (onStage()) registerWithTouchDispatcher();
}

void Node::retake(TouchRule rule) {
  dropTouches();
  takeTouches(rule);
}

void Node::setPriority(int priority) {
  extra().rule.priority = priority;
  if (extra_->touches) Touches::all().setPriority(*extra_->touches, priority);
}

void Node::setTouchDispatcher(bool swallow, int priority) {
  TouchRule& rule = extra().rule;
  rule.priority = priority;
  rule.swallow = swallow;
  if (extra_->touches) Touches::all().rejoin(*extra_->touches, rule);
}

void Node::dropTouches() {
  // Cleared first, so the end of onEnter() does not join again.
  takesTouches_ = false;
  if (!extra_) return;
  if (auto entry = std::exchange(extra_->touches, nullptr)) Touches::all().leave(*entry);
}

void Node::takeKeys(bool on) {
  if (extra().takesKeys == on) return;
  extra_->takesKeys = on;
  if (!on) Touches::all().leaveKeys(*this);
  else if (onStage()) Touches::all().joinKeys(*this);
}

bool Node::key(Key) { return false; }
bool Node::ccTouchBegan(const Touch&) { return false; }
void Node::ccTouchMoved(const Touch&) {}
void Node::ccTouchEnded(const Touch&) {}
void Node::ccTouchCancelled(const Touch&) {}

// Layers

Layer::Layer() {
  // Places go by the lower-left corner, while scaling and turning keep the middle as their centre.
  anchorPlaces(false);
  setAnchor({0.5f, 0.5f});
  Node::setSize(stage().windowSize());
}

} // namespace eng
