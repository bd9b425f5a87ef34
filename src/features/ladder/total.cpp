// The list of all players, in which everybody fights for the places of the season.
#include "data/config.h"
#include "data/texts.h"
#include "engine/text/label.h"
#include "ladder/screens.h"
#include "navigation/framed_screen.h"
#include "navigation/ranking.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"

using namespace eng;

namespace {

class RPvpLadderTotalSelectOpp : public FramedScreen {
public:
  explicit RPvpLadderTotalSelectOpp(const LadderStage& season) : FramedScreen("pvp_zongbangzhengduos.png") {
    auto* banner = put(this, slice("bg_title_second.png", DS(290, 23)), {.at = {size().w / 2, size().h - D(46)}});
    put(banner, fitted(dates(season), D(12.5f), DS(276, 18)), {.at = banner->middle()});
    auto* frame = addFrame(49, 218);
    ranking_ = put(frame, make<Ranking>(frame->size().h - D(2)), {.at = DP(1, 1)});
    put(this, captioned("pvp_guize.png", DS(90, 40), {this, &RPvpLadderTotalSelectOpp::tellRules}), {.at = DP(70, 28)});
    put(this,
        captioned("pvp_paiminmgjiangl.png", DS(90, 40), [] { pushScreen(screen("RCCPvpHightLadderTotalReward")); }),
        {.at = {size().w - D(70), D(28)}});
    askAnew();
  }

private:
  static std::string dates(const LadderStage& season) {
    const auto from = calendarDay(season.from), to = calendarDay(season.to);
    return words("B-376", from.tm_mday, from.tm_mon + 1, to.tm_mday, to.tm_mon + 1);
  }

  void askAnew() { request242(AllPlayers, {this, &RPvpLadderTotalSelectOpp::show}); }

  void show(const RHightLadderRankData& list) {
    if (list.code != 0) return;
    std::vector<PlayerEntry> entries;
    for (auto& player : list.rows)
      entries.push_back(ladderRow(player, list, {this, &RPvpLadderTotalSelectOpp::askAnew}));
    ranking_->show(std::move(entries));
    if (!std::exchange(known_, true) && !ranking_->showOwn()) tellRules();
  }

  void tellRules() { alert(words("B-375", config::num("UserNum_of_AllRank", {}, 1000))); }

  const Sheet sheet_{"pvp_war.plist"};
  Ranking* ranking_;
  bool known_ = false;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { askAnew(); }};
};

} // namespace

Ref<Node> totalRanking(const LadderStage& season) { return make<RPvpLadderTotalSelectOpp>(season); }
