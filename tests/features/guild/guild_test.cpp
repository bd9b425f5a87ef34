// What the server's answers change in the player's guild; the test stands for the server.
#include "guild/guild.h"

#include "battle/replay/results.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "engine/scene/stage.h"
#include "engine/text/field.h"
#include "guild/donation_amount.h"
#include "guild/settings.h"
#include "navigation/main_scene.h"
#include "navigation/news.h"
#include "navigation/screens.h"
#include "network/stand_in.h"
#include "player/coins.h"
#include "player/levels.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "time_of.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;
using Letter = NGuildMessageInfoItem;

namespace {

// The tests put into answers[n] what the server returns for command n, before the step that asks.
// The first field is the outcome: 0 grants, other numbers refuse. An erased entry means that the
// answer is lost, which is not the same as a refusal.
struct Guild : MainScene, StandIn {
  Guild() {
    // This is the id of Alba's record below, the one marked as leader, so the player starts as the
    // leader of guild 7.
    KUserInformationModel::shareKUserInformationModel()->setUserId("1");
    // The second field is the guild's id, the seventh the player's contribution (200), and the
    // last turns from 0 to 1 once he has joined the fight.
    answers[387] = {0, 7, 500104, 500201, 10, 3, 200, 900, 0};
    answers[386] = {0, 1, 0, 0, 0, 10, 8, "The Others", 2, 500105, 1};
    answers[388] = {0, 7, "We", 3, "Hello", 500104, 4, 30, 5};
    const struct {
      const char* name;
      int given;
    } members[] = {{"Alba", 50}, {"Bob", 20}, {"Cid", 20}, {"Dan", 90}};
    // Ids count from 1, so Bob is "2", Cid "3" and Dan "4" in the requests checked later. Bob and
    // Cid have given equally much, which tests the order of equals.
    for (int i = 0; i < 4; i++)
      add(answers[388], {i + 1, members[i].name, i == 0, i == 1, members[i].given, 100, 0, 1031221, 0, 30});
    answers[382] = {0};
  }

  // As the server writes them, with the names "We", "Ben" and "Ann".
  static Fields letters(std::initializer_list<Letter::Kind> kinds, const char* fights = "", int opened = 0) {
    Fields answer{0};
    int id = 0;
    // Ids restart at 1 with each call, so the first letter is always "1", the id that later
    // requests name. The 40 and the 500 come back as score and reward when a war's battles are
    // shown.
    for (auto kind : kinds)
      add(answer, {int(kind), ++id, "We", "Cid", "Ben", "Ann", 40, 1, 500, fights, "Hello", 0, opened});
    return answer;
  }
  // Looks first and then closes the dialog with its T-009 button, so a dialog counts once and the
  // one behind it can be checked by the next call. With no dialog open it returns false and taps
  // nothing.
  bool tells(const std::string& text) {
    rig.settle();
    const bool told = bool(rig.shown(text));
    if (rig.shown(words("T-009"))) rig.tap(words("T-009"));
    rig.settle();
    return told;
  }

  NGuildManager* guild = NGuildManager::shareGuildSystem();
};

} // namespace

TEST_F(Guild, OpensForMembersAndSearchesForOthers) {
  screen("NGuildManager");
  rig.settle();
  EXPECT_TRUE(rig.shown("guild_main_myGuild_text") && rig.shown("The Others"));
  EXPECT_EQ(guild->getMemberType(), Leader);

  // There are two ways to say that he has no guild: a refusal, and a success with guild id 0. Both
  // must reset the level to 0 and lead to the search.
  for (const Fields& none : {Fields{1}, Fields{0, 0}}) {
    answers[387] = none;
    guild->requstGuildSkill();
    rig.settle();
    rig.step(1);
    EXPECT_EQ(guild->getGuildLevel(), 0);
    EXPECT_TRUE(rig.shown("guild_search_createGuild_text")) << "the page of the guild makes way";
  }
}

TEST_F(Guild, OpensAlsoWhenAnAnswerWasLost) {
  main->setLayerNoVisible(screen("NGuildSearch"));
  // The page is kept for later, and the entry is then erased as well, because an empty entry would
  // still be there to answer with.
  const Fields page = std::exchange(answers[386], {});
  answers.erase(386);
  answers[381] = {0, 7, 500104, 500201};
  guild->request381("We", "");
  rig.settle();
  EXPECT_TRUE(rig.shown("guild_search_createGuild_text"));
  answers[386] = page;
  // Founding is refused this time, yet 387 still names guild 7 and 386 answers again. So the
  // refusal is told and the guild's page opens all the same.
  answers[381] = {2};
  guild->request381("We", "");
  EXPECT_TRUE(tells(words("B-224")));
  EXPECT_TRUE(rig.shown("guild_main_myGuild_text"));
}

