/*
 * Checks the pages of a single hero: teaching and forgetting skills, borrowing them from other
 * heroes, and showing a hero in the various styles. Most tests send a request by a tap or a
 * protocol call and then wait until the answer has changed the shared card and skill systems. What
 * the player sees is compared with that state, because a page may show an effect before or after
 * the data changes. The tests lean on the cards the server hands out, above all card-11, whose
 * skills and coins are known.
 */
#include "heroes/detail.h"

#include "data/texts.h"
#include "heroes/skill_info.h"
#include "navigation/at_home.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/teams.h"
#include "ui/alerts.h"

using namespace eng;

// The pages of a hero in the main scene, with the server.
struct HeroPages : AtHome {
  KCardSystem* cards = KCardSystem::shareKCardSystem();
  KSkillSystem* skills = KSkillSystem::shareKSkillSystem();
  Ref<KCardInfoModel> mira; // a good hero
  // The card can be looked up only after the base has set up the game. The members above merely
  // fetch the shared systems, so they may be initialised earlier.
  void SetUp() override {
    AtHome::SetUp();
    mira = cards->getCardInfoModelFromListByCardId("card-11");
    ASSERT_TRUE(mira);
  }
  using AtHome::tap;
  // The page is 320 by 480 and centred in the scene: 215, 80 means 55 to the right of the middle
  // and 160 below it. This overload would hide the tap by text of the base, which the using
  // declaration brings back.
  void tap(float x, float y) { // in units of the page
    rig.tap(Vec{rig.scene()->size().w / 2, rig.scene()->size().h / 2} + DP(x - 160, y - 240));
  }
  void confirm() {
    rig.settle();
    tap("OK");
  }
  // An empty place counts as 0, so a forgotten skill can be compared like a learnt one.
  int skillOf(int place) { return mira->cardSkills[place] ? mira->cardSkills[place]->getSkillSerialNum() : 0; }
};

TEST_F(HeroPages, TeachASkillAndMakeItForgotten) {
  ASSERT_EQ(skillOf(0), 100041);
  const auto coins = KCoinSystem::shareKCoinSystem()->getCoin();
  // The page is opened afresh, as it is made for one place and the old one would still lie on top.
  const auto look = [&](int place) {
    main->closeShowLayer();
    overlayScreen(screen("GTechInfor", list({mira, place})));
    rig.step();
  };
  look(0);
  // Command 34 is answered with 5, a refusal, until the same order without a value takes that
  // back. Only one payment of 8000 is expected below, so the refused attempt must cost nothing.
  server->control("answer 34 5");
  tap(215, 80);
  EXPECT_TRUE(soon([&] { return rig.shown(words("B-044")); }));
  confirm();
  server->control("answer 34");
  look(0);
  tap(215, 80);
  // Both conditions are needed: the skill may have changed while the effect still covers the page
  // and takes the taps.
  EXPECT_TRUE(soon([&] { return skillOf(0) == 100042 && rig.shown("30000"); })) << "learnt, and the effect is over";
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), coins - 8000);
  rig.settle();
  tap(215, 80);
  EXPECT_EQ(GAlertView::open(), 1) << "there is not enough material for the next level";
  confirm();

  // This tap switches the page from learning to forgetting; the button at 215, 80 then does the
  // other thing.
  tap(222, 338);
  tap(215, 80);
  confirm();
  EXPECT_TRUE(soon([&] { return skillOf(0) == 100041; })) << "the first skill goes back to its first level";
  look(1);
  tap(222, 338); // he can forget what he cannot learn better
  tap(215, 80);
  confirm();
  // Unlike the first skill, which returns to 100041, one in another place goes altogether and
  // leaves 0.
  EXPECT_TRUE(soon([&] { return skillOf(1) == 0; }));
}

TEST_F(HeroPages, EverySkillIsTaughtAndEveryGoodHeroCanBeLent) {
  for (auto& hero : cards->getCardList()->rows()) {
    // The walk goes up one serial number per level and includes the highest, so that has to have
    // an entry, too. In place 0, 100043 leads on to 100044 and there it ends; an empty place is
    // skipped at once.
    for (int place = 0; place < 4; place++)
      for (int skill = hero->cardSkillSerialNums[place]; skill; skill = isHighestSkill(skill, place) ? 0 : skill + 1)
        EXPECT_TRUE(skills->getSkillLevelUpInfoBySkillSerialNum(skill)) << skill;
    // Heroes below quality 4 and those without a first skill need no entry for lending.
    if (hero->getCardQuality() < 4 || !hero->cardSkillSerialNums[0]) continue;
    EXPECT_TRUE(skills->getSkillLinkInfoList()->getSkillLinkInfoByCardSerialNum(hero->getCardSerialNum()))
        << hero->getCardName();
  }
}

