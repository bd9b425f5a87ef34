#pragma once
// What is seen when something rises: what it cost flies to its icon, and a frame lights up around the text that is to
// change, which stands by its middle.
#include "engine/core/call.h"
#include "engine/scene/node.h"

void flyInto(eng::Node* screen, const char* burst, const char* flight, eng::Vec from, eng::Vec to,
             eng::Call<void()> then);
void glowAround(eng::Node* box, eng::Call<void()> then);
