#pragma once
// An arrow from one talent to another. One that forks, or that joins two, lights up half by half.
#include "engine/draw/sprite.h"

class MTalentArrow : public eng::Node {
public:
  enum Kind { Down, Right, Branch, Join };
  struct Way {
    int parent, child; // talents
  };
  MTalentArrow(Kind kind, std::vector<Way> ways); // of two, the left one first
  void reload();

private:
  std::vector<Way> ways_;
  eng::Sprite *dark_, *lit_;
  std::vector<eng::Sprite*> halves_;
};
