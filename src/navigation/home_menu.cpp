/*
 * Builds the home screen: a stretched ground, the team strip on a board held by that ground,
 * feature buttons made from a table, and two round buttons with news badges. A tap on a feature
 * goes through enter, which opens its screen and then tells the guide; the round buttons lay their
 * screens over this one. The marks on Strengthen, Smith and Bag start hidden and are switched
 * afterwards, the last two by notifications of the equipment system. That is why the constructor
 * makes the marks before it registers with that system.
 */
#include "navigation/home_menu.h"

#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "engine/io/prefs.h"
#include "navigation/controller.h"
#include "navigation/home_team.h"
#include "navigation/news.h"
#include "navigation/screens.h"
#include "navigation/team_switch.h"
#include "player/levels.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/badge.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/feature_lock.h"
#include "ui/guide_hooks.h"

using namespace eng;
using KCommonFunction::rock;

// ground and title are the varying parts of picture names: "tavern" leads to
// homeMenu_bg_tavern.png and homeMenu_title_tavern.png, and each needs a second picture ending in
// _pressed.
struct LHomeMenu::Feature {
  const char *ground, *title, *screen;
  Vec at; // in units, from the middle of the lower edge
  const char* lock;
  std::vector<int> steps; // of the guide, that lead there
};

// These are indices into features and also into buttons_, which is filled in the same order. A row
// moved or inserted in the table must move here too, or the marks land on the wrong buttons.
enum { Upgrade, Strengthen, Smith, Tavern, Bag, Skills };
const std::vector<LHomeMenu::Feature> LHomeMenu::features{
    {"heroUpgarde", "heroUpgarde", "LHearUpgrade", {-78, 64}, "Config_of_HeroUpgrade", {52}},
    {"heroEvolve", "strengthen", "YCardIntensifyMenu", {0, 64}, "Config_of_HeroEvolve", {96, 1072, 1116, 1121}},
    {"blacksmith", "equipment", "KBlacksmithMenu", {78, 64}, "Config_of_ItemCombine", {1003, 110, 117, 1097}},
    {"tavern", "tavern", "YMyTavern", {-78, 140}, "", {}},
    {"equipment", "Bag", "KEquipPack", {0, 140}, "Config_of_Item", {79, 1009, 1014}},
    {"skills", "skills", "KSkillMenuLayer", {78, 140}, "Config_of_HeroSkill", {63, 125, 1020}},
};

// The key ends in the player's id, so each player has a flag of his own.
static std::string strengthenKey() {
  return "new_cardComb_first" + KUserInformationModel::shareKUserInformationModel()->getMyUserId();
}

void LHomeMenu::onEnter() {
  Layer::onEnter();
  notices::post("home");
}

LHomeMenu::LHomeMenu() {
  setSize(LTabBarController::shareLTabBarController()->getWindowSize());
  const Vec middle{size().w / 2, size().h / 2 - D(4)};
  auto ground = slice("other/main_interface_optin_box.png");
  const Size own = ground->size();
  ground->setStretch({0, D(200), own.w, 1});
  // Only the height grows. The board is raised by the same extraHeight, so the team moves up with
  // the ground's upper edge.
  ground->setSize({own.w, own.h + CCPDefine::extraHeight()});
  put(this, ground, {.at = middle});
  board_ = put(ground.get(), make<Node>(), {.at = {0, CCPDefine::extraHeight()}}); // keeps to its upper edge
  addTeam();

  // Must run before the marks, which look up their buttons in buttons_.
  for (int i = 0; i < int(features.size()); i++) addFeature(i);
  auto mark = [&](int feature, Ref<Node> picture) {
    LButton* button = buttons_[feature];
    return put(button, picture, {.at = {button->size().w - D(10), button->size().h - D(10)}, .hidden = true});
  };
  strengthenMark_ = mark(Strengthen, TNumberIcon::create(-1));
  // Shown until the player enters Strengthen for the first time: enter sets the flag that is read
  // here.
  strengthenMark_->setVisible(isOpenForPlayer("Config_of_HeroTeam") && !prefs::flag(strengthenKey())); // of the bonds
  smithMark_ = mark(Smith, picture("friend_n.png"));
  bagMark_ = mark(Bag, picture("friend_n.png"));

  addRound("message_box_menu_icon_welfare.png", "welfare_rebatecard_words.png", 137, "KWelfareLayer");
  addRound("mail_box_icon.png", "mail_box_words.png", 63, "KMailBoxLayer");
  every("news", 5, {this, &LHomeMenu::rockNews});

  // Registering comes before the two analyses, so that a notification they cause finds this menu
  // on the list.
  auto* bag = KEquipSystem::shareKEquipSystem();
  bag->registerNotificationList(this);
  bag->analyzeSynthesizeInfoFromList();
  bag->analyzeRewardItemInfoTimeOut();
}

// The team.

