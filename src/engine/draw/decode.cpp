// Pictures from files: PNG, JPEG and WebP, told apart by their first bytes.
#include "engine/draw/texture.h"

#include <csetjmp>
#include <cstdio>
#include <jpeglib.h>
#include <png.h>
#include <webp/decode.h>

namespace eng {
namespace {

constexpr int longestSide = 8192;
// 4096 by 4096 just fits, which takes 64 MiB at four bytes a pixel.
constexpr int64_t mostPixels = 1 << 24;

enum class Kind { Unknown, Png, Jpeg, Webp };

Kind kindOf(std::string_view bytes) {
  if (bytes.starts_with("\x89PNG\r\n\x1a\n")) return Kind::Png;
  if (bytes.starts_with("\xff\xd8\xff")) return Kind::Jpeg;
  if (bytes.starts_with("RIFF") && bytes.substr(0, 12).ends_with("WEBP")) return Kind::Webp;
  return Kind::Unknown;
}

const uint8_t* data(std::string_view bytes) { return reinterpret_cast<const uint8_t*>(bytes.data()); }

// Checks no bounds: the caller makes sure that at + count lies within the bytes.
uint32_t bigEndian(std::string_view bytes, size_t at, int count) {
  uint32_t number = 0;
  while (count-- > 0) number = number << 8 | uint8_t(bytes[at++]);
  return number;
}

// Every chunk must be there: a file whose end was cut off is found out before anybody relies on it.
Size pngSize(std::string_view bytes) {
  // 33 bytes are the signature (8) and the first chunk, IHDR, with its length and name (8),
  // content (13) and checksum (4).
  if (bytes.size() < 33 || bytes.substr(12, 4) != "IHDR") return {};
  Size size{float(bigEndian(bytes, 16, 4)), float(bigEndian(bytes, 20, 4))};
  for (size_t at = 8; at + 12 <= bytes.size();) {
    if (bytes.substr(at + 4, 4) == "IEND") return size;
    // Length, name and checksum take 4 bytes each around the data, so the IHDR at 8 with its 13
    // bytes leads on to 33.
    at += 12 + size_t(bigEndian(bytes, at, 4));
  }
  return {};
}

Size jpegSize(std::string_view bytes) {
  // Starts behind the two bytes of the start marker. Nine bytes from a marker on reach to the end
  // of the width, so the reads below stay inside.
  for (size_t at = 2; at + 9 <= bytes.size();) {
    if (uint8_t(bytes[at]) != 0xff) return {};
    uint8_t marker = uint8_t(bytes[at + 1]);
    if (marker == 0xff) {
      ++at; // padding
      continue;
    }
    // Frame headers carry the size. c4, c8 and cc lie in the same range but are Huffman tables, a
    // reserved marker and arithmetic coding settings.
    bool frame = marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
    if (frame) {
      // Searched anywhere from the back, as other bytes may follow the end marker.
      bool whole = bytes.rfind("\xff\xd9") != std::string_view::npos;
      return whole ? Size{float(bigEndian(bytes, at + 7, 2)), float(bigEndian(bytes, at + 5, 2))} : Size{};
    }
    // The length counts its own two bytes but not the two of the marker.
    at += 2 + bigEndian(bytes, at + 2, 2);
  }
  return {};
}

Size webpSize(std::string_view bytes) {
  int w = 0, h = 0;
  // Bytes 4 to 7 say, lowest first, how many bytes follow the first 8; if fewer are there, the
  // file was cut off.
  bool whole = bytes.size() >= 12 && WebPGetInfo(data(bytes), bytes.size(), &w, &h) &&
               bytes.size() >= 8u + (uint8_t(bytes[4]) | uint8_t(bytes[5]) << 8 | uint8_t(bytes[6]) << 16 |
                                     uint32_t(uint8_t(bytes[7])) << 24);
  return whole ? Size{float(w), float(h)} : Size{};
}

bool decodePng(std::string_view bytes, uint8_t* out) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) return false;
  image.format = PNG_FORMAT_RGBA;
  return png_image_finish_read(&image, nullptr, out, 0, nullptr);
}

