/*
 * Builds small trees of nodes in a rig and changes them at awkward moments: while they enter,
 * leave, are drawn or die. Node subclasses write their hooks to a story or run a function from a
 * table inside them, and the tests then compare order, counts, parents and whether a node is on
 * stage. Two rules return throughout: a node enters and leaves once however its hooks interfere,
 * and a node that lost its place inside a hook stays usable until that work is done. Later tests
 * turn to order, geometry, reach, opacity and nodes outside any scene.
 */
#include "engine/app/rig.h"
#include "engine/draw/sprite.h"

#include <gmock/gmock.h>

namespace eng {
namespace {
using testing::ElementsAre;

// Writes each hook to a shared story. The story is held by reference, so it must be declared
// before the rig and the nodes that write to it, even as these die.
struct Told : Node {
  std::string name;
  std::vector<std::string>& story;
  Told(std::string name, std::vector<std::string>& story) : name(std::move(name)), story(story) {}
  ~Told() override { story.push_back("~" + name); }
  void onEnter() override {
    story.push_back(name + " enters");
    // The base call lets the children enter, so their lines fall between the two lines of this
    // node.
    Node::onEnter();
    story.push_back(name + " entered");
  }
  void onEnterTransitionDidFinish() override {
    story.push_back(name + " settled");
    Node::onEnterTransitionDidFinish();
  }
  void onExitTransitionDidStart() override {
    story.push_back(name + " leaves");
    Node::onExitTransitionDidStart();
  }
  void onExit() override {
    // Tells whether the node is still attached while it leaves, as a hook may need its parent.
    story.push_back(name + (parent() ? " exits" : " exits alone"));
    Node::onExit();
  }
};

TEST(Nodes, EnterAndLeaveInOrder) {
  std::vector<std::string> story;
  Rig rig;
  auto parent = make<Told>("parent", story);
  // Added first but with the higher z, so it enters, settles and leaves after its sibling: the
  // order follows z, not the order of the calls.
  parent->add(make<Told>("late", story), 1);
  parent->add(make<Told>("early", story));
  EXPECT_TRUE(story.empty());
  // Entering goes down the tree and back up, and only then is the whole tree told that it has
  // settled, parents before children.
  rig.scene()->add(parent);
  EXPECT_THAT(story, ElementsAre("parent enters", "early enters", "early entered", "late enters", "late entered",
                                 "parent entered", "parent settled", "early settled", "late settled"));
  story.clear();
  parent->remove();
  parent = nullptr;
  EXPECT_THAT(story, ElementsAre("parent leaves", "early leaves", "late leaves", "parent exits", "early exits",
                                 "late exits", "~parent", "~early", "~late"));
}

TEST(Nodes, AddedWhileEnteringEnterOnce) {
  struct Builder : Told {
    using Told::Told;
    bool before = false;
    void onEnter() override {
      // The node has not entered yet, so the child just joins the list and enters with the others
      // in the base call. A child added after the base call has to enter at once. Neither may
      // enter twice or be missed.
      if (before) add(make<Told>("a", story));
      Told::onEnter();
      if (!before) add(make<Told>("b", story));
    }
  };
  std::vector<std::string> story;
  Rig rig;
  auto early = make<Builder>("early", story), late = make<Builder>("late", story);
  early->before = true;
  rig.scene()->add(early);
  EXPECT_THAT(story,
              ElementsAre("early enters", "a enters", "a entered", "early entered", "early settled", "a settled"));
  story.clear();
  rig.scene()->add(late);
  EXPECT_THAT(story, ElementsAre("late enters", "late entered", "b enters", "b entered", "late settled", "b settled"));
}

TEST(Nodes, HooksChangeTheirParent) {
  struct Rebel : Node {
    std::function<void(Rebel&)> leaving;
    void onExit() override {
      // The base call comes first, so the function runs when the rebel has left the stage but
      // still has its parent, which the cases below rely on.
      Node::onExit();
      if (leaving) leaving(*this);
    }
  };
  struct Case {
    const char* name;
    void (*leaving)(Rebel&);
    int before, after; // children beside the rebel
  };
  // Each case disturbs the removal that is under way. Adding itself again must not win over it:
  // the rebel still ends without a parent and two children remain.
  const Case cases[] = {
      {"removes itself again", [](Rebel& r) { r.remove(); }, 2, 2},
      {"adds to the parent", [](Rebel& r) { r.parent()->add(make<Node>()); }, 2, 3},
      {"removes a sibling", [](Rebel& r) { r.parent()->child(1)->remove(); }, 2, 1},
      {"clears the parent", [](Rebel& r) { r.parent()->clear(); }, 2, 0},
      {"removes the parent", [](Rebel& r) { r.parent()->remove(); }, 2, 2},
      {"adds itself again", [](Rebel& r) { r.parent()->add(&r); }, 2, 2},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(test.name);
    Rig rig;
    auto parent = make<Node>();
    rig.scene()->add(parent);
    parent->add(make<Node>(), 0, 1);
    auto rebel = make<Rebel>();
    // The rebel stands between its siblings, so changes to the list can touch both sides of its
    // place.
    parent->add(rebel);
    parent->add(make<Node>(), 0, 2);
    EXPECT_EQ(parent->count(), test.before + 1);
    rebel->leaving = test.leaving;
    rebel->remove();
    EXPECT_EQ(parent->count(), test.after);
    EXPECT_EQ(rebel->parent(), nullptr);
    EXPECT_FALSE(rebel->onStage());
  }
}

// A page with a child and its sibling, one of which ends itself or the page in one of its hooks.
TEST(Nodes, MayLeaveFromInsideTheirHooks) {
  struct Guest : Node {
    // The four functions surround the base calls, so a case can act before or after the children
    // of this node have been dealt with.
    std::function<void(Guest&)> entering, entered, exiting, exited;
    int enters = 0, exits = 0;
    Guest() { takeTouches({.afterChildren = true}); }
    void onEnter() override {
      ++enters;
      if (entering) entering(*this);
      Node::onEnter();
      if (entered) entered(*this);
    }
    void onExit() override {
      ++exits;
      if (exiting) exiting(*this);
      Node::onExit();
      if (exited) exited(*this);
    }
  };
  auto leave = [](Guest& guest) { guest.remove(); };
  auto closePage = [](Guest& guest) {
    if (guest.parent()) guest.parent()->remove();
  };
  struct Case {
    const char* name;
    // The first name is a pointer to one of the four members of Guest, the second an ordinary
    // function that is put into that member.
    std::function<void(Guest&)> Guest::*hook, does;
    int siblingEnters;
    bool pageStays;
  };
  // A child that leaves alone does not keep its sibling from entering. If it closes the page while
  // entering, the sibling must not enter at all, since its page is no longer on stage.
  const Case cases[] = {
      {"leaves before it has entered", &Guest::entering, leave, 1, true},
      {"leaves when it has entered", &Guest::entered, leave, 1, true},
      {"closes the page before it has entered", &Guest::entering, closePage, 0, false},
      {"closes the page when it has entered", &Guest::entered, closePage, 0, false},
      {"closes the page before it has left", &Guest::exiting, closePage, 1, false},
      {"closes the page when it has left", &Guest::exited, closePage, 1, false},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(test.name);
    Rig rig;
    auto page = make<Guest>(), child = make<Guest>(), sibling = make<Guest>();
    (*child).*test.hook = test.does;
    page->add(child);
    page->add(sibling);
    rig.scene()->add(page);
    // In the cases of entering the child is off the stage already, and this must not make it leave
    // again: exits stays at 1. In the others this call sets off the hook.
    child->remove();
    EXPECT_FALSE(child->onStage());
    EXPECT_EQ(child->exits, 1);
    EXPECT_EQ(sibling->enters, test.siblingEnters);
    EXPECT_EQ(page->onStage(), test.pageStays);
    EXPECT_EQ(sibling->onStage(), test.pageStays);
  }

  Rig rig;
  auto child = make<Guest>();
  // The scene is being cleared while this hook adds to it. The new node was not among those to go,
  // so clearing must not sweep it away.
  child->exited = [](Guest& guest) { guest.parent()->add(make<Node>(), 0, 7); };
  rig.scene()->add(child);
  rig.scene()->clear();
  EXPECT_TRUE(rig.scene()->child(7)) << "what comes while the others go stays";
}

// Cards in battle end their page, their siblings or the order of all while these enter, leave or die.
TEST(Nodes, MayTakeTheirParentWithThem) {
  struct Guest : Node {
    std::function<void(Guest&)> entering, exiting;
    void onEnter() override {
      if (entering) entering(*this);
      Node::onEnter();
    }
    void onExit() override {
      if (exiting) exiting(*this);
      Node::onExit();
    }
  };
  Rig rig;
  std::vector<std::string> story;
  // No other reference is kept, so the removal inside the hook takes away the last owner while add
  // is still at work on the page.
  auto* page = put(rig.scene(), make<Told>("page", story)); // held by the scene alone
  story.clear();
  auto guest = make<Guest>();
  guest->entering = [](Guest& guest) { guest.parent()->remove(); };
  page->add(guest);
  // The page can still be asked after its removal. It dies in the next step, and not inside the
  // call that it was serving.
  EXPECT_EQ(page->count(), 1);
  EXPECT_THAT(story, ElementsAre("page leaves", "page exits"));
  rig.step();
  EXPECT_EQ(story.back(), "~page");
  EXPECT_FALSE(guest->onStage());

  // Moved to the front or the back by the first, the others still enter and leave with their parent.
  for (int z : {-1, 1}) {
    auto row = make<Node>();
    auto first = make<Guest>(), second = make<Guest>(), third = make<Guest>();
    for (auto& one : {first, second, third}) row->add(one);
    // Reorders the siblings while the parent walks through them, once on entering and again on
    // leaving. With -1 they jump ahead of the place already reached, where a plain index would
    // miss them.
    const auto move = [&, z](Guest&) {
      third->setZ(third->z() + z);
      second->setZ(second->z() + z);
    };
    first->entering = first->exiting = move;
    rig.scene()->add(row);
    EXPECT_TRUE(second->onStage() && third->onStage()) << z;
    row->remove();
    EXPECT_FALSE(second->onStage() || third->onStage()) << z;
  }

  // A hook puts the new parent below the child that was to be added there.
  auto* child = put(rig.scene(), make<Guest>());
  Ref<Node> below = make<Node>();
  // To go below its new parent the child must first leave the scene, and its hook then makes that
  // parent its own child. Going on would close a circle, so the add is given up and the child has
  // no parent.
  child->exiting = [&](Guest& guest) { guest.add(below); };
  below->add(child);
  EXPECT_EQ(below->parent(), child);
  EXPECT_EQ(child->parent(), nullptr);
  child->exiting = nullptr;

  // Off any scene, a dying parent's children may remove each other.
  auto alone = make<Node>();
  Ref<Guest> one = make<Guest>(), other = make<Guest>();
  alone->add(one);
  // These nodes keep the two guests far apart in the list, so the removal concerns a child that
  // the dying parent has not reached yet.
  for (int i = 0; i < 9; ++i) alone->add(make<Node>());
  alone->add(other);
  one->exiting = [&](Guest&) { other->remove(); };
  // Without this the children would not be running, and the death of their parent would call no
  // hook for leaving.
  alone->runAlone(true);
  alone = nullptr;
  EXPECT_FALSE(one->onStage() || other->onStage());
  EXPECT_FALSE(one->parent() || other->parent());
}

TEST(Nodes, LiveToTheEndOfTheFrameWhenTheyRefuseToStay) {
  struct Refused : Node {
    void onEnter() override {
      Node::onEnter();
      remove();
    }
  };
  Rig rig;
  // The bare pointer stays readable although the node has removed itself inside its hook. After
  // the step one object is left, the scene.
  auto* refused = put(rig.scene(), make<Refused>());
  EXPECT_FALSE(refused->onStage());
  rig.step();
  EXPECT_EQ(rig.alive(), 1);
}

// Spells the children in list order by their tags, so it works for tags from 0 to 9.
std::string order(Node& node) {
  std::string tags;
  for (int i = 0; i < node.count(); ++i) tags += char('0' + node.childAt(i)->tag());
  return tags;
}

TEST(Nodes, StandInOrderOfZThenOfAdding) {
  auto node = make<Node>();
  // The smallest int is written as a difference because its positive counterpart does not fit into
  // an int. Next to 999999999 it also rules out comparing by subtraction, which would overflow.
  const int z[] = {0, 999999999, -10, 0, -2147483647 - 1, 5};
  for (int i = 0; i < 6; ++i) node->add(make<Node>(), z[i], i);
  EXPECT_EQ(order(*node), "420351");
  // Setting the value that it already has still moves the child: 0 goes behind 3, its equal.
  node->child(0)->setZ(0); // now the last among its equals
  EXPECT_EQ(order(*node), "423051");
  node->child(1)->setZ(-10);
  EXPECT_EQ(order(*node), "421305");
  EXPECT_EQ(node->child(7), nullptr);
  EXPECT_EQ(node->child(-1), nullptr);
  EXPECT_EQ(node->childAt(6), nullptr);
  // Adding a child that is already here moves it instead of listing it twice, and its old tag 3
  // survives the new z.
  node->add(node->child(3), 9); // moved, with its tag
  EXPECT_EQ(order(*node), "421053");
}

// Any child may change the list while it is drawn; nobody else is left out or drawn twice.
TEST(Nodes, ChangeWhileTheyAreDrawn) {
  struct Drawn : Node {
    std::string& story;
    std::function<void(Drawn&)> drawn;
    explicit Drawn(std::string& story) : story(story) {}
    void visit(Painter& painter) override {
      Node::visit(painter);
      // The function is taken out before it runs, so it acts in the first drawing and not in the
      // second.
      if (drawn) std::exchange(drawn, nullptr)(*this);
      // Reads its own tag after it may have removed itself, so a removed node must live until its
      // visit is over.
      story += char('0' + tag());
    }
  };
  struct Case {
    const char* name;
    void (*drawn)(Drawn&);
    const char *first, *second;
  };
  // The child with tag 2 acts in the middle of the pass. What it puts behind itself is drawn in
  // the same pass, even 0, which was drawn before. What it adds in front waits for the next pass,
  // but 3, sent to the back before its turn, is still drawn.
  const Case cases[] = {
      {"removes itself", [](Drawn& d) { d.remove(); }, "01234", "0134"},
      {"removes the one before", [](Drawn& d) { d.parent()->child(1)->remove(); }, "01234", "0234"},
      {"removes the next", [](Drawn& d) { d.parent()->child(3)->remove(); }, "0124", "0124"},
      {"adds before", [](Drawn& d) { d.parent()->add(make<Drawn>(d.story), -9, 5); }, "01234", "501234"},
      {"adds behind", [](Drawn& d) { d.parent()->add(make<Drawn>(d.story), 0, 5); }, "012345", "012345"},
      {"goes to the end", [](Drawn& d) { d.parent()->child(0)->setZ(0); }, "012340", "12340"},
      {"sends the next to the back", [](Drawn& d) { d.parent()->child(3)->setZ(-9); }, "01243", "30124"},
      {"moves the last twice",
       [](Drawn& d) {
         d.parent()->child(4)->setZ(-9);
         d.parent()->child(4)->setZ(0);
       },
       "01234", "01234"},
      {"ends the one that it has sent to the back",
       [](Drawn& d) {
         // A child that was moved ahead is remembered for this pass, and removing it has to clear
         // that too, or it would be drawn although it is gone.
         d.parent()->child(3)->setZ(-9);
         d.parent()->child(3)->remove();
       },
       "0124", "0124"},
      {"clears", [](Drawn& d) { d.parent()->clear(); }, "012", ""},
      {"removes the parent", [](Drawn& d) { d.parent()->remove(); }, "01234", ""},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(test.name);
    std::string story;
    Rig rig;
    Node* parent = rig.scene()->add(make<Node>());
    for (int i = 0; i < 5; ++i) parent->add(make<Drawn>(story), 0, i);
    static_cast<Drawn*>(parent->child(2))->drawn = test.drawn;
    rig.drawn();
    EXPECT_EQ(story, test.first);
    story.clear();
    rig.drawn();
    EXPECT_EQ(story, test.second);
  }
}

// Where the content box of each kind lies, and around what it is scaled and turned.
TEST(Nodes, StandWhereTheirKindPutsThem) {
  // The layer in the table takes its size from this design, so the rig has to exist before the
  // cases are built.
  Rig rig({640, 960});
  auto sized = [](Ref<Node> node, Vec anchor) {
    node->setSize({100, 40});
    node->setAnchor(anchor);
    return node;
  };
  struct Case {
    const char* name;
    Ref<Node> node;
    Rect box;    // at (10, 20)
    Rect turned; // scaled by 2 and turned by a quarter, clockwise
  };
  // A quarter turn swaps the sides: 100 by 40 at double scale becomes 80 by 200. The plain node
  // turns around its place, so its box reaches down from 20 to -180. The layer has its corner at
  // its place but turns around its middle (330, 500), which gives x = 330 - 960 = -630.
  const Case cases[] = {
      {"node", make<Node>(), {10, 20, 0, 0}, {10, 20, 0, 0}},
      {"sized node", sized(make<Node>(), {0, 0}), {10, 20, 100, 40}, {10, -180, 80, 200}},
      {"layer", make<Layer>(), {10, 20, 640, 960}, {-630, -140, 1920, 1280}},
      {"sprite", sized(make<Sprite>(), {0.5f, 0.5f}), {-40, 0, 100, 40}, {-30, -80, 80, 200}},
      {"anchor outside", sized(make<Sprite>(), {-1, 2}), {110, -60, 100, 40}, {-150, -380, 80, 200}},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(test.name);
    auto expectBox = [](Rect box, Rect expected) {
      EXPECT_NEAR(box.x, expected.x, 1e-3);
      EXPECT_NEAR(box.y, expected.y, 1e-3);
      EXPECT_NEAR(box.w, expected.w, 1e-3);
      EXPECT_NEAR(box.h, expected.h, 1e-3);
    };
    Node& node = *test.node;
    node.setAt({10, 20});
    expectBox(node.box(), test.box);
    node.setScale(2);
    node.setTurn(90);
    expectBox(node.box(), test.turned);

    auto parent = make<Layer>(); // children are placed from the lower-left corner of the unscaled box
    parent->setAt({1000, 0});
    parent->add(test.node);
    expectBox(node.worldBox(), {test.turned.x + 1000, test.turned.y, test.turned.w, test.turned.h});
    // Going to the world and back must return the same point, which checks that the two
    // conversions undo each other under scale, turn and parent.
    Vec there = node.fromWorld(node.toWorld(Vec{3, 4}));
    EXPECT_NEAR(there.x, 3, 1e-3);
    EXPECT_NEAR(there.y, 4, 1e-3);
  }
}

TEST(Nodes, ScaledToNothingAreOutOfReach) {
  Rig rig;
  auto* parent = put(rig.scene(), make<Node>());
  auto* child = put(parent, make<Sprite>(), {.at = {50, 50}});
  child->setSize({20, 20});
  struct Case {
    const char* name;
    void (*change)(Node& parent);
    bool reachable;
  };
  // The cases share one parent and build on each other, so their order matters: each change starts
  // from what the previous one left.
  const Case cases[] = {
      {"as it is", [](Node&) {}, true},
      {"parent flat", [](Node& p) { p.setScaleX(0); }, false},
      {"parent there again", [](Node& p) { p.setScale(1); }, true},
      {"parent hidden", [](Node& p) { p.setVisible(false); }, false},
      {"parent clips it off",
       [](Node& p) {
         p.setVisible(true), p.setSize({40, 100}), p.setClip(true);
       },
       false},
      {"parent clips beside it",
       [](Node& p) {
         // The point (50, 50) now lies on the corner of the clipping box, and the edge still
         // counts as inside.
         p.setSize({50, 50});
       },
       true},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(test.name);
    test.change(*parent);
    EXPECT_EQ(child->reachable({50, 50}), test.reachable);
  }
  // A scale of 0 cannot be undone, so the conversion has to answer with a point far outside
  // instead of dividing by zero. One flat axis is enough for that.
  for (Vec scale : {Vec{0, 0}, Vec{0, 1}, Vec{1, 0}}) {
    child->setScaleX(scale.x);
    child->setScaleY(scale.y);
    Vec far = child->fromWorld({50, 50});
    EXPECT_FALSE((Rect{-100000, -100000, 200000, 200000}).has(far));
    EXPECT_EQ(far.x, far.x); // no NaN
  }
}

TEST(Nodes, PassColourAndOpacityOnlyWhenTold) {
  struct Proud : Sprite {
    using Sprite::Sprite;
    bool inherits() const override { return false; }
  };
  Rig rig;
  auto dot = [] { return frameOf(Texture::whitePixel()); };
  auto* parent = put(rig.scene(), make<Sprite>(dot()), {.opacity = 128});
  auto* child = put(parent, make<Sprite>(dot()), {.opacity = 204});
  // Refuses to inherit, so its 77 stays the same when the parent begins to pass its opacity on.
  put(parent, make<Proud>(dot()), {.opacity = 77});
  auto opacities = [&] {
    std::vector<int> list;
    for (auto& drawn : rig.drawn()) list.push_back(drawn.opacity);
    return list;
  };
  EXPECT_THAT(opacities(), ElementsAre(128, 204, 77));
  // The first switch passes on opacity: 204 * 128 / 255 is about 102. Just the drawn value
  // changes, and the child keeps its own 204.
  parent->cascade(true, false);
  EXPECT_THAT(opacities(), ElementsAre(128, 102, 77));
  EXPECT_EQ(child->opacity(), 204);

  auto plain = make<Node>();
  // A plain node draws nothing of its own and ignores both setters.
  plain->setOpacity(3);
  plain->setColor(black);
  EXPECT_EQ(plain->opacity(), 255);
  EXPECT_EQ(plain->color(), white);
  EXPECT_FALSE(tintable(plain.get()));
  EXPECT_TRUE(tintable(child));
}

Node beforeMain; // needs no stage, and goes at exit

TEST(Nodes, ServeAsPlainRecords) {
  Rig rig;
  // The node was not created by make and is not on the heap, so neither adding nor removing may
  // ever delete it. It leaves before the rig goes.
  rig.scene()->add(&beforeMain);
  beforeMain.everyFrame(true);
  rig.step();
  beforeMain.remove();

  auto alone = make<Node>();
  int calls = 0;
  // The timer belongs to a child of a node outside any scene and waits. Running the parent alone
  // wakes the whole branch, and its death silences the timer.
  alone->add(make<Node>())->every("t", 0, [&] { ++calls; });
  rig.step();
  EXPECT_EQ(calls, 0);
  alone->runAlone(true);
  rig.step();
  EXPECT_EQ(calls, 1);
  alone = nullptr;
  rig.step();
  EXPECT_EQ(calls, 1);
}

} // namespace
} // namespace eng
