// Trials of three kinds: the fairyland, the world boss and the tower. The way to the boss tells when he comes.
#include "boss/event.h"
#include "boss/time_left.h"
#include "data/config.h"
#include "data/texts.h"
#include "effects/steps.h"
#include "navigation/framed_screen.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/levels.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/badge.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/held_sheet.h"
#include "ui/labels.h"
#include "ui/prompt.h"
#include "ui/table_view.h"

using namespace eng;

namespace {

constexpr Color gold{255, 205, 30};

int playersLevel() { return KExpLevelSystem::shareKExpLevelSystem()->getLevel(); }

// A way that opens at a level; below 0 at none. A finger on a closed one sees the level.
class TLevelLimitCell : public LTableViewCell {
public:
  TLevelLimitCell(std::string_view ground, int level) : level_(level) { setPicture(ground); }
  // The limit itself is enough: with 20, a player of level 19 finds the way closed and one of
  // level 20 finds it open. The level is read anew at each call.
  bool isOpen() const { return level_ >= 0 && playersLevel() >= level_; }
  void close() { // once all its parts are there, as they darken with it
    if (!isOpen()) setTouchEnabled(false);
  }
  // The prompt comes as the finger goes down, not at a finished tap. The touch then still goes on
  // to the base class, which decides whether the cell takes it.
  bool ccTouchBegan(const Touch& touch) override {
    if (!isOpen() && hit(touch.at)) LPromptBox::shareLPromptBox(level_);
    return LTableViewCell::ccTouchBegan(touch);
  }

private:
  const int level_;
};

class FairylandCell : public TLevelLimitCell {
public:
  FairylandCell() : TLevelLimitCell("fairyland_explore_cell.png", config::num("Config_of_SecretPlace", "limit_grade")) {
    put(this, TNumberIcon::create(-1), {.at = {size().w - D(20), size().h - D(20)}, .z = 5});
    close();
  }
};

class TPushTowerCell : public TLevelLimitCell {
public:
  TPushTowerCell() : TLevelLimitCell("world_push_tower_bg.png", config::num("Config_of_Tower", "limit_grade", 20)) {
    put(this, picture("world_push_tower_cn.png"), {.at = {size().w / 2, size().h - D(14)}});
    put(this, picture("worldboss_slogan.png"), {.at = DP(12, 38), .anchor = {0, .5f}});
    // Anchored at its lower right corner, the line ends at 250 and, fitted to a width of 130,
    // reaches back no further than 120.
    auto rewards = fitted(words("B-679"), D(14), DS(130, 16), {.color = gold});
    outline(rewards.get(), D(1));
    put(this, rewards, {.at = DP(250, 12), .anchor = {1, 0}});
    close();
  }
};

class TExperienceTableCell : public TLevelLimitCell {
public:
  TExperienceTableCell(Call<void()> ended)
      : TLevelLimitCell("worldboss_lilian_item_bg.png", config::num("Boss_Parameter", "check_lv", 15)) {
    badge_ = put(this, picture("toll_not_open_icon.png"), {.at = {0, size().h}, .anchor = {0, 1}, .z = 1});
    put(this, picture("worldboss_cell_title_worldboss.png"), {.at = {size().w / 2, size().h - D(14)}});
    auto* opens = put(this, picture("worldboss_start_time.png"), {.at = DP(12.5f, 50), .anchor = {0, .5f}});
    std::string times;
    // A blank follows every time, the last one too; as the text is aligned left, that one moves
    // nothing.
    for (auto& time : config::list("Boss_Time")) times += time + " ";
    put(this, text(times, D(10), {.box = DS(100, 0), .align = Align::Left, .color = Color{100, 255, 245}}),
        {.at = {opens->at().x + opens->size().w + D(2), D(59)}, .anchor = {0, 1}});
    time_ = put(this, make<TimeLeft>("worldboss_next_start_time.png", D(11), gold, std::move(ended)),
                {.at = DP(12.5f, 20), .anchor = {0, .5f}});
    time_->set(0); // asks again unless the server tells
    bonus_ =
        put(this,
            captioned("worldboss_friend_bonus_1.png", DS(80, 37), [] { pushScreen(screen("KWorldFriendAwardLayer")); }),
            {.at = DP(257, 8), .anchor = {1, 0}});
    bonus_->getSprite()->setScale(.8f);
    // The button's touch is settled once, here, while ccTouchBegan asks isOpen() at each touch. A
    // level gained later therefore enables the button only when the list makes a new cell.
    bonus_->setTouchEnabled(isOpen());
    close();
  }

