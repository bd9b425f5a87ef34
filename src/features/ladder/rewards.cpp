// What the places of the season bring.
#include "data/texts.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/reward_row.h"
#include "ui/table_view.h"

using namespace eng;

namespace {

class RPvpTotalRewardItem : public Object {
  CELL(0, int, ID)
  CELL(1, int, Start) // ranks
  CELL(2, int, End)
  CELL(5, RewardParts, Things)
  CELL(6, RewardParts, Captions)
  CELL(8, RewardParts, Types)
public:
  RewardCells rewards() const { return {Things_, Captions_, Types_}; }
};

class RCCPvpHightLadderTotalReward : public FramedScreen {
public:
  RCCPvpHightLadderTotalReward() : FramedScreen("word_paimingjiangli.png") {
    auto* list = addList(37, 252);
    centreRewardRows(list);
    list->setRows([this] { return int(table_->rows().size()); }, {this, &RCCPvpHightLadderTotalReward::row});
    put(this, fitted(words("B-372"), D(12), DS(290, 16)), {.at = {size().w / 2, D(24)}});
  }

private:
  Ref<LTableViewCell> row(int index) const {
    const auto& band = *table_->rows()[size_t(index)];
    const int first = band.getStart(), last = band.getEnd();
    return rewardRow(index, first == last ? words("B-373", first) : words("B-374", first, last), band.rewards());
  }
  const Ref<Table<RPvpTotalRewardItem>> table_ = make<Table<RPvpTotalRewardItem>>("pvp_rank_reward");
};

const screens::Row row("RCCPvpHightLadderTotalReward", [] { return make<RCCPvpHightLadderTotalReward>(); });

} // namespace
