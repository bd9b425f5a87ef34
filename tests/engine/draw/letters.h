#pragma once
// Small pictures written as rows of letters, highest row first, and what is drawn read back the same way:
// r g b y c m w k are full colours, '.' is clear, anything else comes back as '?'.
#include "engine/draw/canvas.h"
#include "engine/draw/graphics.h"
#include "shell/offscreen.h"

#include <cstring>
#include <gtest/gtest.h>

using Rows = std::vector<std::string>;

inline eng::Pixels pixelsOf(const Rows& rows) {
  eng::Pixels pixels{int(rows[0].size()), int(rows.size()), {}};
  for (auto& row : rows)
    for (char letter : row) {
      auto has = [&](const char* letters) { return uint8_t(std::strchr(letters, letter) ? 255 : 0); };
      for (uint8_t channel : {has("rymw"), has("gycw"), has("bcmw"), has("rgbycmwk")}) pixels.bytes.push_back(channel);
    }
  return pixels;
}

inline eng::Ref<eng::Texture> textureOf(const Rows& rows) {
  auto texture = eng::Texture::fromPixels(pixelsOf(rows));
  texture->setSmooth(false);
  return texture;
}
inline eng::Ref<eng::Frame> frameOf(const Rows& rows) { return eng::frameOf(textureOf(rows)); }

inline Rows rowsOf(const eng::Pixels& pixels) {
  Rows rows(size_t(pixels.h), std::string(size_t(pixels.w), '?'));
  for (size_t i = 0; i < pixels.bytes.size(); i += 4) {
    int bits = 0, part = 0;
    for (size_t c = 0; c < 4; ++c) {
      int value = pixels.bytes[i + c];
      if (value > 245) bits |= 1 << c;
      else if (value > 10) part = 1;
    }
    char letter = part ? '?' : bits == 0 ? '.' : bits & 8 ? "krgybmcw"[bits & 7] : '?';
    rows[i / 4 / size_t(pixels.w)][i / 4 % size_t(pixels.w)] = letter;
  }
  return rows;
}

// Draws offscreen; skipped where no graphics driver is installed.
class Drawing : public testing::Test {
protected:
  void SetUp() override {
    static Offscreen offscreen(64, 64);
    ASSERT_TRUE(offscreen) << offscreen.error();
    if (!eng::graphics::ready()) eng::graphics::started();
  }
  static Rows drawn(eng::Node* node, int w, int h) {
    return rowsOf(eng::snapshot(node, {float(w), float(h)})->image());
  }
};