TEST_F(Guild, TakesHimInWhateverHeDoes) {
  answers[387] = {1};
  answers[384] = {0};
  guild->request384(false);
  openScreen(screen("NGuildSearch")); // and while it comes, no other screen can
  // The 7 is the guild he applies to. The input stays open while the letter of acceptance arrives,
  // and has to close by itself.
  overlayScreen(screen("NGuildInputLayer", list({ApplicationInput, words("B-206"), 7})));
  rig.step();
  EXPECT_TRUE(rig.shown(words("B-207")));
  answers[384] = letters({Letter::Accepted});
  answers[387] = {0, 7, 500104, 500201, 10, 3, 200, 900, 0};
  // The notice makes the guild fetch its letters again. Both answers are changed before it, so the
  // letter and the membership agree when they are read.
  notices::post("GuildMessageGetCountNotify");
  EXPECT_TRUE(tells(words("B-266", "We", "Ben")));
  EXPECT_FALSE(rig.shown(words("B-207"))) << "he asks nobody any more";
  rig.step(1);
  rig.settle();
  EXPECT_TRUE(rig.shown("guild_main_myGuild_text"));

  // He watches a battle.
  stage().replace(make<Scene>());
  rig.step();
  // The news comes while another scene is on the stage, so it must wait there and be told after
  // the return.
  answers[384] = letters({Letter::Refused, Letter::Left});
  answers[387] = {1};
  notices::post("GuildMessageGetCountNotify");
  rig.step(1.1);
  EXPECT_FALSE(rig.shown(words("T-009")));
  // The old main scene was replaced, so main has to point to the new one before the test goes on
  // with it.
  main = open(LTabBarController::goBackScene());
  rig.step(1.1);
  EXPECT_TRUE(tells(words("B-268", "We", "Ben")));
}

TEST_F(Guild, IsNotFoundedWithoutAName) {
  KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(1000);
  main->setLayerNoVisible(screen("UGuildCreateLayer"));
  rig.settle();
  const float place = rig.shown("btn_text_guild_create")->y;
  rig.tap(words("B-254"));
  // Stops the test here if no field has opened, since the next line uses the pointer.
  ASSERT_TRUE(TextField::current());
  TextField::current()->close();
  rig.settle();
  EXPECT_EQ(rig.shown("btn_text_guild_create")->y, place)
      << "a keyboard that hardly came leaves the screen in its place";

  rig.tap(words("B-255"));
  // Blanks alone count as no name: the button answers with B-256 instead of founding a guild.
  rig.type("  ");
  rig.tap("btn_text_guild_create");
  EXPECT_TRUE(tells(words("B-256")));
}

TEST_F(Guild, TellsOnceThatItsEndIsNear) {
  const auto now = KUserInformationModel::deviceTime();
  // Outcome 5 carries the time of the end in its third field. 3725 seconds are 1 h 2 min 5 s, and
  // the page shows only the full hour.
  answers[386] = {5, 0, now + 3725, 0, 0, 10};
  guild->openGuild();
  EXPECT_TRUE(tells(words("B-202")));
  EXPECT_TRUE(rig.shown("Disbands in 1 h")) << "he may come in";
  asked.clear();
  guild->openGuild();
  EXPECT_FALSE(tells(words("B-202")));

  main->gotoHomeMenuLayer();
  // Resetting this setting makes the guild ask again at the door, which it otherwise does once, as
  // the second opening above shows.
  prefs::set("guild_dimiss_gm", false);
  guild->openGuild();
  // He chooses to leave with B-208, then takes it back with T-010.
  for (auto* button : {"B-208", "T-010"}) {
    rig.settle();
    rig.tap(words(button));
  }
  rig.settle();
  EXPECT_TRUE(rig.shown("guild_main_myGuild_text")) << "who does not leave it after all comes in, too";
}

