#include "support/head_icons.h"

#include "engine/draw/texture.h"
#include "engine/io/files.h"
#include "engine/io/http.h"
#include "support/protected_pictures.h"

namespace {
struct Kind {
  std::string_view start, kept, told; // first bytes, and the ending on the device and for readers
};
constexpr Kind kinds[] = {{"\x89PN", ".map", ".png"}, {"\x0b\x02\x01", ".maj", ".jpg"}, {"", ".gif", ".gif"}};

bool isPicture(const std::string& body) { // and not the page of a host that has none
  return isProtectedPicture(body) || eng::pictureSize(body) != eng::Size{};
}

std::string folderOf(std::string_view url) { // the last one of the address
  url = url.substr(0, url.rfind('/'));
  return std::string(url.substr(url.rfind('/') + 1)); // the whole text when there is no other
}
} // namespace

void LHttpDownload::create(const std::string& url, const std::string& name,
                           eng::Call<void(const std::string& path)> done) {
  if (name.find('/') != name.npos) return done("");
  const std::string path = eng::files::writable() + "head_icon/" + folderOf(url) + name;
  for (auto& kind : kinds)
    if (eng::files::exists(path + std::string(kind.kept))) return done(path + std::string(kind.told));

  eng::http::get(url, [=](const eng::http::Reply& reply) {
    if (!reply.ok || !isPicture(reply.body)) return done("");
    const Kind* kind = kinds;
    while (!reply.body.starts_with(kind->start)) kind++;
    eng::files::makeFolder("head_icon");
    const bool kept = eng::files::write(path + std::string(kind->kept), protectPicture(reply.body));
    done(kept ? path + std::string(kind->told) : "");
  });
}
