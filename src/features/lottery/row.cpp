/*
 * Builds one row of the lottery list in a single pass: the constructor places the pictures, then
 * hands the same model to the helpers for price, times, luck and lock. The row does not keep the
 * model, so a change of luck, price or time shows only in a row built anew. What outlives the
 * constructor is the weak link to the luck bar, which twinkle() uses later. When a countdown ends,
 * the row does not change itself but asks lotteries() for a fresh list.
 */
#include "lottery/row.h"

#include "data/texts.h"
#include "effects/light.h"
#include "engine/text/digits.h"
#include "engine/widgets/bar.h"
#include "lottery/timer.h"
#include "player/levels.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/prompt.h"

#include <algorithm>

using namespace eng;

static Ref<Sprite> named(const std::string& name) { return picture(name + ".png"); }

GTableViewCell::GTableViewCell(const GLotteryNodeInforModel& lottery) {
  // The info must not be null. The list keeps to this by leaving out each lottery that has no row
  // in the table.
  const auto& info = *lottery.info;
  setLooks(ShowsPress);
  auto ground = named(info.getLotteryIcon());
  // The ground picture gives the row its size. This has to come before middle() and size() are
  // read, since every place below is reckoned from them.
  setSize(ground->size());
  put(this, ground, {.at = middle()});
  const auto [w, h] = size();
  put(this, named(info.getLotteryName()), {.at = {D(180), h - D(21)}, .anchor = {1, .5f}});
  put(this, named(info.getLotteryInfo()), {.at = {D(180), D(25)}, .anchor = {1, .5f}});
  put(this, named(info.getLotteryTime()), {.at = {w - D(49), h - D(14)}});
  if (info.getLotteryFestival()) {
    put(this, picture("temple_campaign_2.png"), {.at = {w - D(6), h - D(6)}, .z = 2});
    put(this, picture("temple_campaign.png"), {.at = {w - D(12), h - D(12)}, .z = 2});
  }
  // A mark outside 1 to 3 leaves the corner empty, so no picture is sought for it.
  if (const int mark = info.getLotteryMark(); mark >= 1 && mark <= 3) {
    auto* box = put(this, picture("card_hero/card_icon_box.png"), {.z = 2, .turn = -30});
    box->setAt({box->size().w / 2, box->size().h / 2});
    put(box, picture(fmt("card_hero/card_icon_%d.png", mark)), {.at = box->middle()});
  }
  addPrice(lottery);
  addTimes(lottery);
  if (lottery.bringsLuck()) addLuckyInfo(lottery);
  if (lottery.type == EquipLottery) lock("Config_of_EquipLottery");
  if (lottery.type == SoulExchange || lottery.type == DiamondExchange) lock("Grade_of_ForbidenChipDrop");
}

// At the right: the coins that come with a draw, and what it costs.
void GTableViewCell::addPrice(const GLotteryNodeInforModel& lottery) {
  const float x = size().w - D(49);
  // A board gives its coins for new cards and not for a draw, as refreshEquipLottery() settles it,
  // so they are not shown here as part of a draw.
  if (const int coins = lottery.info->getLotteryReward(); coins > 0 && lottery.type != EquipLottery) {
    put(this, fitted(words("G-025"), D(9), DS(84, 12)), {.at = {x, D(53)}});
    put(this, fitted(fmt("%d %s", coins, words("T-004")), D(9), DS(84, 12)),
        {.at = {x, D(42)}, .color = Color{255, 255, 0}});
  }
  // The diamond exchange ends here too: it is put into the list with the default price, which is
  // free.
  if (lottery.price.currency == LotteryFree || lottery.price.amount == 0) return;
  auto* box = put(this, slice("parameter_black_min.png", DS(66, 18)), {.at = {x, D(24)}});
  put(box, picture(lottery.price.currency == LotteryDiamonds ? "mozuan.png" : "jinbi.png"),
      {.at = {D(6), box->size().h / 2}, .scale = .9f});
  put(box, fitted(fmt("%d", lottery.price.amount), D(13), DS(46, 16)),
      {.at = {box->size().w - D(5), box->size().h / 2}, .anchor = {1, .5f}, .color = Color{230, 130, 230}});
}

