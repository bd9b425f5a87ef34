/*
 * Runs the bar of tabs, which spreads over pages that a finger can turn. The table of tabs gives
 * each one its pictures, screen, lock and guide step, and its index there is used for buttons,
 * pages and selection alike. A touch goes to the layer and to the tab below it: press() and open()
 * deal with the tab, while the touch methods of the layer drag the pages and settle on one. The
 * arrows show on which sides there are more.
 */
#include "navigation/tab_bar.h"

#include "engine/core/text.h"
#include "engine/io/prefs.h"
#include "navigation/controller.h"
#include "navigation/guide.h"
#include "navigation/news.h"
#include "navigation/screens.h"
#include "player/levels.h"
#include "support/layout.h"
#include "ui/badge.h"
#include "ui/buttons.h"
#include "ui/guide_hooks.h"
#include "ui/prompt.h"

#include <algorithm>
#include <cmath>

using namespace eng;

namespace {
// Texts that a tab does not need are empty and not null, so they can be tested by their first
// character.
struct Tab {
  const char *ground, *title, *screen;
  const char* lock = "";      // the level that opens it
  const char* unvisited = ""; // set once the player has been there; an N shows until then
  bool opensItself = false;   // by an answer of the server
  int step = 0;               // of the guide, that asks for this tab
};
// The order counts: index 0 is treated as the home menu, friends is an index into this table, and
// six tabs in a row make a page. Moving an entry means checking these.
const std::vector<Tab> tabs{
    {.ground = "main_home_bg", .title = "home", .screen = "LHomeMenu"},
    {.ground = "main_battle_bg", .title = "battle", .screen = "LTollGateLayer", .step = 6},
    {.ground = "main_lottery_bg",
     .title = "lottery",
     .screen = "GLotteryList",
     .lock = "Config_of_LotteryList",
     .step = 1045},
    {.ground = "main_experience", .title = "experience", .screen = "TExperienceLayer", .unvisited = "experience_new"},
    {.ground = "main_pvp_bg", .title = "pvp", .screen = "RPvpInter", .lock = "Config_of_PVP", .unvisited = "pvp_new"},
    {.ground = "main_guild_bg",
     .title = "guild",
     .screen = "NGuildManager",
     .lock = "Config_of_Guild_Open",
     .unvisited = "guild_fight",
     .opensItself = true},
    {.ground = "main_mall_bg", .title = "mall", .screen = "LPeckGiftsLayer", .lock = "Config_of_ShoppingMall"},
    {.ground = "main_friends_bg", .title = "friends", .screen = "GFriendView", .lock = "Config_of_FriendView"},
    {.ground = "main_options_bg", .title = "options", .screen = "LOptionMenu"},
};
constexpr int perPage = 6, friends = 7;
} // namespace

LTabBarLayer::LTabBarLayer(float height) {
  setSize({size().w, height});
  takeTouches({.priority = -128}); // before the tabs, which get the touch too
  tabs_ = put(this, make<Node>());
  for (int i = 0; i < int(tabs.size()); i++) addTab(i);
  // Needs the buttons, so it follows the loop, as do the arrows, which take their height from the
  // last button.
  draw(0);
  const float y = buttons_.back().button->at().y, margin = size().w / 40;
  left_ = put(this, picture("btn_blink_new.png"), {.at = {margin, y}, .turn = 180});
  right_ = put(this, picture("btn_blink_new.png"), {.at = {size().w - margin, y}});
  showArrows();
}

void LTabBarLayer::addTab(int index) {
  const Tab& tab = tabs[index];
  constexpr float scale = 5 / 6.f;
  auto button = LButton::create(fmt("%s.png", tab.ground), fmt("%s_pressed.png", tab.ground));
  const Size size{button->size().w - D(5), button->size().h};
  button->setSize(size);
  auto title = picture(fmt("main_title_%s.png", tab.title));
  title->setAnchor({.5f, 0});
  button->setSprite(Normal, title, {size.w / 2, 0});
  button->setTouchDispatcher(true, -127);
  button->setTarget([this, index] { return press(index); }, TouchBegin);
  button->setTarget( // the finger turns the page
      [](LButton* button) {
        button->setTouchClick(false);
        LPromptBox::promptFinish();
      },
      TouchMoved);
  button->setTarget([this, index] { open(index); });
  const Place corner{.at = {size.w, size.h - D(8)}, .anchor = {1, 1}, .z = 1, .scale = .9f};
  Node* badge = put(button.get(), newsBadge(tab.screen), corner);
  if (index == friends) badge->run(forever(seq(sineInOut(moveBy(1.5f, DP(0, 3))), sineInOut(moveBy(1.5f, DP(0, -3))))));
  // The N needs a key that is not set yet and a screen that has its row, so a tab that cannot open
  // does not call for a visit.
  const bool unvisited = *tab.unvisited && !prefs::flag(tab.unvisited) && screens::filled(tab.screen);
  Node* mark = unvisited ? put(button.get(), TNumberIcon::create(-1), corner) : nullptr;

  // Each page is a window wide: six tabs of .15 and a margin of .05 at both ends. Tab 7 is on page
  // 1, so its margin is .15 and it begins at .15 + 7 * .15 = 1.2 windows, one tab past the margin
  // of that page.
  const float window = this->size().w, margin = window / 20 * float(2 * (index / perPage) + 1);
  buttons_.push_back(
      {put(tabs_, button,
           {.at = {margin + size.w / 2 * scale + float(index) * window * .9f / perPage, size.h / 2}, .scale = scale}),
       mark});
}

