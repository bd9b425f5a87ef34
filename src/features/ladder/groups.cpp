// The qualifying stage: four groups, one behind each tab. The player fights in his own.
#include "engine/draw/sheet.h"
#include "ladder/screens.h"
#include "navigation/framed_screen.h"
#include "navigation/ranking.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/tab_strip.h"

using namespace eng;

namespace {

// Keeps all four groups and shows the one whose tab is chosen. Groups count from 1, tabs and
// groups_ from 0: group 3 is tab 2 and groups_[2].
class RPvpLadderQuaSelectOpp : public FramedScreen {
public:
  // ladder.group must be 1 to 4, as it is used as an index here. Both callers turn away 0 first,
  // and readLadder() lets nothing above 4 through.
  RPvpLadderQuaSelectOpp(const RHightLadderInterInfor& ladder, const LadderGroups& groups)
      : FramedScreen("pvp_pipeizhanchang.png"), groups_(groups), own_(ladder.group) {
    auto* frame = addFrame(17, 245);
    ranking_ = put(frame, make<Ranking>(frame->size().h - D(2)), {.at = DP(1, 1)});

    auto* tabs = put(this,
                     tabStrip({{"pvp_ransajt.png", "pvp_ransajt1.png"},
                               {"pvp_najiazihai.png", "pvp_najiazihai1.png"},
                               {"pvp_shijiezisu.png", "pvp_shijiezisu1.png"},
                               {"pvp_bingfengwang.png", "pvp_bingfengwang1.png"}},
                              290),
                     {.at = {size().w / 2, size().h - D(46)}, .z = 5});
    tabs->setTarget(this, [this](LButton* tab) { showGroup(tab->tag() + 1); });
    tabs->setSelectedMenuItem(own_ - 1);
    showGroup(own_);
    static constexpr const char* welcomes[] = {"B-362", "B-363", "B-364", "B-365"};
    // Group 2, for example, is welcomed with B-363. The ladder's first screen clears isFirst once
    // it has opened this one.
    if (ladder.isFirst) alert(welcomes[own_ - 1]);
  }

private:
  // Builds the rows from groups_ again. With toTop false, after a refresh, it does not move to the
  // player's own row.
  void showGroup(int group, bool toTop = true) {
    shown_ = group;
    const auto& list = groups_[size_t(group - 1)];
    const Call<void()> outdated{this, &RPvpLadderQuaSelectOpp::askAnew};
    std::vector<PlayerEntry> entries;
    for (auto& player : list.rows) {
      // An empty callback makes ladderRow() leave out the fight button, so rivals can be
      // challenged in the player's own group and nowhere else.
      auto row = ladderRow(player, list, group == own_ ? outdated : Call<void()>());
      row.lines.push_back({"pvp_honour.png", std::to_string(player.honour), 40});
      entries.push_back(std::move(row));
    }
    ranking_->show(std::move(entries), toTop);
    if (toTop) ranking_->showOwn();
  }

  void askAnew() { requestGroups({this, &RPvpLadderQuaSelectOpp::refresh}); }
  void refresh(const LadderGroups& groups) {
    // An empty list means that a request failed; the rows on screen then stay. Otherwise the tab
    // shown before stays open, which need not be the player's own.
    if (groups.empty()) return;
    groups_ = groups;
    showGroup(shown_, false);
  }

  const Sheet sheet_{"pvp_war.plist"};
  LadderGroups groups_;
  const int own_; // from 1 on
  int shown_ = 0;
  Ranking* ranking_;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { askAnew(); }};
};

} // namespace

Ref<Node> ladderGroups(const RHightLadderInterInfor& ladder, const LadderGroups& groups) {
  return make<RPvpLadderQuaSelectOpp>(ladder, groups);
}
