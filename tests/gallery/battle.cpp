/*
 * Shows the battle's counters, banners, end menus and special battles without a battle being
 * fought. A bare host stands in for the battle; hud() joins it with a display, puts both into the
 * scene, and the pages then call the display directly. Where friends matter, friends() feeds them
 * in as a server answer before menu() lays the end menu over the banner. Later steps are set with
 * after(), so they have not happened yet when a page has just been built.
 */
#include "battle/view/balance_menu.h"
#include "battle/view/battle_ui.h"
#include "battle/view/blood_bar.h"
#include "battle/view/boss_ui.h"
#include "battle/view/tower_ui.h"
#include "engine/scene/stage.h"
#include "page.h"
#include "player/user.h"
#include "ui/busy.h"
#include "ui/buttons.h"
#include "ui/over_scene.h"

using namespace eng;

static Page bars("health and energy of cards", [](Scene* scene) {
  float y = 420;
  for (int percent : {100, 60, 3, 0}) {
    // On the left the values are set at once, on the right the bars run to the same values. 60
    // health goes with 40 energy.
    auto* bar = put(scene, YBloodBar::create(100, 100), {.at = DP(60, y), .scale = 2});
    bar->setHp(percent);
    bar->setEn(100 - percent);
    auto* running = put(scene, YBloodBar::create(100, 100), {.at = DP(200, y)});
    running->minusHpTo(percent);
    running->minusEnTo(100 - percent);
    y -= 40;
  }
});

namespace {

// A battle with nobody in it.
struct Battle : Node, BattleHost {
  explicit Battle(int type = 0) : type(type) {
    put(this, picture("battle_field/battle_field_1.jpg"), {.at = DP(160, 240)});
  }
  int getBattleType() const override { return type; }
  int type;
};

// The change runs after the host is set and before initUI, so that flags such as hideCounters are
// there when the display is built. The display becomes a child of its host, so the two go
// together. The result belongs to the scene, not to the caller.
template <class Hud = YBattleUI, class Change = void (*)(Hud&)> Hud* hud(
    Scene* scene, int type = 0, Change change = [](Hud&) {}) {
  auto* battle = put(put(scene, make<Node>()), make<Battle>(type));
  auto hud = Hud::create();
  hud->setHost(battle);
  change(*hud);
  hud->initUI();
  return put(battle, hud);
}

} // namespace

static Page counters(
    "battle with counters",
    [](Scene* scene) {
      auto* shown = hud(scene);
      for (int i = 0; i < 12; i++) shown->addCardCount();
      shown->addEquipCount();
      shown->addGoldCount(12345);
      shown->timeChange(1, 5);
      shown->setScore(234567);
      shown->showScoreLabel(60);
      shown->setHeroStep(shown->initHero(1001), .3f);
    },
    1);

static Page players("battle between players", [](Scene* scene) {
  auto* shown = hud(scene, 5, [](YBattleUI& hud) { hud.hideCounters = hud.hideScore = true; });
  shown->addJumpMenu();
  shown->addRecMenu();
  shown->setAutoPushTower(true);
});

static Page converge(
    "converge flash", [](Scene* scene) { hud(scene)->convergeAnimation(DP(60, 350)); }, 1.8);
static Page chain(
    "chain of skills",
    [](Scene* scene) {
      auto* shown = hud(scene);
      shown->skillLinkAnimation();
      // The combo starts only at 1.5; the start and two more make three skills.
      shown->after(1.5f, [=] {
        shown->skillLinkComboStart();
        for (int i = 0; i < 2; i++) shown->skillLinkComboAdd();
      });
    },
    .95);
// Takes the function of the page above, which has to stay above: objects of one file are set up in
// their order.
static Page chained("chain of three skills", chain.build, 1.8);

static void end(Scene* scene, bool win, int mode, int type = 0) {
  auto* shown = hud(scene, type);
  if (win) shown->scoreAction(34567);
  shown->addLayer();
  shown->balanceAnimation(win, mode, 12);
}
static Page stars(
    "battle won with stars", [](Scene* scene) { end(scene, true, 3); }, 3.9);
static Page lost(
    "battle lost", [](Scene* scene) { end(scene, false, 2); }, 2);
static Page streak(
    "battle won in the arena", [](Scene* scene) { end(scene, true, YBattleUI::WinningStreak, 4); }, 2);
static Page defended(
    "battle defended",
    [](Scene* scene) {
      auto* shown = hud(scene, 5, [](YBattleUI& hud) { hud.hideCounters = hud.hideScore = true; });
      shown->addLayer();
      shown->defenseAnimation(true);
      shown->askForTap("B-371");
    },
    2);
static Page leaving("leaving a battle", [](Scene* scene) {
  KLoadingLayer::cleanKLoadingLayer(); // of other pages
  auto* shown = hud(scene);
  // Pressed a little later, not while the page is still being built.
  shown->after(.1f, [shown] { shown->key(Key::Back); });
});

// The end

static void friends(int count, int own) {
  // One answer: a 0 for success, then nine fields for each friend, in the order the callback
  // reads. The own entry carries the user's real id and score 0; the others get 9000 * (count -
  // i), so of 40 the first has 360000 and the one at 38 has 18000.
  auto* service = KFriendConnectionServer::shareKFriendConnectionServer();
  Fields answer{0};
  for (int i = 0; i < count; i++) {
    const bool me = i == own;
    const std::string id = me ? KUserInformationModel::shareKUserInformationModel()->getMyUserId() : std::to_string(i);
    for (Fields::Field field :
         std::initializer_list<Fields::Field>{id, "open", i % 2, 10, me ? "Myself" : "Tessaly of the Northern Isles",
                                              "", "", me ? 0 : 9000 * (count - i), 0})
      answer.add(field);
  }
  service->protocolCallback45(false, answer);
}

