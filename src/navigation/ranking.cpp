/*
 * Shows players by place and puts one extra row where places are first left out. show() stores the
 * entries and finds that row; the count of rows, the making of them, taps and showOwn() all shift
 * their indices by it. The entries and the gap therefore have to change together, before
 * readData() asks for rows.
 */
#include "navigation/ranking.h"

#include "player/user.h"
#include "support/layout.h"

using namespace eng;

Ranking::Ranking(float height) : LTableView(height) {
  setRows({this, [this] { return int(entries_.size()) + (gap_ >= 0); }}, {this, &Ranking::row});
  setIndicatorPointOff(-D(7)); // within the frame
}

void Ranking::show(std::vector<PlayerEntry> entries, bool toTop) {
  entries_ = std::move(entries);
  gap_ = -1;
  // Finds the first jump: places 1, 2, 3, 57 set the gap to row 3, as 57 is above 4. Later jumps
  // get none, and entries without a place are passed over. A list that starts at 5 has its gap in
  // row 0.
  for (int i = 0, last = 0; i < int(entries_.size()) && gap_ < 0; i++) {
    const int place = entries_[size_t(i)].place;
    if (place > last + 1) gap_ = i;
    if (place > 0) last = place;
  }
  readData(toTop);
}

bool Ranking::showOwn() {
  const std::string own = KUserInformationModel::shareKUserInformationModel()->getMyUserId();
  const auto found = std::ranges::find(entries_, own, &PlayerEntry::userId);
  if (found == entries_.end()) return false;
  const int index = int(found - entries_.begin());
  // Entries from the gap on stand one row lower: entry 3 is in row 4 there.
  const int row = index + (gap_ >= 0 && index >= gap_);
  setPage(row / getMaxNumberOfPages());
  setNodePosY(size().h / 2 - getTableViewCellAtIndex(row)->at().y); // in the middle
  return true;
}

void Ranking::setTapped(Call<void(const PlayerEntry&)> tapped) {
  LTableView::setTapped({this, [this, tapped](LTableViewCell*, int index) {
                           if (auto* entry = entryAt(index)) tapped(PlayerEntry(*entry)); // the list may change
                         }});
}

// The reverse of that shift: row 3 gives none, row 4 gives entry 3. An index past the end gives
// none too.
const PlayerEntry* Ranking::entryAt(int index) const {
  if (index == gap_) return nullptr;
  const size_t entry = size_t(index - (gap_ >= 0 && index > gap_));
  return entry < entries_.size() ? &entries_[entry] : nullptr;
}

Ref<LTableViewCell> Ranking::row(int index) {
  if (auto* entry = entryAt(index)) return rowOf(*entry);
  const Sheet sheet("worldboss.plist"); // the row keeps its picture
  auto gap = LTableViewCell::create("worldboss_com_rank_break.png");
  gap->setTouchEnabled(false);
  return gap;
}