TEST_F(Guild, GivesItsTabBackWhenItStaysClosed) {
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(30);
  main->gotoHomeMenuLayer();
  const auto answer = YNetManager::hooks.line;
  const auto chosen = [&](const char* tab) { return rig.shown(std::string("main_") + tab + "_bg_pressed"); };
  // An empty refusal stands for a lost answer. The last case lets 387 succeed and refuses only the
  // 386 that follows, so the tab must be given back at either stage.
  for (auto& [command, refusal] : {std::pair(387, Fields{}), {387, Fields{2}}, {386, Fields{4, 3600}}}) {
    rig.settle();
    Call<void()> later;
    YNetManager::hooks.line = [&](int command, const Fields& request, const Answered& answered) {
      // The answer is held back so that the pressed tab can be seen while the request is under
      // way. Everything is captured by value because the references end with this call.
      later = [=] { answer(command, request, answered); };
    };
    if (refusal.count()) answers[command] = refusal;
    else answers.erase(command);
    rig.tap("main_title_guild");
    EXPECT_TRUE(chosen("guild"));
    // The usual line returns before the held answer is delivered, so requests that follow from it
    // are answered at once and not held as well.
    YNetManager::hooks.line = answer;
    later();
    rig.settle();
    EXPECT_TRUE(chosen("home") && !chosen("guild"));
    // The first two cases spoil this answer, and the third needs it whole.
    answers[387] = {0, 7, 500104, 500201, 10, 3, 200, 900, 0};
  }
}

TEST_F(Guild, CanBeLeftAtItsDoor) {
  const Fields page = answers[386];
  answers[389] = {0};
  for (auto* from : {"home", "search"}) {
    answers[386] = {5, 0, KUserInformationModel::deviceTime() + 3725, 0, 0, 10};
    // Without this reset the second round would not be asked at the door, as the first has already
    // told him.
    prefs::set("guild_dimiss_gm", false);
    from == std::string("home") ? guild->openGuild() : guild->requstGuildSkill();
    rig.settle();
    rig.tap(words("B-208"));
    rig.settle();
    // Closing this dialog with T-009 confirms the leaving, and B-250 then reports it. The order of
    // these two lines is therefore fixed.
    EXPECT_TRUE(tells(words("B-203")));
    EXPECT_TRUE(tells(words("B-250")));
    EXPECT_TRUE(rig.shown("guild_search_createGuild_text")) << from;
  }
  answers[386] = page;
  guild->requstGuildSkill();
  rig.settle();
  EXPECT_TRUE(rig.shown("guild_main_myGuild_text")) << "another one has taken him in";
}

TEST_F(Guild, LetsMembersGoWhereverTheyAre) {
  // The last argument marks the letter as opened, and only unopened letters may announce a
  // departure.
  answers[384] = letters({Letter::Left}, "", 1);
  guild->request384(false);
  guild->openGuild();
  rig.settle();
  EXPECT_FALSE(rig.shown(words("T-009"))) << "an old letter is no news";
  // A page and two overlays lie on top of each other, and all of them must go when he loses his
  // guild.
  pushScreen(screen("NGuildMyGuild"));
  overlayScreen(make<NGuildAlert>());
  overlayScreen(make<HProgressBarView>(NGuildManager::Coins));
  rig.settle();
  answers[384] = letters({Letter::WarBegins, Letter::Left});
  answers[387] = {1};
  // The list of members is refused, too, which would bring up B-229 by itself. B-268 has already
  // said why, so it must stay away.
  answers[388] = {2};
  notices::post("GuildMessageGetCountNotify");
  EXPECT_TRUE(tells(words("B-268", "We", "Ben")));
  EXPECT_FALSE(rig.shown(words("B-229"))) << "once is enough";
  rig.step(1);
  rig.settle();
  EXPECT_TRUE(rig.shown("guild_search_createGuild_text"));
  EXPECT_FALSE(rig.shown("guild_setting_exit") || rig.shown("guild_pro_coin"));

  // An old letter takes nobody out of a new guild.
  answers[384] = letters({Letter::Left}, "", 1);
  answers[387] = {0, 9, 500104, 500201, 0, 1, 0, 900, 0};
  guild->requstGuildSkill();
  guild->request384(true);
  EXPECT_EQ(guild->getGuildId(), 9);
}

