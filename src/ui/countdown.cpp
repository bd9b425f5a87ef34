/*
 * Keeps two moments of the device clock: the end of the count, and when to ask next. set() fixes
 * both and starts the tick. Each tick works out the rest from the clock, so a late one loses no
 * time.
 */
#include "ui/countdown.h"

#include "engine/core/text.h"
#include "network/manager.h"
#include "player/user.h"
#include "ui/labels.h"

#include <algorithm>

static int64_t now() { return KUserInformationModel::deviceTime(); }

void Countdown::set(int64_t seconds) {
  end_ = asks_ = now() + std::max<int64_t>(0, seconds);
  if (seconds <= 0) asks_ += 15; // the answer to the last question has brought nothing
  every("tick", 1, {this, &Countdown::tick});
  shown_(left());
}

int64_t Countdown::left() const { return std::max<int64_t>(0, end_ - now()); }

void Countdown::stop() { stopTimer("tick"); }

void Countdown::tick() {
  const eng::Ref<Node> keep(this); // the screen may close
  shown_(left());
  if (now() < asks_) return;
  // Moved on before asking, so that a set() from within ended_ keeps its own moment. A question
  // that may not be asked now also waits 15 seconds.
  asks_ = now() + 15;
  if (YNetManager::shareYNetManager()->mayAskUntapped()) ended_();
}

std::string timeText(int64_t seconds, const std::vector<TimeText>& rows) {
  // The first match wins, so the rows have to go from the largest atLeast down.
  const auto row = std::ranges::find_if(rows, [=](auto& row) { return seconds >= row.atLeast; });
  if (row == rows.end()) return "";
  std::array<int, 4> numbers{};
  for (size_t i = 0; i < std::min(row->parts.size(), numbers.size()); i++) {
    // With parts 3600, 60 and 1, 3725 seconds give 1 and leave 125, then 2 and leave 5: 1:02:05. A
    // part must not be 0.
    numbers[i] = int(seconds / row->parts[i]);
    seconds %= row->parts[i];
  }
  return eng::fmt(told(row->text), numbers[0], numbers[1], numbers[2], numbers[3]);
}

std::string clockText(int64_t seconds) { return timeText(seconds, {{0, "%d:%02d:%02d", {3600, 60, 1}}}); }
