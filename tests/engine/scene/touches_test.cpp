/*
 * Plays touches and keys into a rig and checks who is asked, in which order, and who hears the
 * rest. Handlers write their letters into one shared string, so a whole touch reads as one line. A
 * table builds a Board for each case and sends it two touches, the second showing what the first
 * has changed. Further tests check the data a touch carries, registration through an overridden
 * method, and the way keys pass from the youngest listener down until one uses them.
 */
#include "engine/app/rig.h"

#include <gmock/gmock.h>

namespace eng {
namespace {

// Tells its letter for a began touch, with ' for a moved, . for an ended and ! for a cancelled one.
struct Handler : Node {
  // Refers to the string of the test, which has to outlive the node.
  std::string& story;
  char name;
  bool claims;
  std::function<void(Handler&)> began, ended;
  Handler(std::string& story, char name, bool claims = true) : story(story), name(name), claims(claims) {}
  bool ccTouchBegan(const Touch&) override {
    // The letter is written before the hook runs and also when the claim is refused, so the story
    // shows everyone who was asked, not just those who claimed.
    story += name;
    if (began) began(*this);
    return claims;
  }
  void ccTouchMoved(const Touch&) override { (story += name) += '\''; }
  void ccTouchEnded(const Touch&) override {
    (story += name) += '.';
    // Runs after the letter is written, so whatever the hook sets off shows up behind it.
    if (ended) ended(*this);
  }
  void ccTouchCancelled(const Touch&) override { (story += name) += '!'; }
};

struct Board {
  std::string story;
  // Declared after story so that the handlers on the scene go before the string they write to.
  Rig rig;
  Handler* add(char name, TouchRule rule, bool claims = true, Node* parent = nullptr) {
    auto handler = make<Handler>(story, name, claims);
    handler->takeTouches(rule);
    return put(parent ? parent : rig.scene(), handler);
  }
  // Searches depth first and gives null when no handler has the letter; the hooks below use the
  // result unchecked. The cast is unchecked too, so every node below the scene must be a Handler.
  Handler* get(char name, Node* below = nullptr) {
    if (!below) below = rig.scene();
    for (int i = 0; i < below->count(); ++i) {
      auto* handler = static_cast<Handler*>(below->childAt(i));
      if (handler->name == name) return handler;
      if (auto* deeper = get(name, handler)) return deeper;
    }
    return nullptr;
  }
};

// Who hears two touches in a row, each begun, moved and ended.
TEST(Touches, GoToTheirHandlersInOrder) {
  struct Case {
    const char* name;
    void (*build)(Board&);
    const char *first, *second;
  };
  const Case cases[] = {
      {"lower numbers first, of equals the youngest",
       [](Board& b) {
         b.add('a', {.priority = 1});
         b.add('b', {.priority = -1000000000});
         b.add('c', {.priority = 1});
         // Refuses the touch, so its letter comes once, between b and c, and it hears neither the
         // move nor the end.
         b.add('d', {.priority = 0}, false);
       },
       "bdcab'c'a'b.c.a.", "bdcab'c'a'b.c.a."},
      {"a swallowing claim ends the asking",
       [](Board& b) {
         b.add('a', {});
         b.add('b', {.swallow = true});
         // Swallowing counts only together with a claim: c refuses, so b is still asked, and b's
         // claim keeps the touch from a.
         b.add('c', {.swallow = true}, false);
       },
       "cbb'b.", "cbb'b."},
      {"buttons before their page, rows before their buttons",
       [](Board& b) {
         auto page = make<Handler>(b.story, 'p'), row = make<Handler>(b.story, 'r');
         page->takeTouches();
         // With afterChildren the row is asked before its button c; the page, without it, is asked
         // after its button b.
         row->takeTouches({.afterChildren = true});
         b.add('b', {}, true, page.get());
         b.add('c', {}, true, row.get());
         b.rig.scene()->add(page);
         b.rig.scene()->add(row);
       },
       "rcbpr'c'b'p'r.c.b.p.", "rcbpr'c'b'p'r.c.b.p."},
      {"taken twice, dropped twice, taken anew",
       [](Board& b) {
         // The second call changes nothing while the first rule stands, so a keeps -5 and not 9.
         b.add('a', {.priority = -5})->takeTouches({.priority = 9});
         auto* gone = b.add('b', {});
         gone->dropTouches();
         gone->dropTouches();
         b.add('c', {})->retake({.priority = -9});
         b.add('d', {.priority = -5});
         // Retaking makes a the youngest of those with -5, so it is asked before d although it was
         // added first.
         b.get('a')->retake({.priority = -5});
       },
       "cadc'a'd'c.a.d.", "cadc'a'd'c.a.d."},
      {"a changed number keeps the age, and counts from the next touch",
       [](Board& b) {
         b.add('a', {.priority = 5});
         b.add('b', {});
         // The first touch keeps the order c, b, d, a. In the second a shares the number of b and
         // c but is still the oldest, so it comes after them and before d.
         b.add('c', {})->began = [&b](Handler&) { b.get('a')->setPriority(0); };
         b.add('d', {.priority = 1});
       },
       "cbdac'b'd'a'c.b.d.a.", "cbadc'b'a'd'c.b.a.d."},
      {"a new rule counts from the next touch, and this one goes on",
       [](Board& b) {
         b.add('a', {});
         b.add('b', {})->began = [](Handler& self) { self.setTouchDispatcher(false, 5); };
       },
       "bab'a'b.a.", "aba'b'a.b."},
      {"a pop-up does not get the touch that opened it",
       [](Board& b) {
         b.add('a', {});
         b.add('b', {})->began = [&b](Handler& self) {
           self.began = nullptr;
           b.add('p', {.priority = -9, .swallow = true});
         };
       },
       "bab'a'b.a.", "pp'p."},
      {"who left hears nothing more",
       [](Board& b) {
         // This hook never runs: b ends first and makes a drop its touches, so c stays and hears
         // its own end.
         b.add('a', {})->ended = [&b](Handler&) { b.get('c')->remove(); };
         b.add('b', {})->ended = [&b](Handler&) { b.get('a')->dropTouches(); };
         b.add('c', {.priority = 2});
       },
       "bacb'a'c'b.c.", "bcb'c'b.c."},
      {"removes its parent and goes on",
       [](Board& b) {
         auto* page = b.add('p', {});
         b.add('b', {}, true, page)->ended = [](Handler& self) {
           // The parent takes this handler off the stage with it, yet the handler must live until
           // its hook returns. The page p is still owed an end and no longer gets it.
           self.parent()->remove();
           self.story += 'x';
         };
       },
       "bpb'p'b.x", ""},
      {"what lies on a dialog is asked before all that is not on a later one",
       [](Board& b) {
         const TouchRule dialog{.priority = -128, .swallow = true, .leads = true};
         auto* older = b.add('o', dialog);
         // Has the lowest number here, but its dialog is the older one, so l swallows the first
         // touch before p is reached. Once l has removed itself, p is asked first, ahead of q and
         // s.
         b.add('p', {.priority = -129, .swallow = true}, true, older);
         b.add('q', {.priority = -128, .swallow = true}); // a list that is filled anew below it
         auto* later = b.add('l', dialog);
         // Keeps the default number and still comes before s with -128, because it lies on the
         // later dialog.
         b.add('r', {}, false, later);
         later->ended = [](Handler& self) { self.remove(); };
         b.add('s', {.priority = -128}, false);
       },
       "rsll'l.", "pp'p."},
      {"what a dialog covers is asked after it, unless that has slid away",
       [](Board& b) {
         auto* screen = b.add('s', {.priority = -128}, false);
         b.add('u', {.priority = -129}, true, screen);
         b.add('d', {.priority = -128, .swallow = true, .leads = true})->ended = [](Handler& self) {
           // Off the window the dialog is not asked at all. The second touch then goes by number
           // and age: u with -129, y as the younger of the two with -128, then s, which refuses.
           self.setAt({-1000, 0});
         };
         b.add('y', {.priority = -128}, true, screen);
       },
       "dd'd.", "uysu'y'u.y."},
      {"hidden ones are asked, those off stage are not",
       [](Board& b) {
         b.add('a', {})->setVisible(false);
         b.add('b', {})->detach();
       },
       "aa'a.", "aa'a."},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(test.name);
    Board b;
    test.build(b);
    // Both touches go to the same board, so whatever a hook changed in the first one is still in
    // force in the second.
    for (const char* expected : {test.first, test.second}) {
      b.story.clear();
      b.rig.down({1, 2});
      b.rig.move({3, 4});
      b.rig.up();
      EXPECT_EQ(b.story, expected);
    }
  }
}

TEST(Touches, KnowTheirFingersAndPoints) {
  struct Watcher : Node {
    std::vector<Touch> touches;
    bool ccTouchBegan(const Touch& touch) override { return touches.push_back(touch), true; }
    void ccTouchMoved(const Touch& touch) override { touches.push_back(touch); }
    void ccTouchCancelled(const Touch& touch) override { touches.push_back(touch); }
  };
  Rig rig({320, 480});
  auto* watcher = put(rig.scene(), make<Watcher>());
  watcher->takeTouches();
  rig.down({10, 20}, 3);
  rig.down({100, 200}, 4);
  rig.move({11, 22}, 3);
  stage().cancelTouches();
  rig.move({12, 24}, 3);
  // Two begins, one move and a cancel for each of the two fingers. The move after the cancel is
  // not heard.
  ASSERT_EQ(watcher->touches.size(), 5u);
  const Touch& moved = watcher->touches[2];
  EXPECT_EQ(moved.finger, 3);
  EXPECT_EQ(moved.at, (Vec{11, 22}));
  EXPECT_EQ(moved.before, (Vec{10, 20}));
  EXPECT_EQ(moved.start, (Vec{10, 20}));
  // View points count y from the top: 480 - 22 is 458, and 480 - 20 is 460.
  EXPECT_EQ(moved.view, (Vec{11, 458}));
  EXPECT_EQ(moved.viewBefore, (Vec{10, 460}));
}

// A class may choose its rule when it registers; what it asked for first holds.
TEST(Touches, RegisterThroughTheirClass) {
  struct Own : Handler {
    using Handler::Handler;
    void registerWithTouchDispatcher() override {
      takeTouches({.priority = -7, .swallow = true});
      // Asks once more after the rule has been taken; the taps show that -7 and swallowing hold,
      // since a with -6 hears nothing while o is enabled.
      Handler::registerWithTouchDispatcher();
    }
  };
  Board b;
  b.add('a', {.priority = -6});
  auto own = make<Own>(b.story, 'o');
  own->setTouchEnabled(true);
  b.rig.scene()->add(own);
  b.rig.tap(Vec{});
  own->setTouchEnabled(false);
  b.rig.tap(Vec{});
  own->setTouchEnabled(true);
  b.rig.tap(Vec{});
  EXPECT_EQ(b.story, "oo.aa.oo.");
}

TEST(Touches, KeysGoToTheYoungestFirst) {
  struct Listener : Node {
    std::string& story;
    char name;
    bool used;
    std::function<void()> heard;
    Listener(std::string& story, char name, bool used) : story(story), name(name), used(used) { takeKeys(true); }
    bool key(Key key) override {
      // Keys other than Back are written as capitals; subtracting 32 works for lower-case ASCII
      // names only.
      story += key == Key::Back ? name : char(name - 32);
      if (heard) heard();
      return used;
    }
  };
  std::string story;
  Rig rig;
  auto listener = [&](char name, bool used) { return put(rig.scene(), make<Listener>(story, name, used)); };
  listener('a', false);
  listener('b', true);
  auto* c = listener('c', false);
  auto* d = listener('d', false);
  // Changes the listeners while a key is on its way: c is gone before its turn, and e has to wait
  // for the next key. So Back goes from d to b, which uses it, and Menu goes to e.
  d->heard = [&] { c->remove(), listener('e', true); };
  rig.key(Key::Back);
  rig.key(Key::Menu);
  EXPECT_EQ(story, "dbE");

  // A page keeps them from all but itself and what it lies on.
  story.clear();
  auto* page = put(listener('f', false), make<Modal>(-5));
  // Younger than the page but not lying on it, so it hears nothing until the page is hidden.
  listener('g', true);
  rig.key(Key::Back);
  page->setVisible(false);
  rig.key(Key::Back);
  EXPECT_EQ(story, "fg");

  // One that has slid off the window hears of none.
  story.clear();
  listener('h', true)->setAt({-stage().windowSize().w, 0});
  rig.key(Key::Back);
  EXPECT_EQ(story, "g");
}

} // namespace
} // namespace eng
