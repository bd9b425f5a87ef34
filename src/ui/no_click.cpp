#include "ui/no_click.h"

#include "engine/scene/stage.h"

using namespace eng;

static Weak<LNoClickLayer> current;

LNoClickLayer::LNoClickLayer(float threshold) : threshold_(threshold) {
  takeTouches({.priority = -1128, .swallow = true});
  current = this;
}

static LNoClickLayer* share(float threshold) {
  if (!current && stage().running()) put(stage().running(), make<LNoClickLayer>(threshold), {.z = 10000});
  return current.get();
}
LNoClickLayer* LNoClickLayer::shareLNoAllClickLayer() { return share(0); }
LNoClickLayer* LNoClickLayer::shareLNoClickLayer() { return share(barHeight); }
bool LNoClickLayer::getIsExist() { return bool(current); }

void LNoClickLayer::RemoveNoClickLayer() {
  if (Ref<LNoClickLayer> layer = std::exchange(current, nullptr).get()) layer->remove();
}
