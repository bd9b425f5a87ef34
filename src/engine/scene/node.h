#pragma once
// The tree of everything on stage: place, order, look, timers, actions and touches of a node.
#include "engine/core/call.h"
#include "engine/core/geometry.h"
#include "engine/core/value.h"
#include "engine/scene/action.h"

#include <cmath>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

namespace eng {

class Painter;
struct Run;
struct Timer;

struct Touch {
  int finger = 0;
  Vec at, before, start; // in the world, y up
  Vec view, viewBefore;  // design points, y down from the upper left
};

struct TouchRule {
  int priority = 0;           // lower numbers are asked first; of equals the youngest
  bool swallow = false;       // a claim hides the touch from later handlers
  bool sparesLists = false;   // but not from the lists that the node lies on; it must ask Draggable::drags()
  bool list = false;          // such a list
  bool afterChildren = false; // on entering, register behind the children instead of before them
  bool leads = false;         // all that lies on the node is asked before it, whatever its priority
};

enum class Key { Back, Menu };

inline constexpr Vec own{NAN, NAN}; // keeps what the node has of itself

struct Place {
  Vec at = own;
  Vec anchor = own;
  int z = 0;
  float scale = 1;
  int tag = -1;
  float turn = 0;
  int opacity = 255;
  std::optional<Color> color{};
  bool hidden = false;
};

class Node : public Object {
public:
  Node();
  ~Node() override;

  // Children, lower z drawn first, equal z in order of adding; z below 0 is drawn before the parent's own picture.
  Node* add(Ref<Node> child, int z = 0, int tag = -1);
  void remove();      // from its parent, with clean-up of actions and timers
  void clear();       // removes all children
  Ref<Node> detach(); // leaves its parent with actions and timers standing still
  Node* parent() const { return parent_; }
  int count() const { return int(children_.size()); }
  Node* childAt(int index) const; // in drawing order
  Node* child(int tag) const;     // first match among direct children
  int tag() const { return tag_; }
  void setTag(int tag) { tag_ = tag; }
  int z() const { return z_; }
  void setZ(int z); // counts as added last among its equals
  Value value() const;
  void setValue(Value value);

  // Place and size. Children are placed from the lower-left corner of the unscaled content box.
  Vec at() const { return at_; }
  Vec anchor() const { return anchor_; }
  Size size() const { return size_; }
  Vec middle() const { return {size_.w / 2, size_.h / 2}; } // for a child that lies in it
  float scale() const { return scaleX_; }
  float scaleX() const { return scaleX_; }
  float scaleY() const { return scaleY_; }
  float turn() const { return turn_; } // degrees, clockwise
  float tiltX() const;
  float tiltY() const;
  Orbit orbitState() const;
  bool tilted() const { return tilted_; } // by any of these three
  virtual void setAt(Vec at);
  virtual void setSize(Size size);
  virtual void setScale(float scale);
  virtual void setScaleX(float scale);
  virtual void setScaleY(float scale);
  void setAnchor(Vec anchor);
  void anchorPlaces(bool anchorStandsAtPlace); // else the lower-left corner does
  void setTurn(float degrees);
  void setTiltX(float degrees); // tilts and orbit count for drawing only, not for points, boxes and hits
  void setTiltY(float degrees);
  void setOrbitState(Orbit orbit);

  // Look. Colour and opacity do not pass to children unless cascade() says so.
  bool visible() const { return visible_; }
  int opacity() const { return tintable_ ? opacity_ : 255; }
  Color color() const { return tintable_ ? color_ : Color{}; }
  virtual void setVisible(bool visible);
  virtual void setOpacity(int opacity); // 0 to 255, wraps like the 8 bits it is
  virtual void setColor(Color color);
  void cascade(bool opacity, bool color);
  bool cascadesOpacity() const { return cascadeOpacity_; }
  bool cascadesColor() const { return cascadeColor_; }
  virtual bool inherits() const { return true; } // false: refuses what the parent passes down
  void setClip(bool clip);                       // holds the drawing of the subtree to the content box
  bool clips() const { return clips_; }
  friend bool tintable(const Node* node) { return node && node->tintable_; }

  // Spaces.
  const Transform& toParent() const { // local to parent
    if (localStale_) refresh();
    return local_;
  }
  Transform toWorld() const;
  Vec toWorld(Vec point) const { return toWorld()(point); }
  Vec fromWorld(Vec point) const;
  Rect box() const;                // in the parent's space
  Rect worldBox() const;           // around the content box, in the world
  bool reachable(Vec world) const; // false when hidden, scaled to 0 or outside a clip above
  bool hit(Vec world) const;       // reachable, and inside the content box

  // Actions.
  void run(Action action);
  void stopActions();
  void stopActions(int tag);
  int actions() const;
  int actions(int tag) const;

  // Timers run while the node is on stage; names are unique per node.
  void everyFrame(bool on); // calls update(dt)
  void every(std::string_view name, float seconds, Call<void(float)> function, float first = -1, int calls = -1);
  void after(float seconds, Call<void()> function);                        // each call stands alone
  void after(std::string_view name, float seconds, Call<void()> function); // replaces the pending one of that name
  void stopTimer(std::string_view name);
  void stopTimers();
  void pause(); // own timers and actions, not those of the children
  void resume();
  bool onStage() const { return phase_ != Phase::Off; }
  void runAlone(bool on); // as if on stage, outside any scene

