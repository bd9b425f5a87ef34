/*
 * Fetches the ranking of the boss event and shows it on two screens, one for the running event and
 * one for afterwards. requestBossRanking() turns the answer into entries and a code, and the
 * screens go by that code. The first shows the entries at once. The second may have to wait: it
 * counts down and asks again, and once the places are known it asks for the rewards too, then
 * fills the list and the player's own row together.
 */
#include "boss/ranking.h"

#include "boss/amounts.h"
#include "data/monsters.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "friends/player_menu.h"
#include "navigation/ranking.h"
#include "network/manager.h"
#include "player/listed.h"
#include "support/layout.h"
#include "tasks/tasks.h"
#include "ui/countdown.h"
#include "ui/labels.h"

#include <algorithm>
#include <map>

using namespace eng;

static PlayerEntry entryOf(const Fields& row, bool killer) {
  // The order is that of the columns in the answer, and their number must equal Width in
  // requestBossRanking().
  enum { Place, User, Name, Hero, Breakthroughs, Experience, Damage };
  PlayerEntry entry{.userId = row.text(User),
                    .name = row.text(Name),
                    .hero = row.num(Hero),
                    .breakthroughs = row.num(Breakthroughs),
                    .level = heroLevel(row.num(Hero), row.num(Experience)),
                    .score = row.num64(Damage)};
  // The first column has two meanings: in a killer's row it is the number of the slain boss, in
  // the others the place. A killer whose boss is unknown gets neither.
  if (const auto* boss = killer ? KMonsterSystem::shareKMonsterSystem()->find(row.num(Place)) : nullptr)
    entry.slain = boss->getMonsterCardPicSerialNum();
  else if (!killer) entry.place = row.num(Place);
  return entry;
}

// The caller is told in every case, a failed request included. Entries are filled in for Known
// alone.
void requestBossRanking(Answer<BossRanking> told) {
  YNetManager::shareYNetManager()->ask(163, {}, [=](bool failed, const Fields& answer) {
    enum { Code, Seconds, Killers, Rows, Width = 7 };
    BossRanking ranking{answer.result(failed), answer.num(Seconds)};
    if (ranking.code == BossRanking::Known) {
      // Killers lead the list. The size before the push is the row's index, so with two killers
      // among five rows, rows 0 and 1 name bosses and rows 2 to 4 hold places.
      for (auto& row : answer.groups(Rows, Width))
        ranking.entries.push_back(entryOf(row, int(ranking.entries.size()) < answer.num(Killers)));
      // After this, Known promises at least one entry, and the screens can tell an empty ranking
      // by its code.
      if (ranking.entries.empty()) ranking.code = BossRanking::None;
    }
    told(ranking);
  });
}

static Ranking* addRanking(Node* screen, Node* frame, float height) {
  auto* list = put(frame, make<Ranking>(height), {.at = DP(1, 1)});
  list->setTapped({screen, [screen](const PlayerEntry& player) { showPlayersHero(screen, player.userId); }});
  return list;
}

// While the event runs.

RWorldBossCompleteRank::RWorldBossCompleteRank()
    : HeldSheet("worldboss.plist"), FramedScreen("worldboss_com_rank_title.png") {
  auto* frame = addFrame(14, 276);
  // The list stands 1 above the frame's foot, so taking off 2 leaves the same margin at the top.
  list_ = addRanking(this, frame, frame->size().h - D(2));
  ask();
}

void RWorldBossCompleteRank::ask() { requestBossRanking({this, &RWorldBossCompleteRank::show}); }

void RWorldBossCompleteRank::show(const BossRanking& ranking) {
  // A failure or a ranking still being counted leaves the list as it is.
  if (ranking.code == BossRanking::None) list_->setEmptyNote("B-389");
  if (ranking.code == BossRanking::Known || ranking.code == BossRanking::None) list_->show(ranking.entries);
}

// After it.

RWorldBossCompleteRankCom::RWorldBossCompleteRankCom()
    : HeldSheet("worldboss.plist"), FramedScreen("worldboss_com_rank_title.png") {
  auto* frame = addFrame(14, 276);
  const Size size = frame->size();
  own_ = put(frame, picture("worldboss_com_diban_self.png"), {.at = {size.w / 2, size.h - D(6)}, .anchor = {.5f, 1}});
  // The list gets what the player's own row leaves. In a frame 300 high with a row of 80, the row
  // ends at 214, the line lies at 208 and the list is 204 high.
  const float foot = own_->box().y - D(6);
  line_ = put(frame, picture("worldboss_com_break.png"), {.at = {size.w / 2, foot}, .z = 1});
  list_ = addRanking(this, frame, foot - D(4));
  ask();
}

