/*
 * Plays the logo in two parts and then the movie, driven by timers alone. A white page with the
 * first logo covers the screen for two seconds, startAnimation() follows at 2.5, and 2 seconds
 * later the movie scene replaces this one. The movie player reports to that scene as its delegate,
 * which opens the entrance at the end.
 */
#include "app/opening.h"

#include "engine/draw/sprite.h"
#include "engine/io/sound.h"
#include "engine/scene/stage.h"
#include "support/layout.h"

using namespace eng;

static Vec fromMiddle(float y) { return CCPDefine::cCCPointMake(0, y); }

Ref<Scene> YLogoAnimation::scene() {
  auto scene = make<Scene>();
  put(scene.get(), make<YLogoAnimation>());
  return scene;
}

YLogoAnimation::YLogoAnimation() {
  put(this, picture("logo_animation/logo_4.png"), {.at = fromMiddle(0)});
  auto* page = put(this, shade(white, 255));
  page->run(seq(delay(1.8f), fadeOut(.2f)));
  // The picture vanishes at once when the page around it begins to fade.
  put(page, picture("logo_animation/qv_logo.jpg"), {.at = fromMiddle(0)})->run(seq(delay(1.8f), hide()));
  after(2.5f, {this, &YLogoAnimation::startAnimation});
}

void YLogoAnimation::startAnimation() {
  // Overshoots and settles: from -40 up by 125 to 85, then back by 20 to 65.
  put(this, picture("logo_animation/logo_1.png"), {.at = fromMiddle(-40)})
      ->run(seq(moveBy(.2f, DP(0, 125)), moveBy(.1f, DP(0, -20))));
  sound::effect("audio/logo.mp3");
  put(this, picture("logo_animation/logo_5.png"), {.at = fromMiddle(-40)});
  put(this, picture("logo_animation/logo_3.png"), {.at = fromMiddle(0), .opacity = 0})
      ->run(seq(delay(.1f), fadeIn(.1f)));
  put(this, picture("logo_animation/logo_2.png"), {.at = fromMiddle(-40), .opacity = 0})
      ->run(seq(delay(.3f), fadeIn(.2f)));
  after(2, [] { stage().replace(make<YMovieAnimation>()); });
}

bool YMovieAnimation::init() {
  put(this, picture("logo_animation/logo_4.png"), {.at = fromMiddle(0)});
  auto* player = put(this, make<YMoviePlayer>());
  // Set before the video starts, so that no report of the player can come too early.
  player->setDelegate(this);
  player->playVideo(size().w >= 400 ? "iphonehd/other/start_movie.mp4" : "iphone/other/start_movie.mp4");
  return true;
}

void YMovieAnimation::movieStartsPlaying() {
  after(2, [this] { // stands there when the movie goes
    put(this, picture("logo_animation/logo_6.png"), {.at = fromMiddle(0), .scale = 5 / 6.f});
  });
}
