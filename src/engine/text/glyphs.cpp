#include "engine/text/glyphs.h"

#include <algorithm>
#include <map>
#include <tuple>

namespace eng {
namespace {

constexpr int side = 1024, sheetsAtMost = 6;

struct Glyphs {
  using Key = std::tuple<faces::Face*, uint32_t, float, int>;
  std::map<Key, GlyphPicture> pictures;
  Ref<Texture> sheet;
  int sheets = 0;
  int x = 0, y = 0, rowHeight = 0; // the free place: rows from the top, each as high as its highest glyph

  // With too many sheets all begins anew; labels on screen hold those that they use.
  void openSheet() {
    if (sheets == sheetsAtMost) *this = {};
    sheets++;
    sheet = Texture::fromPixels({side, side, std::vector<uint8_t>(size_t(side) * side * 4)});
    x = y = rowHeight = 0;
  }

  // A free column and row lie between any two, so that smooth scaling never mixes neighbours.
  Rect store(const faces::Coverage& coverage) {
    Pixels pixels{coverage.w, coverage.h, {}};
    pixels.bytes.reserve(coverage.bytes.size() * 4);
    for (uint8_t byte : coverage.bytes) pixels.bytes.insert(pixels.bytes.end(), 4, byte);
    if (x + coverage.w + 2 > side) {
      x = 0;
      y += rowHeight;
      rowHeight = 0;
    }
    if (!sheet || y + coverage.h + 2 > side) openSheet();
    sheet->setPixels(x + 1, y + 1, pixels);
    Rect area{float(x + 1), float(y + 1), float(coverage.w), float(coverage.h)};
    x += coverage.w + 1;
    rowHeight = std::max(rowHeight, coverage.h + 1);
    return area;
  }
};

Glyphs& known() {
  static auto* glyphs = new Glyphs; // labels may be static
  return *glyphs;
}

} // namespace

void forgetGlyphs() { known() = {}; }

GlyphPicture glyphPicture(faces::Face& face, uint32_t glyph, float pixels, int shift) {
  auto& glyphs = known();
  Glyphs::Key key{&face, glyph, pixels, shift};
  if (auto found = glyphs.pictures.find(key); found != glyphs.pictures.end()) return found->second;
  auto coverage = faces::draw(face, glyph, pixels, shift);
  GlyphPicture picture;
  if (coverage.w > 0 && coverage.h > 0 && coverage.w + 2 <= side && coverage.h + 2 <= side) {
    picture.area = glyphs.store(coverage);
    picture.sheet = glyphs.sheet;
    picture.corner = {float(coverage.left), float(coverage.top - coverage.h)};
  }
  glyphs.pictures.emplace(key, picture);
  return picture;
}

} // namespace eng
