#pragma once
// Shared by the icons of heroes, skills and things.
#include "engine/draw/sprite.h"
#include "engine/scene/action.h"

// Frames first, then files; the other one when the first is missing.
eng::Ref<eng::Sprite> pictureOr(std::string_view name, std::string_view other);

eng::Action pulse(float up, float down); // fades in and out, for ever
eng::Action turnIn();                    // swings into view within half a second
// Turns a node over within a time. It changes its face when it stands edge-on.
eng::Action turnOver(float seconds, eng::Call<void()> changeFace);
