/*
 * Checks who keeps whom alive: counted objects, calls bound to an owner, and listeners that come
 * and go while they are told. The objects write to a shared story when they hear something and
 * when they end, so one list shows both the calls and the moment of each release.
 */
#include "engine/core/call.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;

namespace {

using Story = std::vector<std::string>;

struct Told : Object {
  Story& story;
  std::string name;
  Told(Story& story, std::string name) : story(story), name(std::move(name)) {}
  // The story is held by reference and must outlive the objects, so each test declares it first.
  ~Told() override { story.push_back("~" + name); }
  void hear() { story.push_back(name); }
};

} // namespace

TEST(Objects, EndWithTheirLastOwner) {
  Story story;
  struct Refused : Told {
    using Told::Told;
    bool init() override {
      // The count rises and falls again inside init. Without a reference held by make, the object
      // would end here, while init is still running.
      Ref<Refused> self(this); // as when it puts itself somewhere
      return false;
    }
  };
  EXPECT_FALSE(make<Refused>(story, "refused"));
  EXPECT_THAT(story, ElementsAre("~refused"));

  auto first = make<Told>(story, "first");
  Ref<Object> second = first;
  Weak<Told> watched = first;
  first = nullptr;
  EXPECT_EQ(as<Told>(second), watched.get());
  // as accepts a base class, exactly asks for the very type.
  EXPECT_FALSE(exactly<Refused>(second));
  second = nullptr;
  EXPECT_FALSE(watched);
  EXPECT_THAT(story, ElementsAre("~refused", "~first"));
}

TEST(Calls, AreSkippedWhenTheirOwnerIsGone) {
  Story story;
  struct Plain { // no Object
    Story& story;
    // Lets a call notice the end of an owner that is not counted.
    Life life;
    void hear() { story.push_back("plain"); }
  };
  auto owner = make<Told>(story, "owner");
  auto plain = std::make_unique<Plain>(story);
  auto captured = make<Told>(story, "captured");
  Call<void()> member{owner.get(), &Told::hear}, other{plain.get(), &Plain::hear},
      kept{[captured] { captured->hear(); }};
  captured = nullptr; // a pending call keeps what it captured
  // The list holds copies of the calls, which end with the loop.
  for (auto& call : {member, other, kept}) call();
  EXPECT_THAT(story, ElementsAre("owner", "plain", "captured"));

  story.clear();
  owner = nullptr;
  plain = nullptr;
  // Both owners are gone and their calls do nothing; the third has no owner and still runs.
  for (auto& call : {member, other, kept}) call();
  kept = nullptr;
  EXPECT_THAT(story, ElementsAre("~owner", "captured", "~captured"));
  Call<int(int)> none;
  // A call without a function gives the default value of its result.
  EXPECT_EQ(none(1), 0);
}

// The owner lets itself go, and the call itself, from inside.
TEST(Calls, KeepOwnerAndFunctionWhileTheyRun) {
  Story story;
  auto owner = make<Told>(story, "owner");
  auto captured = make<Told>(story, "captured");
  Call<void()> call;
  // The first line drops the function that is running, the third its owner. Both must be held
  // until the function returns, or its captures would be gone half way.
  call = {owner.get(), [&call, &owner, captured] {
            call = nullptr;
            owner->hear();
            owner = nullptr;
            captured->hear();
          }};
  captured = nullptr;
  call();
  EXPECT_THAT(story, testing::UnorderedElementsAre("owner", "captured", "~captured", "~owner"));
  // The two ends may come in either order, but behind both words.
  EXPECT_THAT(Story(story.begin(), story.begin() + 2), ElementsAre("owner", "captured"));
}

// Else they would be told after their end.
struct Hears {
  virtual ~Hears() = default;
};
struct Open : Object, Hears {};
struct Hidden : Object, private Hears {};
// A private base allows no conversion to Hears from outside, so Hidden is turned down when
// compiling.
static_assert(std::is_constructible_v<Listener<Hears>, Open*> && !std::is_constructible_v<Listener<Hears>, Hidden*>);

TEST(Listeners, ComeAndGoWhileTheyAreTold) {
  struct Guest : Told {
    using Told::Told;
    std::function<void()> then;
    void hear() {
      Told::hear();
      if (then) then();
    }
  };
  Story story;
  Listeners<Guest, 3> guests;
  // These are the owners; the listeners do not keep a guest alive, as the "~c" below shows.
  std::vector<Ref<Guest>> all;
  for (auto name : {"a", "b", "c", "d"}) all.push_back(make<Guest>(story, name));
  for (auto& guest : all) guests.add(guest.get()); // d finds no room
  // A guest already in the list is not entered twice, and null is passed over.
  guests.add(all[0].get());
  guests.add(nullptr);
  all[0]->then = [&] {
    guests.remove(all[0].get());
    guests.remove(all[1].get());
    all[2] = nullptr;
    // The place of "a" is free again but already behind the running round, so "d" is first told in
    // the next one.
    guests.add(all[3].get()); // takes the lowest free place
  };
  guests.tell(&Guest::hear);
  EXPECT_THAT(story, ElementsAre("a", "~c"));
  guests.tell(&Guest::hear);
  EXPECT_THAT(story, ElementsAre("a", "~c", "d"));
}
