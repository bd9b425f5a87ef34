#pragma once
#include "engine/scene/node.h"

class YMovePlayerDelegate {
public:
  virtual ~YMovePlayerDelegate() = default;
  virtual void movieStartsPlaying() {}
  virtual void moviePlaybackFinished() {}
};

// Plays a movie above the game, while it is on stage, and tells when it ends.
class YMoviePlayer : public eng::Layer {
public:
  void setDelegate(eng::Listener<YMovePlayerDelegate> delegate) { delegate_.set(delegate); }
  void setSkip(bool forbidden); // whether the player has to see it all
  void playVideo(const std::string& file);

private:
  void watch();
  eng::Listeners<YMovePlayerDelegate, 1> delegate_;
};
