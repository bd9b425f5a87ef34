// What the places of the war earn.
#include "data/texts.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "ui/reward_row.h"
#include "ui/table_view.h"
#include "war/screens.h"

using namespace eng;

namespace {

// One row of the table: a range of places and what it earns. The number in each CELL is that of
// its column.
class PKFZTotalRewardItem : public Object {
  CELL(0, int, ID)
  CELL(2, int, Lower) // the first place, and the last one; 0 for all who have none
  CELL(3, int, Upper)
  CELL(6, RewardParts, IconDic) // things
  CELL(7, RewardParts, DesDic)  // how many, as text
  CELL(9, RewardParts, TypeDic)
public:
  std::string place() const {
    // Places 4 and 8 give the text for a range with both numbers. Equal ones give a single place:
    // 3 and 3 the text with a 3, 1 and 1 the first place's own text, 0 and 0 that for everybody
    // unplaced.
    if (Lower_ != Upper_) return words("A-240", Lower_, Upper_);
    return Lower_ == 0 ? words("A-247") : Lower_ == 1 ? words("A-238") : words("A-239", Lower_);
  }
  RewardCells rewards() const { return {IconDic_, DesDic_, TypeDic_}; }
};

class PKFZTotalRewardView : public FramedScreen {
public:
  PKFZTotalRewardView() : FramedScreen("word_paimingjiangli.png") {
    auto* list = addList(24, 262);
    centreRewardRows(list);
    list->setGestureLockState(true);
    list->setSelectedCount(0);
    // The list asks back for the number of rows and for each row. Both calls read table_, which is
    // ready because members are initialised before this body runs.
    list->setRows({this, [this] { return int(table_->rows().size()); }}, {this, &PKFZTotalRewardView::row});
  }

private:
  Ref<LTableViewCell> row(int index) {
    const auto& item = table_->rows()[size_t(index)];
    return rewardRow(index, item->place(), item->rewards());
  }
  const Sheet sheet_{"award_detail.plist"};
  const Ref<Table<PKFZTotalRewardItem>> table_ = make<Table<PKFZTotalRewardItem>>("across_bonus");
};

} // namespace

Ref<Node> warRewards() { return make<PKFZTotalRewardView>(); }
