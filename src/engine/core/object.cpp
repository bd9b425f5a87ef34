#include "engine/core/object.h"

#include <mutex>
#include <vector>

namespace eng {
namespace {
constexpr int dying = 1 << 28;
std::atomic<int> living{0};

std::vector<Ref<Object>>& parked() {
  static std::vector<Ref<Object>> list;
  return list;
}

struct Posted {
  std::mutex mutex;
  std::vector<std::function<void()>> functions;
};
Posted& posted() {
  static auto* queue = new Posted; // outlives every thread that may still post at exit
  return *queue;
}
} // namespace

Object::Object() noexcept : refs_(unowned) { living.fetch_add(1, std::memory_order_relaxed); }
Object::Object(const Object&) noexcept : Object() {}

Object::~Object() {
  living.fetch_sub(1, std::memory_order_relaxed);
  if (auto* anchor = anchor_.load()) {
    anchor->target = nullptr;
    anchor->drop();
  }
}

int Object::alive() { return living.load(); }

void Object::lastRefGone() const {
  refs_.store(dying, std::memory_order_relaxed); // a Ref taken by a destructor must not delete again
  if (auto* anchor = anchor_.load()) anchor->target = nullptr;
  delete this;
}

detail::AnchorRef Object::anchor() const {
  if (refs_.load(std::memory_order_relaxed) >= dying - unowned) return {}; // nobody may get hold of a dying object
  if (!anchor_.load()) anchor_.store(new detail::Anchor(const_cast<Object*>(this)));
  return detail::AnchorRef(anchor_.load());
}

void park(Ref<Object> object) { parked().push_back(std::move(object)); }

void post(std::function<void()> function) {
  std::lock_guard lock(posted().mutex);
  posted().functions.push_back(std::move(function));
}

void detail::releaseParked() {
  auto list = std::exchange(parked(), {}); // a destructor may park again: that one waits for the next frame
}

void detail::runPosted() {
  std::vector<std::function<void()>> functions;
  {
    std::lock_guard lock(posted().mutex);
    functions.swap(posted().functions);
  }
  for (auto& function : functions) function();
}

} // namespace eng
