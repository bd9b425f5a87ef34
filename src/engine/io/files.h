#pragma once
// Files through the search paths, and property lists.
#include "engine/core/value.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace eng::files {

void setPackage(std::string folder);  // the packaged assets
void setWritable(std::string folder); // made when it is missing
std::string package();                // both end in "/"
std::string writable();
// Looked up in order of adding, behind the packaged root; relative entries lie below the packaged root.
void addPath(std::string_view path);
void clearPaths();

std::string find(std::string_view name); // where the file lies, or ""; "assets/…" reads the package directly
bool exists(std::string_view name);
std::optional<std::string> read(std::string_view name); // none when missing; names that leave their folder are refused
bool write(std::string_view path, std::string_view bytes); // whole or not at all
// Maps a name before look-up and decodes bytes after reading; pictures, sheets and plain reads pass through.
struct ReadHook {
  std::function<std::string(std::string_view name)> map; // "" = no other name
  std::function<std::string(std::string_view name, std::string bytes)> decode;
};
void onRead(ReadHook hook);

// Writing, and folders: a path is absolute, or lies below the writable folder; "assets/…" is the package.
std::string pathOf(std::string_view path); // "" for names that leave their folder
bool isFolder(std::string_view path);
bool makeFolder(std::string_view path); // with its parents
bool emptyFolder(std::string_view path);
bool copyTree(std::string_view from, std::string_view to);
bool rename(std::string_view from, std::string_view to);
bool remove(std::string_view path);                        // a file or a whole folder
std::vector<std::string> entries(std::string_view folder); // names, sorted
bool safeName(std::string_view name);                      // relative, and stays in its folder

// Text, integer, real, true and false (all as texts, "1" and "0"), list and dictionary, in their order.
Value parseList(std::string_view xml);
std::string printList(const Value& value);
Value readList(std::string_view name);
bool writeList(std::string_view path, const Value& value);

} // namespace eng::files