TEST_F(Guild, CountsWhatIsGivenAndPaid) {
  guild->requstGuildSkill();
  // The amount exceeds 32 bits, so a coin count cut to an int on the way would fail the check
  // below.
  KCoinSystem::shareKCoinSystem()->setCoin(5000000000);
  answers[398] = {0, 5, 4, 250, 850, 1, 50000};
  guild->request398(NGuildManager::Coins, 50000);
  EXPECT_THAT(requests[398].texts(), ElementsAre("1", "50000"));
  // The gain is the new contribution less the old one: 250 - 200 = 50.
  EXPECT_TRUE(tells(words("B-205", 50)));
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 4999950000);
  EXPECT_EQ(guild->getGuildSkillId(), NGuildManager::getGuildLvSkillID(4));
  answers[398] = {5};
  // After a refusal the state is asked for again, so 387 must agree with what the gift has
  // brought; the old answer would set the contribution back to 200.
  answers[387] = {0, 7, 500104, 500201, 5, 4, 250, 850, 0};
  guild->request398(NGuildManager::Heroes, 0, {"a", "b"});
  // The kind comes first, then the amount, which is 0 for heroes, then the id of each hero.
  EXPECT_THAT(requests[398].texts(), ElementsAre("4", "0", "a", "b"));
  EXPECT_TRUE(tells(words("B-239")));
  EXPECT_EQ(guild->getGuildContribution(), 250);
  answers[398] = {2};
  answers[387] = {1};
  guild->request398(NGuildManager::Coins, 5);
  EXPECT_EQ(guild->getGuildId(), 0) << "he is no member any more";
}

TEST_F(Guild, ListsMembersForTheirLeader) {
  guild->requstGuildSkill();
  guild->request388();
  main->setLayerNoVisible(chooseMembers(MemberChoice::ToRemove));
  rig.settle();
  // Heights grow upwards, so the greater y is nearer the top. Those who gave least come first: Bob
  // and Cid with 20 in the order of the list, then Dan with 90.
  const auto above = [&](const char* one, const char* other) { return rig.shown(one)->y > rig.shown(other)->y; };
  EXPECT_FALSE(rig.shown("Alba")) << "the leader himself";
  EXPECT_TRUE(above("Bob", "Cid") && above("Cid", "Dan"));
  EXPECT_FALSE(rig.shown("guild_have_fighting_icon"));
  for (auto* name : {"Bob", "Cid"}) rig.tap(name);
  rig.tap("btn_confirm_normal");
  answers[390] = {0};
  rig.settle();
  rig.tap(words("T-009"));
  EXPECT_THAT(requests[390].texts(), ElementsAre("2", "3"));
  EXPECT_TRUE(tells(words("B-230")));
  EXPECT_EQ(guild->getMyGuild().members.size(), 2u);

  main->setLayerNoVisible(chooseMembers(MemberChoice::ToLead));
  answers[421] = {0};
  answers[386] = {0, 0, 0, 0, 0, 10};
  rig.settle();
  rig.tap("Dan");
  rig.tap("btn_confirm_normal");
  rig.settle();
  // While the question about Dan is open, a new list without his record arrives. The choice must
  // survive it, so "4" is still sent.
  answers[388] = {0, 7, "We", 3, "Hello", 500104, 1, 30, 5};
  guild->request388();
  rig.tap(words("T-009"));
  EXPECT_THAT(requests[421].texts(), ElementsAre("4")) << "also when he has left meanwhile: the server tells";
  EXPECT_EQ(guild->getMemberType(), Member);
}

TEST_F(Guild, CountsWhoFightsForIt) {
  guild->openGuild();
  answers[423] = {0, 8};
  // The fourth field is the opponent and the fifth the number of fighters. Joining asks for 386
  // again, so the count is 3 without a notice.
  answers[386] = {0, 1, 0, 8, 3, 10};
  guild->request423(8);
  EXPECT_EQ(guild->getFightCount(), 3) << "members have joined at once";
  answers[386] = {0, 1, 0, 8, 5, 10};
  notices::post("W_Request_Guild_Info_Notification");
  EXPECT_EQ(guild->getFightCount(), 5);

  // He has joined, and the answer was lost.
  rig.settle();
  // The last field is still 0, so the page shows the ranks but not his part in the fight until a
  // later 387 says 1.
  answers[387] = {0, 7, 500104, 500201, 10, 3, 200, 900, 0};
  guild->openFight();
  rig.settle();
  EXPECT_TRUE(rig.shown("title_my_ranks") && !rig.shown("guild_my_fighted_text"));
  answers[387] = {0, 7, 500104, 500201, 10, 3, 250, 900, 1};
  guild->requstGuildSkill();
  rig.settle();
  EXPECT_TRUE(rig.shown("guild_my_fighted_text"));
}

