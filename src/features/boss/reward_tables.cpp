/*
 * Fills two lists from the configuration: what each slain boss brings, and what each place among
 * the best brings. One parser turns either entry into awards with pairs of kind and count; the
 * constructors read it once and give the list functions that build a row when it is asked for.
 * Both sorts of row share the ground and the line of amounts, and differ in what stands above it.
 */
#include "boss/reward_tables.h"

#include "boss/amounts.h"
#include "data/config.h"
#include "data/monsters.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "heroes/stage_progress.h"
#include "navigation/player_row.h"
#include "support/layout.h"
#include "support/text.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/table_view.h"

#include <algorithm>

using namespace eng;

namespace {

struct Award {
  int about; // the stage of a boss, or a place
  struct Amount {
    int kind, count;
  };
  std::vector<Amount> amounts{};
};

// Such as {'1':'1/50000/2/50'}: kinds and counts.
std::vector<Award> awards(std::string_view key) {
  std::vector<Award> awards;
  const auto value = KBaseConfigInfoList::shareKBaseConfigInfoList()->getDataByKey(key);
  // A value that is no dictionary ends the loop at once, so the answer is an empty list and the
  // table has no rows.
  for (int i = 0; value.dict() && i < value.dict()->count(); i++) {
    Award award{toInt(value.dict()->keyAt(i).text())};
    const auto parts = KCommonFunction::getArrformStringBySymbol(value.dict()->at(i).text(), "/");
    // Steps by pairs: '1/50000/2/50' gives {1, 50000} and {2, 50}. A last part without a partner
    // is left out, and as one is added to part rather than taken from the size, an empty list
    // can't wrap around.
    for (size_t part = 0; part + 1 < parts.size(); part += 2)
      award.amounts.push_back({toInt(parts[part]), toInt(parts[part + 1])});
    awards.push_back(std::move(award));
  }
  return awards;
}

// All amounts go on one line, at x and then further right by distance, in units; from 108 with 59
// they stand at 108, 167 and 226.
void addAmounts(Node* row, const Award& award, float x, float y, float distance) {
  for (auto& [kind, count] : award.amounts) {
    put(row, rewardAmount(kind, count), {.at = DP(x, y)});
    x += distance;
  }
}

Ref<LTableViewCell> rowOn(std::string_view ground) {
  auto row = LTableViewCell::create(ground);
  row->setLooks(0);
  return row;
}

Ref<LTableViewCell> killerRow(const Award& award, int index, int count) {
  auto row = rowOn("worldboss_cellbg_killerGift.png");
  auto* number = put(row.get(), picture("wb_boss_bg.png"), {.at = DP(103, 66), .z = 1});
  // Counts from 1, so the first of three rows reads 1:3.
  put(number, digits(fmt("%d:%d", index + 1, count), "battle_ui/worldboss_labelAtlas_1.png", DS(16, 20)),
      {.at = number->middle(), .anchor = {.5f, .5f}, .scale = .7f});
  const auto* boss = StageProgress::shareStageProgress()->getBossInfo(award.about);
  // If the stage or its monster isn't found, head and name are left out, but the row still shows
  // the amounts.
  if (const auto* monster = boss ? KMonsterSystem::shareKMonsterSystem()->find(boss->getBossID()) : nullptr) {
    put(row.get(), LHearCard::createHead(monster->getMonsterCardPicSerialNum()), {.at = DP(42, 43)});
    auto* plate = put(row.get(), slice("wb_boss_bg.png", DS(132, 22.5f)), {.at = DP(126, 66), .anchor = {0, .5f}});
    put(plate, fitted(monster->getMonsterName(), D(12), DS(124, 20)),
        {.at = plate->middle(), .color = Color{255, 95, 80}});
  }
  put(row.get(), picture("worldboss_title_giftForKiller.png"), {.at = DP(128, 45)});
  addAmounts(row.get(), award, 108, 23, 59);
  return row;
}

// Places start at 1. The first three have a ground of their own and a mark.
Ref<LTableViewCell> placeRow(const Award& award, int place) {
  static constexpr const char* names[] = {"Z-761", "Z-762", "Z-763", "Z-764", "Z-765",
                                          "Z-766", "Z-767", "Z-768", "Z-769", "Z-770"};
  auto row = rowOn(place <= 3 ? "table_cell_bg_low2.png" : "table_cell_bg_low.png");
  if (place <= 3) put(row.get(), placeMark(place), {.at = DP(28, 30), .anchor = {.5f, .5f}, .z = 1});
  auto* bar = put(row.get(), slice("recharge_pay_price_bar.png", DS(205, 23)), {.at = DP(50, 43), .anchor = {0, .5f}});
  // There are ten names; a later place keeps an empty bar instead of reading past the array.
  if (place <= int(std::size(names)))
    put(bar, fitted(words(names[place - 1]), D(15), DS(170, 20)),
        {.at = {D(12), bar->size().h / 2}, .anchor = {0, .5f}, .color = Color{255, 255, 90}});
  addAmounts(row.get(), award, 86, 18, 67);
  return row;
}

} // namespace

TKillerReward::TKillerReward() : HeldSheet("worldboss.plist"), FramedScreen("worldboss_title_killerGift.png") {
  const auto all = awards("Kill_Award_Txt");
  auto* list = addList(19, 266, 280);
  list->setAt(DP(5, 1));
  // Both functions hold copies, since the local list ends with the constructor. The index starts
  // at 0 and is used unchecked, so it must stay below this count.
  list->setRows([count = int(all.size())] { return count; },
                [all](int index) { return killerRow(all[size_t(index)], index, int(all.size())); });
}

TTopTenReward::TTopTenReward() : HeldSheet("worldboss.plist"), FramedScreen("worldboss_title_top10gift.png") {
  const auto all = awards("Top10_Award_Txt");
  auto* list = addList(19, 266, 280);
  list->setAt(DP(5, 1));
  // The place comes from the position in the table, not from the key kept in about, so the entries
  // must lie in the order of the places.
  list->setRows([count = int(all.size())] { return count; },
                [all](int index) { return placeRow(all[size_t(index)], index + 1); });
}
