#pragma once
// Callbacks, and lists of those who want to be told.
#include "engine/core/object.h"

#include <array>
#include <memory>

namespace eng {

template <class F> class Call;

// An owner with a function of it, {this, &Screen::close} or {this, [=] {…}}, or a function object alone, which nothing
// protects. Name the type, Call<void()>{…}, only where it can't be deduced.
// The owner is held weakly, and the call is skipped once it is gone; while the call runs, owner and function stay
// alive. A function that takes no arguments fits every Call.
template <class R, class... A> class Call<R(A...)> {
public:
  Call() = default;
  Call(std::nullptr_t) {}
  template <class L>
  requires(!std::is_same_v<std::remove_cvref_t<L>, Call> && (std::is_invocable_v<L&, A...> || std::is_invocable_v<L&>))
      Call(L function) {
    if constexpr (std::is_pointer_v<L> || requires { function.operator bool(); }) // an empty function is an empty Call
      if (!function) return;
    function_ = std::make_shared<std::function<R(A...)>>(adapt(std::move(function)));
  }
  template <class O, class L> Call(O* owner, L function) {
    if (!owner) return;
    if constexpr (std::is_member_function_pointer_v<L>) {
      if (!function) return;
      *this = Call([owner, function](A... args) -> R {
        if constexpr (std::is_invocable_v<L, O*, A...>)
          return static_cast<R>((owner->*function)(std::forward<A>(args)...));
        else return static_cast<R>((owner->*function)());
      });
    } else {
      *this = Call(std::move(function));
    }
    if constexpr (std::is_convertible_v<O*, const Object*>) {
      object_ = const_cast<Object*>(static_cast<const Object*>(owner));
      owner_ = anchorOf(object_);
    } else {
      owner_ = owner->life.anchor();
    }
    owned_ = true;
  }

  // Set, and its owner lives.
  explicit operator bool() const { return function_ && (!owned_ || owner_.target()); }

  R operator()(A... args) const {
    if (!*this) return R();
    Ref<Object> keepOwner(object_);
    auto keepFunction = function_;
    return (*keepFunction)(std::forward<A>(args)...);
  }

private:
  template <class L> static auto adapt(L function) {
    if constexpr (std::is_invocable_v<L&, A...>) return function;
    else return [function = std::move(function)](A...) mutable -> R { return static_cast<R>(function()); };
  }

  std::shared_ptr<std::function<R(A...)>> function_;
  detail::AnchorRef owner_;
  Object* object_ = nullptr;
  bool owned_ = false;
};

// Who joins a Listeners<T>. Whoever inherits T privately is refused: nobody would see there when he dies.
template <class T> struct Listener {
  Listener(std::nullptr_t = nullptr) {}
  template <PointsAs<T> L> Listener(L* listener) : told(listener) {}
  T* told = nullptr;
};

// N fixed slots, told in slot order. None and doubles are refused, a full list ignores the newcomer.
// Joining, leaving and dying while being told is safe. A listener that is no Object must leave before it dies.
template <class T, int N = 20> class Listeners {
public:
  void add(Listener<T> listener) {
    if (!listener.told || has(listener.told)) return;
    for (auto& slot : slots_)
      if (!slot.get()) {
        slot = Slot(listener.told);
        return;
      }
  }
  void set(Listener<T> listener) { // in place of all others; none to end
    slots_ = {};
    add(listener);
  }
  void remove(T* listener) {
    for (auto& slot : slots_)
      if (listener && slot.get() == listener) slot = Slot();
  }
  bool has(T* listener) const {
    for (auto& slot : slots_)
      if (slot.get() == listener) return true;
    return false;
  }
  template <class F> void each(F function) {
    for (auto& slot : slots_)
      if (T* listener = slot.get()) {
        Ref<Object> keep(slot.object);
        function(*listener);
      }
  }
  template <class M, class... A> void tell(M operation, const A&... args) {
    each([&](T& listener) { (listener.*operation)(args...); });
  }

private:
  struct Slot {
    T* listener = nullptr;
    Object* object = nullptr;
    detail::AnchorRef anchor;
    Slot() = default;
    explicit Slot(T* listener)
        : listener(listener), object(dynamic_cast<Object*>(listener)), anchor(anchorOf(object)) {}
    T* get() const { return object && !anchor.target() ? nullptr : listener; }
  };
  std::array<Slot, N> slots_;
};

} // namespace eng
