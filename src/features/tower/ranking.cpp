/*
 * Shows the ranking of the tower as a list of players with their floors and prizes. The layer asks
 * the manager for the ranking, and when told that it is there, turns the rows of the run into
 * entries for the list. The same way is gone again whenever the tower is renewed.
 */
#include "tower/ranking.h"

#include "data/config.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "navigation/framed_screen.h"
#include "navigation/ranking.h"
#include "player/listed.h"
#include "support/layout.h"
#include "tower/controller.h"

#include <map>

using namespace eng;

// A kind that has no text here gives an empty line. Without a slash, find() gives npos, and npos +
// 1 is 0, so the whole text is read as the amount.
static std::string prizeOf(int place) {
  static const std::map<int, const char*> texts{{DropCoin, "B-541"}, {DropPrepaid, "B-542"}, {DropCardCore, "B-543"}};
  const std::string prize = config::text("Tower_Top10_Award_Txt", place);
  const auto text = texts.find(toInt(prize)); // "2/500" is 500 diamonds
  return text == texts.end() ? "" : words(text->second, toInt(prize.substr(prize.find('/') + 1)));
}

RPushTowerRankLayer::RPushTowerRankLayer() {
  setSize({D(284), D(258) + CCPDefine::extraHeight()});
  put(this, insetFrame(size()), {.at = middle()});
  // The list must exist before the first question, since show() fills it.
  list_ = put(this, make<Ranking>(size().h - D(2)), {.at = DP(1, 1)});
  ask();
  notices::on(this, towerRenewed, &RPushTowerRankLayer::ask);
}

void RPushTowerRankLayer::ask() {
  ZPushTowerManager::getInstance()->requestRankInfo({this, &RPushTowerRankLayer::show});
}

void RPushTowerRankLayer::show() {
  std::vector<PlayerEntry> entries;
  for (auto& one : ZPushTowerManager::getInstance()->run().ranking) {
    entries.push_back({.userId = one.getUID(),
                       .name = one.getName(),
                       .place = one.getRank(),
                       .hero = one.getHeroId(),
                       .breakthroughs = one.getBreakThroughLev(),
                       .level = heroLevel(one.getHeroId(), one.getHeroExp()),
                       .lines = {{"push_tower_start_tongguan.png", std::to_string(one.getTowerLev())}},
                       .text = prizeOf(one.getRank())});
  }
  // Has to be read before the list is filled. Only the first filling goes to the player's own row;
  // a later one does not pull him away from where he has scrolled.
  const bool first = list_->getNumberOfRows() == 0;
  list_->show(std::move(entries));
  if (first) list_->showOwn();
}
