/*
 * Shows the tasks of the day under the chests of the active degree. The constructor builds the
 * fixed parts once and keeps pointers to those that change. All state comes from
 * TActiveDegreeController: it calls activeDegreeNotification, which refreshes labels, chests,
 * countdowns and list together. Presses on chests and rows go back to the controller as claims, so
 * nothing here changes a task by itself.
 */
#include "tasks/task_page.h"

#include "data/config.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/text/label.h"
#include "navigation/screens.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/countdown.h"
#include "ui/effects.h"
#include "ui/labels.h"
#include "ui/reward_cell.h"
#include "ui/table_view.h"

using namespace eng;
using Degree = TActiveDegreeController;

// Registers the page under its name, so that it can be opened without this class being known.
static const screens::Row row("RTaskLayer", [] { return make<RTaskLayer>(); });

static constexpr Color sand{225, 180, 115}, ember{255, 111, 70}, sun{255, 215, 80}, mist{220, 220, 220};
static constexpr int day = 86400, hour = 3600, minute = 60;

static Degree* degree() { return Degree::shareTActiveDegreeController(); }

RTaskLayer::RTaskLayer() {
  addDegrees();
  addChests();
  addRules();
  list_ = addList(34, 114);
  list_->setRows([] { return int(degree()->getTasks().size()); }, {this, &RTaskLayer::rowOf});
  addFoot();
  every("rock", 2.4f, {this, &RTaskLayer::rockChests});
  degree()->registerNotificationList(this);
  // Draws what the controller already holds before the request goes out. It writes to the labels,
  // chests, countdowns and list, so it must come after everything above has been built.
  activeDegreeNotification();
  degree()->requestNet170();
}

// Heights count from the bottom here, so the distance from the top is taken off the page height.
// The empty node then serves as origin for a line of labels.
static Node* below(Node* page, float left, float down) { // a point, from the upper left corner
  return put(page, make<Node>(), {.at = {D(left), page->size().h - D(down)}});
}

void RTaskLayer::addDegrees() {
  const auto caption = [&](const char* key, float down) {
    auto* line = below(this, 4, down);
    auto* label = put(line, fitted(words(key), D(10), DS(95, 14), {.color = sand}), {.anchor = {0, .5f}});
    // Returns the label for the number, not the caption. It starts 4 units right of the caption as
    // fitted, so a longer translation pushes the number along.
    return put(line, text("", D(10), {.color = sand}), {.at = {label->box().w + D(4), 0}, .anchor = {0, .5f}});
  };
  day_ = caption("B-326", 7);
  week_ = caption("B-327", 20);
  weekBox_ = put(this, picture("other/message_box_time.png"),
                 {.at = {D(4), size().h - D(39)}, .anchor = {0, .5f}, .scale = .55f});
  auto* left = put(weekBox_, text("", D(14)), {.at = weekBox_->middle() + DP(10, 0)});
  const auto show = [left](int64_t seconds) {
    left->setText(timeText(seconds, {{day, "B-321", {day, hour, minute}},
                                     {hour, "B-322", {hour, minute}},
                                     {minute, "B-323", {minute}},
                                     {1, "B-324", {1}}}));
  };
  // The countdown is a child of the page, while its label sits in the box that
  // activeDegreeNotification hides.
  weekLeft_ = put(this, make<Countdown>(Countdown::Shown{left, show}));
  put(this, picture("message_box_break.png"), {.at = {size().w / 2, size().h - D(54)}});
}

void RTaskLayer::addChests() {
  for (int chest = 0; chest < Degree::Chests; chest++) {
    auto* button = put(this, LButton::create("message_box_day_reward_unselect.png"),
                       {.at = {D(134 + 42 * float(chest)), size().h - D(26)}});
    put(button, picture("message_box_item.png"), {.at = button->middle() + DP(0, 2), .scale = .5f});
    button->setTouchSpecially(false);
    // The chest number is captured by value, because the loop variable is gone when the button is
    // pressed.
    button->setTarget([chest] { degree()->claimChest(chest); });
    chests_[size_t(chest)] = button;
    // The mark has a node of its own, so that showChest can clear and redraw it without touching
    // the button or the item picture.
    marks_[size_t(chest)] = put(button, make<Node>(), {.at = {button->size().w / 2, D(7)}, .z = 1});
  }
}

void RTaskLayer::addRules() {
  const auto texts = KBaseConfigInfoList::shareKBaseConfigInfoList()->getDataByKey("Active_Degree_Txt");
  for (int i = 0; i < Degree::Chests; i++) {
    const bool week = i == Degree::WeekChest;
    auto* line = below(this, 4, 65 + 13 * float(i));
    // The chest of the week has a fixed caption, the others name the degree they need. This is
    // read once, when the page is built.
    const std::string caption = week ? words("B-336") : words("B-335", degree()->getChest(i).step);
    const Color color = week ? ember : sand;
    auto* label = put(line, text(caption, D(9.5f), {.color = color}), {.anchor = {0, .5f}});
    // Rules start at least 60 units from the left, so that they line up under each other; only a
    // wider caption moves its rule further right.
    const float left = std::max(D(60), label->size().w + D(6));
    // Without the text in the configuration the rule stays empty and the caption still stands.
    const std::string rule = texts.dict() ? texts.dict()->at(i).string() : "";
    put(line, fitted(rule, D(9.5f), {size().w - left - D(6), D(13)}, {.color = color}),
        {.at = {left, 0}, .anchor = {0, .5f}});
  }
}

