/*
 * Turns a kind of reward into its small picture, alone or with an amount. Both functions ask
 * markOf(), so they agree on which kinds have one, and both return null for the others, which
 * callers must expect.
 */
#include "boss/amounts.h"

#include "engine/core/text.h"
#include "player/rewards.h"
#include "ui/number_slot.h"

using namespace eng;

// A new kind needs only a case here.
static const char* markOf(int kind) {
  switch (kind) {
  case DropCoin: return "jinbi.png";
  case DropPrepaid: return "mozuan.png";
  case DropCard: return "new_card_icon.png";
  case DropFragment: return "card_fragment_icon.png";
  case DropCardCore: return "card_ghost_icon.png";
  default: return nullptr;
  }
}

Ref<Sprite> rewardMark(int kind) { return markOf(kind) ? picture(markOf(kind)) : nullptr; }
Ref<Node> rewardAmount(int kind, int count, float width) {
  return markOf(kind) ? make<NumberSlot>(markOf(kind), width, fmt("%d", count), "reward_progress_base.png") : nullptr;
}
