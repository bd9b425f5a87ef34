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

enum KeptField { About, Login, Answer };

static int minute() { return int(now() / 60); }

const Fields& Player::keepAnswer(const std::string& value, const std::string& about, const Fields& answer) {
  setNumberOf("kept-since", value, minute());
  set(value, joined({about, text("logins")}, answer));
  return answer;
}

Fields Player::answerTo(const std::string& value, const std::string& about, const Fields& otherwise) const {
  const Fields& kept = list(value);
  return kept.empty() || kept[About] != about ? otherwise : Fields(kept.begin() + Answer, kept.end());
}

bool Player::mayHaveMissed(const std::string& value) const {
  const Fields& kept = list(value);
  return !kept.empty() && kept[Login] != text("logins");
}

Fields Player::lostAnswer(const std::string& value, const std::string& about) {
  if (!mayHaveMissed(value)) return {};
  change(value)[Login] = text("logins");
  return answerTo(value, about);
}

Fields Player::lostFight(const std::string& value, const std::string& about) {
  const bool isOld = minute() - numberOf("kept-since", value) >= 60;
  return isOld ? Fields() : lostAnswer(value, about);
}

} // namespace server
