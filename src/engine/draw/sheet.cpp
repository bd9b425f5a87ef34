/*
 * Loads sheets, which are named frames on one texture, and finds frames in them by name. Loaded
 * sheets stand in one global list; a Sheet object holds a key and counts as a use of the entry
 * with that key, which goes when its uses run out. ask() moves an entry to the end and the
 * searches begin there, so the sheet asked for last wins when names clash. Frames strings single
 * frames into a timed sequence.
 */
#include "engine/draw/sheet.h"

#include "engine/core/clock.h"
#include "engine/io/files.h"

#include <algorithm>
#include <unordered_map>

namespace eng {
namespace {

struct Loaded {
  std::string key, name;
  std::unordered_map<std::string, Ref<Frame>> frames;
  int uses = 0;
};
// Added once by keep(), so that the let() calls of ordinary holders do not bring the count down to
// 0.
constexpr int forGood = 1 << 20; // uses of a sheet that is kept

// Asked for last stands last. Outlives static sheets.
std::vector<Loaded>& sheets() {
  static auto* list = new std::vector<Loaded>;
  return *list;
}

std::string fileOf(std::string_view name) {
  for (const char* ending : {"", ".plist", ".mat", ".map"})
    if (files::exists(std::string(name) + ending)) return std::string(name) + ending;
  return std::string(name);
}

std::string_view folderOf(std::string_view file) { return file.substr(0, file.rfind('/') + 1); }
std::string_view stemOf(std::string_view file) {
  // A dot in the folder is no ending: "v1.2/hero" stays whole, while "v1.2/hero.plist" loses its
  // last part.
  size_t dot = file.rfind('.');
  return dot == std::string_view::npos || dot < folderOf(file).size() ? file : file.substr(0, dot);
}

// A picture given by the caller goes before the one named in the list, and that before an image
// with the sheet's own stem.
Ref<Texture> pictureOf(const Dict& list, std::string_view file, std::string_view given) {
  auto inside = list.get("picture").string();
  std::string folder(folderOf(file)), stem(stemOf(file));
  std::vector<std::string> places;
  if (!given.empty()) places = {std::string(given)};
  else if (!inside.empty()) places = {folder + inside, inside};
  else places = {stem + ".png", stem + ".jpg", stem + ".webp"};
  for (auto& place : places)
    if (Texture::kept(place) || files::exists(place)) return Texture::load(place);
  log("draw", Warning, "sheet %s has no picture", file);
  return nullptr;
}

// On failure the sheet comes back without frames, which ask() takes as a sign to try again next
// time.
Loaded load(std::string_view name, std::string_view picture, std::string key) {
  Loaded sheet{std::move(key), std::string(name), {}, 0};
  auto file = fileOf(name);
  auto value = files::readList(file);
  Dict* list = value.dict();
  Dict* frames = list ? list->get("frames").dict() : nullptr;
  if (!frames) log("draw", Warning, "%s is no sheet", name);
  auto texture = frames ? pictureOf(*list, file, picture) : nullptr;
  if (!texture) return sheet;
  for (int i = 0; i < frames->count(); ++i) {
    Dict* entry = frames->at(i).dict();
    if (!entry) continue;
    auto number = [&](const char* key) { return std::clamp(entry->get(key).real(), -1e5f, 1e5f); };
    auto frame = make<Frame>();
    frame->texture = texture;
    frame->name = frames->keyAt(i).text();
    frame->turned = toBool(entry->get("turned").text());
    frame->area =
        Rect{number("x"), number("y"), number("w"), number("h")}.cut({0, 0, texture->size().w, texture->size().h});
    frame->offset = {number("dx"), number("dy")};
    frame->full = {number("fullW"), number("fullH")};
    if (!(frame->full.w > 0)) frame->full.w = frame->stored().w;
    if (!(frame->full.h > 0)) frame->full.h = frame->stored().h;
    sheet.frames.emplace(frame->name, frame);
  }
  return sheet;
}

// Loads the sheet when it is not there yet and makes it the one that answers first.
Loaded& ask(std::string_view name, std::string_view picture, const std::string& key) {
  auto& all = sheets();
  auto found = std::find_if(all.begin(), all.end(), [&](const Loaded& sheet) { return sheet.key == key; });
  if (found == all.end()) {
    // Growing the list may move its entries, so references and pointers to them must not be held
    // across a call.
    all.push_back(load(name, picture, key));
  } else {
    // Asking for A in A, B, C leaves B, C, A.
    std::rotate(found, found + 1, all.end());
    if (all.back().frames.empty()) all.back().frames = load(name, picture, key).frames; // perhaps it came meanwhile
  }
  return all.back();
}

// The same sheet with another picture is an entry of its own.
std::string keyOf(std::string_view name, std::string_view picture) {
  return std::string(name) + '\n' + std::string(picture);
}

Loaded* findSheet(const std::string& key) {
  for (auto& sheet : sheets())
    if (sheet.key == key) return &sheet;
  return nullptr;
}

Ref<Frame> findIn(const Loaded& sheet, const std::string& name) {
  auto found = sheet.frames.find(name);
  return found != sheet.frames.end() ? found->second : nullptr;
}

} // namespace

// Takes a point from the picture's upper left, y down, and gives it as a part of the texture. In a
// turned area of 20 by 40 the picture is 40 by 20: its corner (0, 0) lies at (20, 0) of the area
// and (40, 0) at (20, 40). The flip for lowestFirst comes after the turn, as it concerns the
// area's rows.
Vec Frame::texturePoint(float x, float y) const {
  if (turned) {
    std::swap(x, y);
    x = area.w - x;
  }
  if (lowestFirst) y = area.h - y;
  return {(area.x + x) / texture->size().w, (area.y + y) / texture->size().h};
}

Ref<Frame> frameOf(Ref<Texture> texture, Rect part) {
  if (!texture) return nullptr;
  auto frame = make<Frame>();
  frame->area = part == Rect{} ? Rect{0, 0, texture->size().w, texture->size().h} : part;
  frame->full = {frame->area.w, frame->area.h};
  frame->texture = std::move(texture);
  return frame;
}

Ref<Frame> findFrame(std::string_view name) {
  std::string key(name);
  auto& all = sheets();
  for (auto sheet = all.rbegin(); sheet != all.rend(); ++sheet)
    if (auto frame = findIn(*sheet, key)) return frame;
  return nullptr;
}

// Endings are ignored when sheets are compared. If no such sheet has the frame, the others are
// searched too.
Ref<Frame> findFrame(std::string_view name, std::string_view sheet) {
  auto& all = sheets();
  for (auto one = all.rbegin(); one != all.rend(); ++one)
    if (stemOf(one->name) == stemOf(sheet))
      if (auto frame = findIn(*one, std::string(name))) return frame;
  return findFrame(name);
}

Ref<Frame> findPicture(std::string_view name) {
  if (auto frame = findFrame(name)) return frame;
  auto frame = frameOf(Texture::load(name));
  if (frame) frame->name = name;
  return frame;
}

Sheet::Sheet(std::string_view name, std::string_view picture) : key_(keyOf(name, picture)) {
  ++ask(name, picture, key_).uses;
}

Sheet::Sheet(const Sheet& other) : key_(other.key_) {
  if (auto* sheet = findSheet(key_)) ++sheet->uses;
}

Sheet& Sheet::operator=(const Sheet& other) {
  // Counts the new use before letting go of the old one; otherwise assigning a sheet to itself
  // could drop its last use and unload it.
  if (auto* sheet = findSheet(other.key_)) ++sheet->uses;
  let();
  key_ = other.key_;
  return *this;
}

Sheet::~Sheet() { let(); }

void Sheet::let() {
  auto* sheet = findSheet(key_);
  if (!sheet || --sheet->uses > 0) return;
  // Moved out first, so that the frames are released at the end of the function, when the list is
  // whole again.
  auto gone = std::move(*sheet);
  sheets().erase(sheets().begin() + (sheet - sheets().data()));
}

void Sheet::keep(std::string_view name, std::string_view picture) {
  auto& sheet = ask(name, picture, keyOf(name, picture));
  // Added only once, so repeated calls do not pile up towards an overflow.
  if (sheet.uses < forGood) sheet.uses += forGood;
}

// Use counts are ignored: Sheet objects that remain find no entry, and loaded() is false for them.
void Sheet::dropAll() { auto gone = std::move(sheets()); }

bool Sheet::loaded() const {
  auto* sheet = findSheet(key_);
  return sheet && !sheet->frames.empty();
}

Frames& Frames::add(std::string_view name, float seconds) { return add(findPicture(name), seconds); }

Frames& Frames::add(Ref<Frame> frame, float seconds) {
  if (frame) entries_.push_back({std::move(frame), seconds});
  return *this;
}

// "run%d" with first 1 and count 3 asks for run1, run2 and run3. Names that give no frame are
// skipped, so the sequence may be shorter.
Frames Frames::numbered(std::string_view name, int first, int count, float seconds) {
  Frames frames;
  size_t mark = name.find("%d");
  for (int i = first; i < first + count; ++i) {
    std::string filled(name);
    if (mark != std::string_view::npos) filled.replace(mark, 2, std::to_string(i));
    frames.add(filled, seconds);
  }
  return frames;
}

Frames Frames::grid(Ref<Texture> texture, Size cell, int count, float seconds) {
  Frames frames;
  // A texture 100 wide with cells of 32 has 3 columns, so cell 4 is the second of the second row.
  // Cells under 1 or wider than the texture give 0 columns and an empty result.
  int columns = texture && cell.w >= 1 && cell.h >= 1 ? int(texture->size().w / cell.w) : 0;
  for (int i = 0; columns > 0 && i < count; ++i) {
    Rect part{float(i % columns) * cell.w, float(i / columns) * cell.h, cell.w, cell.h};
    if (part.y + part.h > texture->size().h) break;
    frames.add(frameOf(texture, part), seconds);
  }
  return frames;
}

float Frames::length() const {
  float sum = 0;
  for (auto& entry : entries_) sum += entry.seconds;
  return sum;
}

} // namespace eng
