/*
 * Starts a movie, polls it by timer until it has finished, and then tells the delegate.
 */
#include "platform/movie_player.h"

#include "platform/components.h"

void YMoviePlayer::setSkip(bool forbidden) { CtrlVideoView::setSkip(!forbidden); }

void YMoviePlayer::playVideo(const std::string& file) {
  CtrlVideoView::play(file);
  every("movie", 1 / 60.f, {this, &YMoviePlayer::watch}, .1f);
  delegate_.tell(&YMovePlayerDelegate::movieStartsPlaying);
}

void YMoviePlayer::watch() {
  if (!CtrlVideoView::finished()) return;
  // Stopped before telling, so that a movie which the delegate starts next keeps its timer.
  stopTimer("movie");
  delegate_.tell(&YMovePlayerDelegate::moviePlaybackFinished);
}
