#include "shell/server/player.h"

namespace server {

Player::Player(std::filesystem::path file, Values fresh) : file_(std::move(file)), values_(std::move(fresh)) {
  if (!std::filesystem::exists(file_)) return;
  for (auto& [name, fields] : readValues(file_)) values_[name] = fields;
}

void Player::set(const std::string& name, Fields fields) {
  values_[name] = std::move(fields);
  changed_ = true;
}

bool Player::pay(const std::string& name, long long amount) {
  if (number(name) < amount) return false;
  add(name, -amount);
  return true;
}

void Player::save() {
  if (!changed_) return;
  writeValues(file_, values_);
  changed_ = false;
}

} // namespace server
