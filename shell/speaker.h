#pragma once
#include "engine/io/sound.h"

#include <memory>

// Plays through the desktop's sound device; none when there is no device.
std::unique_ptr<eng::sound::Output> openSpeaker();
