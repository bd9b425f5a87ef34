// The home screen and the upper bar: what opens, what shows, and what a finger that stays sees.
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "navigation/home_menu.h"
#include "navigation/info_bar.h"
#include "navigation/info_box.h"
#include "navigation/main_scene.h"
#include "navigation/notice_board.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/prepaid.h"
#include "player/teams.h"
#include "player/user.h"
#include "player/vigor.h"
#include "ui/hero_card.h"
#include "ui/prompt.h"

using namespace eng;

namespace {

struct Skills : Layer {};

struct HomeTest : MainScene {
  static constexpr Vec skills{238, 210}; // the button
  KExpLevelSystem* levels = KExpLevelSystem::shareKExpLevelSystem();
  Node* top() { return rig.scene()->childAt(rig.scene()->count() - 1); }
  Node* root() { return main->getLayer(0); }
};

TEST_F(HomeTest, AFeatureBreaksItsChainWhenItHasOpened) {
  const int opening = levelOpenClass("Config_of_HeroSkill");
  auto* user = KUserInformationModel::shareKUserInformationModel();
  for (bool filled : {false, true}) {
    std::optional<screens::Row> row;
    if (filled) row.emplace("KSkillMenuLayer", [] { return make<Skills>(); });
    levels->setLevel(opening - 1);
    user->getLevelOpenDic().clear();
    user->initLevelOpen();
    main->setLayerNoVisible(make<LHomeMenu>());
    rig.down(skills);
    EXPECT_NE(as<LPromptBox>(top()), nullptr);
    rig.up();
    rig.step(.1, 20);
    EXPECT_NE(as<LHomeMenu>(root()), nullptr);

    levels->setLevel(opening);
    rig.tap(skills);
    EXPECT_TRUE(LNoClickLayer::getIsExist());
    rig.step(.1, 14);
    EXPECT_NE(as<LHomeMenu>(root()), nullptr) << "the chain still breaks";
    rig.step(.1, 2);
    EXPECT_EQ(as<Skills>(root()) != nullptr, filled);
    EXPECT_EQ(LNoClickLayer::getIsExist(), filled) << "without a screen, nothing else lifts the block";
    blocked();
    main->setLayerNoVisible(make<LHomeMenu>()); // the next time there is no chain
    rig.tap(skills);
    EXPECT_EQ(as<Skills>(root()) != nullptr, filled);
    blocked();
  }
}

TEST_F(HomeTest, TheTeamShowsWhoFights) {
  std::vector<int> places;
  const screens::Row row("LCardListShow", [&](const Value& place) {
    places.push_back(place.number());
    return nullptr;
  });
  main->setLayerNoVisible(make<LHomeMenu>());
  auto* cards = KCardSystem::shareKCardSystem();
  for (const char* id : {"a", "b"}) cards->addCardInfoModelToList(make<KCardInfoModel>(id, 1006114));
  // The answer comes while the screen is open. Nobody owns the third card any more.
  WHeroTeamManager::shareWHeroTeamManager()->protocolCallback18(false,
                                                                {0, 1, 1, 1, 1, 0, 0, 3, "a", "b", "sold", 0, -1});
  rig.step();
  auto heads = [&] {
    const auto drawn = rig.drawn();
    return std::count_if(drawn.begin(), drawn.end(), [](auto& one) { return as<LHearCard>(one.node) != nullptr; });
  };
  EXPECT_EQ(heads(), 2);
  constexpr Vec captain{50, 335}, second{108, 335};
  rig.tap(captain);
  rig.tap(second);
  EXPECT_EQ(places, (std::vector{0, 1}));
  static_cast<LHomeMenu*>(root())->setTeamView(true, true);
  rig.step(.1, 4);
  rig.tap(captain);
  EXPECT_EQ(places.size(), 2u) << "a pet's place now";
}

TEST_F(HomeTest, TheBarShowsWhatThePlayerHas) {
  std::string shown;
  std::function<void(Node*)> read = [&](Node* node) {
    if (auto* label = as<Label>(node)) shown += label->text() + " ";
    if (auto* digits = as<Digits>(node); digits && digits->visible()) shown += digits->text() + " ";
    for (int i = 0; i < node->count(); i++) read(node->childAt(i));
  };
  KUserInformationModel::shareKUserInformationModel()->setNickName("Ada");
  main = open(LTabBarController::goBackScene());
  auto* vigor = KVigorSystem::shareKVigorSystem();
  struct {
    int level, vigor, limit, coins, diamonds;
    const char* shown; // counts are read from their last digit on
  } cases[]{{1, 0, 0, 0, 0, "0 0 1 0/0 00:00 "},
            {12, 120, 120, 250, 31, "0 5 2 1 3 12 120/120 00:00 "},
            {60, 150, 120, 0, 31, "0 1 3 60 150/120 00:00 "}};
  for (auto& c : cases) {
    levels->setLevel(c.level);
    vigor->setVigorMaxLimit(c.limit);
    vigor->setVigor(c.vigor);
    KCoinSystem::shareKCoinSystem()->setCoin(c.coins);
    KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(c.diamonds);
    rig.step(.25, 20); // the counts roll
    shown.clear();
    read(main->getInfoBtn());
    EXPECT_EQ(shown, std::string("Ada ") + c.shown);
  }
}

TEST_F(HomeTest, TheBarTellsMoreUnderAFinger) {
  auto box = [&] { return as<LUseInfoBombBox>(main->getInfoBtn()->childAt(main->getInfoBtn()->count() - 1)); };
  auto right = [&] { return box()->worldBox().x > 100; };
  levels->setExp(460, 100, 600);
  rig.down({60, 450});
  rig.step(.1, 2);
  EXPECT_TRUE(right());
  EXPECT_EQ(box()->count(), 4) << "the ground, the time, the level and what is missing to the next";
  struct {
    float finger;
    bool right;
  } cases[]{{175, true}, {185, false}, {145, false}, {135, true}};
  for (auto& c : cases) {
    rig.move({c.finger, 450});
    rig.step(.1, 5);
    EXPECT_EQ(right(), c.right) << c.finger;
  }
  rig.up();
  rig.step(.1, 2);
  EXPECT_EQ(box(), nullptr);
}

TEST_F(HomeTest, GreetsWhoIsThereWhenADayBegins) {
  int greeted = 0;
  const screens::Row reward("WDailyLogRewardLayer", [&] { return greeted++, make<Layer>(); });
  auto* user = KUserInformationModel::shareKUserInformationModel();
  open(make<LHomeMenu>());
  EXPECT_EQ(greeted, 0);
  user->setIsLoginRewards(1);
  user->protocolCallback11(false, {5}); // the server has told something about his state
  rig.step(.1, 10);
  EXPECT_EQ(greeted, 1);
  user->protocolCallback11(false, {5});
  rig.step(.1, 10);
  EXPECT_EQ(greeted, 1) << "it is still open";
  user->setIsLoginRewards(0);
}

TEST_F(HomeTest, NewsRunThroughTheBar) {
  auto* board = LNoticeBoard::shareLNoticeBoard();
  int asked = 0;
  noticeHooks.next = [&] { asked++; };
  struct {
    Notice notice;
    const char* shown;
  } cases[]{
      {{Notice::System, "Hello\rand more"}, "Hello"},
      {{Notice::System, "255/0/0 red"}, nullptr},
      {{Notice::HeroDrawn, "Ada", {"Dragon"}}, "Ada drew the hero Dragon!"},
      {{Notice::HeroDrawn, "Ada", {"@Dragon/255/0/0/"}}, "Ada drew the hero Dragon!"},
      {{Notice::HeroesDrawn, "Ada", {"Dragon", "", "Elf"}}, "Ada drew these heroes: Dragon、Elf!"},
      {{Notice::HeroRaised, "Ada", {"Elf"}, "7"}, "Ada raised the hero Elf to level 7!"},
      {{Notice::PackOpened, "Ada", {"Box", "a sword", "a shield"}}, "Ada opened Box and found a sword、a shield!"},
      {{Notice::PackOpened, "Ada", {"Box"}}, nullptr},
      {{Notice::PackBought, "Ada"}, nullptr},
  };
  for (auto& c : cases) {
    board->freshNotice({Notice::System, "The one before"});
    board->freshNotice(c.notice);
    ASSERT_EQ(board->count(), c.shown ? 1 : 0) << c.notice.text;
    std::string shown;
    for (int i = 0; c.shown && i < board->childAt(0)->count(); i++)
      shown += static_cast<Label*>(board->childAt(0)->childAt(i))->text();
    EXPECT_EQ(shown, c.shown ? c.shown : "");
    asked = 0;
    rig.step(.1, 28);
    EXPECT_EQ(asked, 0) << "there is time to read it";
    rig.step(.1, 6);
    EXPECT_EQ(asked, 1) << c.notice.text;
  }
  board->freshNotice({Notice::System, std::string(100, 'w')});
  Node* line = board->childAt(0);
  rig.step(.1, 2);
  EXPECT_EQ(line->at().x, 10);
  while (asked == 1) {
    EXPECT_LT(line->at().x, 11);
    rig.step(.1);
  }
  EXPECT_EQ(line->at().x, -line->size().w);
  noticeHooks = {};
}

} // namespace
