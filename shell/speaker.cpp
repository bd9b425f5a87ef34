/*
 * Plays the engine's music and effects through SDL_mixer. openSpeaker() opens the device and hands
 * out a Speaker, which closes it again when it is destroyed. Effects are decoded once and kept by
 * path, and a table ties the engine's effect numbers to mixer channels; music is a single stream
 * with its own bytes.
 */
#include "shell/speaker.h"

#include "engine/core/clock.h"
#include "engine/io/files.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <map>
#include <string>

namespace {

struct Speaker : eng::sound::Output {
  static constexpr int channels = 32; // effects heard at once
  std::map<std::string, Mix_Chunk*, std::less<>> effects;
  std::map<int, int> numbers; // effect number of each channel
  std::string musicBytes;     // read from while the music plays
  Mix_Music* music = nullptr;

  ~Speaker() override {
    // Playback stops before its chunks are freed, and the device closes last, as the mixer must be
    // open for both.
    Mix_HaltChannel(-1);
    Mix_FreeMusic(music);
    for (auto& [path, chunk] : effects) Mix_FreeChunk(chunk);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  Mix_Chunk* load(std::string_view path) {
    if (auto found = effects.find(path); found != effects.end()) return found->second;
    auto bytes = eng::files::read(path);
    // The chunk is decoded in full here, so the bytes may go at the end of this method. The 1
    // makes the mixer free the reader.
    auto* chunk = bytes ? Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes->data(), int(bytes->size())), 1) : nullptr;
    if (chunk) effects[std::string(path)] = chunk;
    else if (bytes) eng::log("sound", eng::Warning, "%s: %s", path, Mix_GetError());
    return chunk;
  }
  int channelOf(int number) {
    for (auto [channel, its] : numbers)
      if (its == number && Mix_Playing(channel)) return channel;
    return -1;
  }

  void preload(std::string_view path) override { load(path); }
  bool start(int number, std::string_view path, bool loop) override {
    if (number == Music) return startMusic(path, loop);
    auto* chunk = load(path);
    // Takes any free channel; when all are busy it gives -1 and the effect is not started.
    int channel = chunk ? Mix_PlayChannel(-1, chunk, loop ? -1 : 0) : -1;
    if (channel < 0) return false;
    numbers[channel] = number;
    return true;
  }
  bool startMusic(std::string_view path, bool loop) {
    // The old music reads from musicBytes, so it must be freed before they are replaced.
    Mix_FreeMusic(music);
    music = nullptr;
    auto bytes = eng::files::read(path);
    if (!bytes) return false;
    musicBytes = std::move(*bytes);
    music = Mix_LoadMUS_RW(SDL_RWFromConstMem(musicBytes.data(), int(musicBytes.size())), 1);
    if (!music) eng::log("sound", eng::Warning, "%s: %s", path, Mix_GetError());
    return music && Mix_PlayMusic(music, loop ? -1 : 0) == 0;
  }
  void stop(int number) override {
    if (number == Music) Mix_HaltMusic();
    else if (number == Effects) Mix_HaltChannel(-1);
    else if (int channel = channelOf(number); channel >= 0) Mix_HaltChannel(channel);
  }
  void pause(int number, bool paused) override {
    if (number == Music) paused ? Mix_PauseMusic() : Mix_ResumeMusic();
    else paused ? Mix_Pause(-1) : Mix_Resume(-1);
  }
  void volumes(float music, float effects) override {
    Mix_VolumeMusic(int(music * MIX_MAX_VOLUME));
    Mix_Volume(-1, int(effects * MIX_MAX_VOLUME));
  }
  bool plays(int number) override { return number == Music ? Mix_PlayingMusic() : channelOf(number) >= 0; }
};

} // namespace

std::unique_ptr<eng::sound::Output> openSpeaker() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return nullptr;
  if (Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) != 0) {
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return nullptr;
  }
  Mix_AllocateChannels(Speaker::channels);
  return std::make_unique<Speaker>();
}