TEST_F(HeroPages, LinkSkillsOfOtherHeroes) {
  auto* server = KSkillConnectionServer::shareKSkillConnectionServer();
  // The request is built from the whole record of links with one place altered, so the existing
  // record is used if there is one. A new record would lose the links in the other places.
  const auto lend = [&](int place, const std::string& card) {
    auto* known = skills->getCardSkillLinkInfoByCardId("card-11");
    auto now = known ? Ref(known) : make<KCardSkillLinkInfo>();
    now->setCardId("card-11");
    server->protocol_249_openSkillLink(server->linkRequest(*now, place, card, 0));
  };
  // An empty text means that there is no record at all, while 0 0 is a record whose place is free.
  const auto linked = [&](int place) {
    auto* links = skills->getCardSkillLinkInfoByCardId("card-11");
    return links ? links->links[place].cardId + " " + links->links[place].skillSerialNum : "";
  };
  overlayScreen(screen("GCardInforUI", list({mira, kShowStyleOwnCard})));
  rig.step();
  lend(0, "card-12");
  EXPECT_TRUE(soon([&] { return linked(0) == "card-12 100281"; }));
  lend(1, "card-13");
  EXPECT_TRUE(soon([&] { return linked(1) == "card-13 100191" && linked(0) == "card-12 100281"; }));
  EXPECT_TRUE(soon([&] { return mira->getLinkedState() == KCardInfoModel::OwnLink; }));
  lend(2, "card-13");
  EXPECT_TRUE(soon([&] { return GAlertView::open() == 0; }));

  KCardConnectionServer::shareKCardConnectionServer()->protocol_31_cardSale({"card-12"});
  EXPECT_TRUE(soon([&] { return linked(0) == "0 0"; }));
  server->protocol_248_skillLinkList();
  EXPECT_TRUE(soon([&] { return linked(0) == "0 0" && linked(1) == "card-13 100191"; })) << "the server knows it, too";
  // The last argument picks the skill of the lender: card-13 gave 100191 with 0 and gives 100281
  // with 1.
  server->protocol_249_openSkillLink(
      server->linkRequest(*skills->getCardSkillLinkInfoByCardId("card-11"), 1, "card-13", 1));
  EXPECT_TRUE(soon([&] { return linked(1) == "card-13 100281"; }));
  // The link itself survives when the lent skill is forgotten: card-13 stays entered, with 0 as
  // its skill.
  server->protocol_358_skillLevelDown("card-13", 1, 100281);
  EXPECT_TRUE(soon([&] { return linked(1) == "card-13 0"; })) << "the lender has forgotten it";
}

TEST_F(HeroPages, AnswerOnlyWhoHasAsked) {
  overlayScreen(screen("GCardInforUI", list({mira, kShowStyleOwnCard})));
  rig.step();
  auto* other = cards->getCardInfoModelFromListByCardId("card-10");
  KCardConnectionServer::shareKCardConnectionServer()->protocol_37_cardProtect("card-10", 1);
  EXPECT_TRUE(soon([&] { return other->getCardIsProtect() == 0; }));
  // These steps give the open page of card-11 time to react to an answer that was meant for
  // card-10.
  for (int i = 0; i < 60; i++) rig.step();
  EXPECT_EQ(mira->getCardIsProtect(), 0);
}

// The styles are walked by number, so a new one is covered if it lies between the first and the
// last. Each page is closed before the next opens; otherwise a name could still be read from the
// old one.
TEST_F(HeroPages, ShowAnybodyInAnyStyle) {
  for (int style = kShowStyleLottery; style <= kShowStyleLadderOpponent; style++)
    for (auto& card : cards->getCardInfoModelList()) {
      overlayScreen(screen("GCardInforUI", list({card, style})));
      rig.step();
      EXPECT_TRUE(rig.shown(card->getCardInfo()->getCardName()));
      main->closeShowLayer();
    }
  // It has the id of card-11 but another serial number. The page must show the object it is given
  // and not look the card up by its id.
  const auto next = make<KCardInfoModel>(mira->getCardId(), 1035236); // what he might become
  overlayScreen(screen("GCardInforUI", list({next, kShowStyleGrowth})));
  rig.step();
  EXPECT_TRUE(rig.shown("Queen Azra"));
  EXPECT_FALSE(screen("GCardInforUI", list({Value(), 1})));
  EXPECT_FALSE(screen("GCardInforUI", list({mira, 9})));
  overlayScreen(screen("GCardInforUI", 1038134));
  rig.step();
  EXPECT_TRUE(rig.shown(mira->getCardInfo()->getCardDetail()) || rig.shown("Nela Moonorb"));
}

// A text with a star multiplies the attack, a plain number is added to it. With an attack of 300
// and a mana cost of 40, *1.5 gives 450 + 20 = 470 and 100 gives 400 + 20 = 420. A skill without a
// blow does 0, not the 20 from the mana.
TEST_F(HeroPages, ReckonSkills) {
  const struct {
    const char* damage;
    float factor;
    int more;
  } cases[] = {{"*1.5", 1.5f, 0}, {"100", 1, 100}, {"0", 0, 0}, {"*0", 0, 0}, {"", 0, 0}};
  const float attack = mira->getCardModelBaseDamage() + mira->getCardModelAddDamage();
  for (auto& [damage, factor, more] : cases) {
    KSkillInfo skill;
    skill.setSkillDamage(damage);
    skill.setSkillManaCostRatio(1);
    const int mana = skillManaCost(*mira, skill);
    EXPECT_GT(mana, 0);
    const float blow = attack * factor + float(more);
    EXPECT_EQ(skillDamage(*mira, skill), blow > 0 ? int(float(mana) / 2 + blow) : 0) << damage;
  }
  EXPECT_FALSE(isHighestSkill(100043, 0));
  EXPECT_TRUE(isHighestSkill(100044, 0));
  // Which level is the highest depends on the place: a last digit of 3 is the end in place 3, but
  // not in place 0.
  EXPECT_TRUE(isHighestSkill(100043, 3));
}
