/*
 * Builds the two pieces that the report of an event shares, the bars with numbers and the row of
 * things, and the view at the end of a battle, which puts both below its title. The view opens
 * through its screen row with a result as its value and keeps that result, because the way back to
 * the boss's room needs his state and countdown from it.
 */
#include "boss/result.h"

#include "boss/room.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "navigation/screens.h"
#include "navigation/way_back.h"
#include "stages/duel_result.h"
#include "support/layout.h"
#include "ui/held_sheet.h"
#include "ui/labels.h"
#include "ui/reward_icon.h"

#include <algorithm>

using namespace eng;

Ref<Node> boss::numbersOf(const ZWorldbossResultInfo& result, float width, float distance) {
  const struct {
    const char* caption;
    int value;
  } rows[] = {{"worldboss_title_currentRank.png", result.getCurrentRank()},
              {"worldboss_title_attackTimes.png", result.getAttackTimes()},
              {"worldboss_title_getGlod.png", result.getGlod()},
              {"worldboss_title_totaldamage.png", result.getTotalDamage()}};
  auto numbers = make<Node>();
  numbers->setAnchor({.5f, 1});
  numbers->setSize(DS(width, distance * float(std::size(rows))));
  // Each bar lies in the middle of its own band, from the top down. With a distance of 35 the four
  // rows make a height of 140, and the centres lie at 122.5, 87.5, 52.5 and 17.5.
  float y = numbers->size().h - D(distance) / 2;
  for (auto& row : rows) {
    auto* bar = put(numbers.get(), slice("recharge_pay_price_bar.png", DS(width, 23.5f)), {.at = {D(width) / 2, y}});
    const float middle = bar->size().h / 2;
    put(bar, picture(row.caption), {.at = {D(width) * .45f, middle}, .anchor = {1, .5f}});
    put(bar, digits(fmt("%d", row.value), "other/fps_images.png", DS(12, 32), '.'),
        {.at = {D(width) * .5f, middle - D(8)}, .anchor = {0, 0}, .color = Color{237, 165, 51}});
    y -= D(distance);
  }
  return numbers;
}

Ref<Node> boss::thingsOf(const ZWorldbossResultInfo& result, const std::vector<tDropType>& kinds, float distance) {
  auto things = make<Node>();
  things->setAnchor({.5f, .5f});
  float x = 0;
  // The kinds form the outer loop, so their order decides that of the icons, whatever the order of
  // the drops. A kind that is listed twice would show its drops twice.
  for (auto kind : kinds)
    for (auto& drop : result.getDropArray()) {
      if (drop->getDropType() != kind) continue;
      auto icon = TDropIcon::createWithInfo(drop);
      // A drop without an icon leaves no gap, as x moves on only after one is placed.
      if (!icon) continue;
      // A single thing goes without a number.
      if (drop->getDropThingCount() > 1)
        put(icon.get(), text(fmt("%d", drop->getDropThingCount()), D(10), {.font = "Helvetica-Bold"}),
            {.at = {icon->size().w - D(4), D(8)}, .anchor = {1, .5f}, .z = 5, .color = Color{85, 250, 25}});
      // The icon's centre lies half a distance further than x: with a distance of 65, three icons
      // stand at 32.5, 97.5 and 162.5, and the row becomes 195 wide.
      put(things.get(), icon, {.at = {x + D(distance) / 2, 0}});
      x += D(distance);
    }
  // The icons stand at y 0, so with no height the anchor is the middle of the row, and the caller
  // places it by its centre. If nothing was won, the width is 0 too.
  things->setSize({x, 0});
  return things;
}

namespace {

// After a battle: what the player has done, and what it has brought. A tap leads back to the boss.
class ZWorldBossBattleResultView : HeldSheet, public DuelResult {
public:
  // Bases are initialised before members, so the title is chosen while result still holds the
  // object. After the move only result_ may be used.
  explicit ZWorldBossBattleResultView(Ref<ZWorldbossResultInfo> result)
      : HeldSheet("worldboss.plist"),
        DuelResult(result->getIsKiller() ? "worldboss_title_killer.png" : "worldboss_title_battleResult.png"),
        result_(std::move(result)) {
    const bool slain = result_->getIsKiller();
    const float x = box->size().w / 2;
    auto* head = put(box, slice("bg_title_second.png", DS(280, 23)), {.at = {x, D(340)}});
    if (slain) {
      auto* done = put(head, picture("worldboss_killTheBossComplete.png"), {.at = {D(68), head->size().h / 2}});
      // The picture is centred at 68, so 72 and half its width leave a gap of 4 before the name.
      // The name gets what remains of the bar, less 6 at the right.
      const float from = D(72) + done->size().w / 2;
      put(head, fitted(result_->getBossName(), D(14), {head->size().w - from - D(6), head->size().h}),
          {.at = {from, head->size().h / 2}, .anchor = {0, .5f}, .color = Color{255, 95, 80}});
    } else put(head, picture("worldboss_title_resultdetail.png"), {.at = head->middle()});
    put(box, boss::numbersOf(*result_, 245, 35), {.at = {x, D(327.5f)}});
    auto* items = put(box, slice("bg_title_second.png", DS(280, 23)), {.at = {x, D(170)}});
    put(items, picture("worldboss_title_getItems.png"), {.at = items->middle()});
    put(box, boss::thingsOf(*result_, {DropCard, DropFragment, DropCardCore, DropPrepaid}, 65), {.at = {x, D(110)}});
    letLeave(1.5f);
  }

private:
  void leave() override {
    closeScreen(this);
    // The function holds its own reference to the result, so it can make the room without this
    // view.
    backTo(trialsTab, [result = result_] {
      return make<WWorldBossController>(result->getStartState() != 0, result->getCountDown());
    });
  }

  const Ref<ZWorldbossResultInfo> result_;
};

// A value that holds no result gives no view, but null.
const screens::Row row("ZWorldBossBattleResultView", [](const Value& about) -> Ref<Node> {
  Ref result(about.as<ZWorldbossResultInfo>());
  return result ? make<ZWorldBossBattleResultView>(result) : nullptr;
});

} // namespace
