/*
 * Keeps textures by file name and gives them to OpenGL ES when they are bound, not when they are
 * loaded. load takes only the size from the file's header; bind decodes and uploads, then lets go
 * of everything but the file name, while a texture without a file keeps its pixels as the only
 * copy. A lost context shows as a changed generation, on which bind builds the texture again. The
 * name map has no lock and belongs to the game thread; the worker only decodes and posts its
 * answer back there.
 */
#include "engine/draw/texture.h"

#include "engine/core/clock.h"
#include "engine/draw/batch.h"
#include "engine/draw/graphics.h"
#include "engine/io/files.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cmath>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <thread>
#include <unordered_set>

namespace eng {

struct Texture::Source {
  std::string file{};  // read again when the graphics are rebuilt
  std::string bytes{}; // of the file, until first drawn
  Pixels pixels{};     // of textures without a file; of others until first drawn
  float detail = 1;    // pixels a point, of those without either
};

namespace {

struct Kept {
  Ref<Texture> texture;
  // Points into what the texture owns. bind and setPixels assign into that Source and do not
  // replace it, so the pointer holds as long as the texture beside it.
  Texture::Source* source = nullptr; // the texture's; none for those that somebody else has made
  bool ahead = false;                // nobody has asked for it yet
  uint64_t asked = 0;                // when it was last asked for
  bool idle() const { return source && !ahead && texture->heldOnce(); } // and its file can bring it back
};
uint64_t asked = 0; // counts

// Both outlive static textures.
std::map<std::string, Kept, std::less<>>& byName() {
  static auto* textures = new std::map<std::string, Kept, std::less<>>;
  return *textures;
}
// Plain pointers that keep nothing alive: constructor and destructor enter and remove them, so
// reloadAll also reaches textures that are in no map.
std::unordered_set<Texture*>& living() {
  static auto* textures = new std::unordered_set<Texture*>;
  return *textures;
}

// Pictures that nobody shows stay for the next screen, up to so many bytes. Then those go that were not asked for
// longest.
void makeRoom() {
  // At 4 MiB for 1024 x 1024, six idle ones fit. A seventh makes 28 MiB, and the four oldest go
  // until 12 are left, so that not every further load has to clear again.
  constexpr size_t room = 24 << 20;
  size_t bytes = 0;
  std::vector<decltype(byName().begin())> idle;
  const auto size = [](auto entry) {
    return size_t(entry->second.texture->size().w * entry->second.texture->size().h) * 4;
  };
  for (auto entry = byName().begin(); entry != byName().end(); ++entry)
    if (entry->second.idle()) {
      idle.push_back(entry);
      bytes += size(entry);
    }
  if (bytes <= room) return;
  std::sort(idle.begin(), idle.end(), [](auto a, auto b) { return a->second.asked < b->second.asked; });
  // Needs no test for the end: bytes is the sum over this list and falls to 0 with its last entry.
  // Erasing from a map leaves the other iterators valid.
  for (auto entry = idle.begin(); bytes > room / 2; ++entry) {
    bytes -= size(*entry);
    byName().erase(*entry);
  }
}

Ref<Texture> fromFile(std::string_view file, Size size, std::string bytes, Pixels pixels) {
  auto source =
      std::make_unique<Texture::Source>(Texture::Source{std::string(file), std::move(bytes), std::move(pixels)});
  auto* known = source.get();
  auto texture = make<Texture>(size, std::move(source));
  byName()[std::string(file)] = {texture, known, false, ++asked};
  // The local reference keeps the new texture from counting as idle here.
  makeRoom();
  return texture;
}

void complain(std::string_view file) { log("draw", Warning, "%s is no picture that can be read", file); }

} // namespace

Texture::Texture(Size size, std::unique_ptr<Source> source) : size_(size), source_(std::move(source)) {
  living().insert(this);
}

Texture::~Texture() {
  living().erase(this);
  // A name from an earlier context died with it, and the same number may now belong to another
  // texture.
  if (name_ && graphics::ready() && generation_ == graphics::generation()) glDeleteTextures(1, &name_);
}

// Counts as asking: the texture moves to the back of the queue in makeRoom and loses its mark of
// being loaded ahead.
Ref<Texture> Texture::kept(std::string_view file) {
  auto found = byName().find(file);
  if (found == byName().end()) return nullptr;
  found->second.ahead = false;
  found->second.asked = ++asked;
  return found->second.texture;
}

Ref<Texture> Texture::load(std::string_view file) {
  if (auto texture = kept(file)) return texture;
  auto bytes = files::read(file);
  if (!bytes) return nullptr;
  Size size = pictureSize(*bytes);
  if (size == Size{}) {
    complain(file);
    return nullptr;
  }
  return fromFile(file, size, std::move(*bytes), {});
}

Ref<Texture> Texture::fromPixels(Pixels pixels) {
  Size size{float(pixels.w), float(pixels.h)};
  return make<Texture>(size, std::make_unique<Source>(Source{{}, {}, std::move(pixels)}));
}

Ref<Texture> Texture::blank(Size size) { return eng::blank(size, 1); }
// 100 x 50 points at 2 pixels a point make 200 x 100 pixels, while size() stays 100 x 50.
Ref<Texture> blank(Size points, float pixelsPerPoint) {
  auto source = std::make_unique<Texture::Source>();
  source->detail = pixelsPerPoint;
  return make<Texture>(points, std::move(source));
}

Ref<Texture> Texture::whitePixel() {
  // Only the texture is set, so source stays null and neither makeRoom nor sceneWent removes it.
  // After dropUnused it is made anew.
  auto& white = byName()["\n"].texture; // the name of no file
  if (!white) white = fromPixels({1, 1, {255, 255, 255, 255}});
  return white;
}

void Texture::keep(std::string_view file, Ref<Texture> texture) { byName()[std::string(file)] = {std::move(texture)}; }

void Texture::drop(std::string_view file) {
  auto found = byName().find(file);
  if (found != byName().end()) byName().erase(found);
}

// Unlike sceneWent, this spares neither textures loaded ahead nor those that no file can bring
// back.
void Texture::dropUnused() {
  std::erase_if(byName(), [](const auto& entry) { return entry.second.texture->heldOnce(); });
}

void Texture::sceneWent() {
  for (auto entry = byName().begin(); entry != byName().end();) {
    // Read before the mark is cleared: a texture loaded ahead outlasts this call, and goes at the
    // next one if nobody holds it by then.
    const bool goes = entry->second.idle();
    entry->second.ahead = false;
    entry = goes ? byName().erase(entry) : std::next(entry);
  }
}

void Texture::reloadAll() {
  // bind must not make or destroy a Texture, as either would change the set under this loop. Those
  // without a name wait for their first drawing.
  for (Texture* texture : living())
    if (texture->name_) texture->bind();
}

void Texture::setSmooth(bool smooth) { smooth_ = smooth; }

// The source loses its file, so these pixels are what bind uploads after a lost context.
void Texture::setPixels(Pixels pixels) {
  size_ = {float(pixels.w), float(pixels.h)};
  *source_ = Source{{}, {}, std::move(pixels)};
  if (name_ && graphics::ready() && generation_ == graphics::generation()) upload(source_->pixels);
}

void Texture::setPixels(int x, int y, const Pixels& part) {
  // The part may be translucent and the whole is not scanned again.
  opaque_ = false;
  Pixels& all = source_->pixels;
  // The copy in memory changes too, or a rebuilt context would show the old pixels. At x 10, y 2
  // in a width of 100, the first row starts at byte (2 * 100 + 10) * 4 = 840.
  for (int row = 0; row < part.h; row++)
    std::copy_n(part.bytes.begin() + ptrdiff_t(row) * part.w * 4, ptrdiff_t(part.w) * 4,
                all.bytes.begin() + (ptrdiff_t(y + row) * all.w + x) * 4);
  if (!name_ || !graphics::ready() || generation_ != graphics::generation()) return;
  glBindTexture(GL_TEXTURE_2D, name_);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.w, part.h, GL_RGBA, GL_UNSIGNED_BYTE, part.bytes.data());
}

