#pragma once
#include "engine/draw/sheet.h"
#include "engine/scene/node.h"

// Covers the running scene while something is awaited. Starts and stops are counted, so that waits may overlap.
class KLoadingLayer : public eng::Layer {
public:
  static void loadingStar();
  static void loadingStop();
  static bool isLoading();
  static void cleanKLoadingLayer(); // whatever the count

  KLoadingLayer();
  bool ccTouchBegan(const eng::Touch&) override { return true; }

private:
  eng::Sheet sheet_{"loading.plist"};
};
