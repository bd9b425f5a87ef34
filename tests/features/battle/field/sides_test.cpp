/*
 * Brings sides into an arena, calls their entrances, runs and blows directly, and checks where
 * cards end and what is told back. Places count from 1 here, one more than the ids. The second
 * fixture does without sides and moves the ground alone, from wave to wave or along a tower, with
 * a delegate that counts arrivals. The number of frames stepped belongs to each check, since it
 * decides whether a movement is still under way or over.
 */
#include "arena.h"
#include "battle/field/battlefield.h"
#include "battle/view/battle_ui.h"
#include "data/skills.h"
#include "engine/text/digits.h"
#include "ui/hero_card.h"
#include "ui/pictured.h"

using namespace eng;
using namespace testing;

namespace {

struct Sides : GamePictures {
  Arena* arena = put(rig.scene(), make<Arena>());
  static battle::Soldier at(int place, int type = 0) { return Arena::soldier(place - 1, 1006115, type); }
};

TEST_F(Sides, EachHasItsPlace) {
  // The spot depends on the number of soldiers, the place and the kind of boss. The last two
  // cases, place 4 of three and a side of six, have no spot and give {0, 0}.
  const struct {
    bool enemy;
    int count, place, type;
    Vec at;
  } cases[] = {
      {false, 1, 1, 0, {120, 175}}, // as the first of three
      {false, 3, 3, 0, {160, 75}},  {false, 4, 2, 0, {60, 105}}, {false, 5, 4, 0, {260, 105}},
      {true, 3, 1, 0, {120, 305}},  {true, 3, 3, 2, {160, 375}}, // a great boss stands nearer
      {true, 4, 4, 2, {160, 405}},  {false, 3, 4, 0, {0, 0}},    {false, 6, 1, 0, {0, 0}},
  };
  for (auto& one : cases) {
    // All soldiers of a case are copies with the same place, and the first card is looked at.
    std::vector<battle::Soldier> soldiers(size_t(one.count), at(one.place, one.type));
    auto* side = arena->bring(one.enemy, soldiers);
    EXPECT_EQ(side->getCardNodeBattlePosition(*side->getCardNodeList()[0]), one.at) << one.count << ": " << one.place;
  }
}

TEST_F(Sides, TellWhenTheyHaveComeIn) {
  // This pet points at one card that is there and one that is not; idle points at none. No such
  // pet may keep an entrance from ending.
  battle::Pet pet;
  pet.set_id("pet");
  pet.set_no(3002322);
  pet.add_target("0");
  pet.add_target("gone");
  auto idle = pet;
  idle.clear_target();
  using Entrance = void (BattleArrayNode::*)();
  const struct {
    const char* name;
    bool enemy;
    std::vector<battle::Soldier> soldiers;
    std::vector<battle::Pet> pets;
    Entrance entrance;
  } cases[] = {
      {"the player's", false, {at(1), at(2), at(3)}, {pet, idle}, &BattleArrayNode::cardAppearAction},
      {"nobody of his", false, {}, {}, &BattleArrayNode::cardAppearAction},
      {"the enemy's", true, {at(1), at(2), at(3, 1)}, {}, &BattleArrayNode::cardAppearAction},
      {"nobody of them", true, {}, {idle}, &BattleArrayNode::cardAppearAction},
      {"in a demo battle", false, {at(1), at(2)}, {}, &BattleArrayNode::startSelfShowAnimationInShowBattle},
      {"back to life", false, {at(1), at(2)}, {pet}, &BattleArrayNode::reviveShowAnimation},
      {"nobody back to life", false, {}, {}, &BattleArrayNode::reviveShowAnimation},
      {"away", false, {at(1)}, {}, &BattleArrayNode::gotoEmbattle},
  };
  for (auto& one : cases) {
    SCOPED_TRACE(one.name);
    arena->redShown = arena->blueShown = 0;
    auto* side = arena->bring(one.enemy, one.soldiers, {}, one.pets);
    for (auto& card : side->getCardNodeList()) card->setAt(side->getCardNodeBattlePosition(*card));
    (side->*one.entrance)();
    // Ten seconds, enough for the longest entrance.
    rig.step(1. / 60, 600);
    // The bool counts as 1 or 0: one message for the side itself, even if it is empty, and none
    // for the other.
    EXPECT_EQ(arena->redShown, !one.enemy);
    EXPECT_EQ(arena->blueShown, one.enemy);
    for (auto& card : side->getCardNodeList()) {
      EXPECT_EQ(card->at(), side->getCardNodeBattlePosition(*card));
      EXPECT_EQ(card->scale(), 1);
      EXPECT_EQ(card->tiltX(), 0);
    }
    // Whatever turns the scene during an entrance must have been undone.
    EXPECT_EQ(rig.scene()->turn(), 0);
  }
}

TEST_F(Sides, ChangeTheirPlacesAndTakeInNewCards) {
  auto* side = arena->bring(false, {at(1), at(2), at(3), at(4), at(5)});
  auto* last = side->getCardNodeById("4");
  // The first has id "4", the last card of the side, and goes to place 1; the second is a boss
  // with a new id, who takes place 2.
  auto moved = at(5), joined = at(2, 2);
  moved.set_position(1);
  joined.set_id("new");
  // Both changes are given before a frame passes, and each has to report its own end.
  side->changeFormation(2, moved);
  side->changeFormation(2, joined);
  rig.step(1. / 60, 300);
  EXPECT_EQ(arena->changesOver, 2);
  EXPECT_EQ(last->at(), (Vec{120, 175}));
  auto* card = side->getCardNodeById("new");
  ASSERT_TRUE(card);
  EXPECT_EQ(card->at(), (Vec{200, 175}));
  EXPECT_EQ(card->picture()->scale(), 1);
  EXPECT_EQ(card->z(), 0);
}

TEST_F(Sides, HeadsRunAlongTheTimeBarAndBeginAnewBehindItsEnd) {
  auto* hud = arena->hud = put(arena, YBattleUI::create());
  auto* side = arena->bring(false, {at(1), at(2)});
  battle::MoveEvent event;
  // The event names three soldiers, the side has two; the third must simply find no card.
  for (int i = 0; i < 3; i++) {
    auto* soldier = event.add_soldier();
    *soldier = at(i + 1);
    soldier->set_distance(i == 0 ? 200 : 30); // the second one starts a new lap
  }
  side->timeStartAction(event);
  side->timeMoveAction(.5f);
  // Halfway from 40 to 200.
  EXPECT_EQ(hud->childAt(0)->at().x, 120);
  EXPECT_EQ(hud->childAt(1)->at().x, 20) << "from the left end on, never outside";
  side->timeStopAction(); // the frame that ends the run is not shown before
  EXPECT_EQ(hud->childAt(0)->at().x, 200);
  EXPECT_EQ(hud->childAt(1)->at().x, 30);

  // A jump back is no new lap, though the next run begins before it is over.
  auto* skill = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(100341);
  battle::Target target;
  target.mutable_jump()->set_value(0);
  auto& card = *side->getCardNodeById("0");
  // Each kind of jump is cut short after two frames by a run to 50. The head must end there fully
  // opaque, with nothing left of the jump.
  for (int way : {1, 2, 3}) {
    skill->setBlinkEffType(way);
    card.setHeroStep(200);
    card.beAttackAction(card, *skill, target);
    rig.step(.1, 2);
    card.timeStartAction(50);
    card.timeMoveAction(0);
    EXPECT_GT(hud->childAt(0)->at().x, 0);
    card.timeMoveAction(1);
    EXPECT_EQ(hud->childAt(0)->at(), (Vec{50, 5}));
    EXPECT_EQ(hud->childAt(0)->opacity(), 255);
  }
  // The heads belong to the hud, not to the side, so they have to leave along with their cards.
  side->remove();
  // Otherwise the arena would still point to the removed side.
  arena->red = nullptr;
  EXPECT_EQ(hud->count(), 0);
}

TEST_F(Sides, DamageOfManyAddsUpInOneFigure) {
  arena->bring(true, {at(1)});
  auto* card = arena->blue->getCardNodeList()[0].get();
  // Close to the right edge, which is at 320, so that the figure has to be held inside.
  card->setAt({300, 470});
  // While this is on, hits add up: 100 + 20 + 3 = 123. Switching it off takes the sum away.
  card->setIsBeConverge(true);
  for (int damage : {100, 20, 3}) card->showDamange(damage, false);
  rig.step(.1, 30);
  ASSERT_EQ(arena->figures->count(), 1);
  auto* figure = arena->figures->childAt(0);
  EXPECT_EQ(as<Digits>(figure->childAt(0))->text(), ":123");
  EXPECT_LT(figure->box().x + figure->box().w, 320);
  card->setIsBeConverge(false);
  EXPECT_EQ(arena->figures->count(), 0);
  for (int i = 0; i < 4; i++) card->showDamange(77, i == 2); // each has room
  // Compares each pair once, six in all, and none may share an area.
  for (int i = 0; i < 4; i++)
    for (int k = 0; k < i; k++) {
      const Rect shared = arena->figures->childAt(i)->box().cut(arena->figures->childAt(k)->box());
      EXPECT_LE(shared.w * shared.h, 0) << i << ", " << k;
    }
}

TEST_F(Sides, StatesAlsoEndBehindAnotherFigure) {
  auto* side = arena->bring(false, {at(1)});
  auto& card = *side->getCardNodeList()[0];
  auto* own = card.picture();
  // Counted before any state, to see at the end that nothing stays behind.
  const int parts = own->count();
  auto* skill = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(100341);
  skill->setSkillChangeSheep(1);
  enum { Ice = 2, Sheep = 7 };
  for (int state : {Ice, Sheep}) {
    battle::Target bound, changed;
    bound.add_bound()->set_kind(state);
    bound.mutable_bound(0)->set_hit(true);
    changed.mutable_transform()->set_hero_no(1002114);
    // The state comes first, then the other figure. Ice moves on to the new picture, while what
    // the sheep added stays with the card's own picture.
    for (auto* blow : {&bound, &changed}) {
      card.beAttackAction(card, *skill, *blow);
      rig.step(.1, 10);
    }
    EXPECT_EQ(bool(card.picture()->child(LHearCard::stateTag)), state == Ice) << "it goes along";
    EXPECT_EQ(own->count() > parts, state == Sheep);
    // The sheep ends while the own picture is out of use, and must be cleared from there. Ending
    // it again after the return must change nothing.
    if (state == Sheep) card.unBoundAction(state);
    card.cardRestore();
    rig.step(.1, 10);
    EXPECT_EQ(bool(card.picture()->child(LHearCard::stateTag)), state == Ice) << "and back";
    card.unBoundAction(state);
    EXPECT_EQ(card.picture(), own);
    EXPECT_EQ(own->count(), parts) << state;
  }
}

TEST_F(Sides, SharesStayWithinTheirBars) {
  battle::Soldier soldier = at(1);
  // NaN compares false with everything, so it needs a case besides the rates that are too high and
  // too low.
  for (auto [rate, percent] : {std::pair{.57f, 57}, {1e30f, 100}, {-1e30f, 0}, {std::nanf(""), 0}}) {
    soldier.set_hp_rate(rate);
    EXPECT_NEAR(BattleCardInfo(soldier).hpPercent, percent, 1);
  }
}

TEST_F(Sides, AHeroWhoLendsHisSkillStandsOnTheFieldForAllOthers) {
  // The second list holds those who lend a skill. "0" is in both lists and counts as a fighter
  // until he dies; "1" is in the second alone.
  auto* side = arena->bring(false, {at(1)}, {at(1), at(2)});
  EXPECT_FALSE(side->getCardNodeById("0")->onlyLinks());
  EXPECT_TRUE(side->getCardNodeById("1")->onlyLinks());
  side->cardDeadNotify(*side->getCardNodeById("0"));
  ASSERT_TRUE(side->getCardNodeById("0")) << "his skill still links";
  EXPECT_TRUE(side->getCardNodeById("0")->onlyLinks());
}

struct Ground : GamePictures {
  int arrivals = 0;
  eng::Ref<BattleFieldShow> field = make<BattleFieldShow>();
  Node *below = rig.scene()->add(make<Node>()), *above = rig.scene()->add(make<Node>());
  Ground() {
    // The delegate counts, so that a second arrival would also be noticed.
    field->setDelegate([this] { arrivals++; });
  }
};

TEST_F(Ground, MovesFromWaveToWave) {
  field->showBattleScene(2, below, above, 3);
  auto *map = field->childAt(0), *sky = above->childAt(0);
  EXPECT_EQ(map->at(), (Vec{160, 0}));
  field->moveAction(.4f, 2);
  // After 2.3 seconds the ground is still on its way; three more must bring one arrival. Map and
  // sky both go down by 240.
  rig.step(.1, 23);
  EXPECT_EQ(arrivals, 0);
  rig.step(.1, 30);
  EXPECT_EQ(arrivals, 1);
  EXPECT_EQ(map->at(), (Vec{160, -240}));
  EXPECT_EQ(sky->at(), (Vec{0, -240}));
  auto one = make<BattleFieldShow>();
  // With a single wave the ground begins at -480.
  one->showBattleScene(999, below, above, 1);
  EXPECT_EQ(one->childAt(0)->at(), (Vec{160, -480})); // the top of the picture, which is another map's
}

TEST_F(Ground, OfATowerRunsOnUntilTheBossIsReached) {
  field->showPushTowerBattleScene(false, 1);
  rig.scene()->add(field);
  auto* strip = field->childAt(0);
  EXPECT_EQ(strip->count(), 2);
  field->movePtBattle();
  // A second start must not add to the speed: one second gives 120.
  field->movePtBattle(); // no faster
  rig.step(1. / 60, 60);
  EXPECT_EQ(strip->at().y, -120);
  // Two long frames make a tenth of a second, thus 12 more: the way depends on time, not on the
  // number of frames.
  rig.step(.05, 2);
  EXPECT_EQ(strip->at().y, -132);
  rig.step(1. / 60, 600);
  // Ten seconds pass many pieces, so those left behind have to be taken away.
  EXPECT_LE(strip->count(), 3);
  EXPECT_EQ(arrivals, 0);
  field->moveToBossPtBattle();
  rig.step(1. / 60, 900);
  EXPECT_EQ(arrivals, 1);
  auto* boss = as<Sprite>(strip->childAt(strip->count() - 1));
  // The strip stops where the upper edge of the boss's piece is exactly at 480.
  EXPECT_EQ(strip->at().y + boss->at().y + boss->size().h, 480);
  EXPECT_THAT(boss->frame()->name, HasSubstr("pt_1_2"));
  // Stopping is no arrival, so the count stays.
  field->stopPtBattle(false);
  EXPECT_EQ(arrivals, 1);

  auto missing = make<BattleFieldShow>();
  // A tower without pictures gives an empty strip.
  missing->showPushTowerBattleScene(true, 99);
  EXPECT_EQ(missing->childAt(0)->count(), 0);
}

} // namespace
