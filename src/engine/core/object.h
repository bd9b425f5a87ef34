#pragma once
// Ownership: Ref owns, Weak turns empty when the object dies. Nobody counts by hand.
#include <atomic>
#include <cstddef>
#include <functional>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace eng {

class Object;
template <class T> class Ref;

namespace detail {
// The one word that outlives an object, shared by everything that points at it weakly.
struct Anchor {
  void* target;
  std::atomic<int> users{1};
  explicit Anchor(void* target) : target(target) {}
  void drop() {
    if (users.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
  }
};

class AnchorRef {
public:
  AnchorRef() = default;
  explicit AnchorRef(Anchor* anchor) : anchor_(anchor) {
    if (anchor_) anchor_->users.fetch_add(1, std::memory_order_relaxed);
  }
  AnchorRef(const AnchorRef& other) : AnchorRef(other.anchor_) {}
  AnchorRef(AnchorRef&& other) noexcept : anchor_(std::exchange(other.anchor_, nullptr)) {}
  AnchorRef& operator=(AnchorRef other) noexcept {
    std::swap(anchor_, other.anchor_);
    return *this;
  }
  ~AnchorRef() {
    if (anchor_) anchor_->drop();
  }
  bool given() const { return anchor_ != nullptr; }
  void* target() const { return anchor_ ? anchor_->target : nullptr; }
  friend bool operator==(const AnchorRef& a, const AnchorRef& b) { return a.anchor_ == b.anchor_; }

private:
  Anchor* anchor_ = nullptr;
};
} // namespace detail

// A member that gives any class a weak end: callbacks of {owner, function} are skipped once the owner is gone.
// Owners without Object as first base declare it as `eng::Life life;`.
class Life {
public:
  Life() = default;
  Life(const Life&) {}
  Life& operator=(const Life&) { return *this; }
  ~Life() { end(); }
  detail::AnchorRef anchor() const {
    if (!anchor_) anchor_ = new detail::Anchor(const_cast<Life*>(this));
    return detail::AnchorRef(anchor_);
  }
  void end() {
    if (!anchor_) return;
    anchor_->target = nullptr;
    std::exchange(anchor_, nullptr)->drop();
  }

private:
  mutable detail::Anchor* anchor_ = nullptr;
};

class Object {
public:
  Object() noexcept;
  Object(const Object&) noexcept;
  Object& operator=(const Object&) noexcept { return *this; }
  virtual ~Object();
  // Second half of construction; false refuses the object.
  virtual bool init() { return true; }

  static int alive();                                                          // living objects, for tests
  bool heldOnce() const { return refs_.load(std::memory_order_relaxed) == 1; } // by one Ref alone

private:
  template <class T> friend class Ref;
  template <class T> friend class Weak;
  template <class T, class... A> friend Ref<T> construct(A&&...);
  template <class F> friend class Call;
  friend detail::AnchorRef anchorOf(const Object*);

  void hold() const { refs_.fetch_add(1, std::memory_order_relaxed); }
  void release() const {
    // Nobody else can change the count of the only one who holds it, and a plain read costs far less.
    if (refs_.load(std::memory_order_acquire) == 1 || refs_.fetch_sub(1, std::memory_order_acq_rel) == 1) lastRefGone();
  }
  void lastRefGone() const;
  detail::AnchorRef anchor() const;

  // Counts start at a bias for objects that nobody may delete: those being built, and static ones.
  static constexpr int unowned = 1 << 24;
  mutable std::atomic<int> refs_;
  mutable std::atomic<detail::Anchor*> anchor_{nullptr};
};

inline detail::AnchorRef anchorOf(const Object* object) { return object ? object->anchor() : detail::AnchorRef(); }

// A U* is a T*, too.
template <class U, class T>
concept PointsAs = std::is_convertible_v<U*, T*>;

template <class T> class Ref {
public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object_(object) { // shares an object that lives already
    if (object_) static_cast<const Object*>(object_)->hold();
  }
  Ref(const Ref& other) : Ref(other.object_) {}
  Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  template <PointsAs<T> U> Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.get())) {}
  template <PointsAs<T> U> Ref(Ref<U>&& other) noexcept : object_(other.leak()) {}
  Ref& operator=(Ref other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }
  ~Ref() {
    if (object_) static_cast<const Object*>(object_)->release();
  }

  T* get() const { return object_; }
  T* operator->() const { return object_; }
  T& operator*() const { return *object_; }
  explicit operator bool() const { return object_ != nullptr; }
  T* leak() { return std::exchange(object_, nullptr); } // gives the share away; for Ref itself

private:
  template <class U, class... A> friend Ref<U> construct(A&&...);
  T* object_ = nullptr;
};
template <class T, class U> bool operator==(const Ref<T>& a, const Ref<U>& b) { return a.get() == b.get(); }
template <class T, class U> bool operator==(const Ref<T>& a, U* b) { return a.get() == b; }
template <class T> bool operator==(const Ref<T>& a, std::nullptr_t) { return !a; }

template <class T> class Weak {
public:
  Weak(T* object = nullptr) : anchor_(anchorOf(object)), object_(object) {}
  template <PointsAs<T> U> Weak(const Ref<U>& object) : Weak(static_cast<T*>(object.get())) {}
  T* get() const { return anchor_.target() ? object_ : nullptr; }
  T* operator->() const { return get(); }
  explicit operator bool() const { return get() != nullptr; }

private:
  detail::AnchorRef anchor_;
  T* object_ = nullptr;
};

// Constructs T without running init(): for holders that must be reachable while init() runs.
template <class T, class... A> Ref<T> construct(A&&... args) {
  Ref<T> made;
  made.object_ = new T(std::forward<A>(args)...);
  const Object* base = made.object_;
  base->refs_.fetch_sub(Object::unowned - 1, std::memory_order_relaxed); // from here on the last Ref deletes it
  return made;
}

// Constructs T, then runs init(); none when init refuses.
template <class T, class... A> Ref<T> make(A&&... args) {
  auto made = construct<T>(std::forward<A>(args)...);
  if (!made->init()) return nullptr;
  return made;
}

// The "is a" test, also across second bases; exactly() excludes subclasses. None for none.
template <class T, class U> T* as(U* object) { return dynamic_cast<T*>(object); }
template <class T, class U> T* as(const Ref<U>& object) { return dynamic_cast<T*>(object.get()); }
template <class T, class U> T* exactly(U* object) {
  return object && typeid(*object) == typeid(T) ? as<T>(object) : nullptr;
}
template <class T, class U> T* exactly(const Ref<U>& object) { return exactly<T>(object.get()); }

// Keeps an object to the end of the frame, for functions that hand out raw pointers. Game thread only.
void park(Ref<Object> object);
// Runs a function on the game thread in the next frame, in order of posting. From any thread.
void post(std::function<void()> function);

namespace detail {
void releaseParked(); // the stage calls these once a frame
void runPosted();
} // namespace detail

} // namespace eng
