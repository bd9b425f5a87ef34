#pragma once
// Pictures that turn by themselves and follow the finger, from the last back to the first. A tap opens the page of the
// one that shows. Which ones there are tells the configuration, with one more for each VIP level.
#include "engine/draw/sprite.h"

#include <array>
#include <string>
#include <vector>

class CCScrollViewX : public eng::Layer {
public:
  CCScrollViewX();
  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchMoved(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch& touch) override;
  void ccTouchCancelled(const eng::Touch& touch) override;

private:
  struct Advert {
    std::string picture, address;
  };
  static std::vector<Advert> read();
  const Advert& advert(int offset) const; // from the one that shows
  void startPlay();
  void turn(int direction);
  void actionsFinish();

  const std::vector<Advert> adverts_ = read();
  eng::Node *pages_, *dots_;
  std::array<eng::Sprite*, 3> shown_{}; // the one before, this one, the next
  eng::Sprite* mark_ = nullptr;
  int index_ = 0, direction_ = 0, finger_ = -1;
  bool moved_ = false, turning_ = false;
};