// Tabs.

bool LTabBarLayer::press(int index) {
  // While one screen replaces another, tabs do not respond; open() asks again, as a replacement
  // may begin before the finger lifts.
  if (LTabBarController::shareLTabBarController()->getReplaceRuning()) return false;
  // A locked tab names its level here, as the touch begins; open() can then return without a word.
  if (!isOpenForPlayer(tabs[index].lock)) LPromptBox::shareLPromptBox(levelOpenClass(tabs[index].lock));
  return true;
}

void LTabBarLayer::open(int index) {
  const Tab& tab = tabs[index];
  if (LTabBarController::shareLTabBarController()->getReplaceRuning()) return;
  if (index == 0) return joinHomeMenu();
  // Comes before the lock is checked, so the news count as seen even if the tab stays shut.
  seeNews(tab.screen);
  if (!isOpenForPlayer(tab.lock)) return;
  // A tab whose screen comes with an answer of the server goes on although nothing was opened yet,
  // provided its row is filled. For the others a failure ends here, and the N and the selection
  // stay as they were.
  if (!openScreen(screen(tab.screen)) && !(tab.opensItself && screens::filled(tab.screen))) return;
  if (*tab.unvisited) prefs::set(tab.unvisited, true);
  if (auto* mark = buttons_[index].mark.get()) mark->remove();
  setBtnSelected(index);
  if (tab.step) guideDid({tab.step});
  if (index == friends) guideOnce(GuideFriends, 1050);
}

void LTabBarLayer::joinHomeMenu() {
  guideDid({1045});
  guideDid(waysHome);
  LTabBarController::shareLTabBarController()->gotoHomeMenuLayer();
}

void LTabBarLayer::setBtnSelected(int tab) {
  if (tab < 0 || tab >= int(tabs.size())) return;
  // The selection must change before drawing, since draw() compares with it: the old tab then gets
  // its plain ground and the new one the pressed.
  previous_ = std::exchange(selected_, tab);
  draw(previous_);
  draw(selected_);
}

void LTabBarLayer::draw(int index) {
  buttons_[index].button->setBgTexture(Normal,
                                       fmt(index == selected_ ? "%s_pressed.png" : "%s.png", tabs[index].ground));
}

// Pages.

int LTabBarLayer::getMaxPage() const { return (int(tabs.size()) + perPage - 1) / perPage; }

bool LTabBarLayer::ccTouchBegan(const Touch& touch) {
  // Forgets the last swipe, or a plain tap would turn the page with its speed.
  speed_ = 0;
  // Touches above the bar are not its own, and the pages stay put while the guide covers the
  // screen.
  return touch.at.y <= size().h && !KPlayerGuideSystem::shareKPlayerGuideSystem()->covers(); // it shows a tab
}

void LTabBarLayer::ccTouchMoved(const Touch& touch) {
  // The way of the last move alone, so what counts at the end is how fast the finger leaves, not
  // how far it came.
  speed_ = touch.at.x - touch.before.x;
  // Nine tabs make two pages, so the last one stands at minus one window.
  const float x = tabs_->at().x, end = size().w * float(1 - getMaxPage());
  tabs_->stopActions();
  // Past either end the tabs follow at half the speed, which lets the player feel that there is no
  // further page.
  tabs_->setAt({x + (x < end || x > 0 ? speed_ / 2 : speed_), 0});
  for (auto* arrow : {left_, right_}) {
    arrow->stopActions();
    arrow->setVisible(false);
  }
}

// A quick finger turns the page however short its way; else the nearer page comes.
void LTabBarLayer::ccTouchEnded(const Touch&) {
  // A finger to the left brings the next page, counted from the page before the drag. A slow one
  // rounds the position: .6 of a window to the left gives page 1, .4 gives page 0.
  if (std::abs(speed_) >= D(5)) page_ += speed_ < 0 ? 1 : -1;
  else page_ = int(std::lround(-tabs_->at().x / size().w));
  // A quick swipe at the first or last page would leave the range; it slides back instead.
  page_ = std::clamp(page_, 0, getMaxPage() - 1);
  tabs_->stopActions();
  // The arrows hidden by the drag return when the slide is over.
  tabs_->run(seq(sineOut(moveTo(.25f, {-size().w * float(page_), 0})), [this] { showArrows(); }));
}

// Jumps without a slide; a page out of range becomes the nearest one there is.
void LTabBarLayer::setTabPage(int page) {
  page_ = std::clamp(page, 0, getMaxPage() - 1);
  tabs_->stopActions();
  tabs_->setAt({-size().w * float(page_), 0});
  showArrows();
}

void LTabBarLayer::showArrows() {
  left_->setVisible(page_ > 0);
  right_->setVisible(page_ < getMaxPage() - 1);
  for (auto* arrow : {left_, right_}) {
    // Ends the earlier blinking first, as this is called again after each turn and the fades would
    // otherwise run side by side.
    arrow->stopActions();
    arrow->run(forever(seq(fadeIn(.75f), fadeOut(.25f))));
  }
}