unsigned Texture::bind() {
  if (!name_ || generation_ != graphics::generation()) {
    glGenTextures(1, &name_);
    generation_ = graphics::generation();
    // Forces the filters to be set below. A new GL texture expects mipmaps by default and, having
    // none, would not be sampled properly.
    smoothSet_ = !smooth_;
    glBindTexture(GL_TEXTURE_2D, name_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    if (source_->file.empty() || source_->pixels) {
      upload(source_->pixels);
    } else {
      if (source_->bytes.empty()) source_->bytes = files::read(source_->file).value_or("");
      Pixels pixels = decodePicture(source_->bytes);
      // Without pixels a clear texture is uploaded, so there is still a name to draw with and the
      // decoding is not tried again at each bind.
      if (!pixels) complain(source_->file);
      upload(pixels);
    }
    if (!source_->file.empty()) *source_ = {std::move(source_->file), {}, {}};
  }
  glBindTexture(GL_TEXTURE_2D, name_);
  if (smoothSet_ != smooth_) {
    smoothSet_ = smooth_;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smooth_ ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth_ ? GL_LINEAR : GL_NEAREST);
  }
  return name_;
}

// Without pixels the texture is clear all over.
void Texture::upload(const Pixels& pixels) {
  const auto side = [this](float points) { return std::max(1, int(std::lround(points * source_->detail))); };
  int w = pixels ? pixels.w : side(size_.w), h = pixels ? pixels.h : side(size_.h);
  // Zeros are sent because GL leaves the content undefined when it is given no data.
  std::vector<uint8_t> clear(pixels ? 0 : size_t(w) * h * 4);
  opaque_ = bool(pixels);
  // Looks at bytes 3, 7, 11 and so on, and stops at the first alpha below 255.
  for (size_t alpha = 3; opaque_ && alpha < pixels.bytes.size(); alpha += 4) opaque_ = pixels.bytes[alpha] == 255;
  glBindTexture(GL_TEXTURE_2D, name_);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, w, h, 0, GL_RGBA, GL_UNSIGNED_BYTE,
               pixels ? pixels.bytes.data() : clear.data());
}

