/*
 * Counts the pictures still on their way and calls back once none is left.
 */
#include "ui/preloading.h"

#include "engine/draw/texture.h"

void YAddImagesAsync::addImages(const std::vector<std::string>& names) {
  // Counted in full beforehand, so that the count cannot reach zero between two names.
  awaited_ += int(names.size());
  for (auto& name : names)
    eng::loadLater(name, {this, [this] {
                            awaited_--;
                            finish();
                          }});
}

bool YAddImagesAsync::addImagesAndCallback(const std::vector<std::string>& names, eng::Call<void()> done) {
  if (awaited_) return false;
  done_ = std::move(done);
  addImages(names);
  // For an empty list no picture would ever call this.
  finish();
  return true;
}

void YAddImagesAsync::finish() {
  // The callback is taken out before it runs, so it runs once and may ask for more pictures
  // itself.
  if (!awaited_) std::exchange(done_, {})();
}