  // Runs for a new cell and again at each good answer, so it sets both states in full. The seconds
  // count to the end while the boss is there and to his next coming while he is away; the caption
  // must change with them. The timer is stopped by the name it was started with.
  void setExperienceInfo(const BossActivity& activity) {
    badge_->setPicture(activity.open ? "title_now_open_yellow.png" : "toll_not_open_icon.png");
    time_->setCaption(activity.open ? "worldboss_remain_time.png" : "worldboss_next_start_time.png");
    time_->set(activity.seconds);
    if (activity.open) every("light", 2, {this, &TExperienceTableCell::animationLight});
    else stopTimer("light");
  }
  int getCountdown() const { return time_->left(); }

  // A finger on the bonus button of an open cell is kept from the row, or the same tap could also
  // enter the boss's room. On a closed cell it falls through to the level prompt.
  bool ccTouchBegan(const Touch& touch) override {
    return !(isOpen() && bonus_->hit(touch.at)) && TLevelLimitCell::ccTouchBegan(touch);
  }

private:
  void animationLight(float) {
    const Rect box = bonus_->box();
    YParticleShow::create("A0016_03.plist", {box.x + box.w / 2, box.y + box.h / 2}, 20)->startActionIn(this);
  }

  Sprite* badge_;
  TimeLeft* time_;
  LMenu* bonus_;
};

// The sheet is the first base, so it is held before FramedScreen is built and let go after it.
class TExperienceLayer : HeldSheet, public FramedScreen {
public:
  TExperienceLayer() : HeldSheet("ExperienceCell.plist"), FramedScreen("worldboss_experience.png") {
    list_ = addList(19, 266, 280);
    list_->setAt(DP(5, 1));
    list_->setRows([] { return 3; }, {this, &TExperienceLayer::rowOf});
    list_->setTapped({this, &TExperienceLayer::open});
    ask();
  }

private:
  // These are the row numbers, from the top. rowOf() and open() both go by them, and the count of
  // 3 given to setRows() must match.
  enum Ways { Fairyland, Boss, Tower };

  Ref<LTableViewCell> rowOf(int way) {
    if (way == Fairyland) return make<FairylandCell>();
    if (way == Tower) return make<TPushTowerCell>();
    // The table may drop and rebuild its rows, so the cell is held weakly and the last good answer
    // is kept in activity_. A cell made after an answer takes it from there; one that already
    // stands gets it through boss_.
    auto cell = make<TExperienceTableCell>(Call<void()>{this, &TExperienceLayer::ask});
    boss_ = cell;
    if (activity_.code == 0) cell->setExperienceInfo(activity_);
    return cell;
  }

  // Called when the screen is built, when the boss's countdown ends and by the hook below. A
  // failed answer changes nothing: the cell goes on showing what was last known.
  void ask() {
    WWorldBossConnectServer::requestWBActivityListProtocol({this, [this](const BossActivity& activity) {
                                                              if (activity.code != 0) return;
                                                              activity_ = activity;
                                                              if (boss_) boss_->setExperienceInfo(activity);
                                                            }});
  }

  void open(LTableViewCell*, int way) {
    if (way == Fairyland) return pushScreen(screen("PFairylandExploreMainView"));
    if (way == Tower) {
      guideOnce(28, 1076);
      return pushScreen(screen("RPushTowerStartLayer"));
    }
    guideOnce(27, 1075);
    // The time comes from the cell, which has counted on since the answer, and not from
    // activity_.seconds. If 600 seconds were told while he is there and the tap comes 100 later,
    // the room gets 1 and 500.
    pushScreen(screen("WWorldBossController", list({int(activity_.open), boss_->getCountdown()})));
  }

  const Sheet fairyland_{"fairyland.plist"};
  LTableView* list_;
  BossActivity activity_;
  Weak<TExperienceTableCell> boss_;
  // As the last member it is built after, and destroyed before, the members that its call to ask()
  // uses.
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { ask(); }};
};
const screens::Row row("TExperienceLayer", [] { return make<TExperienceLayer>(); });

} // namespace
