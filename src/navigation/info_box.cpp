/*
 * Shows a small box of text lines that grows in, keeps to the half of the screen away from the
 * finger and shrinks away on close. Each line pairs a label with the function that makes its text,
 * and a timer calls these functions every second. Which lines there are is settled in the
 * constructor, so a bonus that begins later gets no line.
 */
#include "navigation/info_box.h"

#include "data/texts.h"
#include "engine/core/clock.h"
#include "engine/scene/stage.h"
#include "player/levels.h"
#include "player/user.h"
#include "support/layout.h"

#include <ctime>

using namespace eng;

static std::string timeOfDay() {
  const time_t now = nowMs() / 1000;
  // localtime returns a pointer to shared storage, hence the copy.
  const tm day = *localtime(&now);
  return words("L-122", day.tm_hour, day.tm_min, day.tm_sec);
}

static std::string bonus(KUserInformationModel::Buff which, const char* minutes, const char* hours) {
  // Begun minutes count as whole ones: 3539 gives 58 + 1 = 59 and the text in minutes, 3540 gives
  // 60 and the text in hours, with 1 and 0.
  const int left = KUserInformationModel::shareKUserInformationModel()->getBuffTime(which) / 60 + 1;
  return left < 60 ? words(minutes, left) : words(hours, left / 60, left % 60);
}

// A finger exactly in the middle counts as right, so the box goes to the left.
LUseInfoBombBox::LUseInfoBombBox(float fingerX) : left_(fingerX >= stage().windowSize().w / 2) {
  cascade(true, false);
  setSize(picture("bg_header_info.png")->size());
  const Size size = this->size();
  put(this, slice("bg_header_info.png", {size.w + D(26), size.h}), {.at = {size.w / 2 + D(5), size.h / 2}});

  auto* levels = KExpLevelSystem::shareKExpLevelSystem();
  auto* user = KUserInformationModel::shareKUserInformationModel();
  auto add = [&](Color color, std::function<std::string()> line) {
    lines_.push_back({put(this, text(line(), D(10), {.color = color}), {.anchor = {0, .5f}}), std::move(line)});
  };
  add(white, timeOfDay);
  add(white, [levels] { return words("L-121", levels->getLevel()); });
  if (levels->getCurrExpMaxLimit())
    add({206, 159, 142}, [levels] { return words("L-123", levels->getCurrExpMaxLimit() - levels->getCurrExp()); });
  if (user->getBuffTime(KUserInformationModel::ExpBuff) > 59)
    add({142, 206, 157}, [] { return bonus(KUserInformationModel::ExpBuff, "L-125", "L-124"); });
  if (user->getBuffTime(KUserInformationModel::CoinBuff) > 59)
    add({234, 214, 143}, [] { return bonus(KUserInformationModel::CoinBuff, "L-127", "L-126"); });
  // One gap more than there are lines: three lines divide the height into four, which leaves equal
  // space above the first and below the last.
  const float step = (size.h - D(8)) / float(lines_.size() + 1);
  for (size_t i = 0; i < lines_.size(); i++) lines_[i].label->setAt({0, size.h - D(4) - step * float(i + 1)});

  every("refresh", 1, {this, &LUseInfoBombBox::refresh});
  setAt(place());
  setScale(0);
  run(scaleTo(.1f, 1));
}

void LUseInfoBombBox::refresh() {
  for (auto& line : lines_) line.label->setText(line.text());
}

Vec LUseInfoBombBox::place() const {
  const float x = size().w / 2 + D(10), y = size().h / 2 + D(10);
  return {left_ ? x : stage().windowSize().w - x - D(20), y};
}

void LUseInfoBombBox::follow(float fingerX) {
  const float way = fingerX - stage().windowSize().w / 2;
  // Near the middle nothing happens, so that a trembling finger does not throw the box to and fro.
  // Nor does it when the box is on the proper side already.
  if (std::abs(way) <= D(20) || left_ == (way > 0)) return;
  left_ = way > 0;
  stopActions();
  // The jump to the other side comes between shrinking and growing, when the box is small and
  // faded. If this is cut short by another change, place still works from the latest left_.
  run(all(seq(
              scaleTo(.15f, .3f), [this] { setAt(place()); }, scaleTo(.15f, 1)),
          seq(fadeOut(.2f), fadeIn(.2f))));
}

void LUseInfoBombBox::close() {
  // Ends growing or changing sides, which would work against the shrinking.
  stopActions();
  stopTimers();
  run(seq(scaleTo(.1f, 0), removeSelf()));
}
