// Whatever a record asks for, each turn ends once, and everybody is back where he belongs.
#include "arena.h"
#include "data/skills.h"
#include "ui/pictured.h"

#include "battle/view/blood_bar.h"

using namespace eng;
using namespace testing;

namespace {

// The fixture rewrites the rows of the first four skills; 77 is left alone and serves as the
// unknown one.
constexpr int usual = 100011, chain = 100012, each = 100013, odd = 100014, unknown = 77;

using A = Arena;
using Blow = A::Blow;

// The deaths are ids that blue must lose, each listed once, as their number is subtracted from the
// three cards it brings.
struct Case {
  const char* name;
  A::Kind kind;
  std::vector<battle::Attack> attacks;
  std::vector<std::string> deaths{};
  const char* target = "";
};

struct Turns : GamePictures {
  // The rows belong to the shared table of skills, so these changes outlast a test; the next
  // fixture writes the same values again.
  Turns() {
    const auto change = [](int skill, int attacker, int receptor, int effect, int hits) {
      auto* row = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(skill);
      row->setSkillAttackerAction(attacker);
      row->setSkillReceptorAction(receptor);
      row->setSkillEffectType(effect);
      row->setHitNum(hits);
    };
    change(usual, 1, 1, 2, 1);
    change(chain, 0, 2, 1, 3);
    change(each, 3, 0, 2, 1);
    change(odd, 9, 0, 9, 0);
  }

