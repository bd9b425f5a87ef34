// Music and sound effects, each switched on and off by its button.
#include "data/settings.h"
#include "data/texts.h"
#include "engine/io/sound.h"
#include "engine/text/label.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"

using namespace eng;

// Shows one button for music and one for effects, both built by addSwitch from a Sound, the
// functions that read, keep, pause and resume. The stored setting is the only state: the caption
// and the playback follow from it, so a change has to be kept before anything else looks at it.
class GSetting : public FramedScreen {
public:
  GSetting() : FramedScreen("title_sound.png") {
    addSwitch("A-134", 50,
              {[] { return settings()->getAudioBGSwitch(); }, [](int on) { settings()->setAudioBGSwitch(on); },
               sound::pauseMusic, sound::resumeMusic});
    addSwitch("A-135", -50,
              {[] { return settings()->getAudioEffectSwitch(); }, [](int on) { settings()->setAudioEffectSwitch(on); },
               sound::pauseEffects, sound::resumeEffects});
  }

private:
  struct Sound {
    int (*kept)();
    void (*keep)(int on);
    void (*pause)();
    void (*resume)();
    // Just 1 counts as on; another stored value shows as off.
    bool on() const { return kept() == 1; }
  };
  static YSettingSystem* settings() { return YSettingSystem::shareYSettingSystem(); }

  void addSwitch(const char* caption, float y, const Sound& sound) {
    const Size size = DS(150, 39);
    const Vec middle{size.w / 2, size.h / 2};
    auto* button = put(ground, captioned("", size), {.at = ground->middle() + DP(0, y)});
    put(button, fitted(words(caption), D(14), DS(92, 20)), {.at = {D(12), middle.y}, .anchor = {0, .5f}});
    auto* state = put(button, text("", D(14)), {.at = {size.w - D(12), middle.y}, .anchor = {1, .5f}});
    const auto show = [=] { state->setText(words(sound.on() ? "A-136" : "A-137")); };
    show();
    // Opening the screen already brings playback in line with the setting.
    if (sound.on()) sound.resume();
    else sound.pause();
    // The capture copies the Sound itself, as the one passed in ends with the call to addSwitch.
    button->setTarget([=] {
      sound.keep(!sound.on());
      settings()->resetAudio();
      if (sound.on()) sound.resume();
      show();
    });
  }
};
static const screens::Row row("GSetting", [] { return make<GSetting>(); });
