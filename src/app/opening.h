#pragma once
// What the player sees first: the logo, then the opening movie. Nothing but time moves them on.
#include "engine/draw/sheet.h"
#include "platform/movie_player.h"

// Goes to the entrance of the game, once the movie is over. Filled at launch by the login.
inline eng::Call<void()> openEntrance;

class YLogoAnimation : public eng::Layer {
public:
  static eng::Ref<eng::Scene> scene();
  YLogoAnimation();

private:
  void startAnimation();
  eng::Sheet sheet_{"login_default.plist"}; // there in time for the entrance
};

class YMovieAnimation : public eng::Scene, public YMovePlayerDelegate {
public:
  bool init() override;
  void movieStartsPlaying() override;
  void moviePlaybackFinished() override { openEntrance(); }

private:
  eng::Sheet sheet_{"login_default.plist"};
};
