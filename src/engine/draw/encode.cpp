/*
 * Turns premultiplied RGBA pixels into the bytes of a PNG or JPEG file. encodePicture() chooses by
 * the ending; for PNG the colours are divided by their alpha again, while JPEG takes them as they
 * are. An empty string means that nothing could be encoded.
 */
#include "engine/draw/canvas.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <jpeglib.h>
#include <png.h>

namespace eng {
namespace {

// Light that was added without alpha gets as much alpha as it needs to be seen.
void unmultiply(std::vector<uint8_t>& bytes) {
  for (size_t i = 0; i < bytes.size(); i += 4) {
    uint8_t* p = &bytes[i];
    // No channel exceeds this alpha, so the division below stays within 255: 100, 0, 0 with alpha
    // 0 becomes 255, 0, 0 with alpha 100.
    unsigned alpha = std::max({p[0], p[1], p[2], p[3]});
    p[3] = uint8_t(alpha);
    if (alpha == 0 || alpha == 255) continue;
    for (int c = 0; c < 3; ++c) p[c] = uint8_t((p[c] * 255 + alpha / 2) / alpha);
  }
}

// Takes its own copy, as unmultiply() works in place.
std::string encodePng(Pixels pixels) {
  unmultiply(pixels.bytes);
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = png_uint_32(pixels.w);
  image.height = png_uint_32(pixels.h);
  image.format = PNG_FORMAT_RGBA;
  png_alloc_size_t size = 0;
  // This call only finds out the size; the second one writes and sets size to the bytes used.
  if (!png_image_write_get_memory_size(image, size, 0, pixels.bytes.data(), 0, nullptr)) return {};
  std::string out(size, '\0');
  if (!png_image_write_to_memory(&image, out.data(), &size, 0, pixels.bytes.data(), 0, nullptr)) return {};
  out.resize(size);
  return out;
}

// Over black, where the picture is clear.
std::string encodeJpeg(const Pixels& pixels) {
  jpeg_compress_struct jpeg{};
  jpeg_error_mgr errors;
  jpeg.err = jpeg_std_error(&errors);
  jpeg_create_compress(&jpeg);
  unsigned char* out = nullptr;
  unsigned long size = 0;
  jpeg_mem_dest(&jpeg, &out, &size);
  jpeg.image_width = JDIMENSION(pixels.w);
  jpeg.image_height = JDIMENSION(pixels.h);
  jpeg.input_components = 4;
  // The fourth byte is skipped: premultiplied colours are already what a black background would
  // leave.
  jpeg.in_color_space = JCS_EXT_RGBX;
  jpeg_set_defaults(&jpeg);
  jpeg_set_quality(&jpeg, 90, TRUE);
  jpeg_start_compress(&jpeg, TRUE);
  while (jpeg.next_scanline < jpeg.image_height) {
    JSAMPROW row = const_cast<JSAMPROW>(&pixels.bytes[size_t(jpeg.next_scanline) * size_t(pixels.w) * 4]);
    jpeg_write_scanlines(&jpeg, &row, 1);
  }
  jpeg_finish_compress(&jpeg);
  jpeg_destroy_compress(&jpeg);
  std::string result(reinterpret_cast<char*>(out), size);
  // jpeg_mem_dest allocates the buffer with malloc and leaves it to the caller.
  std::free(out);
  return result;
}

} // namespace

// Endings are compared exactly, so ".PNG" gives an empty string.
std::string encodePicture(const Pixels& pixels, std::string_view ending) {
  if (!pixels) return {};
  if (ending == ".png") return encodePng(pixels);
  if (ending == ".jpg" || ending == ".jpeg") return encodeJpeg(pixels);
  return {};
}

} // namespace eng
