#pragma once
// Texts on the screen.
#include "engine/text/label.h"

// The text of a key such as "T-009"; any other text as it stands.
std::string told(std::string_view keyOrText);

// A label whose font shrinks until the text fits into the room, for captions whose length depends on the language.
// With a box in the style the text wraps there; else it stays on one line.
eng::Ref<eng::Label> fitted(std::string_view text, float fontSize, eng::Size room, eng::Style style = {});

// A hero's name in a narrow place. What would be too small to read is cut to the part by which others call him.
eng::Ref<eng::Label> heroName(std::string_view name, float fontSize, float room);

// What a list says while there is nothing on it.
eng::Ref<eng::Label> emptyNote(std::string_view keyOrText, float width);
