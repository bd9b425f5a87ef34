// The rules of computed battles, one by one.
#include "battle/simulation/settlement.h"
#include "engine/core/clock.h"
#include "line_ups.h"
#include "support/text.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;

namespace {

// A node on the battle's clock that writes its name at each step and, if told to, stops the clock
// from within that step. Tests use it to see the order of nodes and to let time pass one step at a
// time. The log is held by reference and has to outlive the node.
struct Beat : YTimeProcessNode {
  Beat(YTimeProcessManager& clock, std::string name, std::string& log)
      : YTimeProcessNode(clock), name(std::move(name)), log(log) {
    setUpdate(true);
  }
  void updateAction(float) override {
    log += name;
    if (stops) clock().stopTime();
  }
  void rings() { log += "!"; }
  std::string name;
  std::string& log;
  bool stops = false;
};

// The first start runs a and b and halts before c, so the step is unfinished and no time has been
// counted. The second start goes on with c, which completes one sixtieth of a second, and then
// runs a and b of the next step: "ab" grows to "abcab".
TEST(BattleTime, StopsBetweenTwoNodesAndGoesOnThere) {
  YTimeProcessManager clock;
  std::string log;
  auto a = make<Beat>(clock, "a", log), b = make<Beat>(clock, "b", log), c = make<Beat>(clock, "c", log);
  b->stops = true;
  clock.startTime();
  EXPECT_EQ(log, "ab");
  EXPECT_EQ(clock.getGameProcess(), 0);
  clock.startTime();
  EXPECT_EQ(log, "abcab");
  EXPECT_FLOAT_EQ(clock.getGameProcess(), 1 / 60.f);
  // This drops the place where the clock halted. The next start begins with a again instead of c,
  // so only "ab" is added.
  clock.refreshCallTargetPoint();
  clock.startTime();
  EXPECT_EQ(log, "abcabab");
  c->removeFromTimeManager();
  EXPECT_EQ(clock.nodeCount(), 2);
}

// The bell stops the clock in each step, so one start is one step and count is the number of steps
// until the call. Half a second takes 30 of them but a whole second 61, not 60; a change in the
// way time is added up would show here.
TEST(BattleTime, CallsAfterSoManySteps) {
  for (auto [seconds, steps] : {std::pair{.5f, 30}, {1.f, 61}}) {
    YTimeProcessManager clock;
    std::string log;
    auto bell = make<Beat>(clock, "", log);
    bell->addScheduleOnce(&Beat::rings, seconds);
    bell->addScheduleOnce(&Beat::rings, seconds);
    // Two calls were planned and one is taken back. The single "!" shows that exactly one was
    // left.
    bell->removeSchedule(&Beat::rings);
    bell->stops = true;
    int count = 0;
    for (; log.empty(); count++) clock.startTime();
    EXPECT_EQ(count, steps);
    EXPECT_EQ(log, "!");
  }
}

// The first three draws are recorded as they are given. After the count is reset the record
// answers instead, whatever value is offered: 4, 4, 4 come back as 7, 2, 9. The fourth draw is
// past the end of the record, so its own 5 is taken. The braces guarantee that the draws are made
// from left to right.
TEST(BattleLuck, ComesAgainInTheSameOrder) {
  YBattleReportManager luck(1);
  const auto draw = [&](int value) { return luck.getBattleInfoRecord(value, YBattleReportManager::Targets); };
  EXPECT_THAT((std::vector{draw(7), draw(2), draw(9)}), ElementsAre(7, 2, 9));
  luck.resetBattleControlCount();
  EXPECT_THAT((std::vector{draw(4), draw(4), draw(4), draw(5)}), ElementsAre(7, 2, 9, 5));
}

// Holds one battle at a time. Each fight puts a new one in its place, so references got from side
// or card have to be fetched again afterwards.
class Rules : public LineUps {
protected:
  // Own places with or without a hero, against one monster.
  void fight(const std::vector<int>& own, const std::function<void(YGameInitDataNode&)>& change = {}) {
    auto setUp = YGameInitDataNode::create();
    auto team = list();
    // The id of a hero is his place counted from 1, so {0, strong, quick} gives "0", "2", "3".
    // This is how the tests can name cards by their places.
    for (size_t i = 0; i < own.size(); i++)
      if (own[i]) team->add(hero(std::to_string(i + 1), own[i]));
      else team->add("0");
    setUp->setSelfArray(*team);
    setUp->setEnemyArray(*list({list({place({1001011})})}));
    // The change runs when both sides are set but before the manager is made, so the battle starts
    // with whatever it alters.
    if (change) change(*setUp);
    battle = make<YGameManager>(setUp, 1);
    battle->playBattleResult(nullptr); // it stands, and time has not begun
  }
  YArraySystem& side() { return battle->law().getSelfArray(); }
  // Places count from 0 here, while ids count from 1: card(1) is the hero with the id "2". The
  // place must be filled, since its card is dereferenced at once.
  YCardSystem& card(size_t place) { return *side().getCardPostionSystemList()[place]->getCardSystem(); }
  // The ids are joined in the order of the targets, so comparing with "32" checks the order as
  // well as the choice.
  std::string ids(const Targets& cards) {
    std::string all;
    for (auto* card : cards) all += card->getCardNode().getCardId();
    return all;
  }
  static constexpr int strong = 1006114, quick = 1028124, wise = 1020134;
  Ref<YGameManager> battle;
};

TEST_F(Rules, SkillsFindTheirTargetsByPlaces) {
  fight({0, strong, quick});
  EXPECT_EQ(ids({side().getShortAttackPosition(true)}), "2") << "nobody stands on the left";
  // The search ends at the missing place: 3 stands behind the 5 in the list and is not reached,
  // although that place is filled.
  EXPECT_EQ(ids(side().getLongAttackPosition("2,5,3")), "2") << "there is no fifth place";
  // The order of the list is kept, so the third comes before the second.
  EXPECT_EQ(ids(side().getLongAttackPosition("3,2")), "32");
  fight({0, strong, quick, wise});
  EXPECT_EQ(ids({side().getShortAttackPosition(true)}), "2") << "nobody is safe behind a gap";
  fight({strong, quick, wise});
  // The shares of blood are .5, .1 and .3, so the two weakest are the second and then the third.
  card(0).setCardCurrentBlood(card(0).getCardBloodLimit() * .5f);
  card(1).setCardCurrentBlood(card(1).getCardBloodLimit() * .1f);
  card(2).setCardCurrentBlood(card(2).getCardBloodLimit() * .3f);
  EXPECT_EQ(ids(side().getSmallBloodPosition(2)), "23");
  // The card itself comes first, followed by the one weakest of the others.
  EXPECT_EQ(ids(side().getSmallBloodAndSelfPosition(card(1), 1)), "23");
  // Asking for more targets than there are gives each card once, in the order of places.
  EXPECT_EQ(ids(side().getRandomAttackPosition(5)), "123");
  EXPECT_EQ(side().getRandomAttackPosition(2).size(), 2u);
  EXPECT_EQ(ids(side().getCardSystemByType(5)), "12");
  EXPECT_EQ(ids(side().getCardSystemByType(8)), "");
}

// Of three heroes one falls and his place stays as a gap: three places, two cards. Of four one
// falls and the gap is closed: three places, three cards. One loss makes the star level 2 in both
// cases.
TEST_F(Rules, FewKeepTheirPlacesAndMoreCloseTheirRanks) {
  for (auto [own, left] :
       {std::pair{std::vector{strong, quick, wise}, size_t(3)}, {{strong, quick, wise, strong}, 3u}}) {
    fight(own);
    card(0).reduceBlood(1e9);
    EXPECT_EQ(side().getCardPostionSystemList().size(), left);
    EXPECT_EQ(side().cards().size(), own.size() - 1);
    EXPECT_EQ(battle->law().starLevel, 2);
  }
}

// Immunity is a percentage taken off each blow: 20 leaves 80 of 100, and -50 raises it to 150. At
// 150 the blow would turn negative, but 1 always gets through. The hit counts three blows, so the
// blood falls by 240, 450 or 3.
TEST_F(Rules, AHitIsSparedByArmourAndImmunity) {
  for (auto [immunity, damage] : {std::pair{20.f, 80}, {-50.f, 150}, {150.f, 1}}) {
    fight({strong});
    auto& target = card(0);
    target.getCardNode().setCardTypeOfArmor(1); // against which slashes do as they always do
    target.setCardCurrentImmunity(immunity);
    target.setCardCurrentDuckingProbability(0);
    const float before = target.getCardCurrentBlood();
    const YDamageObject hit{.CardSystem = battle->law().getCurrentEnemyArray()->cards()[0],
                            .Damage = 100,
                            .AttackType = 1,
                            .AttackCount = 3};
    target.beAttack(hit);
    // Adding .5 before the cut to a whole number rounds the difference of two floats.
    EXPECT_EQ(int(before - target.getCardCurrentBlood() + .5f), 3 * damage);
    // With a sure dodge the same hit takes nothing, so the sum below stays as it was.
    target.setCardCurrentDuckingProbability(100);
    target.beAttack(hit);
    EXPECT_EQ(int(before - target.getCardCurrentBlood() + .5f), 3 * damage);
  }
}

// Gives the same effect twice, three seconds apart, to see that the second one renews the time
// without adding to the strength, and that the end takes back exactly what was given.
TEST_F(Rules, EffectsAreTakenBackAndLastAnewWhenTheyComeAgain) {
  fight({quick});
  auto& target = card(0);
  const auto give = [&](float seconds, float strength, float speed, int shoes) {
    auto effect = make<YSkillEffectObject>(battle->getTimeProcessManager(), target, target);
    // The type is made from duration and speed, so the two effects of five seconds share the type
    // 50 and meet as equals.
    effect->setSkillTypeId(int(seconds * 10 + speed));
    effect->setSkillContinuance(seconds);
    effect->setSkillStrength(strength);
    effect->setSkillSpeed(speed);
    effect->setIsShoes(shoes);
    target.addSkillEffectObject(*effect) ? effect->startEffect() : effect->onlyStartEffect();
  };
  // Neither card may act while time passes, or the fight itself would change the values compared
  // below.
  target.setUpdate(false);
  battle->law().getCurrentEnemyArray()->cards()[0]->setUpdate(false);
  std::string log;
  auto step = make<Beat>(battle->getTimeProcessManager(), "", log);
  // This node halts the clock once in every step, so pass(3) makes 180 starts of one step each.
  step->stops = true;
  const auto pass = [&](double seconds) {
    for (int i = 0; i < int(seconds * 60 + .5); i++) battle->getTimeProcessManager().startTime();
  };
  const float strength = target.getCardCurrentStrength(), limit = target.getCardBloodLimit();
  give(5, 10, 0, 0);
  pass(3);
  give(5, 10, 0, 0);
  EXPECT_FLOAT_EQ(target.getCardCurrentStrength(), strength + 10) << "equal ones do not add up";
  // The 10 points of strength also bring 100 points to the blood limit, and both have to go when
  // the effect ends.
  EXPECT_FLOAT_EQ(target.getCardBloodLimit(), limit + 100);
  // Seven seconds have passed since the first effect, which alone would have ended at five. The
  // second was given at three and lasts until eight.
  pass(4);
  EXPECT_FLOAT_EQ(target.getCardCurrentStrength(), strength + 10);
  pass(1.1);
  EXPECT_FLOAT_EQ(target.getCardCurrentStrength(), strength);
  EXPECT_FLOAT_EQ(target.getCardBloodLimit(), limit);
  give(0, 10, 0, 0);
  pass(10);
  EXPECT_FLOAT_EQ(target.getCardCurrentStrength(), strength + 10) << "what lasts for no time stays";
}

// The damage of 400 is promised for the whole skill: one blow deals all of it, four blows deal 100
// each. Dodging, immunity and double damage are switched off so that luck cannot change the sum.
TEST_F(Rules, ManyBlowsShareTheDamageThatASkillPromises) {
  for (int blows : {1, 4}) {
    fight({strong}, [=](auto& setUp) {
      auto* enemy = setUp.enemyArrayNodes[0].cardAt(0);
      enemy->setCardDuckingProbability(0);
      enemy->setCardImmunity(0);
      enemy->setCardTypeOfArmor(1);
      // The enemy needs far more blood than 400, or he could fall before all the blows are
      // counted.
      enemy->setCardBlood(1e6);
      enemy->setCurrCardBlood(1e6);
      setUp.selfArrayNode.cardAt(0)->setCardTypeOfAttack(1);
      setUp.selfArrayNode.cardAt(0)->setCardDiploidProbability(0);
      setUp.skillNodeDic[setUp.selfArrayNode.cardAt(0)->getCardModeOfAttack()]->setHitNum(blows);
    });
    card(0).setCardCurrentDamage(400);
    card(0).normalAttack();
    EXPECT_EQ(battle->law().getCurrentEnemyArray()->cards()[0]->getCardNode().record.damageTaken, 400) << blows;
  }
}

TEST_F(Rules, MonstersPayTheirOwnPriceForAFriendsSkill) {
  constexpr int shared = 100111;
  const auto& row = *KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(shared);
  fight({strong}, [&](auto& setUp) {
    auto lent = hero("friend", quick);
    lent->cardSkills[0] = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(shared);
    // The order matters: the dictionary is emptied, the friend brings in the shared skill, and
    // only then are the enemies set again. After that the skill must cost what its table row says.
    setUp.skillNodeDic.clear();
    ASSERT_TRUE(setUp.setFriendArray(*lent));
    setUp.setEnemyArray(*list({list({place({1001011})})}));
    EXPECT_EQ(setUp.getSkillNodeBySkillNum(shared)->getSkillManaCost(), row.getSkillManaCost());
  });
}

// A passive skill that takes a million points of blood can fell a wave before anybody has had a
// turn. With three equal waves the battle has to get past such a start more than once and still
// end as won.
TEST_F(Rules, AWaveMayFallAsItBegins) {
  fight({strong}, [](auto& setUp) {
    KSkillInfo row;
    row.setSkillSerialNum(7);
    row.setSkillTypeOfTouchOff(YSkillNode::Passive);
    row.situationTargets.fill("-2,5");
    row.setSkillBlood("-1000000");
    setUp.skillNodeDic[7] = make<YSkillNode>(row);
    setUp.selfArrayNode.cardAt(0)->cardSkillSerialNums[0] = 7;
    const Value wave = list({place({1001011})});
    setUp.setEnemyArray(*list({wave, wave, wave}));
  });
  battle->calculateBattleResult();
  EXPECT_TRUE(battle->law().getIsWin());
}

TEST_F(Rules, AllWhoCanStrikeOneTargetTogether) {
  fight({strong, quick, wise}, [](auto& setUp) {
    // A probability of 100 makes sure that the first normal attack calls the others to join in.
    for (auto& [key, skill] : setUp.skillNodeDic)
      if (skill->isCommon()) skill->setSkillFocusAttackProbability(100);
    setUp.enemyArrayNodes[0].cardAt(0)->setCardDuckingProbability(0);
    setUp.enemyArrayNodes[0].cardAt(0)->setCardBlood(1e6);
    setUp.enemyArrayNodes[0].cardAt(0)->setCurrCardBlood(1e6);
  });
  auto& enemies = *battle->law().getCurrentEnemyArray();
  auto& target = *enemies.cards()[0];
  // Of the three heroes one is stunned, so two are counted as ready before the attack.
  card(1).setIsCardVertigo(1);
  const float before = target.getCardCurrentBlood();
  EXPECT_EQ(side().getCardCountInConvergeArea(), 2);
  card(0).normalAttack();
  // A joint attack has to clear up after itself: nobody is left waiting, and neither the enemy
  // side nor the target is still marked.
  EXPECT_EQ(side().getCardCountInConvergeArea(), 0);
  EXPECT_EQ(card(1).getCardNode().record.attacks + card(1).getCardNode().record.skills, 0) << "who is stunned does not";
  EXPECT_GT(card(2).getCardNode().record.attacks + card(2).getCardNode().record.skills, 0);
  EXPECT_EQ(card(0).getCardNode().record.converges, 1);
  EXPECT_FALSE(enemies.convergedCard);
  EXPECT_FALSE(target.getIsBeConverge());
  EXPECT_LT(target.getCardCurrentBlood(), before);
}

// Both sides carry a skill that answers hits and one that throws back 30 percent, so every answer
// could call for another. That normalAttack returns at all is the main thing tested here.
TEST_F(Rules, TwoWhoStrikeBackComeToAnEnd) {
  fight({strong}, [](auto& setUp) {
    KSkillInfo row;
    row.setSkillSerialNum(7);
    row.setSkillTypeOfTouchOff(YSkillNode::Active);
    row.setSkillType(YSkillNode::AnswersHits);
    row.situationTargets.fill("-1,1");
    row.setSkillDamage("*1");
    row.setBloodTouchOff(100);
    setUp.skillNodeDic[7] = make<YSkillNode>(row);
    // The same row is used for the second skill, so whatever is not set again, such as the targets
    // and the chance of 100, holds for it too.
    row.setSkillType(YSkillNode::Rebound);
    row.setSkillSerialNum(8);
    row.setSkillDamage("0");
    row.setAttackBackPercent(30);
    setUp.skillNodeDic[8] = make<YSkillNode>(row);
    for (auto* node : {setUp.selfArrayNode.cardAt(0), setUp.enemyArrayNodes[0].cardAt(0)}) {
      node->cardSkillSerialNums = {7, 8, -1, -1, -1};
      node->setCardBlood(1e6);
      node->setCurrCardBlood(1e6);
      node->setCardDuckingProbability(0);
    }
  });
  card(0).normalAttack();
  auto& enemy = *battle->law().getCurrentEnemyArray()->cards()[0];
  EXPECT_GT(enemy.getCardNode().record.rebound, 0);
  // The hero takes the enemy's answering blow besides the damage thrown back, so his loss is
  // greater than the rebound alone.
  EXPECT_GT(card(0).getCardNode().record.damageTaken, enemy.getCardNode().record.rebound);
  battle->law().balanceAction(true);
  battle->law().balanceAction(false);
  EXPECT_TRUE(battle->law().getIsWin()) << "the first result holds";
}

// The number given with a call says how often it is made: 3 means three rounds and -1 every round,
// while 0 still means once. The enemy's great store of blood makes the battle last for more than
// three rounds.
TEST_F(Rules, RoundsCallSoManyTimes) {
  fight({strong}, [](auto& setUp) { setUp.enemyArrayNodes[0].cardAt(0)->setCurrCardBlood(1e6); });
  int once = 0, thrice = 0, always = 0;
  card(0).addRoundCall([&] { once++; }, 0);
  card(0).addRoundCall([&] { thrice++; }, 3);
  card(0).addRoundCall([&] { always++; }, -1);
  while (!battle->law().isOver()) battle->law().goOn();
  EXPECT_EQ(once, 1);
  EXPECT_EQ(thrice, 3);
  EXPECT_GT(always, 3);
}

TEST_F(Rules, APlayFileKeepsTheBattle) {
  const auto setUp = any(4);
  const auto form = setUp->getData();
  FSFileManager::writeArrayToFile(*form, "play.plist", WritableFolder, BuiltInKey);
  auto read = YGameInitDataNode::create();
  ASSERT_TRUE(read->readPlayFile("play.plist"));
  const auto written = read->getData();
  EXPECT_EQ(written->count(), form->count());
  const auto *was = setUp->selfArrayNode.cardAt(0), *is = read->selfArrayNode.cardAt(0);
  // The file keeps blood as a whole number, so the fraction is lost on the way.
  EXPECT_EQ(is->getCardBlood(), std::trunc(was->getCardBlood()));
  EXPECT_TRUE(read->getSkillNodeBySkillNum(is->cardSkillSerialNums[0]));
  // The set-up that was read has to be complete enough to be fought, not just equal in a few
  // values.
  battle = make<YGameManager>(read, 1);
  battle->calculateBattleResult();
  EXPECT_GT(battle->law().arrActionLog.size(), 0u);
  EXPECT_FALSE(read->readPlayFile("none.plist"));
  // Four empty lists are not a battle, and setData says so by its result.
  EXPECT_FALSE(read->setData(list({list(), list(), list(), list()})));
}

// Without speed on either side nobody strikes, so only the time limit can end the battle, and
// running out of time counts as a defeat.
TEST_F(Rules, WhoHasNoSpeedNeverActsAndTimeRunsOut) {
  fight({strong}, [](auto& setUp) {
    setUp.selfArrayNode.cardAt(0)->setCardSpeed(0);
    setUp.enemyArrayNodes[0].cardAt(0)->setCardSpeed(0);
  });
  battle->calculateBattleResult();
  EXPECT_FALSE(battle->law().getIsWin());
  EXPECT_NEAR(battle->getTimeProcessManager().getGameProcess(), battle->timeLimit, .1);
  EXPECT_EQ(card(0).getCardNode().record.attacks, 0);
}

// In the tower one side is replaced while the other goes on. Each replacement follows a
// balanceAction that closes the fight before it: false before new heroes come, true before new
// enemies.
TEST_F(Rules, WhoComesNewToTheTowerBringsHisOwnSkills) {
  const auto lineUp = [&](int strength) {
    auto setUp = YGameInitDataNode::create();
    setUp->battleType = YGameInitDataNode::PushTower;
    auto card = hero("1", strong);
    card->cardEquips[0] = make<KEquipInfoModel>("1", 130023);
    card->cardEquips[0]->setValueOfStrength(strength);
    setUp->setSelfArray(*list({card}));
    setUp->setRushTowerEnemyArray({{1001011, 1, 1000000, 0}}, false);
    return setUp;
  };
  battle = make<YGameManager>(lineUp(10), 1);
  battle->playBattleResult(nullptr);
  const float before = card(0).getCardCurrentStrength();
  battle->law().balanceAction(false);
  battle->law().initNewSelfArray(*lineUp(50));
  // The strength of the piece rises from 10 to 50, so the new hero is 40 stronger than the one he
  // replaces.
  EXPECT_FLOAT_EQ(card(0).getCardCurrentStrength(), before + 40);
  card(0).reduceBlood(100);
  battle->law().balanceAction(true);
  battle->law().initNewEnemyArray(*lineUp(0));
  // The record for the next floor starts from the blood that is left, not from the full limit.
  EXPECT_EQ(card(0).getCardNode().record.initialBlood, card(0).getCardCurrentBlood()) << "wounds stay";
  battle->law().initNewEnemyArray(*YGameInitDataNode::create());
  EXPECT_TRUE(battle->law().isOver() && battle->law().getIsWin()) << "nobody is there";
}

// The fields depend on each other's positions. The number of heroes stands at 4 and their places
// follow, here "1" and "3" for the heroes around the gap, so the time comes at 7. All later
// positions are counted from there.
TEST_F(Rules, ASettlementTellsAllThatHasHappened) {
  fight({strong, 0, quick}, [](auto& setUp) { setUp.setStageId(10203); });
  battle->calculateBattleResult();
  ASSERT_TRUE(battle->law().getIsWin());
  const int score = battle->law().getScore();
  auto fields = settlementOf(*battle);
  EXPECT_EQ(fields.num(0), 10203);
  EXPECT_EQ(fields.text(1), "0");
  EXPECT_EQ(fields.num(2), score);
  // The check is made from the stage and the score added together, so it changes with either of
  // them.
  EXPECT_EQ(fields.text(3), checkText(10203 + score));
  EXPECT_EQ(fields.text(3).size(), 32u);
  EXPECT_EQ(fields.text(4), "2");
  EXPECT_EQ(fields.text(5) + fields.text(6), "13");
  constexpr int time = 7, own = 42, enemy = 15;
  EXPECT_EQ(fields.text(time + 1), fmt("%d,0,%d,0,0,0", strong, quick));
  EXPECT_EQ(fields.text(time + 2), "1,0,1,0,0,0");
  EXPECT_EQ(fields.text(time + own + 1), "1001011,0,0,0,0,0,0,0,0,0,0,0,0,0,0");
  // The eight fields up to the time, 42 for the own side and 15 for the enemies are followed by
  // one field for each entry of the action log.
  EXPECT_EQ(fields.count(), time + 1 + own + enemy + int(battle->law().arrActionLog.size()));
  const auto givenUp = concessionOf(*battle);
  // Giving up sends a 3 where the battle's score would be, so the check is made from 10203 + 3 =
  // 10206. The last two fields are the places of the heroes again.
  EXPECT_THAT(givenUp.texts(), ElementsAre("10203", "3", checkText(10206), "1", "3"));
}

// Six places are told. Gaps between heroes move to the end, so {strong, 0, quick, 0, wise} becomes
// 1, 3, 5 and three gaps, but a gap in front of a lone hero stays where it is.
TEST_F(Rules, GapsOfALineUpAreToldBehindItsCards) {
  for (auto [own, told] : {std::pair{std::vector{strong, quick}, "12---"},
                           {{strong, 0, quick, 0, wise}, "135--"},
                           {{0, strong}, "-2---"}}) {
    fight(own);
    std::string order;
    for (auto* node : battle->getGameInitData().selfArrayNode.getTeamArrWithSeq())
      order += node ? node->getCardId() : "-";
    EXPECT_EQ(order, std::string(told) + "-");
  }
}

} // namespace
