/*
 * Turns the player's figures into coarse tags and registers them with the push service under the
 * open id. sendPushRegister() first refreshes the tags from the player's systems, then joins them
 * into one text. Tags set from elsewhere through setTag() stay in the same map and go along.
 */
#include "platform/push.h"

#include "platform/components.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/levels.h"
#include "player/prepaid.h"
#include "player/user.h"

#include <vector>

namespace {

struct Range {
  int least;
  std::string name;
};

// Needs at least one range, in ascending order, because the last one that the value reaches wins:
// 7 million gold passes 0, 1 and 5 and gives "5m-10m".
std::string within(int value, const std::vector<Range>& ranges) { // the first one also takes what lies below
  std::string name = ranges[0].name;
  for (auto& range : ranges)
    if (value >= range.least) name = range.name;
  return name;
}

// With width 10, 34 gives "30-39" and 7 gives "1-9", since the lowest range starts at 1 instead of
// 0.
std::string span(int value, int width) { // 1-9, 10-19, 20-29 …
  const int from = value / width * width;
  return std::to_string(from > 0 ? from : 1) + "-" + std::to_string((from > 0 ? from : 0) + width - 1);
}

std::string rangeOf(const std::string& name, int value) {
  if (name == "level") return value > 149 ? ">=150" : span(value, 10);
  if (name == "challenge_stage" && value == 200100) return "0"; // none yet
  // The two digits above the last two count: 101203 gives 12, hence "10-14". By this rule 200100
  // would give "1-4", so it has to be caught before.
  if (name == "normal_stage" || name == "challenge_stage") return span(value / 100 % 100, 5);
  if (name == "gold") return within(value, {{0, "<1m"}, {1, "1m-5m"}, {5, "5m-10m"}, {10, ">10m"}}); // in millions
  if (name == "diamond_balance") return within(value, {{0, "<19"}, {19, "19-149"}, {150, ">149"}});
  if (name == "purple_card" && value > 5) return ">5";
  return std::to_string(value);
}

} // namespace

void MorvelPushManager::setTag(const std::string& name, int value) { tags_[name] = rangeOf(name, value); }

// A system that does not exist yet is skipped, and its tag keeps the value it had, if any.
void MorvelPushManager::statState() {
  if (auto* levels = KExpLevelSystem::peekKExpLevelSystem()) setTag("level", levels->getLevel());
  if (auto* diamonds = KPrepaidSystem::peekKPrepaidSystem()) setTag("diamond_balance", diamonds->getPrepaid());
  if (auto* coins = KCoinSystem::peekKCoinSystem()) setTag("gold", int(coins->getCoin() / 1'000'000));
  if (auto* cards = KCardSystem::peekKCardSystem()) {
    const auto purple = KCardSystem::getCardInfoModelListByStrainer(cards->getCardInfoModelList(), CardQuality, "4");
    setTag("purple_card", int(purple.size()));
  }
  if (auto* user = KUserInformationModel::peekKUserInformationModel()) setTag("vip_level", user->getRechargeLevel());
}

void MorvelPushManager::sendPushRegister() {
  if (openId_.empty()) return;
  statState();
  std::string text;
  // The map sorts by name, so the text reads like "gold:1m-5m,level:30-39".
  for (auto& [name, range] : tags_) text += (text.empty() ? "" : ",") + name + ":" + range;
  PushHelper::pushRegster(openId_, text);
}
