#pragma once
// Brings pictures into memory before a screen needs them, while the game goes on.
#include "engine/core/call.h"
#include "support/single.h"

#include <string>
#include <vector>

class YAddImagesAsync : public eng::Object {
public:
  static YAddImagesAsync* shareAddImagesAsync() { return Single<YAddImagesAsync>::share(); }

  void addImages(const std::vector<std::string>& names);
  // Calls back when all of them are there, at once for an empty list. False, and nothing happens, while others load.
  bool addImagesAndCallback(const std::vector<std::string>& names, eng::Call<void()> done);

private:
  void finish();
  int awaited_ = 0;
  eng::Call<void()> done_;
};