  // Touches and keys. A new node says takeTouches({…}) and setTouchEnabled(false); the others are for who changes his
  // place among those who are asked while he is on stage.
  void takeTouches(TouchRule rule = {});               // a switch, set at any time; registers while on stage
  void retake(TouchRule rule);                         // leaves and joins anew, as the youngest
  void setPriority(int priority);                      // in place, keeps the age
  void setTouchDispatcher(bool swallow, int priority); // from the next touch on; of equals it is then the youngest
  void dropTouches();
  TouchRule touchRule() const;
  void setTouchEnabled(bool enabled); // the same switch, with the rule given last
  void takeKeys(bool on);             // a page on top leaves them only to itself and what it lies on

  // Hooks; each may run several times in a node's life. The base onEnter() registers touches, starts the clocks and
  // enters the children; the base onExit() does the reverse.
  virtual void onEnter();
  virtual void onEnterTransitionDidFinish();
  virtual void onExitTransitionDidStart();
  virtual void onExit();
  virtual void registerWithTouchDispatcher(); // how the touch switch registers; the base joins with touchRule()
  virtual void update(float dt);
  virtual void visit(Painter& painter); // the node with its children
  virtual bool key(Key key);
  virtual bool ccTouchBegan(const Touch& touch); // answers whether it claims the touch
  virtual void ccTouchMoved(const Touch& touch);
  virtual void ccTouchEnded(const Touch& touch);
  virtual void ccTouchCancelled(const Touch& touch);

protected:
  virtual void draw(Painter& painter); // the node's own picture, between children below z 0 and the others
  void setTintable(bool tintable) { tintable_ = tintable; }

private:
  friend class Stage;
  friend class Timers;
  friend class Actions;
  struct Extra; // what few nodes have: tilts, a value, timers, actions, touches
  struct Walk;
  enum class Phase : uint8_t { Off, Entered, Settled, Leaving, Exiting }; // settled: the transition has finished

  Extra& extra();
  void noteTilt();
  void refresh() const;
  size_t placeFor(int z) const; // among the children

  void enter();
  void settle();
  void startLeaving();
  void leaveStage();
  void leaveParent(bool cleanUp);
  void dropClocks(); // all actions and timers
  void cleanUp();    // those of the whole subtree

  bool clocksRun() const;
  void startClocks();
  void holdClocks();
  void addTimer(std::shared_ptr<Timer> timer);
  Timer* timer(std::string_view name) const;
  void dropTimer(Timer& timer);
  void dropRun(Run& run);
  void joinTouches();

  // First what changes and is read every frame: it shares a line of the cache.
  Node* parent_ = nullptr;
  Vec at_;
  float scaleX_ = 1, scaleY_ = 1, turn_ = 0;
  Color color_;
  uint8_t opacity_ = 255;
  mutable bool localStale_ = false;
  Phase phase_ = Phase::Off;
  bool tilted_ : 1 = false;
  bool visible_ : 1 = true;
  bool tintable_ : 1 = false;
  bool cascadeOpacity_ : 1 = false;
  bool cascadeColor_ : 1 = false;
  bool clips_ : 1 = false;
  bool anchorPlaces_ : 1 = true;
  bool takesTouches_ : 1 = false;
  bool entering_ : 1 = false; // its children have not all entered
  uint8_t leaving_ : 2 = 0;   // its parent: 1 by itself, 2 with all others
  int z_ = 0;
  Angle angle_; // of turn_
  Vec anchor_;
  Size size_;
  mutable Transform local_;
  std::vector<Ref<Node>> children_; // in drawing order
  std::unique_ptr<Extra> extra_;
  int tag_ = -1;
};

inline void Node::refresh() const {
  localStale_ = false;
  Vec middle{anchor_.x * size_.w, anchor_.y * size_.h}; // of scaling and turning
  Transform t{angle_.cos * scaleX_, -angle_.sin * scaleX_, angle_.sin * scaleY_, angle_.cos * scaleY_, at_.x, at_.y};
  if (!anchorPlaces_) {
    t.tx += middle.x;
    t.ty += middle.y;
  }
  t.tx -= t.a * middle.x + t.c * middle.y;
  t.ty -= t.b * middle.x + t.d * middle.y;
  local_ = t;
}

bool tintable(const Node* node); // whether it has colour and opacity

// Puts a child on a parent and gives it back; none in, none out.
template <class T> T* put(Node* parent, Ref<T> child, const Place& place = {}) {
  if (!parent || !child) return nullptr;
  if (!std::isnan(place.at.x)) child->setAt(place.at);
  if (!std::isnan(place.anchor.x)) child->setAnchor(place.anchor);
  if (place.scale != 1) child->setScale(place.scale);
  if (place.turn != 0) child->setTurn(place.turn);
  if (place.opacity != 255) child->setOpacity(place.opacity);
  if (place.color) child->setColor(*place.color);
  if (place.hidden) child->setVisible(false);
  T* result = child.get();
  parent->add(std::move(child), place.z, place.tag);
  return result;
}

// As large as the window, anchor in the middle, placed by the lower-left corner.
class Layer : public Node {
public:
  Layer();
};
class Scene : public Layer {};

// A page that claims every touch which nothing on it takes; dim is the opacity of the black shade behind it.
class Modal : public Layer {
public:
  explicit Modal(int priority, int dim = 0);
  bool ccTouchBegan(const Touch&) override { return true; }
};

} // namespace eng
