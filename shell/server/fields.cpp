/*
 * Turns lines of text into fields and back, and whole files into named lists of fields and back.
 * Reading goes line by line: each line is cut at its first "=", its fields are parsed, and lines
 * that begin with a blank add to the name before them. Faults in a line are raised as
 * invalid_argument and leave with file and line number as runtime_error. Writing quotes what
 * parsing would otherwise misread, and frames the file with two comment lines by which reading
 * notices a missing end.
 */
#include "shell/server/fields.h"

#include <fcntl.h>
#include <fstream>
#include <stdexcept>
#include <unistd.h>

namespace server {

static constexpr std::string_view blanks = " \t\r";

static std::string_view trim(std::string_view text) {
  auto from = text.find_first_not_of(blanks);
  // With nothing but blanks there is no first character, and substr would throw for npos.
  if (from == text.npos) return {};
  return text.substr(from, text.find_last_not_of(blanks) - from + 1);
}

// Takes a quoted field off the front of the line.
static std::string takeQuoted(std::string_view& line) {
  std::string field;
  for (std::size_t i = 1; i < line.size(); i++) {
    if (line[i] == '"') {
      line.remove_prefix(i + 1);
      return field;
    }
    // A backslash at the very end of the line escapes nothing; the quote is then unclosed and
    // raises below.
    if (line[i] == '\\' && i + 1 < line.size()) {
      i++;
      field += line[i] == 'n' ? '\n' : line[i];
    } else field += line[i];
  }
  throw std::invalid_argument("a quote is not closed");
}

// Where a bare field ends: at a separator, or at a comment.
static std::size_t endOfBare(std::string_view line) {
  // A "#" inside a word belongs to it: "a#b" is one field, while "a #b" ends behind the blank.
  for (std::size_t i = 0; i < line.size(); i++)
    if (line[i] == ';' || (line[i] == '#' && (i == 0 || blanks.find(line[i - 1]) != blanks.npos))) return i;
  return line.size();
}

Fields parseFields(std::string_view line) {
  Fields fields;
  while (true) {
    line = trim(line);
    bool quoted = !line.empty() && line[0] == '"';
    std::string field = quoted ? takeQuoted(line) : "";
    // The quoted part has already left the line, so a ";" or "#" within it cannot end the field.
    std::size_t end = endOfBare(line);
    auto bare = trim(line.substr(0, end));
    if (quoted && !bare.empty()) throw std::invalid_argument("a separator is missing behind a quote");
    // Bare emptiness is dropped, quoted emptiness is kept: a;;b gives two fields, a;"";b gives
    // three.
    if (quoted || !bare.empty()) fields.push_back(quoted ? field : std::string(bare));
    if (end == line.size() || line[end] == '#') return fields;
    line.remove_prefix(end + 1);
  }
}

std::string formatFields(const Fields& fields) {
  std::string line;
  for (const std::string& field : fields) {
    if (!line.empty()) line += "; ";
    if (!field.empty() && field.find_first_of("\"#;\\\n\r\t ") == field.npos) {
      line += field;
      continue;
    }
    line += '"';
    for (char c : field) {
      if (c == '"' || c == '\\') line += '\\';
      // A real line break would split the value over two lines of the file, and reading goes by
      // lines.
      if (c == '\n') line += "\\n";
      else line += c;
    }
    line += '"';
  }
  return line;
}

static constexpr std::string_view announcement = "# whole up to the last line", lastLine = "# the last line";

static void readFile(const std::filesystem::path& file, Values& values, const Values* known) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error(file.string() + " cannot be read");
  // May point into the map while more names come, since a std::map never moves its entries.
  Fields* last = nullptr;
  std::string line;
  // True from the start, so a file with neither of the two marks, such as one written by hand, is
  // accepted.
  bool isWhole = true;
  for (int number = 1; std::getline(in, line); number++) {
    try {
      // getline meets the end of the file only when the line break is missing, so the line may
      // have been cut off.
      if (in.eof()) throw std::invalid_argument("the line does not end");
      if (line == announcement || line == lastLine) isWhole = line == lastLine;
      if (trim(line).empty() || trim(line)[0] == '#') continue;
      auto equals = line.find('=');
      bool goesOn = blanks.find(line[0]) != blanks.npos;
      // A line that begins with a blank needs a name before it in the same file; an "=" in it is
      // plain text.
      if (goesOn ? !last : equals == line.npos) throw std::invalid_argument("expected \"name = fields\"");
      auto fields = parseFields(std::string_view(line).substr(goesOn ? 0 : equals + 1));
      if (!goesOn) {
        const std::string name(trim(std::string_view(line).substr(0, equals)));
        if (known && !known->contains(name)) throw std::invalid_argument("no value is named " + name);
        auto [place, isNew] = values.try_emplace(name);
        // The values are shared by all files of a folder, so a name may not stand in two of them
        // either.
        if (!isNew) throw std::invalid_argument(name + " is here twice");
        last = &place->second;
      }
      last->insert(last->end(), fields.begin(), fields.end());
    } catch (const std::invalid_argument& error) {
      throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + error.what());
    }
  }
  if (!isWhole) throw std::runtime_error(file.string() + " was cut short");
}

Values readValues(const std::filesystem::path& file, const Values* known) {
  Values values;
  if (is_directory(file))
    for (auto& part : std::filesystem::directory_iterator(file)) readFile(part, values, known);
  else readFile(file, values, known);
  return values;
}

// Writes beside the old file and renames at the end, so that a failure before that leaves the old
// one untouched.
void writeValues(const std::filesystem::path& file, const Values& values) {
  auto fresh = file;
  fresh += ".new";
  std::ofstream out(fresh);
  out << announcement << '\n';
  for (auto& [name, fields] : values) out << name << " = " << formatFields(fields) << '\n';
  out << lastLine << '\n';
  // Closing hands the buffered rest to the system, which fsync needs, and brings out late write
  // errors for the check of the stream below.
  out.close();
  const int written = open(fresh.c_str(), O_RDONLY | O_CLOEXEC);
  const bool isOnDisk = written >= 0 && fsync(written) == 0; // else a power cut may leave the new name with nothing
  if (written >= 0) close(written);
  if (!out || !isOnDisk) throw std::runtime_error(fresh.string() + " cannot be written");
  std::filesystem::rename(fresh, file);
}

} // namespace server
