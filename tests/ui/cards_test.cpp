/*
 * Builds hero cards, skill icons, equipment icons and drop icons and checks them by the names of
 * the pictures they are made of. The rows of the card and equipment systems are shared and edited
 * in place, so a test sets them before it creates the view that reads them. The battle moves are
 * checked differently: the places of the card's visible parts are noted at rest and compared again
 * after each move. Creation gives null for things that cannot be shown.
 */
#include "data/hero_book.h"
#include "engine/core/text.h"
#include "player/card_system.h"
#include "player/equipment_system.h"
#include "ui/equipment_icon.h"
#include "ui/hero_card.h"
#include "ui/pictured.h"
#include "ui/reward_icon.h"
#include "ui/skill_icon.h"

using namespace eng;
using namespace testing;

TEST_F(GamePictures, HeroesWearWhatTheyHaveReached) {
  auto& row = *KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(1028124);
  const struct {
    // The pictures do not simply carry these numbers. Quality 1 takes card_icon_2 and 7 takes
    // card_icon_8, but 0 falls back to card_icon_4; camp 5 shows camp_4. The breakthrough ground
    // is 1 for three, 2 for five and 3 for nine, while none is shown for 0, and at 10 the flag
    // changes instead.
    int quality, camp, breakthroughs;
    std::vector<std::string> with, without;
  } cases[] = {
      {1,
       1,
       0,
       {"card_hero/box_out_1.png", "card_hero/flag1.png", "card_hero/camp_1.png", "card_hero/card_icon_2.png"},
       {"card_breaktrough_bg_1.png"}},
      {0,
       5,
       3,
       {"card_hero/000.png", "card_hero/flag1.png", "card_hero/camp_4.png", "card_hero/card_icon_4.png",
        "card_breaktrough_bg_1.png", "card_breaktrough_number_3.png"},
       {}},
      {7,
       8,
       5,
       {"card_hero/flag_breakthrought_1.png", "card_hero/flag_breakthroughtfly_1.png", "card_hero/card_icon_8.png",
        "card_breaktrough_bg_2.png"},
       {"card_hero/flag7.png"}},
      {5,
       7,
       9,
       {"card_hero/flag5.png", "card_hero/camp_7.png", "card_breaktrough_bg_3.png"},
       {"card_hero/flag_breakthroughtfly_3.png"}},
      {8, 0, 10, {"card_hero/flag_breakthrought_3.png"}, {"card_breaktrough_bg_3.png"}},
  };
  for (auto& one : cases) {
    row.setCardQuality(one.quality);
    row.setCardIngroup(one.camp);
    const auto shown = pictures(LHearCard::createCard(1028124, one.breakthroughs).get());
    for (auto& name : one.with) EXPECT_THAT(shown, Contains(name)) << one.quality;
    for (auto& name : one.without) EXPECT_THAT(shown, Not(Contains(name))) << one.quality;
  }
  row.setCardQuality(0);
  // With quality 0 the last digit of the serial number decides: 1028124 gives rim 4, and 1028120
  // ends in 0, for which there is no head at all.
  EXPECT_THAT(pictures(LHearCard::createHead(1028124).get()), Contains("card_hero/bigRim4.png")) << "by his serial";
  EXPECT_FALSE(LHearCard::createHead(1028120)) << "no rim";
  EXPECT_TRUE(YHeroillustrationSystem::shareYHeroillustrationSystem()->isFound(1028124));
}

TEST_F(GamePictures, HeadsShowTheirLevel) {
  auto head = LHearCard::createHead(1028124);
  // Collects only the level pictures, so the checks show that each setLevel() replaces what the
  // one before had put up.
  const auto levels = [&] {
    std::vector<std::string> found;
    for (auto& name : pictures(head.get()))
      if (name.starts_with("card_level")) found.push_back(name);
    return found;
  };
  head->setLevel(0, true);
  EXPECT_THAT(levels(), IsEmpty());
  head->setLevel(60, true);
  EXPECT_THAT(levels(), ElementsAre("card_level_lvMax.png"));
  head->setLevel(60);
  EXPECT_THAT(levels(), ElementsAre("card_level_lv.png"));

  auto* mark = put(head.get(), make<Node>(), {.at = {4, 6}});
  rig.scene()->add(head);
  head->makeCinctureAction(mark);
  rig.step(0);
  rig.step(.5, 3);
  // After 1.5 in all the mark has crossed to the far side and done half of the h - 9 stretch
  // there, starting from its own height of 6.
  EXPECT_EQ(mark->at(), Vec(head->size().w - 5, 6 + (head->size().h - 9) / 2));
  head->setMakeUp();
  EXPECT_THAT(pictures(head.get()), Contains("card_hero/box_out_4.png"));
  EXPECT_THAT(levels(), IsEmpty());
}