static void menu(Scene* scene, tBalanceMenuType type, int score = 0) {
  auto* shown = hud(scene);
  shown->addLayer();
  // A lost tower is the one type without victory; only a won stage gets a 2, the others -1.
  shown->balanceAnimation(type != LostTower, type == WonStage ? 2 : -1, 0);
  // The menu is given the display's dim layer, hence addLayer above.
  put(scene, KBalanceMenu::create(score, 11, type), {.z = over::battleMenu.z})->hiddenShade = shown->getDimLayer();
}
static Page ranks(
    "end menu with a better rank",
    [](Scene* scene) {
      friends(40, 39);
      // 72001 is one more than the friend at 32 has, so the user, last with 0, passes seven
      // friends and comes to place 33.
      menu(scene, WonStage, 9000 * 8 + 1);
    },
    2.5);
static Page fireworks(
    "end menu fireworks",
    [](Scene* scene) {
      friends(40, 39);
      menu(scene, WonStage, 9000 * 8 + 1);
    },
    1.3);
static Page won(
    "end menu of a stage",
    [](Scene* scene) {
      friends(0, 0);
      menu(scene, WonStage);
    },
    2);
static Page climbed(
    "end menu of a floor", [](Scene* scene) { menu(scene, PassedFloor); }, 2);
static Page tower(
    "end menu of a lost tower", [](Scene* scene) { menu(scene, LostTower); }, 2);
static Page passed("telling a passed friend", [](Scene* scene) {
  put(scene, KBalanceMenu::create(34567, 11, WonStage))->callback_paradeAlert(*make<KFriendModel>());
});

// Taps the menu's share button once the battle's banner stands.
static void sharing(Scene* scene, bool afterwards) {
  friends(0, 0);
  menu(scene, WonStage);
  // menu() adds its menu last, so it is the scene's last child; a node put there afterwards would
  // be taken instead.
  auto* shown = as<KBalanceMenu>(scene->childAt(scene->count() - 1));
  shown->after(1.5f, [=] {
    // Looked up only when the time has come, and tapped in its middle wherever it then stands.
    // Down and up together make the tap.
    Node* button = shown->childAt(0)->child(ParadeButton);
    stage().touch(Stage::Phase::Down, 0, button->toWorld(button->middle()));
    stage().touch(Stage::Phase::Up, 0, button->toWorld(button->middle()));
  });
  if (afterwards)
    shown->after(3.5f, [] {
      const Vec at = DP(160, 85);
      stage().touch(Stage::Phase::Down, 0, at);
      stage().touch(Stage::Phase::Up, 0, at);
    });
}
static Page photo(
    "sharing a victory", [](Scene* scene) { sharing(scene, false); }, 3.2);
static Page shared(
    "a victory that was shared", [](Scene* scene) { sharing(scene, true); }, 4);

// Special battles

static Page boss(
    "battle with a boss",
    [](Scene* scene) {
      auto* shown = hud<ZWorldbossBattleUI>(scene, 1, [](auto& hud) {
        hud.setWorldBossWave(2, 5);
        hud.setBossHp(62);
      });
      shown->setBossDamageScore(12345);
      shown->showBossDialog("Who dares to wake me? You will not leave this valley!", DP(170, 330), {});
    },
    1.5);
static Page hurt("health of a boss", [](Scene* scene) {
  float y = 440;
  // y sinks before it is used, so the seven bars stand from 390 down to 90.
  for (float percent : {100.f, 80.f, 75.f, 50.f, 30.f, 24.9f, 0.f})
    put(scene, ZWorldbossHpBar::create(ZWorldbossHpBar::InBattle), {.at = DP(160, y -= 50)})->setHPpercentage(percent);
});

// The goal is set inside of the change, so it is known when initUI runs.
static YPushTowerBattleUI* climb(Scene* scene, int floor) {
  return hud<YPushTowerBattleUI>(scene, 2, [=](auto& hud) {
    hud.hideScore = true;
    auto goal = make<YPushTowerBattleInfo>();
    goal->setStageIndex(floor);
    goal->setStarNum(17);
    goal->setStore1(1), goal->setStore2(-1), goal->setBanlance(3);
    hud.setStageGoal(goal);
  });
}
static Page tower1("tower floor", [](Scene* scene) { climb(scene, 128)->setAutoPushTower(false); });
static Page tower2(
    "tower floor won", [](Scene* scene) { climb(scene, 7)->balanceAnimation(true, 3); }, 2.4);
static Page tower3(
    "tower goes on",
    [](Scene* scene) {
      auto* shown = climb(scene, 9);
      // Replaces the goal that climb() set, now that the display is built; the floor goes from 9
      // to 100.
      auto goal = make<YPushTowerBattleInfo>();
      goal->setStageIndex(100);
      goal->setStore1(0), goal->setStore2(-1), goal->setBanlance(2);
      shown->setStageGoal(goal);
      shown->starMovePross(1, 1.2f);
    },
    1.9);