struct JpegErrors {
  jpeg_error_mgr manager;
  jmp_buf back;
};

bool decodeJpeg(std::string_view bytes, uint8_t* out, int w, int h) {
  jpeg_decompress_struct jpeg{};
  JpegErrors errors;
  jpeg.err = jpeg_std_error(&errors.manager);
  // libjpeg does not expect error_exit to return, so it jumps back to the setjmp below, which
  // frees the decoder and reports failure.
  errors.manager.error_exit = [](j_common_ptr info) { longjmp(reinterpret_cast<JpegErrors*>(info->err)->back, 1); };
  errors.manager.output_message = [](j_common_ptr) {};
  if (setjmp(errors.back)) {
    jpeg_destroy_decompress(&jpeg);
    return false;
  }
  jpeg_create_decompress(&jpeg);
  jpeg_progress_mgr progress{};
  progress.progress_monitor =
      [](j_common_ptr info) { // a small file may ask for thousands of passes over a large picture
        if (reinterpret_cast<j_decompress_ptr>(info)->input_scan_number > 100) info->err->error_exit(info);
      };
  // Set only now, because jpeg_create_decompress clears the struct except for err and client_data.
  jpeg.progress = &progress;
  jpeg_mem_src(&jpeg, data(bytes), bytes.size());
  jpeg_read_header(&jpeg, TRUE);
  jpeg.out_color_space = JCS_EXT_RGBA;
  jpeg_start_decompress(&jpeg);
  // The buffer was measured by jpegSize(), so if the decoder arrives at another size, no row is
  // written.
  bool fits = int(jpeg.output_width) == w && int(jpeg.output_height) == h;
  while (fits && jpeg.output_scanline < jpeg.output_height) {
    JSAMPROW row = out + size_t(jpeg.output_scanline) * w * 4;
    jpeg_read_scanlines(&jpeg, &row, 1);
  }
  jpeg_destroy_decompress(&jpeg);
  return fits;
}

void premultiply(std::vector<uint8_t>& bytes) {
  for (size_t i = 0; i < bytes.size(); i += 4) {
    unsigned alpha = bytes[i + 3];
    if (alpha == 255) continue;
    // Rounds to the nearest: 200 at alpha 128 becomes (25600 + 127) / 255 = 100.
    for (size_t c = i; c < i + 3; ++c) bytes[c] = uint8_t((bytes[c] * alpha + 127) / 255);
  }
}

} // namespace

Size pictureSize(std::string_view bytes) {
  Size size;
  switch (kindOf(bytes)) {
  case Kind::Png: size = pngSize(bytes); break;
  case Kind::Jpeg: size = jpegSize(bytes); break;
  case Kind::Webp: size = webpSize(bytes); break;
  case Kind::Unknown: break;
  }
  // The sides are compared first, so the conversion to 64 bits and the product cannot overflow,
  // whatever the header claims.
  bool sound = size.w >= 1 && size.h >= 1 && size.w <= longestSide && size.h <= longestSide &&
               int64_t(size.w) * int64_t(size.h) <= mostPixels;
  return sound ? size : Size{};
}

Pixels decodePicture(std::string_view bytes) {
  // Settles the size before memory is taken for the pixels; an unknown, cut off or too large
  // picture ends here.
  Size size = pictureSize(bytes);
  if (size == Size{}) return {};
  Pixels pixels{int(size.w), int(size.h), {}};
  pixels.bytes.resize(size_t(pixels.w) * pixels.h * 4);
  bool good = false;
  switch (kindOf(bytes)) {
  case Kind::Png: good = decodePng(bytes, pixels.bytes.data()); break;
  case Kind::Jpeg: good = decodeJpeg(bytes, pixels.bytes.data(), pixels.w, pixels.h); break;
  case Kind::Webp:
    good = WebPDecodeRGBAInto(data(bytes), bytes.size(), pixels.bytes.data(), pixels.bytes.size(), pixels.w * 4);
    break;
  case Kind::Unknown: break;
  }
  // A decoder may fail after filling some rows, so the pixels are dropped as a whole.
  if (!good) return {};
  premultiply(pixels.bytes);
  return pixels;
}

} // namespace eng
