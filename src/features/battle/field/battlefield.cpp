/*
 * Moves the ground in two ways that share moveFinished_ and the banners. showBattleScene() lays
 * out a picture and a sky, which moveAction() slides down together by waveStep().
 * showPushTowerBattleScene() builds a strip of floors, which update() lowers frame by frame
 * between scroll() and stopPtBattle(), while fillStrip() adds floors at the top and drops those
 * below the screen. The scene has to be set up before its moves.
 */
#include "battle/field/battlefield.h"

#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/pictures.h"

#include <cmath>

using namespace eng;

static float edge() { return D(12); } // so much the pictures are drawn on beyond the screen, which may shake

void BattleFieldShow::showBattleScene(int mapId, Node* backgroundParent, Node* effectParent, int waveCount) {
  auto map = pictureOr(fmt("battle_field/battle_field_%d.jpg", mapId), "battle_field/battle_field_16.jpg");
  ground_ = put(this, make<Node>(), {.at = {size().w / 2, 0}, .anchor = {.5f, 0}});
  // The size without the edges, by which waveStep() reckons.
  ground_->setSize(map->size());
  map->setPart({-edge(), -edge(), map->size().w + 2 * edge(), map->size().h + 2 * edge()});
  put(ground_, map, {.at = ground_->middle()});
  sky_ = put(effectParent, make<Node>());
  backgroundParent->add(this);
  addEffect(mapId);
  // Three waves begin at the foot, two one step further, one two steps. A picture of 960 on a
  // layer of 480 moves by (480 - 960) / 2 = -240 a step.
  for (int wave = waveCount; wave < 3; wave++) moveActionNow();
}

// Two of them lead from the foot of the picture to its top.
Vec BattleFieldShow::waveStep() const { return {0, (size().h - ground_->size().h) / 2}; }

void BattleFieldShow::moveActionNow() {
  for (Node* part : {ground_, sky_.get()})
    if (part) part->setAt(part->at() + waveStep());
}

// The ground alone carries the call at the end, so it comes once. Without a ground, as in a tower,
// it comes immediately.
void BattleFieldShow::moveAction(float wait, float duration) {
  if (!ground_) return moveFinished_();
  const auto move = seq(delay(wait), moveBy(duration, waveStep()));
  if (sky_) sky_->run(move);
  ground_->run(seq(move, moveFinished_));
}

// The strip of a tower. It is filled up to a line as high as the usual screen.

static float line() { return std::floor(D(480)); }

void BattleFieldShow::showPushTowerBattleScene(bool bossFloor, int mapId) {
  strip_ = add(make<Node>());
  floor_ = findPicture(fmt("battle_field/battle_field_pt_%d_1.jpg", mapId));
  bossFloor_ = findPicture(fmt("battle_field/battle_field_pt_%d_2.jpg", mapId));
  fillStrip(bossFloor);
}

float BattleFieldShow::topOf(const Node& floor) const { return strip_->at().y + floor.at().y + floor.size().h; }

// Floors are laid on one another until they rise above the line: with floors of 300 and a line at
// 480 two of them, up to 600. Then those wholly below the screen are removed.
void BattleFieldShow::fillStrip(bool withBoss) {
  for (;;) {
    const Node* last = strip_->childAt(strip_->count() - 1);
    const float top = last ? topOf(*last) : strip_->at().y;
    if (top > line()) break;
    // The boss's floor comes once, and not before its top can reach the line, where update() halts
    // it. With a height of 400 and the line at 480 it is laid on a top of 100, but not on one of
    // 50.
    const bool boss = withBoss && bossFloor_ && !boss_ && top + bossFloor_->full.h >= line();
    const auto& next = boss ? bossFloor_ : floor_;
    // Without a picture, or with one of no height, the loop would not end.
    if (!next || next->full.h < 1) break;
    auto* floor = put(strip_, make<Sprite>(next), {.at = {-edge(), top - strip_->at().y}, .anchor = {}});
    floor->setPart({-edge(), 0, next->full.w + 2 * edge(), next->full.h});
    if (boss) boss_ = floor;
  }
  while (strip_->count() > 0 && topOf(*strip_->childAt(0)) < 0) strip_->childAt(0)->remove();
}