// In the middle: how long the player has to wait, how long the lottery stays, or how often he can still draw.
void GTableViewCell::addTimes(const GLotteryNodeInforModel& lottery) {
  constexpr int64_t tenDays = 864000;
  // Without an end, endsAt is 0 and stays becomes -now, far below zero, which the tests below take
  // as no time to show.
  const int64_t now = KUserInformationModel::deviceTime(), wait = lottery.readyAt - now, stays = lottery.endsAt - now;
  // Waiting goes before ending, and an end counts only when it is less than ten days (10 × 86400
  // seconds) away. With no wait, 90000 seconds left give a countdown, while 900000 give 0 and thus
  // none.
  const int64_t seconds = wait > 0 ? wait : stays < tenDays ? stays : 0;
  if (seconds <= 0 && (lottery.times == 0 || lottery.bringsLuck())) return;
  const Vec at{D(180), D(44)};
  const auto add = [this](Ref<Label> label, Vec at) {
    auto* added = put(this, label, {.at = at, .anchor = {1, .5f}, .color = Color{255, 232, 205}});
    outline(added, D(1));
    return added;
  };
  // Only reached without a countdown, so a row shows either a time or the number of draws, never
  // both.
  if (seconds <= 0) return void(add(fitted(words("G-015", lottery.times), D(10), DS(118, 13)), at));
  auto timer = make<GTimer>(D(10), [] { lotteries()->refreshTaskList(); });
  timer->makeTime(seconds);
  // The timer is aligned to the right, so the words that belong to it are placed from its left
  // edge, with a gap of 3.
  const float left = add(timer, at)->box().x - D(3);
  add(fitted(words(wait > 0 ? "G-014" : "A-132"), D(10), DS(70, 13)), {left, at.y});
}

// At the left: the hero whom the player's luck is to bring, and how far it has come.
void GTableViewCell::addLuckyInfo(const GLotteryNodeInforModel& lottery) {
  // Called only for lotteries that bring luck, so whatever is not blue here is purple.
  const char* color = lottery.type == BlueLottery ? "blue" : "purple";
  auto* place = put(this, picture(fmt("luck_hero_bg_%s.png", color)), {.z = 2});
  place->setAt({place->size().w / 2 - D(1), size().h - place->size().h / 2});
  setImageInvariability(place);
  // Without a chosen hero, or when no head can be made for him, the other branch shows a pulsing
  // picture and the bare number instead of a bar.
  if (auto head = lottery.luckyHero ? LHearCard::createHead(lottery.luckyHero) : nullptr) {
    put(place, head, {.at = place->middle() - DP(0, 3), .z = 3, .scale = .8f});
    const int needed = lotteries()->getLuckyValue(lottery.luckyHero);
    auto* strip = put(this, picture(fmt("luck_progress_bg_%s.png", color)), {.at = DP(4, 7), .anchor = {0, 0}});
    put(strip, picture("luck_name.png"), {.at = DP(10, 0), .anchor = {0, 0}, .scale = .9f});
    auto* luck = put(strip, bar("progress_inside.png"), {.at = DP(111, 6)});
    // A luck of 30 out of 120 fills 25 percent, and 150 out of 120 stops at 100. A hero who is not
    // in the table needs 0, which gives a full bar and avoids a division by zero.
    const float percent = needed > 0 ? std::min(100.f, 100.f * float(lottery.luck) / float(needed)) : 100;
    luck->run(fillFromTo(percent / 100, 0, percent));
    put(strip, picture("progress_inside_Box.png"), {.at = DP(111, 6)});
    put(strip, text(fmt("%d/%d", lottery.luck, needed), D(10), {.font = "Helvetica-Bold"}), {.at = DP(111, 6), .z = 5});
    // Set in this branch alone, so twinkle() does nothing on a row without a lucky hero.
    luckBar_ = luck;
  } else {
    put(place, picture("other/xuanqu.png"), {.at = place->middle(), .color = Color{255, 216, 0}})
        ->run(forever(seq(fadeTo(.9f, 246), fadeTo(.9f, 0))));
    auto* strip = put(this, picture(fmt("luck_value_bg_%s.png", color)), {.at = DP(3.5f, 7), .anchor = {0, 0}});
    put(strip, picture("luck_name.png"), {.at = DP(10, 0), .anchor = {0, 0}, .scale = .9f});
    put(strip, digits(fmt("%d", lottery.luck), "other/number_1.png", {std::floor(D(11)), std::floor(D(15))}),
        {.at = DP(50, 1), .anchor = {0, 0}, .scale = .7f});
  }
}

void GTableViewCell::twinkle() {
  // The bar's position is in the coordinates of its parent, so the effect has to start in that
  // parent and not in the row.
  if (luckBar_)
    light::shaped(YParticleShow::create("A0093_01.plist", luckBar_->at(), 1.5f, 1), .98f, .7f)
        ->startActionIn(luckBar_->parent());
}

// Asked once, while the row is built: a row made before the player rises to the needed level stays
// locked until it is replaced. The row stops taking touches, and a button of its full size, above
// the other pictures, answers them with the level that is needed. That level is looked up now, so
// the button does not hold on to the key.
void GTableViewCell::lock(const char* key) {
  if (isOpenForPlayer(key)) return;
  setTouchEnabled(false);
  auto* cover = put(this, LButton::create(size()), {.at = middle(), .z = 10});
  cover->setTarget([level = levelOpenClass(key)] { LPromptBox::shareLPromptBox(level); }, TouchBegin);
}