void RWorldBossCompleteRankCom::ask() { requestBossRanking({this, &RWorldBossCompleteRankCom::told}); }

void RWorldBossCompleteRankCom::told(const BossRanking& ranking) {
  if (ranking.code == BossRanking::Counting) return visibleCd(ranking.seconds);
  if (ranking.code == BossRanking::None) {
    own_->clear(); // with its countdown
    for (auto* node : {own_, line_}) node->setVisible(false);
    list_->setEmptyNote("B-389");
    list_->show({});
  }
  if (ranking.code != BossRanking::Known) return;
  // The entries are copied into the callback, because the ranking handed in is gone by the time
  // the report arrives.
  YTaskSystem::shareYTaskSystem()->requestWorldBossReport(
      {this, [this, entries = ranking.entries](const YTaskSystem::BossRewards& report) {
         if (report.code != 0) return;
         list_->show(entries);
         // His place stands below the bosses that he has slain.
         const auto own =
             std::find_if(entries.rbegin(), entries.rend(), [](auto& entry) { return isMe(entry.userId); });
         // The pointer leads into the copied entries and holds only during this call; showOwn()
         // must not keep it. It is null for a player who is not listed.
         showOwn(own == entries.rend() ? nullptr : &*own, report.rewards);
       }});
}

// The server needs a moment for the last places.
void RWorldBossCompleteRankCom::visibleCd(int seconds) {
  // Seconds added to the server's own figure, so that the next request does not come too early: 60
  // told are counted as 90.
  constexpr int margin = 30;
  constexpr Color yellow{255, 214, 48};
  // The answer to a repeated request can be Counting again, and without this a second set of words
  // and a second countdown would pile up on the first.
  own_->clear();
  const Vec middle = own_->middle();
  put(own_, fitted(words("Z-783"), D(11), DS(150, 16)), {.at = DP(88, 51), .color = yellow});
  auto* slot = put(own_, picture("reward_progress_base.png"), {.at = DP(215, 51), .color = yellow});
  auto* time = put(own_, text("", D(12)), {.at = slot->at()});
  put(own_, fitted(words("Z-784"), D(11), DS(250, 16)), {.at = middle - DP(0, 16), .color = yellow});
  // The countdown and the text it writes to both lie in own_, so clearing own_ removes them
  // together.
  put(own_, make<Countdown>(Countdown::Shown{time,
                                             [time](int64_t left) {
                                               // Hours, minutes and seconds are always written out:
                                               // 90 seconds read 00:01:30.
                                               time->setText(timeText(left, {{0, "%02d:%02d:%02d", {3600, 60, 1}}}));
                                             }},
                            Call<void()>{this, &RWorldBossCompleteRankCom::ask}))
      ->set(seconds + margin);
}

void RWorldBossCompleteRankCom::showOwn(const PlayerEntry* own, const std::vector<Ref<YDropNode>>& rewards) {
  own_->clear();
  const float y = own_->size().h / 2;
  if (!own) {
    const Size room{own_->size().w * .8f, own_->size().h * .8f};
    put(own_, fitted(words("B-288"), D(12), room, {.box = room, .valign = VAlign::Centre}),
        {.at = own_->middle(), .color = Color{255, 214, 48}});
    return;
  }
  put(own_, placeMark(own->place), {.at = {D(28), y}, .anchor = {.5f, .5f}});
  put(own_, playerFace(*own), {.at = {D(74), y}});
  put(own_, picture("world_self_reword.png"), {.at = DP(142, 64)});
  auto* bar = put(own_, slice("recharge_pay_price_bar.png", DS(150, 20)), {.at = DP(184, 43)});
  // The cast fits the number to %lld, as int64_t is not long long on every platform.
  put(bar, digits(fmt("%lld", (long long)(own->score.value_or(0))), "other/score_figure.png", DS(15, 23)),
      {.at = bar->middle(), .anchor = {.5f, .5f}, .scale = .7f});

  std::map<int, int> amounts; // what he got for his place comes on top of what his damage brought
  // Rewards of one kind become one icon: 100 and 50 are shown as 150. The map also keeps the kinds
  // in a fixed order.
  for (auto& reward : rewards) amounts[reward->getDropType()] += reward->getDropThingCount();
  float x = 127;
  // Icons stand at 127, 183, 239 and so on. A kind without an icon leaves no gap, because x moves
  // on only after one was placed.
  for (auto& [kind, count] : amounts)
    if (put(own_, rewardAmount(kind, count, 36), {.at = DP(x, 19)})) x += 56;
}
