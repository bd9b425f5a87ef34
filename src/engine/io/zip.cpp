/*
 * Reads archives through libzip and unpacks single entries into a folder. The constructor lists
 * the entries and gives up the whole archive when one name is refused; from then on good() is
 * false and read() fails. unpack() is built on read(), which hands out an entry in pieces.
 * Failures leave their text in the shared State, where error() finds it.
 */
#include "engine/io/zip.h"

#include "engine/io/files.h"

#include <utility>
#include <zip.h>

namespace eng {

constexpr size_t largestFile = 256 << 20; // a small archive may hold more than the memory does

struct Zip::State {
  zip_t* archive = nullptr;
  std::vector<Entry> entries;
  std::string error;

  ~State() {
    if (archive) zip_discard(archive);
  }
  // Returns false so that a failing method can report and leave in one statement.
  bool fail(std::string text) {
    error = std::move(text);
    return false;
  }
};

Zip::Zip(const std::string& path) : state_(std::make_unique<State>()) {
  int code = 0;
  auto* archive = state_->archive = zip_open(files::pathOf(path).c_str(), ZIP_RDONLY, &code);
  if (!archive) {
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    state_->fail(path + ": " + zip_error_strerror(&error));
    zip_error_fini(&error);
    return;
  }
  // Each round adds an entry or gives up, so a position in entries is also the archive's own
  // index, as read() needs it.
  for (zip_int64_t i = 0; i < zip_get_num_entries(archive, 0); i++) {
    zip_stat_t facts;
    bool known = zip_stat_index(archive, i, 0, &facts) == 0 && facts.valid & ZIP_STAT_NAME;
    const std::string name = known ? facts.name : "";
    if (!files::safeName(name)) {
      state_->fail("refused name: " + name);
      // Clearing the pointer makes good() false and keeps the destructor from discarding the
      // archive a second time.
      zip_discard(std::exchange(state_->archive, nullptr));
      return;
    }
    state_->entries.push_back({name, facts.size});
  }
}
Zip::~Zip() = default;

bool Zip::good() const { return state_->archive; }
const std::string& Zip::error() const { return state_->error; }
const std::vector<Zip::Entry>& Zip::entries() const { return state_->entries; }

bool Zip::read(int index, const std::function<bool(std::string_view)>& piece) {
  if (!good() || index < 0 || size_t(index) >= entries().size()) return state_->fail("no such entry");
  const auto& name = entries()[index].name;
  auto* file = zip_fopen_index(state_->archive, index, 0);
  if (!file) return state_->fail(name + ": " + zip_strerror(state_->archive));
  char buffer[64 * 1024];
  zip_int64_t count;
  // An empty entry never calls piece and still succeeds, as the first count is 0. After a refusal
  // the count is still positive, so wanted has to be looked at first.
  bool wanted = true;
  while (wanted && (count = zip_fread(file, buffer, sizeof buffer)) > 0) wanted = piece({buffer, size_t(count)});
  if (!wanted) state_->fail(name + ": refused");
  else if (count < 0) state_->fail(name + ": " + zip_file_strerror(file));
  zip_fclose(file);
  return wanted && count == 0;
}

bool Zip::unpack(int index, const std::string& folder) {
  std::string bytes;
  // Stops the reading as soon as an entry grows beyond the limit or its listed size: one listed
  // with 100 bytes is refused at the 101st. Nothing is written before all of it has arrived.
  const auto add = [&](std::string_view piece) {
    bytes += piece;
    return bytes.size() <= largestFile && bytes.size() <= entries()[index].size;
  };
  if (!read(index, add)) return false;
  const auto path = folder + '/' + entries()[index].name;
  // For "a/b.txt" this makes the folder a. For the folder entry "a/b/" it makes a/b, and the
  // trailing slash then skips the writing.
  if (!files::makeFolder(path.substr(0, path.rfind('/')))) return state_->fail(path + ": cannot make the folder");
  return path.ends_with('/') || files::write(path, bytes) || state_->fail(path + ": cannot write");
}

} // namespace eng
