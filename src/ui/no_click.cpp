/*
 * Lays a layer on a node that swallows touches and takes the back key. Setting a block lifts the
 * owner's earlier one first, so repeated calls do not pile up. untouched() blocks at once and
 * returns a callback that lifts the block; playThen() hangs this callback behind an effect.
 */
#include "ui/no_click.h"

using namespace eng;

// Counted on entering and leaving the stage, so a block whose owner is off stage does not count.
static int blocks = 0; // on stage

LNoClickLayer::LNoClickLayer(float threshold) : threshold_(threshold) {
  takeTouches({.priority = -1128, .swallow = true});
  takeKeys(true);
}

void LNoClickLayer::onEnter() {
  blocks++;
  Layer::onEnter();
}

void LNoClickLayer::onExit() {
  Layer::onExit();
  blocks--;
}

bool LNoClickLayer::getIsExist() { return blocks > 0; }

static void block(Node* owner, float threshold) {
  LNoClickLayer::RemoveNoClickLayer(owner);
  put(owner, make<LNoClickLayer>(threshold), {.z = 10000});
}
void LNoClickLayer::shareLNoAllClickLayer(Node* owner) { block(owner, 0); }
void LNoClickLayer::shareLNoClickLayer(Node* owner) { block(owner, barHeight); }

void LNoClickLayer::RemoveNoClickLayer(Node* owner) {
  for (int i = owner->count(); i-- > 0;)
    if (Ref<LNoClickLayer> layer = as<LNoClickLayer>(owner->childAt(i))) return layer->remove();
}

Call<void()> untouched(Node* owner, Call<void()> then) {
  LNoClickLayer::shareLNoAllClickLayer(owner);
  return {owner, [=] {
            // The block goes first, so that one which the callback sets on the same owner stays.
            LNoClickLayer::RemoveNoClickLayer(owner);
            then();
          }};
}

void playThen(Node* host, EffectStep effect, Call<void()> then) {
  YParticleSequence::create({std::move(effect), YParticleCallfunc::create(untouched(host, std::move(then)))})
      ->startActionIn(host);
}