void BattleFieldShow::scroll(bool toBoss) {
  toBoss_ = toBoss;
  everyFrame(strip_);
}

void BattleFieldShow::stopPtBattle(bool notify) {
  everyFrame(false);
  if (notify) moveFinished_();
}

void BattleFieldShow::update(float dt) {
  if (toBoss_ && boss_ && topOf(*boss_.get()) <= line()) {
    // Takes back what the last frame went too far, so that the floor's top lies right on the line.
    strip_->setAt({0, line() - boss_->at().y - boss_->size().h});
    return stopPtBattle(true);
  }
  // Time counts in whole sixtieths: 1/30 gives 2 frames and a move of 4, less than 1/120 gives
  // none.
  const float frames = std::floor(dt * 60 + .5f);
  strip_->setAt(strip_->at() - DP(0, 2) * frames);
  // On the way to the boss nothing is laid above his floor once it is there.
  if (!toBoss_ || !boss_) fillStrip(toBoss_);
}

// Banners.

static Action shaken() { return KCommonFunction::shakeAction(.5f, .02f, 1, .01f); }

Node* BattleFieldShow::banner(float seconds) {
  Node* battle = parent();
  if (battle && battle->parent()) battle = battle->parent(); // above all its layers
  auto* banner = put(battle, make<Sprite>(), {.z = 999999});
  if (!banner) return nullptr;
  banner->cascade(true, false);
  // The fade is part of seconds: a banner of 2 waits for 1.7 and fades for .3.
  banner->run(seq(delay(seconds - .3f), fadeOut(.3f), removeSelf())); // the next one may begin at once
  return banner;
}

// Swells and shrinks, so that nobody misses it.
static Action call(float wait, float fade, int beats) {
  const auto shrink = scaleTo(.35f, .8f), swell = scaleTo(.35f, 1);
  return seq(delay(wait), all(fadeIn(fade), swell), times(uint32_t(beats), seq(shrink, swell)));
}

void BattleFieldShow::moveAnimation(float wait, float duration) {
  sound::effect("audio/zouwei.mp3");
  // The banner comes at once; wait only lengthens its stay.
  auto* go = banner(wait + duration);
  if (!go) return;
  const Vec middle = this->middle();
  put(go, picture("go_bg_icon.png"), {.at = middle + DP(0, 200), .scale = 1.5f, .opacity = 0})
      ->run(seq(all(fadeIn(.1f), scaleTo(.1f, 1), moveTo(.1f, middle + DP(0, 100))), shaken()));
  put(go, picture("go_word.png"), {.at = middle + DP(0, 113), .scale = .1f, .opacity = 0})->run(call(.1f, .01f, 2));
  put(go, picture("go_word_1.png"), {.at = middle + DP(0, 75), .scale = .1f, .opacity = 0})->run(call(.35f, .5f, 2));
}

void BattleFieldShow::bossShowAnimation(float wait, float duration) {
  sound::effect("audio/bosschumo.mp3");
  auto* boss = banner(wait + duration);
  if (!boss) return;
  const Vec middle = this->middle();
  put(boss, picture("battle_boss1.png"), {.at = middle + DP(0, 200), .scale = .1f, .opacity = 0})
      ->run(seq(all(fadeIn(.1f), scaleTo(.1f, 1), moveTo(.1f, middle + DP(0, 100))), shaken(), delay(1.5f),
                all(scaleTo(.5f, .01f), turnBy(.5f, 720), fadeOut(.5f))));
  // The words come in from both sides, and leave the way they came.
  const float way = middle.x + D(70);
  const auto visit = [](float way) {
    return seq(delay(.3f), bounceOut(moveBy(.5f, {way, 0})), delay(1), moveBy(.1f, {-way, 0}));
  };
  put(boss, picture("battle_boss2.png"), {.at = {middle.x - way, middle.y + D(60)}, .z = 1})->run(visit(way));
  put(boss, picture("battle_boss3.png"), {.at = {middle.x + way, middle.y + D(15)}, .z = 1})->run(visit(-way));
}
