/*
 * Fills a box with the combinations that the system finds for one hero, each as a table row drawn
 * by addCombination() and lit when the main team makes it up. Without any, a single text takes the
 * place of the table.
 */
#include "heroes/combination_page.h"

#include "data/texts.h"
#include "heroes/combination_row.h"
#include "player/combinations.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/table_view.h"

using namespace eng;

static Ref<LTableViewCell> row(const MCardsCombInfo& combination) {
  auto row = LTableViewCell::create(DS(270, 51));
  row->setLooks(0);
  row->setTouchEnabled(false);
  put(row.get(), slice("cardCombdesc_forHero.png", row->size()), {.at = row->middle()});
  addCombination(row.get(), combination.getMCardsCombInfoID(), isOfMainTeam(combination));
  return row;
}

CardCombforCardInfo::CardCombforCardInfo(const KCardInfoModel& hero) {
  auto* box = put(this, slice("bg_words.png", DS(280, 140)), {.at = DP(160, 87)});
  const auto rows = MCardsCombSystem::shareMCardsCombSystem()->getAllCardComsByheroModel(hero);
  if (rows.empty()) {
    put(box, fitted(words("B-389"), D(12), DS(250, 30)), {.at = box->middle()});
    return;
  }
  // The closure needs its own copy of rows, since the local one ends with the constructor.
  put(box, LTableView::create(D(134)), {.at = DP(5, 3)})
      ->setRows([count = int(rows.size())] { return count; }, [rows](int index) { return row(*rows[index]); });
}