TEST_F(GamePictures, HeroesComeBackFromWhatTheyDoInBattle) {
  auto* card = put(rig.scene(), LHearCard::createCard(1028124), {.at = {160, 240}});
  // Notes the rounded places of the visible children, so tiny errors of the actions do not count.
  // One more entry holds the card's own x and its tilt, which makes the list one longer than the
  // number of visible children.
  const auto standing = [&] {
    std::vector<std::pair<float, float>> places;
    for (int i = 0; i < card->count(); i++)
      if (card->childAt(i)->visible())
        places.push_back({std::round(card->childAt(i)->at().x), std::round(card->childAt(i)->at().y)});
    places.push_back({card->at().x, card->tiltX() + card->tiltY()});
    return places;
  };
  const auto rest = standing();
  const std::function<void()> moves[] = {[&] { card->runAttackAction(.4f, .7f, .1f, .3f); },
                                         [&] { card->runGoAction(.1f, .1f, .1f, 1, .2f, 4); },
                                         [&] {
                                           card->runStandAction();
                                           rig.step(.05, 9);
                                           card->runMoveAction();
                                           rig.step(.05, 5);
                                           // Makes sure that the card really moved, as the
                                           // comparison with the rest would otherwise prove
                                           // nothing.
                                           EXPECT_NE(standing(), rest);
                                           card->runStopAction();
                                         },
                                         [&] {
                                           card->restoreCard(); // nothing to restore
                                           card->changeAction(9999999);
                                           rig.step(.05, 12);
                                           // The extra entry in rest stands for the one child that
                                           // the change has added.
                                           EXPECT_EQ(card->count(), int(rest.size()));
                                           card->restoreCard();
                                         },
                                         [&] {
                                           card->changeAction1(1);
                                           rig.step(.05, 12);
                                           card->restoreCard1();
                                         }};
  for (auto& move : moves) {
    move();
    rig.step(.05, 60);
    EXPECT_EQ(standing(), rest) << &move - moves;
  }

  card->burningAnimation();
  card->restoreCard();
  rig.step(.05, 6);
  EXPECT_EQ(rig.scene()->count(), 2);
  // The card's middle is at 240 and its half height 64, so the edge stays at 304 while the height
  // shrinks to 0. The call of restoreCard() just before does not stop the burning.
  EXPECT_NEAR(card->box().y + card->box().h, 240 + 64, 1) << "the upper edge stays";
  rig.step(.05, 10);
  EXPECT_EQ(card->size().h, 0);
  EXPECT_EQ(rig.scene()->count(), 1) << "only the card stays, for its owner";
}

TEST_F(GamePictures, IconsShowSkillsAndThings) {
  auto skill = LSkillShow::create(1234);
  // The last digit is cut off: 1234 becomes 123.
  EXPECT_EQ(skill->getNumber(), 123);
  EXPECT_EQ(skill->tag(), LSkillShow::unknownTag);
  const struct {
    // The value -1 marks the kind of level that is not in use. Skills stop at picture 3 and
    // talents at picture 5, so 5 and 10 show those; skill level 0 gets the small rim and no level
    // picture.
    int skill, talent;
    const char* rim;
    const char* level;
  } levels[] = {{3, -1, "skill_rim", "skill_l_3"},
                {5, -1, "skill_rim", "skill_l_3"},
                {-1, 5, "skill_rim", "skill_l_5"},
                {-1, 10, "skill_rim", "skill_l_5"},
                {0, -1, "smallRim1", ""}};
  for (auto& one : levels) {
    skill->setSkillLevel(one.skill);
    skill->setTalentLevel(one.talent);
    std::vector<std::string> expected{fmt("card_hero/%s.png", one.rim), "skill_icon/skill_0000.jpg"};
    if (*one.level) expected.push_back(fmt("card_hero/%s.png", one.level));
    EXPECT_EQ(pictures(skill.get()), expected) << one.skill << one.talent;
  }

  auto& worn = *KEquipSystem::shareKEquipSystem()->getEquipInfoFromListByEquipSerialNum(130040);
  worn.setIsFray(1);
  worn.setChangeSerialNum(130020);
  auto thing = LEquipShow::create(130040);
  // The icon goes by the changed serial number in the row and not by the one it was created with.
  EXPECT_EQ(thing->getNumber(), 130020);
  EXPECT_THAT(pictures(thing.get()), Contains("card_hero/equip_lie.png"));
  thing->setGap(true);
  thing->setGap(false);
  EXPECT_THAT(pictures(thing.get()), Not(Contains("card_hero/equip_lie.png")));
  const int parts = thing->count();
  thing->addStrengthenLv(5);
  thing->addStrengthenLv(12);
  // The second level replaces the first, so two calls add a single child.
  EXPECT_EQ(thing->count(), parts + 1);
  EXPECT_FALSE(LEquipShow::create(0));
  // A serial number that is not known is refused only when the second argument is false; 0 is
  // refused in either case.
  EXPECT_FALSE(LEquipShow::create(1, false));
  EXPECT_TRUE(LEquipShow::create(1));

  for (int type : {0, 17, 23, 103}) EXPECT_FALSE(TDropIcon::createWithInfo(make<YDropNode>(type, 0, 0, 1))) << type;
  EXPECT_FALSE(TDropIcon::createWithInfo(make<YDropNode>(DropProp, 1, 0, 1)));
  EXPECT_EQ(TDropIcon::createWithInfo(make<YDropNode>(DropCard, 1028124, 5, 1))->getIconName(), "Durin Longshot");
}
