#pragma once
#include "engine/draw/sprite.h"
#include "support/property.h"

// One compartment of a drawer, as high as its rows of cells. Nothing of its own is drawn.
class KDrawerContainer : public eng::Shade {
public:
  KDrawerContainer(float width, float extraHeight, eng::Size cell, int items);
  PROP(float, TopOffset, 0)
  PROP(float, Drop, 0) // how far its top lies below the one before; at first its height
  PROP(bool, Open, false)
};

// Compartments one below the other on black, cut to the drawer's size. No screen uses it yet.
class KDrawer : public eng::Layer {
public:
  using Source = eng::Call<eng::Ref<KDrawerContainer>(int index)>;
  KDrawer(eng::Size size, float containerWidth, int count, Source source);
  void reloadData();

private:
  eng::Node* content_;
  const float containerWidth_;
  const int count_;
  const Source source_;
};
