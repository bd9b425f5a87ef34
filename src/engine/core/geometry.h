#pragma once
// Points, sizes, rectangles and colours, all in single precision.
#include <bit>
#include <cstdint>
#include <numbers>

namespace eng {

struct Vec {
  float x = 0, y = 0;
  friend Vec operator+(Vec a, Vec b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec operator-(Vec a, Vec b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec operator-(Vec a) { return {-a.x, -a.y}; }
  friend Vec operator*(Vec a, float k) { return {a.x * k, a.y * k}; }
  friend Vec operator*(float k, Vec a) { return a * k; }
  friend Vec operator/(Vec a, float k) { return {a.x / k, a.y / k}; }
  Vec& operator+=(Vec b) { return *this = *this + b; }
  Vec& operator-=(Vec b) { return *this = *this - b; }
  friend bool operator==(Vec, Vec) = default;
};

struct Size {
  float w = 0, h = 0;
  friend Size operator*(Size a, float k) { return {a.w * k, a.h * k}; }
  friend bool operator==(Size, Size) = default;
};

struct Rect {
  float x = 0, y = 0, w = 0, h = 0;
  // All four edges count as inside.
  bool has(Vec p) const { return p.x >= x && p.x <= x + w && p.y >= y && p.y <= y + h; }
  Vec middle() const { return {x + w / 2, y + h / 2}; }
  Rect joined(Rect other) const; // the smallest box around both
  Rect cut(Rect other) const;    // what both share; 0 x 0 when nothing
  friend bool operator==(Rect, Rect) = default;
};

struct Color {
  uint8_t r = 255, g = 255, b = 255;
  friend bool operator==(Color, Color) = default;
};
inline constexpr Color white{}, black{0, 0, 0};

// Sine and cosine of an angle in degrees, exact at quarter turns.
struct Angle {
  float sin = 0, cos = 1;
  Angle() = default;
  explicit Angle(float degrees) {
    if (!(degrees < 1e6f && degrees > -1e6f)) degrees = reduced(degrees);
    constexpr float rounder = 3 << 22; // added, it leaves no room for a fraction, and the whole part in the lowest bits
    float rounded = degrees * (1 / 90.f) + rounder;
    uint32_t quarters = std::bit_cast<uint32_t>(rounded);
    float x = (degrees - (rounded - rounder) * 90) * (std::numbers::pi_v<float> / 180), xx = x * x;
    // Within an eighth of a turn these sums are as good as single precision can tell.
    float s = x + x * xx * (-0.16666655f + xx * (0.00833216087f - xx * 0.000195152959f));
    float c = 1 - xx / 2 + xx * xx * (0.0416666457f + xx * (xx * 0.0000244331571f - 0.00138873163f));
    // Odd quarters change places, and half a turn the signs; in bits, as branches or a table would take longer.
    uint32_t sines = std::bit_cast<uint32_t>(s), cosines = std::bit_cast<uint32_t>(c);
    uint32_t change = (sines ^ cosines) & -(quarters & 1);
    sin = std::bit_cast<float>(sines ^ change ^ (quarters & 2) << 30);
    cos = std::bit_cast<float>(cosines ^ change ^ ((quarters + 1) & 2) << 30);
  }

private:
  static float reduced(float degrees);
};

// x' = a·x + c·y + tx, y' = b·x + d·y + ty
struct Transform {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
  Vec operator()(Vec p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  Rect operator()(Rect box) const; // the box around the transformed corners
  // First this, then outer.
  Transform in(const Transform& outer) const {
    return {outer.a * a + outer.c * b,
            outer.b * a + outer.d * b,
            outer.a * c + outer.c * d,
            outer.b * c + outer.d * d,
            outer.a * tx + outer.c * ty + outer.tx,
            outer.b * tx + outer.d * ty + outer.ty};
  }
  bool invertible() const;
  Transform inverse() const; // far outside every box, never NaN, when not invertible
};

} // namespace eng