void RTaskLayer::addFoot() {
  put(this, fitted(words("B-333"), D(9.5f), {size().w - D(10), D(13)}, {.color = mist}),
      {.at = DP(5, 24), .anchor = {0, .5f}});
  auto* caption = put(this, text(words("B-332"), D(9.5f), {.color = sun}), {.at = DP(5, 10), .anchor = {0, .5f}});
  auto* left = put(this, text("", D(9.5f), {.color = sun}),
                   {.at = {caption->box().x + caption->size().w + D(3), D(10)}, .anchor = {0, .5f}});
  const auto show = [left](int64_t seconds) {
    left->setText(
        timeText(seconds, {{hour, "Z-260", {hour, minute, 1}}, {minute, "B-325", {minute, 1}}, {1, "B-324", {1}}}));
  };
  dayLeft_ = put(this, make<Countdown>(Countdown::Shown{left, show}));
}

void RTaskLayer::activeDegreeNotification() {
  day_->setText(fmt("%d", degree()->getDayActive()));
  week_->setText(fmt("%d", degree()->getWeekActiveDegree()));
  for (int chest = 0; chest < Degree::Chests; chest++) showChest(chest);
  const int64_t now = KUserInformationModel::deviceTime();
  // An end of 0 means that the controller does not know it yet, so the countdown is left alone.
  // Both ends are turned into seconds left by the device clock.
  if (degree()->getDayEnd()) dayLeft_->set(degree()->getDayEnd() - now);
  if (degree()->getWeekEnd()) weekLeft_->set(degree()->getWeekEnd() - now);
  // The time left in the week matters only while its chest can still be had, so the box goes once
  // that is claimed or the week is over.
  weekBox_->setVisible(degree()->getWeekEnd() > now && !degree()->getChest(Degree::WeekChest).isClaimed);
  list_->readData(false);
}

void RTaskLayer::showChest(int chest) {
  const bool week = chest == Degree::WeekChest, ready = degree()->isClaimable(chest);
  const auto& about = degree()->getChest(chest);
  auto* button = chests_[size_t(chest)];
  const char* look = week ? "message_box_week_reward" : "message_box_day_reward";
  button->setBgTexture(Normal, fmt("%s%s.png", look, ready ? "" : "_unselect"));
  // A chest that is not ready takes no touch, so claimChest is reached only from a chest that was
  // claimable when last drawn.
  button->setTouchEnabled(ready);

  auto* mark = marks_[size_t(chest)];
  // Clearing comes before the early return, so that no old number stays when the data is unknown.
  mark->clear();
  if (!degree()->getDayEnd()) return; // nothing is known yet
  const int reached = week ? degree()->getWeekActiveDegree() : degree()->getDayActive();
  auto* line = put(mark, make<Node>());
  float width = 0;
  // Each part is put where the last one ended, and the sum of widths is needed below to scale and
  // centre the line.
  const auto add = [&](const std::string& part, Color color) {
    auto* label = put(line, text(part, D(10), {.color = color}), {.at = {width, 0}, .anchor = {0, .5f}});
    outline(label, D(1));
    width += label->size().w;
  };
  constexpr Color gold{246, 192, 16}, green{35, 255, 36}, red{255, 90, 90}, grey{200, 200, 200};
  // A day chest shows only its step: with step 40 and 50 reached, a green 40. The week chest shows
  // progress: 80 reached of 100 gives a red 80 and a grey /100.
  if (about.isClaimed) add(words("B-334"), gold);
  else add(fmt("%d", week ? reached : about.step), reached >= about.step ? green : week ? red : grey);
  if (week && !about.isClaimed) add(fmt("/%d", about.step), grey);
  // A line wider than the button and 4 units more is shrunk, never enlarged. With room for 45 and
  // a width of 60 the scale is 0.75, and the shift by 22.5 centres it.
  const float scale = std::min(1.f, (button->size().w + D(4)) / width);
  line->setScale(scale);
  line->setAt({-width * scale / 2, 0});
}

void RTaskLayer::rockChests() {
  // Runs every 2.4 seconds and asks the controller anew, so a chest stops being rocked once it is
  // claimed.
  for (int chest = 0; chest < Degree::Chests; chest++)
    if (degree()->isClaimable(chest)) chests_[size_t(chest)]->run(KCommonFunction::rock(5));
}

Ref<LTableViewCell> RTaskLayer::rowOf(int index) {
  const auto& task = *degree()->getTasks()[size_t(index)];
  const auto& about = *task.getTaskInfo();
  constexpr int dare = 2;
  // A task of the daring type gets its goal wrapped in text markup, so that it stands out from the
  // plain ones.
  KRewardCellInfo info{.background = "gift_list_bg.png",
                       .name = about.getTaskName(),
                       .text = about.getActiveDegreeType() == dare ? fmt("@%s/0/8/255/", about.getTaskGoal())
                                                                   : about.getTaskGoal(),
                       .rewards = task.getDropArr(),
                       .current = task.getTaskCurrentValue(),
                       .goal = task.getTaskGoalValue()};
  static constexpr const char* states[] = {"reward_quest_doing.png", "btn_may_recieve.png", "btn_have_recieved.png",
                                           "message_box_task_accept.png"};
  // The pictures follow the order of TaskState. The clamp keeps an unknown number from the server
  // inside the array.
  info.state = states[std::clamp(task.getTaskState(), int(TaskRunning), int(TaskOffered))];
  // The buttons keep the id rather than the reference, as the controller may have a new list by
  // the time one is pressed. In the other two states the row gets no action.
  const int id = task.getTaskId();
  if (task.getTaskState() == TaskFinished) info.claim = [id] { degree()->claimTask(id); };
  if (task.getTaskState() == TaskOffered) info.claim = [id] { degree()->acceptTask(id); };
  return make<KRewardCell>(info);
}
