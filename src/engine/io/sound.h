#pragma once
#include <string_view>

namespace eng::sound {

int effect(std::string_view path, bool loop = false); // plays at once, overlapping; a number, 0 when missing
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
void end(); // later calls do nothing

// What makes the sounds heard. Without one, everything above works in silence.
class Output {
public:
  virtual ~Output() = default;
  virtual bool start(int number, std::string_view bytes, bool loop, float volume) = 0;
  virtual void stop(int number) = 0;
  virtual void pause(int number, bool paused) = 0;
  virtual void setVolume(int number, float volume) = 0;
  virtual bool plays(int number) = 0;
};
void setOutput(Output* output);

} // namespace eng::sound
