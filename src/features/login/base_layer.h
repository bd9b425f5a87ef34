#pragma once
// The title page of the entrance: the game's name, the chosen server, and the word that a tap starts the game.
#include "ui/buttons.h"

class WSelectServerLayer;

class WBaseLayer : public eng::Layer {
public:
  WBaseLayer();

  // Counted: after two calls of the first, it takes two of the second.
  void ShowStartWord();
  void hiddenStartWord();
  void showServerName();                     // of the chosen server
  void changeServer();                       // opens the list of servers
  bool closeServerList();                    // false when it is not open
  bool bAnimationStop = false;               // the title has come to rest
  static void addSparks(eng::Sprite* title); // around the game's name

  bool ccTouchBegan(const eng::Touch&) override { return touchToStart_; }
  void ccTouchEnded(const eng::Touch&) override;
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

protected:
  virtual void stopAnimation() { bAnimationStop = true; }
  void removeServerName();
  void removeStartWord(); // whatever the count

private:
  void addAnimation();

  eng::Sprite *background_, *title_ = nullptr, *startWord_ = nullptr;
  LMenu* serverButton_ = nullptr;
  eng::Weak<WSelectServerLayer> serverList_;
  bool touchToStart_ = false;
  int startWordCount_ = 0;
};
