#include "engine/text/faces.h"

#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "engine/io/files.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <memory>
#include <string>

namespace eng::faces {
namespace {

// Light strokes on dark ground look thinner than they are: half covered pixels get a little more.
uint8_t strengthened(uint8_t coverage) {
  static const auto table = [] {
    std::array<uint8_t, 256> values;
    for (int i = 0; i < 256; i++) values[i] = uint8_t(std::lround(255 * std::pow(i / 255.0, 0.8)));
    return values;
  }();
  return table[coverage];
}

} // namespace

class Face {
public:
  // None, with one log line, for a file that is missing or broken.
  static std::unique_ptr<Face> load(const std::string& name) {
    auto face = std::unique_ptr<Face>(new Face);
    std::string file = files::find("fonts/" + name);
    face->bytes_ = file.empty() ? nullptr : hb_blob_create_from_file_or_fail(file.c_str());
    unsigned length = 0;
    const char* data = face->bytes_ ? hb_blob_get_data(face->bytes_, &length) : nullptr;
    if (!data || FT_New_Memory_Face(library(), reinterpret_cast<const FT_Byte*>(data), length, 0, &face->outlines_) ||
        !FT_IS_SCALABLE(face->outlines_)) {
      log("text", Error, "font %s cannot be read", name);
      return nullptr;
    }
    hb_face_t* shapes = hb_face_create(face->bytes_, 0);
    face->shaper_ = hb_font_create(shapes);
    hb_face_destroy(shapes);
    hb_font_set_scale(face->shaper_, unit, unit);
    return face;
  }
  ~Face() {
    hb_font_destroy(shaper_);
    if (outlines_) FT_Done_Face(outlines_);
    hb_blob_destroy(bytes_);
  }

  bool has(char32_t character) const {
    hb_codepoint_t glyph;
    return hb_font_get_nominal_glyph(shaper_, character, &glyph);
  }

  void shape(std::string_view line, size_t from, size_t to, std::vector<Glyph>& result) {
    hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_add_utf8(buffer, line.data(), int(line.size()), unsigned(from), int(to - from));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_shape(shaper_, buffer, nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, nullptr);
    for (unsigned i = 0; i < count; i++)
      result.push_back({this, infos[i].codepoint,
                        Vec{float(positions[i].x_offset), float(positions[i].y_offset)} / unit,
                        float(positions[i].x_advance) / unit, infos[i].cluster});
    hb_buffer_destroy(buffer);
  }

  Coverage draw(uint32_t glyph, float pixels, int shift) {
    if (pixels != pixels_ && FT_Set_Char_Size(outlines_, 0, FT_F26Dot6(std::lround(pixels * 64)), 72, 72)) return {};
    pixels_ = pixels;
    // Light hinting aligns heights to the pixels and leaves widths alone, so that words keep their rhythm.
    if (FT_Load_Glyph(outlines_, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)) return {};
    FT_GlyphSlot slot = outlines_->glyph;
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE) return {};
    FT_Outline_Translate(&slot->outline, shift * 16, 0);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) return {};
    const FT_Bitmap& bitmap = slot->bitmap;
    Coverage result{int(bitmap.width), int(bitmap.rows), slot->bitmap_left, slot->bitmap_top, {}};
    result.bytes.reserve(size_t(result.w) * result.h);
    for (int y = 0; y < result.h; y++)
      for (int x = 0; x < result.w; x++)
        result.bytes.push_back(strengthened(bitmap.buffer[std::ptrdiff_t(y) * bitmap.pitch + x]));
    return result;
  }

private:
  static constexpr float unit = 65536; // of the shaper, for one font size

  Face() = default;
  static FT_Library library() {
    static FT_Library library = [] {
      FT_Library made = nullptr;
      if (FT_Init_FreeType(&made)) log("text", Error, "fonts cannot be drawn");
      return made;
    }();
    return library;
  }

  hb_blob_t* bytes_ = nullptr;
  FT_Face outlines_ = nullptr;
  hb_font_t* shaper_ = nullptr;
  float pixels_ = 0;
};

namespace {

constexpr int perWeight = 3;
constexpr std::array names{"regular.ttf", "regular-thai.ttf", "regular-chinese.otf",
                           "bold.ttf",    "bold-thai.ttf",    "bold-chinese.otf"};

// Each face is read when a text first needs it, and stays to the end: labels may be static. One that was not found is
// looked for again once the package has moved, as labels may be older than the package's place.
Face* faceAt(size_t index) {
  struct Slot {
    std::unique_ptr<Face> face;
    std::string soughtIn;
  };
  static auto* slots = new std::array<Slot, names.size()>;
  Slot& slot = (*slots)[index];
  if (!slot.face && slot.soughtIn != files::package()) {
    slot.soughtIn = files::package();
    slot.face = Face::load(names[index]);
  }
  return slot.face.get();
}

// The first face that has the character: those of the weight asked for, then those of the other.
Face* faceFor(char32_t character, bool bold) {
  Face* first = nullptr;
  for (size_t i = 0; i < names.size(); i++) {
    Face* face = faceAt((i + (bold ? perWeight : 0)) % names.size());
    if (face && face->has(character)) return face;
    if (!first) first = face;
  }
  return first;
}

// Marks belong to their letter, and quotes, dashes and dots are drawn like the text before them.
bool joins(char32_t character) {
  auto kind = hb_unicode_general_category(hb_unicode_funcs_get_default(), character);
  return kind == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK || kind == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK ||
         kind == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK || (character >= 0x200B && character < 0x2070);
}

// Without any face a text still takes room, so that layouts go on.
void guess(std::string_view line, size_t from, size_t to, std::vector<Glyph>& result) {
  for (auto rest = line.substr(from, to - from); !rest.empty();) {
    size_t at = to - rest.size();
    result.push_back({nullptr, 0, {}, nextChar(rest) < 0x2E80 ? 0.5f : 1.f, at});
  }
}

} // namespace

std::vector<Glyph> shape(std::string_view line, bool bold) {
  // A text that has to fit its room is measured in many sizes, one after another, and its shape is the same in all.
  struct Shape {
    std::string line;
    bool bold;
    std::string package; // where the faces were found
    std::vector<Glyph> glyphs;
  };
  static auto* last = new Shape{};
  auto& result = last->glyphs;
  if (line == last->line && bold == last->bold && files::package() == last->package) return result;
  *last = {std::string(line), bold, files::package(), {}};
  result.reserve(line.size());
  Face* face = nullptr;
  size_t from = 0;
  auto finish = [&](size_t to) {
    if (to == from) return;
    if (face) face->shape(line, from, to, result);
    else guess(line, from, to, result);
    from = to;
  };
  for (auto rest = line; !rest.empty();) {
    size_t at = line.size() - rest.size();
    char32_t character = nextChar(rest);
    if (face && joins(character) && face->has(character)) continue;
    Face* next = faceFor(character, bold);
    if (next == face) continue;
    finish(at);
    face = next;
  }
  finish(line.size());
  return result;
}

bool isBold(std::string_view fontName) {
  return fontName.find("Bold") != std::string_view::npos || fontName.find("Black") != std::string_view::npos;
}

Coverage draw(Face& face, uint32_t glyph, float pixels, int shift) { return face.draw(glyph, pixels, shift); }

} // namespace eng::faces
