#include "shell/server/player.h"

#include "shell/server/clock.h"

namespace server {

void Player::startDay() {
  const std::string today = day();
  if (text("today") == today) return;
  const auto begin = [this](const std::string& value, const std::string& prefix, const std::string& period) {
    if (text(value) == period) return;
    for (auto& [name, fields] : fresh_)
      if (name.starts_with(prefix)) set(name, fields);
    set(value, period);
  };
  begin("today", "today-", today);
  Fields& refills = change("today-vigour-refills");
  refills.at(1) = std::to_string(std::stoi(refills[1]) + number("more-vigour-refills"));
  begin("week", "week-", std::to_string(weeklyAt(1, 0)(now())));
  begin("season", "season-", today.substr(0, 7));
}

Fields Player::answerTo(const std::string& value, const std::string& about, const Fields& otherwise) const {
  const Fields& kept = list(value);
  return kept.empty() || kept[0] != about ? otherwise : Fields(kept.begin() + 1, kept.end());
}

const Fields& Player::keepAnswer(const std::string& value, const std::string& about, const Fields& answer) {
  set(value, joined({about}, answer));
  return answer;
}

} // namespace server
