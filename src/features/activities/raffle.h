#pragma once
// Two prizes that cost nothing: each can be drawn again when its clock has run out.
//
//   JCarnivalSystem::shareJCarnivalSystem()->requestLuckDraw(GrandDraw, {this, &JCarnival::drawn});
//
// How many wait counts as newsOf("KWelfareLayer", "raffle").
#include "engine/scene/stage.h"
#include "player/rewards.h"
#include "support/single.h"

#include <array>

enum FreeDraw { LuckyDraw, GrandDraw };

class JCarnivalSystem : public eng::Object {
public:
  SINGLETON(JCarnivalSystem)
  using Prizes = std::vector<eng::Ref<YDropNode>>;
  struct Drawn {
    int code = 0;
    Prizes prizes{}; // the player has them already
  };

  static int opensAt(); // the level of the player
  void requestLeftTime();
  void requestLuckDraw(FreeDraw draw, Answer<Drawn> told);
  int64_t getLeftTime(FreeDraw draw) const; // in seconds
  int hintNumber() const;                   // how many are free

  void protocolCallback365(bool failed, const Fields& answer);
  bool init() override;

private:
  Drawn drawn(bool failed, const Fields& answer);
  void setClocks(const Fields& answer);
  void countNews();
  std::array<int64_t, 2> freeAt_{}; // by this device's clock
  eng::Ticker watch_;
};
