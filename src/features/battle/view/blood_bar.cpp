/*
 * Draws two rows, health above energy, from columns of one picture, each stretched to its length.
 * A change stores the new value at once and lets the fill run after it, so getCurrentHp() may be
 * ahead of what shows.
 */
#include "battle/view/blood_bar.h"

#include "engine/scene/action.h"
#include "support/layout.h"

#include <algorithm>
#include <cstdlib>

using namespace eng;

static constexpr int fullLength = 45, leastLength = 2;

// Upright columns of the picture, one unit wide.
enum Column { EnFill = 0, HpFill = 3, TrackLeft = 4, TrackMiddle = 5, TrackRight = 6 };

YBloodBar::YBloodBar(int maxHp, int maxEn) {
  hp_ = build(maxHp, 4, HpFill);
  en_ = build(maxEn ? maxEn : 1, 0, EnFill);
}

YBloodBar::Row YBloodBar::build(int max, float y, float fillColumn) {
  const auto column = [&](float number, float x, float length) {
    auto part = picture("battle_ui/bloodBar.png");
    if (auto texture = part->texture()) texture->setSmooth(false); // neighbours must not shine through
    part->setPart(CCPDefine::dCCRectMake(number, 0, 1, 4));
    part->setScaleX(length);
    return put(this, part, {.at = DP(x, y), .anchor = {0, 0}});
  };
  column(TrackLeft, 0, 1);
  column(TrackMiddle, 1, fullLength);
  column(TrackRight, 1 + fullLength, 1);
  return {max, max, column(fillColumn, 1, fullLength)};
}

// Of a maximum of 1000, 300 give 13 of the 45 units, and 10 give 0, which is raised to 2: even an
// empty row keeps a trace. The product is wide so that large values do not overflow.
int YBloodBar::Row::length() const { return max ? std::max(int(int64_t(now) * fullLength / max), leastLength) : 0; }

void YBloodBar::add(Row& row, int amount) { run(row, std::min(row.now + amount, row.max)); }
void YBloodBar::minus(Row& row, int amount) { run(row, std::max(row.now - amount, 0)); }

// A change by the whole maximum takes half a second, a smaller one its share.
void YBloodBar::run(Row& row, int to) {
  const double change = std::abs(row.now - to);
  row.now = to;
  // Runs may overlap: whichever ends last leaves the length that holds by then.
  row.fill->run(seq(scaleTo(row.max ? float(change * .5 / row.max) : 0, float(row.length()), 1),
                    Call<void()>{this, [&row] { row.fill->setScaleX(float(row.length())); }}));
}

void YBloodBar::set(Row& row, int value) {
  row.now = value;
  row.fill->setScaleX(float(row.length()));
}

// 300 of 1000 become 600 of 2000; without an old maximum the value stays.
void YBloodBar::changeLimit(Row& row, int max) {
  const int now = row.max ? int(int64_t(row.now) * max / row.max) : row.now;
  row.max = max;
  set(row, now);
}

// What to add to reach the percentage: with 300 of 1000, 50 percent need 200. Above the percentage
// it is negative, which is why minusHpTo() turns the sign.
int YBloodBar::missing(const Row& row, int percent) {
  return int((int64_t(percent) * row.max - 100 * int64_t(row.now)) / 100);
}

void YBloodBar::setOpacity(int opacity) {
  for (int i = 0; i < count(); i++) childAt(i)->setOpacity(opacity);
}

void YBloodBar::setColor(Color color) {
  for (int i = 0; i < count(); i++) childAt(i)->setColor(color);
}
