#pragma once
// Effects and music, by the files' names.
#include <string_view>

namespace eng::sound {

int effect(std::string_view path, bool loop = false); // plays at once, overlapping others; a number, 0 when missing
void stopEffect(int number);
void stopEffects();
void pauseEffects();
void resumeEffects();
void preload(std::string_view path);
void music(std::string_view path, bool loop = true); // replaces the running music
void stopMusic();
void pauseMusic();
void resumeMusic();
bool musicPlays();
void volumes(float music, float effects); // 0 to 1, more counts as 1
float musicVolume();
float effectVolume();
void end();   // later calls do nothing
void begin(); // they do again

// What makes the sounds heard. Without one, everything above works in silence.
class Output {
public:
  static constexpr int Music = 0, Effects = -1; // stand for the music and for all effects
  virtual ~Output() = default;
  virtual void preload(std::string_view path) = 0;
  // False when there is nothing to play. The music replaces the running one.
  virtual bool start(int number, std::string_view path, bool loop) = 0;
  virtual void stop(int number) = 0;
  virtual void pause(int number, bool paused) = 0;
  virtual void volumes(float music, float effects) = 0;
  virtual bool plays(int number) = 0;
};
void setOutput(Output* output); // none = silence

// Music plays, but nobody hears it.
class Silence : public Output {
public:
  void preload(std::string_view) override {}
  bool start(int number, std::string_view path, bool loop) override;
  void stop(int number) override;
  void pause(int, bool) override {}
  void volumes(float, float) override {}
  bool plays(int number) override { return number == Music && music_; }

private:
  bool music_ = false;
};

} // namespace eng::sound
