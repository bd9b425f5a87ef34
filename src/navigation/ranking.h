#pragma once
// A list of players by their places. Where places are left out it shows a gap, as before the player's own row below the
// best ones:
//
//   list_ = put(frame, make<Ranking>(frame->size().h - D(2)), {.at = DP(1, 1)});
//   list_->setTapped({this, [](const PlayerEntry& player) { request209(player.userId); }});
//   list_->show(entries); // what the server has told
//   if (!list_->showOwn()) alert(words("B-375", most));
#include "navigation/player_row.h"
#include "ui/table_view.h"

class Ranking : public LTableView {
public:
  explicit Ranking(float height);
  // Where the player has scrolled to, or from the top. Those without a place stand where they are.
  void show(std::vector<PlayerEntry> entries, bool toTop = false);
  bool showOwn(); // scrolls to the player's own row; false when he is not among them
  void setTapped(eng::Call<void(const PlayerEntry&)> tapped);

protected:
  virtual eng::Ref<LTableViewCell> rowOf(const PlayerEntry& entry) { return eng::make<PlayerRow>(entry); }

private:
  eng::Ref<LTableViewCell> row(int index);
  const PlayerEntry* entryAt(int index) const; // none for the gap
  std::vector<PlayerEntry> entries_;
  int gap_ = -1; // its row
};
