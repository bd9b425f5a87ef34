#pragma once
#include "engine/draw/sheet.h"
#include "engine/scene/node.h"

// Covers the running scene while something is awaited. Starts and stops are counted, so that waits may overlap.
class KLoadingLayer : public eng::Modal {
public:
  static void loadingStar();
  static void loadingStop();
  static bool isLoading();
  static void cleanKLoadingLayer(); // whatever the count

  enum Style { Ring, Standard }; // golden dots around an emblem; two runners and a tip
  explicit KLoadingLayer(Style style = Standard);

private:
  void buildStandard();
  void buildRing();
  eng::Sheet sheet_{"loading.plist"};
};