void preload(std::string_view name) {
  auto texture = Texture::load(name);
  if (!texture) return;
  // load clears the mark, so it is set afterwards. The entry is there, as the reference held here
  // kept makeRoom from taking it.
  byName().find(name)->second.ahead = true;
  if (graphics::ready()) texture->bind();
}

namespace {

// One worker decodes one picture after another, so that the answers come in the order of asking.
struct Decoder {
  struct Job {
    std::string file, bytes;
    Kept here; // when it was there already
    Call<void(Ref<Texture>)> done;
    Outside outside{}; // the game waits for it
  };
  // Guards jobs alone.
  std::mutex mutex;
  std::condition_variable asked;
  std::deque<Job> jobs;

  Decoder() {
    // The thread goes on using this object, so a Decoder must never be destroyed. It starts in the
    // body, when all members are ready.
    std::thread([this] { work(); }).detach();
  }

  void add(Job job) {
    std::lock_guard lock(mutex);
    jobs.push_back(std::move(job));
    asked.notify_one();
  }

  void work() {
    for (;;) {
      std::unique_lock lock(mutex);
      asked.wait(lock, [this] { return !jobs.empty(); });
      Job job = std::move(jobs.front());
      jobs.pop_front();
      // Decoding runs unlocked, so that add does not hold up the game meanwhile.
      lock.unlock();
      Pixels pixels = decodePicture(job.bytes);
      post([job = std::move(job), pixels = std::move(pixels)]() mutable { answer(job, pixels); });
    }
  }

  static void answer(Job& job, Pixels& pixels) {
    // References into job.here, so assigning a found entry to it below changes both.
    auto& texture = job.here.texture;
    auto& source = job.here.source;
    // The file may have been loaded while the worker was decoding; a second texture would then
    // take the place of the first in the map.
    if (auto found = byName().find(job.file); !texture && found != byName().end()) job.here = found->second;
    if (!texture && pixels) {
      const Size size{float(pixels.w), float(pixels.h)};
      texture = fromFile(job.file, size, {}, std::move(pixels));
      byName().find(job.file)->second.ahead = true;
    } else if (texture && source && pixels && !source->bytes.empty()) { // not drawn yet
      // bind empties bytes, so bytes still there mean that it has yet to decode. It now finds
      // pixels and only uploads.
      source->bytes.clear();
      source->pixels = std::move(pixels);
    }
    if (!texture && !job.bytes.empty()) complain(job.file);
    job.done(std::move(texture));
  }
};

} // namespace

void loadLater(std::string_view name, Call<void(Ref<Texture>)> done) {
  static auto* decoder = new Decoder; // its thread runs to the end of the process
  auto found = byName().find(name);
  Kept here = found == byName().end() ? Kept() : found->second;
  // The file is read here, on the caller's thread. A known texture passes through the queue too,
  // with a copy of its bytes, to keep the order of answers.
  auto bytes = !here.texture ? files::read(name).value_or("") : here.source ? here.source->bytes : "";
  decoder->add({std::string(name), std::move(bytes), std::move(here), std::move(done)});
}

void decodeLoaded(Call<void()> done) {
  // Without graphics, done runs at once, before this call returns.
  if (!graphics::ready()) return done();
  // loadLater only looks into the map, and entries are added later by the answers, so the loop
  // stays valid.
  for (auto& [name, kept] : byName())
    if (kept.source && !kept.source->bytes.empty()) loadLater(name, {});
  loadLater("", [done] { done(); }); // there is no such file: its answer only comes after the others
}

} // namespace eng
