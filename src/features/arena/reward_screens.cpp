// What ranks, scores and victories in a row bring, on the ladder and in the arena.
#include "data/table.h"
#include "data/texts.h"
#include "engine/text/label.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/rewards.h"
#include "support/layout.h"
#include "support/text.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/reward_board.h"
#include "ui/table_view.h"

#include <map>

using namespace eng;

namespace {

constexpr Color yellow{255, 255, 90};

// Rewards stand in four cells, which tell one after the other what each of them is.
struct Rewards {
  // The three start out empty, so an item whose cells were not filled has a count of 0 and gives
  // no board.
  Ref<Dict> things = make<Dict>(), captions = make<Dict>(), types = make<Dict>();
  static Ref<Dict> read(std::string_view cell) { return KCommonFunction::getDictionaryByString(cell); }

  // The entries at the same index belong together: type, thing and caption number 0 make the first
  // reward, and so on.
  Ref<RewardBoard> board(float width) const { // none when the cells do not fit together
    const int count = things->count();
    // Equal counts are needed because the loop uses one index for all three. Two things with two
    // captions but one type give no board.
    if (count == 0 || captions->count() != count || types->count() != count) return nullptr;
    std::vector<Ref<YDropNode>> rewards;
    std::vector<std::string> texts;
    for (int i = 0; i < count; i++) {
      rewards.push_back(make<YDropNode>(types->at(i).number(), things->at(i).number(), 0, 0));
      texts.emplace_back(captions->at(i).text());
    }
    return make<RewardBoard>(rewards, width, texts);
  }
};

// One band of ranks, from Start to End, with what it brings.
class RPvpTotalRewardItem : public Object {
  CELL(0, int, ID)
  CELL(1, int, Start) // ranks
  CELL(2, int, End)
public:
  Rewards rewards;
  // The tag type picks the overload, so the cells of columns 5, 6 and 8 go to things, captions and
  // types. Changed columns in the table need changed tags here.
  void fill(Column<5>, std::string_view cell) { rewards.things = Rewards::read(cell); }
  void fill(Column<6>, std::string_view cell) { rewards.captions = Rewards::read(cell); }
  void fill(Column<8>, std::string_view cell) { rewards.types = Rewards::read(cell); }
};

// One step of a tab. What Count means depends on Tab: a rank, a score or a number of victories.
class WPvpRankRewardItem : public Object {
  CELL(0, int, ID)
  CELL(1, int, Tab) // 1 for ranks, 2 for scores, 3 for victories in a row
  CELL(2, int, Count)
public:
  // Filled from the same columns as in the class above, 5, 6 and 8.
  Rewards rewards;
  void fill(Column<5>, std::string_view cell) { rewards.things = Rewards::read(cell); }
  void fill(Column<6>, std::string_view cell) { rewards.captions = Rewards::read(cell); }
  void fill(Column<8>, std::string_view cell) { rewards.types = Rewards::read(cell); }
};

// The first three rows shine.
Ref<LTableViewCell> rewardRow(int index, const std::string& caption, const Rewards& rewards) {
  auto row = LTableViewCell::create(index < 3 ? "rewards_cell_recieved.png" : "rewards_cell_have_recieved.png");
  row->setTouchEnabled(false);
  auto* plate = put(row.get(), slice("reward_progress_base.png", DS(140, 16)), {.at = {D(82), row->size().h - D(14)}});
  put(plate, fitted(caption, D(12), DS(130, 16)), {.at = plate->middle(), .color = yellow});
  // The board starts 10 from the left and is 20 narrower than the row, which leaves 10 free on
  // either side.
  put(row.get(), rewards.board(row->size().w - D(20)), {.at = DP(10, 4), .anchor = {0, 0}});
  return row;
}

// Gives the list back, so that a caller can set its rows in the same expression.
LTableView* centred(LTableView* list) { // its rows are narrower than the frame
  list->setAt(DP(7, 1));
  list->setIndicatorPointOff(0);
  return list;
}

// Shows the whole table as one list, with no tabs and no choice of rows.
class RCCPvpHightLadderTotalReward : public FramedScreen {
public:
  RCCPvpHightLadderTotalReward() : FramedScreen("word_paimingjiangli.png") {
    centred(addList(37, 252))
        ->setRows([this] { return int(table_->rows().size()); }, {this, &RCCPvpHightLadderTotalReward::row});
    put(this, fitted(words("B-372"), D(12), DS(290, 16)), {.at = {size().w / 2, D(24)}});
  }

private:
  Ref<LTableViewCell> row(int index) const {
    const auto& band = *table_->rows()[size_t(index)];
    // A band of a single rank has a text with one number, others one with two: 1 to 1 uses B-373
    // with 1, and 4 to 10 uses B-374 with 4 and 10.
    const int first = band.getStart(), last = band.getEnd();
    return rewardRow(index, first == last ? words("B-373", first) : words("B-374", first, last), band.rewards);
  }
  // Members are built before the constructor's body, so the table is there when the list gets its
  // callbacks.
  const Ref<Table<RPvpTotalRewardItem>> table_ = make<Table<RPvpTotalRewardItem>>("pvp_rank_reward");
};

// One list serves three tabs. show() copies the rows of the chosen tab from the table to rows_,
// from which the list takes its count and its cells.
class WPvpRankReward : public FramedScreen {
public:
  WPvpRankReward() : FramedScreen("word_paimingjiangli.png") {
    addTabs();
    list_ = centred(addList(37, 222));
    list_->setRows([this] { return int(rows_.size()); }, {this, &WPvpRankReward::row});
    note_ = put(this, text("", D(12)), {.at = {size().w / 2, D(24)}});
    // Has to come last, as show() uses the captions, the list and the note made above.
    show(Ranks);
  }

private:
  // The values are those of the table's column Tab. They start at 1, which the places of the tabs
  // and the captions of the rows count on.
  enum Tab { Ranks = 1, Scores, Kills };