TEST_F(Guild, KeepsLettersUntilTheyAreSettled) {
  answers[384] = letters({Letter::Application, Letter::WarReward, Letter::WarBegins});
  guild->request384(false);
  EXPECT_EQ(newsOf("KMailBoxLayer", "guild"), 3);
  // The letter goes even on a refusal, so of three letters two remain.
  answers[385] = {5, 1};
  guild->request385(true, "1");
  EXPECT_TRUE(tells(words("B-228")));
  EXPECT_EQ(guild->getMessages().size(), 2u) << "also when the server refuses";

  answers[384] = letters({Letter::WarReward, Letter::WarBegins});
  overlayScreen(screen("UMailBoxGuildLayer"));
  rig.settle();
  rig.tap("btn_allDelete_normal");
  rig.settle();
  rig.tap(words("T-009"));
  EXPECT_TRUE(tells(words("X-021")));
  answers[425] = {0, 1, 500};
  const auto coins = KCoinSystem::shareKCoinSystem()->getCoin();
  // The button is still there after deleting all, so a letter with an untaken reward is kept.
  // Taking it adds the 500 from the answer.
  rig.tap("btn_may_recieve");
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), coins + 500);
  EXPECT_EQ(guild->getMessages().size(), 1u);
}

TEST_F(Guild, ShowsTheBattlesOfAWarInTurn) {
  // A dash parts his own battles from all battles of the war, and slashes part their ids: 11 and
  // 12 are his, 13 is not.
  answers[384] = letters({Letter::WarReport}, "11/12-11/12/13");
  answers[387] = {0, 7, 500104, 500201, 10, 3, 240, 900, 0};
  notices::post("GuildMessageGetCountNotify");
  EXPECT_EQ(guild->getGuildContribution(), 240) << "with what the war has brought";
  const Letter report = guild->getMessages().at(0);
  EXPECT_THAT(report.ownFights, ElementsAre("11", "12"));
  EXPECT_THAT(report.allFights, ElementsAre("11", "12", "13"));

  guild->playFights(report, report.ownFights);
  EXPECT_THAT(requests[361].texts(), ElementsAre("2", "1", "11"));
  rig.settle();
  EXPECT_FALSE(rig.shown(words("B-963"))) << "its answer was lost";
  answers[361] = {5};
  guild->playFights(report, report.ownFights);
  EXPECT_TRUE(tells(words("B-963")));
  answers.erase(361);
  // A lost answer does not move the series on, so 12 is asked for again. Any answer, even a
  // refusal, ends that battle, and as 12 is the last, the next call returns false.
  for (int times = 0; times < 2; times++) {
    EXPECT_TRUE(guild->requstNextFight());
    EXPECT_THAT(requests[361].texts(), ElementsAre("2", "1", "12")) << "the same again";
  }
  answers[361] = {5};
  EXPECT_TRUE(guild->requstNextFight());
  EXPECT_FALSE(guild->requstNextFight());
  const auto result = guild->getFightResult();
  EXPECT_EQ(result->getCurScore(), 40);
  EXPECT_EQ(result->getdropArr().at(0)->getDropThingCount(), 500);
  asked.clear();
  // An empty list starts nothing and must send no request.
  guild->playFights(report, {});
  EXPECT_FALSE(guild->requstNextFight());
  EXPECT_TRUE(asked.empty());
}

TEST_F(Guild, ShowsManyQuickly) {
  constexpr int many = 500;
  answers[388] = {0, 7, "We", 3, "Hello", 500104, many, many, 5};
  for (int i = 0; i < many; i++)
    add(answers[388], {i + 1, "Member " + std::to_string(i), i == 0, i % 9 == 1, many - i, 100, 0, 1031221, 0, 30});
  answers[382] = {0};
  for (int i = 0; i < many; i++) add(answers[382], {i + 1, "Guild " + std::to_string(i), 3, "Hello", 500104, 4, 30});
  guild->requstGuildSkill();
  for (const char* name : {"NGuildMyGuild", "UGuildRankLayer", "NGuildSearch"}) {
    EXPECT_LT(timeOf([&] { main->setLayerNoVisible(screen(name)); }), 50) << name;
    // Settling between the measurements keeps work left over from opening out of the time for
    // scrolling.
    rig.settle();
    EXPECT_LT(scrolling(), 4) << name;
    rig.settle();
  }
}
