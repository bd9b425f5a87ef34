// What the places of the war earn.
#include "data/texts.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "support/text.h"
#include "ui/labels.h"
#include "ui/reward_board.h"
#include "ui/table_view.h"
#include "war/screens.h"

#include <algorithm>

using namespace eng;

// The values of a dictionary. Those of one reward stand in the same place of each.
struct RewardParts : std::vector<std::string> {};
template <> struct Cell<RewardParts> {
  static RewardParts read(std::string_view cell) {
    RewardParts parts;
    const auto told = KCommonFunction::getDictionaryByString(cell);
    for (int i = 0; told && i < told->count(); i++) parts.push_back(told->at(i).string());
    return parts;
  }
};

namespace {

class PKFZTotalRewardItem : public Object {
  CELL(0, int, ID)
  CELL(2, int, Lower) // the first place, and the last one; 0 for all who have none
  CELL(3, int, Upper)
  CELL(6, RewardParts, IconDic) // things
  CELL(7, RewardParts, DesDic)  // how many, as text
  CELL(9, RewardParts, TypeDic)
public:
  std::string place() const {
    if (Lower_ != Upper_) return words("A-240", Lower_, Upper_);
    return Lower_ == 0 ? words("A-247") : Lower_ == 1 ? words("A-238") : words("A-239", Lower_);
  }
  std::vector<Ref<YDropNode>> rewards() const {
    std::vector<Ref<YDropNode>> rewards;
    if (IconDic_.size() == DesDic_.size() && IconDic_.size() == TypeDic_.size())
      for (size_t i = 0; i < IconDic_.size(); i++)
        rewards.push_back(make<YDropNode>(toInt(TypeDic_[i]), toInt(IconDic_[i]), 0, numberIn(DesDic_[i])));
    return rewards;
  }

private:
  static int numberIn(std::string_view caption) { // such as x500
    caption.remove_prefix(std::min(caption.size(), caption.find_first_of("123456789")));
    return toInt(caption);
  }
};

class PKFZTotalRewardView : public FramedScreen {
public:
  PKFZTotalRewardView() : FramedScreen("word_paimingjiangli.png") {
    auto* list = addList(24, 262);
    list->setAt(DP(9, 1));
    list->setIndicatorPointOff(0);
    list->setGestureLockState(true);
    list->setSelectedCount(0);
    list->setRows({this, [this] { return int(table_->rows().size()); }}, {this, &PKFZTotalRewardView::row});
  }

private:
  Ref<LTableViewCell> row(int index) {
    constexpr int best = 3;
    const auto& item = table_->rows()[size_t(index)];
    auto row = LTableViewCell::create(index < best ? "rewards_cell_recieved.png" : "rewards_cell_have_recieved.png");
    row->setLooks(0);
    auto* plate = put(row.get(), slice("reward_progress_base.png"), {.at = DP(80, 76)});
    plate->setSize({D(140), plate->size().h});
    put(plate, fitted(item->place(), D(13), DS(130, 16)), {.at = plate->middle(), .color = Color{255, 255, 90}});
    const auto rewards = item->rewards();
    if (!rewards.empty())
      put(row.get(), make<RewardBoard>(rewards, row->size().w - D(20), item->getDesDic()),
          {.at = DP(10, 5), .anchor = {0, 0}});
    return row;
  }

  const Sheet sheet_{"award_detail.plist"};
  const Ref<Table<PKFZTotalRewardItem>> table_ = make<Table<PKFZTotalRewardItem>>("across_bonus");
};

} // namespace

Ref<Node> warRewards() { return make<PKFZTotalRewardView>(); }
