// What ranks, scores and victories in a row bring in the arena.
#include "data/texts.h"
#include "engine/text/label.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/reward_row.h"
#include "ui/table_view.h"

#include <map>

using namespace eng;

namespace {

constexpr Color yellow{255, 255, 90};

// A step on the way to higher rewards; Tab decides what Count counts.
class WPvpRankRewardItem : public Object {
  CELL(0, int, ID)
  CELL(1, int, Tab) // 1 for ranks, 2 for scores, 3 for victories in a row
  CELL(2, int, Count)
  CELL(5, RewardParts, Things)
  CELL(6, RewardParts, Captions)
  CELL(8, RewardParts, Types)
public:
  // The order matters, as the three parts are handed over by position: things, captions, types.
  RewardCells rewards() const { return {Things_, Captions_, Types_}; }
};

// Keeps the whole table and a filtered copy of its references for the open tab. A tap on a tab
// changes the copy and has the list read it anew.
class WPvpRankReward : public FramedScreen {
public:
  WPvpRankReward() : FramedScreen("word_paimingjiangli.png") {
    addTabs();
    list_ = addList(37, 222);
    centreRewardRows(list_);
    list_->setRows([this] { return int(rows_.size()); }, {this, &WPvpRankReward::row});
    note_ = put(this, text("", D(12)), {.at = {size().w / 2, D(24)}});
    // show() writes to list_ and note_ and colours tabs_, so these must have been set before.
    show(Ranks);
  }

private:
  // Equal to the numbers in the column Tab, so show() can compare them directly.
  enum Tab { Ranks = 1, Scores, Kills };

  void addTabs() {
    auto* strip = put(this, slice("bg_title_second.png", DS(280, 23)), {.at = {size().w / 2, size().h - D(46)}});
    const Size place{strip->size().w / 3, strip->size().h};
    for (auto [tab, key] : {std::pair{Ranks, "B-401"}, {Scores, "B-402"}, {Kills, "B-395"}}) {
      // Centres the button in its third of the strip. For tab 2 that is 1.5 thirds, or 140 of 280
      // units.
      auto* button = put(strip, LButton::create(place), {.at = {place.w * (float(tab) - .5f), place.h / 2}});
      tabs_[tab] = put(button, fitted(words(key), D(13), DS(88, 18)), {.at = button->middle()});
      button->setTarget([this, tab] {
        // Only a change of tab has the rows chosen again.
        if (tab != shown_) show(tab);
      });
    }
  }

  void show(Tab tab) {
    shown_ = tab;
    for (auto& [other, caption] : tabs_) caption->setColor(other == tab ? yellow : white);
    // Emptied first, then filled with the matching rows in the order of the table.
    rows_.clear();
    for (auto& row : table_->rows())
      if (row->getTab() == tab) rows_.push_back(row);
    note_->setText(words(tab == Kills ? "B-400" : "B-369"));
    // Last, since the list asks rows_ for its count and its rows.
    list_->readData(true);
  }

  Ref<LTableViewCell> row(int index) const {
    const auto& step = *rows_[size_t(index)];
    // One text for each tab, from 1 on: a step of tab 3 takes the last, B-404. A fourth tab would
    // need a fourth text.
    const char* const captions[]{"B-373", "B-403", "B-404"};
    return rewardRow(index, words(captions[step.getTab() - Ranks], step.getCount()), step.rewards());
  }

  // Ready before the constructor's body calls show(), which goes through its rows.
  const Ref<Table<WPvpRankRewardItem>> table_ = make<Table<WPvpRankRewardItem>>("pvp_score");
  std::vector<Ref<WPvpRankRewardItem>> rows_;
  std::map<Tab, Node*> tabs_; // their captions
  Tab shown_ = Ranks;
  LTableView* list_;
  Label* note_;
};

const screens::Row row("WPvpRankReward", [] { return make<WPvpRankReward>(); });

} // namespace