  void addTabs() {
    auto* strip = put(this, slice("bg_title_second.png", DS(280, 23)), {.at = {size().w / 2, size().h - D(46)}});
    const Size place{strip->size().w / 3, strip->size().h};
    for (auto [tab, key] : {std::pair{Ranks, "B-401"}, {Scores, "B-402"}, {Kills, "B-395"}}) {
      // The tab's number gives its middle, in thirds of the strip: 1 lies at 0.5, 2 at 1.5 and 3
      // at 2.5. The button covers the whole third, not just the words.
      auto* button = put(strip, LButton::create(place), {.at = {place.w * (float(tab) - .5f), place.h / 2}});
      tabs_[tab] = put(button, fitted(words(key), D(13), DS(88, 18)), {.at = button->middle()});
      button->setTarget([this, tab] {
        // A tap on the open tab does nothing, so the list is not read again.
        if (tab != shown_) show(tab);
      });
    }
  }

  void show(Tab tab) {
    shown_ = tab;
    for (auto& [other, caption] : tabs_) caption->setColor(other == tab ? yellow : white);
    // Without this the rows of the previous tab would stay in the list.
    rows_.clear();
    for (auto& row : table_->rows())
      if (row->getTab() == tab) rows_.push_back(row);
    // Ranks and scores share a note; victories in a row have their own.
    note_->setText(words(tab == Kills ? "B-400" : "B-369"));
    // Comes after rows_ is filled, because the list counts that vector.
    list_->readData(true);
  }

  Ref<LTableViewCell> row(int index) const {
    const auto& step = *rows_[size_t(index)];
    // Indexed by Tab - 1, so a row of tab 2 gets B-403. rows_ holds rows of the shown tab alone,
    // which keeps the index within 0 to 2.
    const char* const captions[]{"B-373", "B-403", "B-404"};
    return rewardRow(index, words(captions[step.getTab() - Ranks], step.getCount()), step.rewards);
  }

  const Ref<Table<WPvpRankRewardItem>> table_ = make<Table<WPvpRankRewardItem>>("pvp_score");
  // References to rows that the table holds too, in the table's order.
  std::vector<Ref<WPvpRankRewardItem>> rows_;
  std::map<Tab, Node*> tabs_; // their captions
  // The constructor calls show() directly, so this first value does not keep the ranks from being
  // shown.
  Tab shown_ = Ranks;
  LTableView* list_;
  Label* note_;
};

const screens::Row ladder("RCCPvpHightLadderTotalReward", [] { return make<RCCPvpHightLadderTotalReward>(); });
const screens::Row arena("WPvpRankReward", [] { return make<WPvpRankReward>(); });

} // namespace
