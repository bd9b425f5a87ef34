// The ranking of the season, below what it would bring the player now, or how he did in his last one.
#include "arena/screens.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "navigation/framed_screen.h"
#include "navigation/ranking.h"
#include "navigation/screens.h"
#include "player/teams.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/reward_board.h"

using namespace eng;

static constexpr Color gold{255, 170, 30}, quiet{185, 156, 128};

namespace {

// Has three faces: two lines of text without a score, the rewards for a player who has joined, and
// otherwise the rank and score of his last season.
class RCCPvpLastRank : public Node {
public:
  RCCPvpLastRank(const RCCPvpStartModel& standing, const std::vector<Ref<YDropNode>>& rewards) {
    setSize(DS(280, 92));
    addHead();
    // Tested first, so a score of 0 shows these lines even to a player who has joined.
    if (standing.score == 0) {
      addLine("B-386", quiet, 57);
      addLine("B-387", quiet, 35);
    } else if (standing.joinBattle) {
      auto* ribbon = put(this, picture("pvp_inte_start_rankback.png"), {.at = DP(170, 76)});
      outline(put(ribbon, fitted(words("B-399"), D(10), DS(150, 14), {.color = gold}), {.at = ribbon->middle()}), D(1));
      // Only this case uses the rewards; in the others they are ignored.
      put(this, make<RewardBoard>(rewards, D(206)), {.at = DP(68, 2), .anchor = {0, 0}});
    } else {
      addNumber("B-384", standing.rank, 60);
      addNumber("B-385", standing.score, 33);
    }
  }

private:
  void addHead() { // of who leads the player's team
    const auto cards = WHeroTeamManager::cardsOf(WHeroTeamManager::shareWHeroTeamManager()->getTeam(StageMode));
    // Without a team there is no head, and the rest of the panel stays where it is.
    if (cards.empty()) return;
    auto head =
        LHearCard::createHeadCap(cards.front()->getCardInfo()->getCardSerialNum(), cards.front()->getCardStrengthLev());
    // Shrinks a wide head to 56 units but does not enlarge a small one: 112 wide gives a scale of
    // 0.5, and 40 wide keeps 1.
    if (head) put(this, head, {.at = DP(35, 40), .scale = std::min(1.f, D(56) / head->size().w)});
  }
  Label* addLine(const char* key, Color color, float y) {
    auto* line = put(this, fitted(words(key), D(12), DS(190, 16), {.color = color}), {.at = DP(172, y)});
    outline(line, D(1));
    return line;
  }
  // The caption starts at 76 and the number at 228. Both are anchored at the left, so numbers of
  // different length line up.
  void addNumber(const char* key, int number, float y) {
    auto* caption =
        put(this, fitted(words(key), D(12), DS(145, 16), {.color = gold}), {.at = DP(76, y), .anchor = {0, .5f}});
    outline(caption, D(1));
    put(this, text(fmt("%d", number), D(12)), {.at = DP(228, y), .anchor = {0, .5f}});
  }
};

// The player's own panel stands above the frame that holds the ranking. Both are filled by show(),
// at the start and whenever the data are loaded again.
class RCCPvpRankLayer : public FramedScreen {
public:
  RCCPvpRankLayer(const RCCPvpStartModel& standing, const RCCPvpRankModel& ranking)
      : FramedScreen("world_saijihang.png"), frame_(addFrame(46, 160)),
        list_(put(frame_, make<Ranking>(frame_->size().h - D(2)), {.at = DP(1, 1)})) {
    show(standing, ranking);
    // Called here and not in show(), so a later renewal does not ask for the player's own row
    // again.
    list_->showOwn();
    put(this, captioned("pvp_paiminmgjiangl.png", DS(80, 36), [] { pushScreen(screen("WPvpRankReward")); }),
        {.at = {size().w / 2, D(26)}});
  }

private:
  void show(const RCCPvpStartModel& standing, const RCCPvpRankModel& ranking) {
    // The panel is built for one standing and has no way to change, so it is replaced as a whole.
    if (own_) own_->remove();
    // Anchored at its lower edge, 4 above the top of the frame.
    own_ = put(this, make<RCCPvpLastRank>(standing, ranking.rewards),
               {.at = {size().w / 2, frame_->at().y + frame_->size().h + D(4)}, .anchor = {.5f, 0}});
    std::vector<PlayerEntry> entries;
    for (auto& player : ranking.players) {
      entries.push_back(entryOf(player));
      // The ranking needs no lines from the ladder's entry. The streak is set by hand, because
      // entryOf() copies the score but not the kills.
      entries.back().lines.clear();
      entries.back().kills = player.kills;
    }
    list_->show(std::move(entries));
  }
  // Asks for the standing and then for the ranking, one after the other, since show() needs both.
  // If either is refused, the screen stays as it was.
  void askAnew() {
    request206({this, [this](const RCCPvpStartModel& standing) {
                  if (standing.code == 0)
                    request207({this, [=, this](const RCCPvpRankModel& ranking) {
                                  if (ranking.code == 0) show(standing, ranking);
                                }});
                }});
  }

  // Must stay declared before list_. Members are built in this order, and list_ is put into the
  // frame and takes its height from it, less 2 for a margin of 1 above and below.
  Node* frame_;
  Ranking* list_;
  // Weak, so it turns empty when the panel is gone, and show() can test it on the first call.
  Weak<Node> own_;
  // The last member, and so the first to be destroyed, before the nodes that askAnew() works with.
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { askAnew(); }};
};

} // namespace

Ref<Node> seasonRanking(const RCCPvpStartModel& standing, const RCCPvpRankModel& ranking) {
  return make<RCCPvpRankLayer>(standing, ranking);
}
