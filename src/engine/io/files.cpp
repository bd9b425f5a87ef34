#include "engine/io/files.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <sstream>
#include <unistd.h>

namespace fs = std::filesystem;

namespace eng::files {
namespace {

struct Places {
  std::mutex mutex; // pictures are read by workers too
  std::string package = "assets/", writable = "./";
  std::vector<std::string> paths;
  ReadHook hook;
};
Places& places() {
  static auto* places = new Places; // static objects may still save at exit
  return *places;
}

std::string asFolder(std::string path) {
  if (path.empty() || path.back() != '/') path += '/';
  return path;
}

bool isAbsolute(std::string_view path) { return path.starts_with('/'); }

std::string lookUp(std::string_view name) {
  std::error_code error;
  auto there = [&](const std::string& path) { return fs::exists(path, error) && !fs::is_directory(path, error); };
  if (isAbsolute(name)) return there(std::string(name)) ? std::string(name) : "";
  if (!safeName(name)) return {};
  std::vector<std::string> folders{package()};
  if (name.starts_with("assets/")) {
    name.remove_prefix(7);
  } else {
    std::lock_guard lock(places().mutex);
    for (auto& path : places().paths) folders.push_back(isAbsolute(path) ? path : places().package + path);
  }
  for (auto& folder : folders)
    if (auto path = folder + std::string(name); there(path)) return path;
  return {};
}

// Where something may be written: the package is only read.
std::string target(std::string_view path) { return path.starts_with("assets/") ? std::string() : pathOf(path); }

ReadHook hook() {
  std::lock_guard lock(places().mutex);
  return places().hook;
}

} // namespace

void setPackage(std::string folder) {
  std::lock_guard lock(places().mutex);
  places().package = asFolder(std::move(folder));
}
void setWritable(std::string folder) {
  std::lock_guard lock(places().mutex);
  places().writable = asFolder(std::move(folder));
  std::error_code error; // whoever writes there will tell
  fs::create_directories(places().writable, error);
}
std::string package() {
  std::lock_guard lock(places().mutex);
  return places().package;
}
std::string writable() {
  std::lock_guard lock(places().mutex);
  return places().writable;
}

void addPath(std::string_view path) {
  if (path.empty()) return;
  auto folder = asFolder(std::string(path));
  std::lock_guard lock(places().mutex);
  auto& paths = places().paths;
  if (std::find(paths.begin(), paths.end(), folder) == paths.end()) paths.push_back(folder);
}
void clearPaths() {
  std::lock_guard lock(places().mutex);
  places().paths.clear();
}
void onRead(ReadHook hook) {
  std::lock_guard lock(places().mutex);
  places().hook = std::move(hook);
}

std::string find(std::string_view name) {
  if (auto map = hook().map)
    if (auto other = map(name); !other.empty())
      if (auto path = lookUp(other); !path.empty()) return path;
  return lookUp(name);
}
bool exists(std::string_view name) { return !find(name).empty(); }

std::optional<std::string> read(std::string_view name) {
  auto path = find(name);
  if (path.empty()) return {};
  std::ifstream file(path, std::ios::binary);
  if (!file) return {};
  std::ostringstream bytes;
  bytes << file.rdbuf();
  if (file.bad()) return {};
  auto decode = hook().decode;
  return decode ? decode(name, std::move(bytes).str()) : std::move(bytes).str();
}

bool write(std::string_view path, std::string_view bytes) {
  auto goal = target(path);
  if (goal.empty()) return false;
  auto temporary = goal + ".XXXXXX";
  int file = mkstemp(temporary.data());
  if (file < 0) return false;
  bool good = true;
  while (good && !bytes.empty()) {
    auto written = ::write(file, bytes.data(), bytes.size());
    if (written > 0) bytes.remove_prefix(written);
    else good = written < 0 && errno == EINTR;
  }
  good = good && fsync(file) == 0; // else a power cut may leave the new name with nothing in it
  good = close(file) == 0 && good && std::rename(temporary.c_str(), goal.c_str()) == 0;
  if (!good) unlink(temporary.c_str());
  return good;
}

std::string pathOf(std::string_view path) {
  if (isAbsolute(path)) return std::string(path);
  if (!safeName(path)) return {};
  if (path.starts_with("assets/")) return package() + std::string(path.substr(7));
  return writable() + std::string(path);
}
bool isFolder(std::string_view path) {
  std::error_code error;
  return fs::is_directory(pathOf(path), error);
}
bool makeFolder(std::string_view path) {
  std::error_code error;
  fs::create_directories(target(path), error);
  return isFolder(path);
}
bool emptyFolder(std::string_view path) {
  std::error_code error;
  fs::directory_iterator entries(target(path), error);
  if (error) return false;
  std::vector<fs::path> all;
  for (auto& entry : entries) all.push_back(entry.path());
  bool good = true;
  for (auto& entry : all) {
    fs::remove_all(entry, error);
    good = good && !error;
  }
  return good;
}
bool copyTree(std::string_view from, std::string_view to) {
  if (!isFolder(from) || !makeFolder(to)) return false;
  std::error_code error;
  fs::copy(pathOf(from), target(to), fs::copy_options::recursive | fs::copy_options::overwrite_existing, error);
  return !error;
}
bool rename(std::string_view from, std::string_view to) {
  auto source = target(from), goal = target(to);
  return !source.empty() && !goal.empty() && std::rename(source.c_str(), goal.c_str()) == 0;
}
bool remove(std::string_view path) {
  auto goal = target(path);
  std::error_code error;
  auto removed = goal.empty() ? 0 : fs::remove_all(goal, error);
  return !error && removed > 0;
}

std::vector<std::string> entries(std::string_view folder) {
  std::vector<std::string> names;
  std::error_code error;
  for (auto& entry : fs::directory_iterator(pathOf(folder), error)) names.push_back(entry.path().filename());
  std::sort(names.begin(), names.end());
  return names;
}

bool safeName(std::string_view name) {
  if (name.empty() || isAbsolute(name) || name.find('\0') != std::string_view::npos) return false;
  while (true) {
    auto end = name.find_first_of("/\\");
    if (name.substr(0, end) == "..") return false;
    if (end == std::string_view::npos) return true;
    name.remove_prefix(end + 1);
  }
}

} // namespace eng::files