  // A case gets a new arena, whose count of ended turns starts afresh and whose dead are back. The
  // cards are put straight onto the places that play() compares with later.
  void begin() {
    if (arena) arena->remove();
    arena = put(rig.scene(), make<Arena>());
    arena->bring(false, {Arena::soldier(0, 1006115), Arena::soldier(1, 1019135), Arena::soldier(2, 1002115)},
                 {linker("link1"), linker("link2")});
    arena->bring(true, {Arena::soldier(0, 1003214), Arena::soldier(1, 1005214), Arena::soldier(2, 1020134)});
    for (auto* side : {arena->red, arena->blue})
      for (auto& card : side->getCardNodeList()) card->setAt(side->getCardNodeBattlePosition(*card));
  }
  static battle::Soldier linker(const std::string& id) {
    // Attacks name their attacker by id, so the links get ids of their own.
    auto one = Arena::soldier(-2, 1012214);
    one.set_id(id);
    return one;
  }
  // Plays a case, then a plain turn in the same arena. A failed ASSERT leaves just this function,
  // so the caller still goes on to the next case.
  void play(const Case& one) {
    SCOPED_TRACE(one.name);
    begin();
    ASSERT_TRUE(arena->turn(one.kind, one.attacks, one.target));
    double seconds = 0;
    // Gives up after about 400 steps, so that a turn that hangs fails instead of blocking the run.
    for (; !arena->turnsOver && seconds < 20; seconds += .05) rig.step(.05);
    EXPECT_EQ(arena->turnsOver, 1) << "after " << seconds;

    // The next turn is one of its own.
    ASSERT_TRUE(arena->turn(A::Plain, {A::attack(0, "1", usual, {{"1"}})}));
    // Steps for ten seconds without looking at the count, so that a late second end of the first
    // turn would show as three. After the case of two deaths, this turn's target is gone as well.
    rig.step(.05, 200);
    EXPECT_EQ(arena->turnsOver, 2);
    for (auto& dead : one.deaths) EXPECT_FALSE(arena->blue->getCardNodeById(dead)) << dead;
    EXPECT_EQ(arena->blue->getCardNodeList().size(), 3 - one.deaths.size());
    for (auto* side : {arena->red, arena->blue})
      for (auto& card : side->getCardNodeList()) {
        // What a skill moves, turns, enlarges or raises must be undone, or the card would carry it
        // into its next turn.
        EXPECT_EQ(card->at(), side->getCardNodeBattlePosition(*card)) << card->getCardInfo().cardId;
        EXPECT_EQ(card->turn(), 0);
        EXPECT_EQ(card->scale(), 1);
        EXPECT_EQ(card->z(), 0);
        EXPECT_TRUE(card->bar()->visible());
      }
    EXPECT_EQ(arena->figures->count(), 0);
  }
  // The scene holds the arena; whoever removes it outside begin() has to clear this pointer, or
  // begin() would use it again.
  Arena* arena = nullptr;
};

TEST_F(Turns, EndOnceWhateverTheyBring) {
  const Blow deadly{"0", 100, 0, true};
  auto rebound = A::attack(0, "0", usual, {{"1"}});
  rebound.mutable_target(0)->mutable_rebound()->set_hp(5);
  rebound.mutable_target(0)->mutable_rebound()->set_skill_no(unknown);
  auto onItself = A::attack(0, "0", usual, {{"0"}});
  // Colour 0 is the attacker's own side: red 0 is its own target, and blue loses nobody.
  onItself.mutable_target(0)->set_color(0);
  auto talent = A::attack(0, "0", each, {{"0"}, {"1"}});
  talent.mutable_skill()->set_genius(true);
  auto item = A::attack(0, "0", usual, {{"0"}});
  item.mutable_skill()->set_item_no(130001);

  // From single blows to combos, converging attacks and links, with ids that are not there and
  // deaths before the last attack mixed in. In the combo with a death in the middle, blue 0 dies
  // in the second attack; the third still has blue 1 to strike, and the turn must end once.
  const Case cases[] = {
      {"one blow", A::Plain, {A::attack(0, "0", usual, {{"1"}})}},
      {"the enemy's", A::Plain, {A::attack(1, "0", each, {{"1"}, {"2"}})}},
      {"from a talent", A::Plain, {talent}},
      {"from equipment", A::Plain, {item}},
      {"from one to the next", A::Plain, {A::attack(0, "0", chain, {{"0"}, {"1"}, {"2"}})}},
      {"nobody to strike", A::Plain, {A::attack(0, "0", usual, {})}},
      {"the target has gone", A::Plain, {A::attack(0, "0", usual, {{"gone"}})}},
      {"some have gone", A::Plain, {A::attack(0, "0", chain, {{"gone"}, deadly, {"gone"}})}, {"0"}},
      {"unknown ways of a skill", A::Plain, {A::attack(0, "0", odd, {{"0"}})}},
      {"an unknown skill", A::Plain, {A::attack(0, "0", unknown, {deadly})}, {"0"}},
      {"strikes itself", A::Plain, {onItself}},
      {"strikes back", A::Plain, {rebound}},
      {"a death told twice", A::Plain, {A::attack(0, "0", usual, {deadly, deadly})}, {"0"}},
      {"two deaths", A::Plain, {A::attack(0, "0", each, {deadly, {"1", 9, 0, true}})}, {"0", "1"}},
      {"a combo with a death in the middle",
       A::Combo,
       {A::attack(0, "0", usual, {{"1"}}), A::attack(0, "0", usual, {deadly}), A::attack(0, "0", each, {{"1"}})},
       {"0"}},
      {"a combo whose next target has gone",
       A::Combo,
       {A::attack(0, "0", usual, {deadly}), A::attack(0, "0", usual, {{"gone"}}), A::attack(0, "0", each, {{"1"}})},
       {"0"}},
      {"all on one",
       A::Converge,
       {A::attack(0, "0", usual, {deadly}), A::attack(0, "1", usual, {deadly}), A::attack(0, "2", each, {deadly})},
       {"0"},
       "0"},
      {"all on one, whom nobody finds",
       A::Converge,
       {A::attack(0, "0", usual, {{"1"}}), A::attack(0, "gone", usual, {{"1"}}), A::attack(0, "1", usual, {{"1"}})},
       {},
       "gone"},
      {"all on one, but the first strikes nobody",
       A::Converge,
       {A::attack(0, "0", usual, {{"gone"}}), A::attack(0, "1", usual, {{"0"}})},
       {},
       "0"},
      {"all on one, one of them twice",
       A::Converge,
       {A::attack(0, "0", usual, {{"0"}}), A::attack(0, "1", usual, {{"0"}}), A::attack(0, "0", usual, {{"0"}})},
       {},
       "0"},
      {"all on one, who is pulled and pushed",
       A::Converge,
       {A::attack(0, "0", usual, {{"0"}}), A::attack(0, "1", chain, {{"0"}}), A::attack(0, "2", usual, {{"0"}})},
       {},
       "0"},
      {"linked skills",
       A::Link,
       {A::attack(0, "0", chain, {deadly, {"1"}}), A::attack(0, "link1", usual, {deadly}),
        A::attack(0, "link2", each, {{"2", 5, 0, true}}), A::attack(0, "1", usual, {{"1"}})},
       {"0", "2"}},
      {"a link whose next one has gone",
       A::Link,
       {A::attack(0, "0", usual, {deadly}), A::attack(0, "gone", usual, {{"1"}}), A::attack(0, "1", usual, {{"1"}})},
       {"0"}},
      {"a link of one", A::Link, {A::attack(0, "0", usual, {{"1"}})}},
  };
  int alive = 0;
  for (int round = 0; round < 2; round++) {
    for (auto& one : cases) play(one);
    // The last arena has to go before the count, or its nodes would be counted; the pointer is
    // cleared for the begin() of the next round.
    arena->remove();
    arena = nullptr;
    rig.step(.05, 2);
    if (round == 0) alive = rig.alive(); // the first round fills the stores of pictures
  }
  EXPECT_EQ(rig.alive(), alive);
}

// Three targets by three hits make nine figures, so a target struck twice would show more. The
// damage is 300 for the whole chain and not once more for each figure.
TEST_F(Turns, AChainStrikesEachTargetOnce) {
  begin();
  arena->turn(A::Plain, {A::attack(0, "0", chain, {{"0"}, {"1"}, {"2"}})});
  rig.step(.05, 200);
  EXPECT_EQ(arena->turnsOver, 1);
  EXPECT_EQ(arena->figuresShown, 3 * 3) << "three blows each";
  EXPECT_EQ(arena->damage, 300);
}

} // namespace
