#include "shell/server/player.h"

#include "shell/server/clock.h"


namespace server {

Player::Player(std::filesystem::path file, Values fresh)
    : file_(std::move(file)), fresh_(std::move(fresh)), values_(fresh_) {
  if (!std::filesystem::exists(file_)) return;
  for (auto& [name, fields] : readValues(file_)) values_[name] = fields;
}

Fields& Player::change(const std::string& name) {
  changed_ = true;
  return values_[name];
}

bool Player::pay(const std::string& name, long long amount) {
  if (number(name) < amount) return false;
  add(name, -amount);
  return true;
}

int Player::numberOf(const std::string& name, const std::string& thing, int otherwise) const {
  const Fields& pairs = list(name);
  for (std::size_t i = 0; i + 1 < pairs.size(); i += 2)
    if (pairs[i] == thing) return std::atoi(pairs[i + 1].c_str());
  return otherwise;
}

void Player::setNumberOf(const std::string& name, const std::string& thing, int number) {
  Fields& pairs = change(name);
  std::size_t i = 0;
  while (i + 1 < pairs.size() && pairs[i] != thing) i += 2;
  pairs.resize(std::max(pairs.size(), i + 2));
  pairs[i] = thing;
  pairs[i + 1] = std::to_string(number);
}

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
  begin("week", "week-", std::to_string(weeklyAt(1, 0)(now())));
  begin("season", "season-", today.substr(0, 7));
}

void Player::save() {
  if (!changed_) return;
  writeValues(file_, values_);
  changed_ = false;
}

} // namespace server