void LHomeMenu::addTeam() {
  title_ = put(this, picture("title_my_ranks.png"), {.at = {size().w / 2, size().h}, .anchor = {.5f, 1}});
  switch_ = put(board_, make<TeamSwitch>(true, Call<void(bool)>{this, [this](bool pets) { setTeamView(pets, true); }}),
                {.at = DP(29, 325)});
  team_ = put(board_, make<WHomeTeamLayer>(), {.at = DP(18, 215), .z = 10});
  team_->tapped = {this, [](int place) {
                     guideDid({1041});
                     openScreen(screen("LCardListShow", place));
                   }};
  // One step above the team strip, z 11 over 10, so that the strip does not cover the button.
  auto* settings =
      put(board_, LMenu::create("btn_bg_team_setting.png"), {.at = DP(218, 210), .anchor = {0, 0}, .z = 11});
  settings->setSprite(picture("btn_team_setting.png"));
  settings->setTarget([] { openScreen(screen("WSelectTeamLayer")); });
  // Comes last because it uses the switch, the title and the strip, which must all exist by now.
  setTeamView(false);
}

// The one place where switch, title and strip change, so that they agree on what is shown. A tap
// on the switch arrives here too, and then the strip slides instead of jumping.
void LHomeMenu::setTeamView(bool pets, bool animated) {
  switch_->show(pets);
  title_->setPicture(pets ? "title_home_team_pet.png" : "title_my_ranks.png");
  team_->petTeamSwitch(pets, animated);
}

// The features.

void LHomeMenu::addFeature(int index) {
  const Feature& feature = features[index];
  auto button =
      LButton::create(fmt("homeMenu_bg_%s.png", feature.ground), fmt("homeMenu_bg_%s_pressed.png", feature.ground));
  const Vec foot{button->size().w / 2, D(14)};
  button->setSprite(Normal, picture(fmt("homeMenu_title_%s.png", feature.title)), foot);
  button->setSprite(Highlighted, picture(fmt("homeMenu_title_%s_pressed.png", feature.title)), foot);
  // The tap handler is handed over together with the lock and not set on the button here. It
  // carries the index, from which enter finds the row again.
  lockFeature(button.get(), feature.lock, {this, [this, index] { enter(index); }}, button->middle() + DP(0, 13));
  buttons_.push_back(put(this, button, {.at = {size().w / 2 + D(feature.at.x), D(feature.at.y)}, .scale = .87f}));
}

// For Strengthen the flag is stored and the mark hidden before the screen opens, so the mark stays
// away when the menu is built anew.
void LHomeMenu::enter(int index) {
  const Feature& feature = features[index];
  if (index == Strengthen) {
    prefs::set(strengthenKey(), true);
    strengthenMark_->setVisible(false);
  }
  openScreen(screen(feature.screen));
  // feature refers to the static table and not to the menu, so it can still be read after the
  // screen has changed.
  guideDid(feature.steps);
}

// What is new.

void LHomeMenu::addRound(const char* icon, const char* caption, float y, const char* name) {
  const Vec at = DP(22, y);
  auto* button = put(this, LButton::create("btn_mail_welfare_bg.png"), {.at = at});
  put(button, picture(icon), {.at = {button->size().w / 2, D(26)}, .scale = .85f});
  auto words = picture(caption);
  // Captions shrink to the button but never grow past .7: with room for 42, words 100 wide get
  // .42, while words 50 wide would get .84 and stay at .7.
  const float fitting = std::min(.7f, (button->size().w - D(8)) / words->size().w);
  put(button, words, {.at = {button->size().w / 2, D(10)}, .scale = fitting});
  // Only the pointer is captured, so name must outlive the button. The string literals passed by
  // the constructor do.
  button->setTarget([name] { overlayScreen(screen(name)); });
  const Vec corner{button->size().w * .3f, button->size().h * .4f};
  // The badge is put on the menu beside the button, not inside it. So the pair is remembered, and
  // rockNews has to move both.
  news_.emplace_back(button, put(this, newsBadge(name), {.at = at + corner, .z = 5}));
}

// A visible badge means there is news, so buttons without any keep still.
void LHomeMenu::rockNews() {
  for (auto& [button, badge] : news_)
    if (badge->visible()) {
      button->run(rock(5));
      badge->run(rock(-25));
    }
}

// Asks both lists anew each time. One piece of equipment that can be made is enough to show the
// mark, but not while the feature is chained.
void LHomeMenu::canSynthesizedNotification() {
  const auto* bag = KEquipSystem::shareKEquipSystem();
  smithMark_->setVisible(!isChained(features[Smith].lock) &&
                         (!bag->getCanSynthesizeEquipList().empty() || !bag->getCanSynthesizeMaterialList().empty()));
}

void LHomeMenu::timeOutRewardItemInfoNotification(int count) { bagMark_->setVisible(count > 0); }
