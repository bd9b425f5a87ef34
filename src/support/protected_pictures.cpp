#include "support/protected_pictures.h"

#include "engine/io/files.h"

static constexpr std::string_view mark = "\x0b\x02\x01";

static std::string covered(std::string_view bytes) { // twice gives the bytes again
  std::string result(bytes);
  for (char& byte : result) byte = char(byte ^ 0x5a);
  return result;
}

bool isProtectedPicture(std::string_view bytes) { return bytes.starts_with(mark); }

std::string protectPicture(std::string_view bytes) {
  return isProtectedPicture(bytes) ? std::string(bytes) : std::string(mark) + covered(bytes);
}

void readProtectedPictures() {
  eng::files::onRead({.map = [](std::string_view name) -> std::string {
                        const auto stem = name.substr(0, name.rfind('.'));
                        if (name.ends_with(".png")) return std::string(stem) + ".map";
                        if (name.ends_with(".jpg")) return std::string(stem) + ".maj";
                        return {};
                      },
                      .decode =
                          [](std::string_view, std::string bytes) {
                            return isProtectedPicture(bytes) ? covered(std::string_view(bytes).substr(mark.size()))
                                                             : bytes;
                          }});
}
