#pragma once
// Movements, outlines and snapshots that many screens share. Seconds, and degrees clockwise.
#include "engine/draw/canvas.h"
#include "engine/scene/action.h"
#include "engine/text/label.h"

#include <string>

namespace KCommonFunction {

// Turns by an angle: first faster and faster, then slower and slower, or only the first.
eng::Action rotateBySpeedShift(float duration, float rate, float angle);
eng::Action rock(float angle);                           // to both sides, and back
void addLockActions(eng::Node* sprite, eng::Node* node); // both rock, as something locked does
// Fades to o2 in t2, to o1 in t1, and waits; for ever.
eng::Action glint(float t1, float o1, float delay, float t2, float o2);
// Fades to o1 in t1, waits, and fades to o2 in t2; once.
eng::Action glint_2(float t1, float o1, float delay, float t2, float o2);
eng::Action shakeAction(float angle, float scaleDelta, float times, float step); // rocks and pulses

// The turn that points a picture drawn upwards from one point to the other: 90 to 450.
float getDoublePointRotation(eng::Vec from, eng::Vec to);

// The outline of a label as it stands, to be added to its parent below it.
eng::Ref<eng::Canvas> createStroke(eng::Label* label, float width, eng::Color color);
void setColorBySprite(eng::Node* node, eng::Color color); // and its direct children

} // namespace KCommonFunction

// Puts an outline behind a label, with which it moves and goes; again after each new text.
void outline(eng::Label* label, float width, eng::Color color = eng::black);

// Blinks over what the player has picked.
class LMarquee : public eng::Sprite {
public:
  static eng::Ref<LMarquee> create();
  void setLessen() { setScale(.7f); } // for small things
};

eng::Action popUp(); // of a panel that comes with good news

namespace WFlopCardAnimation {
// Turns a menu item or a plain node over within 0.8 s, to be run on it. From half-way on it shows the other face, which
// is seen from behind: mirror it before.
eng::Action createWithSprite(eng::Node* front, eng::Ref<eng::Node> back);
} // namespace WFlopCardAnimation

namespace YCardImage {
bool importImg(eng::Node* node, const std::string& path); // saves its picture below the writable folder
}
