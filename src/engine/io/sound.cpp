#include "engine/io/sound.h"

#include "engine/io/files.h"

#include <algorithm>

namespace eng::sound {
namespace {

Silence silence;
Output* output = &silence;
float musicLoud = 1, effectsLoud = 1;
int lastNumber = 0;
bool ended = false;

} // namespace

bool Silence::start(int number, std::string_view path, bool) {
  bool found = files::exists(path);
  if (number == Music) music_ = found;
  return found;
}
void Silence::stop(int number) {
  if (number == Music) music_ = false;
}

void setOutput(Output* other) {
  output = other ? other : &silence;
  ended = false;
  output->volumes(musicLoud, effectsLoud);
}

int effect(std::string_view path, bool loop) {
  if (ended) return 0;
  lastNumber = lastNumber == INT32_MAX ? 1 : lastNumber + 1;
  return output->start(lastNumber, path, loop) ? lastNumber : 0;
}
void stopEffect(int number) {
  if (!ended && number > 0) output->stop(number);
}
void stopEffects() {
  if (!ended) output->stop(Output::Effects);
}
void pauseEffects() {
  if (!ended) output->pause(Output::Effects, true);
}
void resumeEffects() {
  if (!ended) output->pause(Output::Effects, false);
}
void preload(std::string_view path) {
  if (!ended) output->preload(path);
}

void music(std::string_view path, bool loop) {
  if (!ended) output->start(Output::Music, path, loop);
}
void stopMusic() {
  if (!ended) output->stop(Output::Music);
}
void pauseMusic() {
  if (!ended) output->pause(Output::Music, true);
}
void resumeMusic() {
  if (!ended) output->pause(Output::Music, false);
}
bool musicPlays() { return !ended && output->plays(Output::Music); }

void volumes(float music, float effects) {
  if (ended) return;
  musicLoud = std::clamp(music, 0.f, 1.f);
  effectsLoud = std::clamp(effects, 0.f, 1.f);
  output->volumes(musicLoud, effectsLoud);
}
float musicVolume() { return musicLoud; }
float effectVolume() { return effectsLoud; }

void end() {
  stopEffects();
  stopMusic();
  ended = true;
}
void begin() { ended = false; }

} // namespace eng::sound
