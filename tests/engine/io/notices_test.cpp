/*
 * Posts notices to observers and compares what they heard, in order, with a list. Registrations
 * are kept for the whole program under an owner and a name, and end by off, after one notice for
 * once, or with the owner's life. The tests rely on observers being called in the order they
 * registered.
 */
#include "engine/io/notices.h"

#include <gtest/gtest.h>

using namespace eng;

namespace {

using Heard = std::vector<std::string>;

struct Observer : Object {
  Observer(Heard& heard, std::string name) : heard(heard), name(std::move(name)) {}
  void hear(const Value& value) {
    heard.push_back(name + ":" + value.string());
    // Taken out before it is called, because it may post again and lead back into this method.
    if (auto now = std::exchange(then, nullptr)) now();
  }
  Heard& heard;
  std::string name;
  std::function<void()> then; // done once, while hearing
};
struct Plain { // no Object
  int heard = 0;
  Life life;
};

} // namespace

TEST(Notices, OneEntryForAnOwnerAndAName) {
  Heard heard;
  auto a = make<Observer>(heard, "a"), b = make<Observer>(heard, "b");
  notices::on(b.get(), "coins", &Observer::hear);
  notices::on(a.get(), "coins", &Observer::hear);
  // This owner already has an entry for the name, so the first one stays and this one is not
  // heard.
  notices::on(b.get(), "coins", [&] { heard.push_back("second registration"); });
  notices::once(a.get(), "level", &Observer::hear);
  notices::post("coins", "1");
  notices::post("level", "2");
  notices::post("level", "3");
  notices::off(b.get(), "absent");
  notices::off(b.get(), "coins");
  notices::post("coins", "4");
  notices::post("coins");
  notices::off(a.get());
  notices::off(a.get());
  notices::post("coins", "5");
  EXPECT_EQ(heard, (Heard{"b:1", "a:1", "a:2", "a:4", "a:"}));

  Plain plain;
  notices::on(&plain, "coins", [&] { plain.heard++; });
  notices::post("coins");
  // An owner need not be an Object: ending its Life is enough to end its registrations.
  plain.life.end();
  notices::post("coins");
  EXPECT_EQ(plain.heard, 1);
}

TEST(Notices, ObserversComeAndGoDuringAPost) {
  Heard heard;
  auto first = make<Observer>(heard, "first"), leaver = make<Observer>(heard, "leaver"),
       dying = make<Observer>(heard, "dying"), last = make<Observer>(heard, "last"),
       joiner = make<Observer>(heard, "joiner");
  for (auto* each : {first.get(), leaver.get(), dying.get(), last.get()}) notices::on(each, "round", &Observer::hear);
  // This runs inside the outer post. The inner post reaches last and joiner; then the outer one
  // goes on, skips leaver and the destroyed dying, and reaches last. The joiner misses the outer
  // notice because it came after that had begun.
  first->then = [&] {
    notices::off(first.get());
    notices::off(leaver.get());
    dying = nullptr;
    notices::on(joiner.get(), "round", &Observer::hear);
    notices::post("round", "inner");
  };
  notices::post("round", "outer");
  EXPECT_EQ(heard, (Heard{"first:outer", "last:inner", "joiner:inner", "last:outer"}));
}

TEST(Notices, TheValueLivesForTheWholePost) {
  Heard heard;
  auto a = make<Observer>(heard, "a"), b = make<Observer>(heard, "b");
  Value slot = list({"one"});
  std::vector<Value> seen;
  for (auto* each : {a.get(), b.get()})
    notices::on(each, "kept", [&](const Value& value) {
      // The first observer drops the slot's hold on the list, yet both must still get it, so the
      // post needs a hold of its own.
      slot = nullptr; // where it came from
      seen.push_back(value);
    });
  notices::post("kept", slot);
  ASSERT_EQ(seen.size(), 2u);
  EXPECT_TRUE(same(seen[0], seen[1]));
  EXPECT_EQ(seen[1].list()->text(0), "one");
}
