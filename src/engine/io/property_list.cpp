#include "engine/io/files.h"
#include "engine/io/xml.h"

namespace eng::files {
namespace {

constexpr size_t deepest = 200; // more is no list of ours, and would exhaust the stack when it is let go

struct Reader {
  Value root;
  std::vector<Value> open;       // lists and dictionaries around the present element
  std::vector<std::string> keys; // of each open one
  std::string text;
  bool tooDeep = false;

  void put(Value value) {
    if (open.empty()) {
      if (!root) root = std::move(value);
    } else if (auto* list = open.back().list()) {
      list->add(std::move(value));
    } else {
      open.back().dict()->set(keys.back(), std::move(value));
    }
  }
  void start(std::string_view name) {
    text.clear();
    if (name != "dict" && name != "array") return;
    tooDeep = tooDeep || open.size() >= deepest;
    if (tooDeep) return;
    Value value = name == "dict" ? Value(make<Dict>()) : Value(make<List>());
    put(value);
    open.push_back(std::move(value));
    keys.emplace_back();
  }
  void end(std::string_view name) {
    if (tooDeep) return;
    if (name == "dict" || name == "array") {
      open.pop_back();
      keys.pop_back();
    } else if (name == "key") {
      if (!keys.empty()) keys.back() = text;
    } else if (name == "string" || name == "integer" || name == "real") {
      put(text);
    } else if (name == "true" || name == "false") {
      put(name == "true" ? "1" : "0");
    }
    text.clear();
  }
};

void print(std::string& to, const Value& value, int depth) {
  std::string indent(depth * 4, ' ');
  auto container = [&](const char* name, int count, auto entry) {
    to += indent + "<" + name + (count ? ">\n" : "/>\n");
    for (int i = 0; i < count; i++) entry(i);
    if (count) to += indent + "</" + name + ">\n";
  };
  if (auto* list = value.list()) {
    container("array", list->count(), [&](int i) { print(to, list->at(i), depth + 1); });
  } else if (auto* dict = value.dict()) {
    container("dict", dict->count(), [&](int i) {
      if (!dict->at(i).isText() && !dict->at(i).list() && !dict->at(i).dict()) return; // missing when read again
      to += indent + "    <key>" + xml::escaped(dict->keyAt(i).text()) + "</key>\n";
      print(to, dict->at(i), depth + 1);
    });
  } else { // whatever else is in a list keeps its place as an empty text
    to += indent + "<string>" + xml::escaped(value.text()) + "</string>\n";
  }
}

} // namespace

Value parseList(std::string_view bytes) {
  Reader reader;
  bool good = xml::read(bytes, {[&](auto name, auto&) { reader.start(name); }, [&](auto name) { reader.end(name); },
                                [&](auto piece) { reader.text += piece; }});
  return good && !reader.tooDeep ? reader.root : Value();
}

std::string printList(const Value& value) {
  std::string result = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n"
                       "<!DOCTYPE plist PUBLIC \"-//Apple//DTD PLIST 1.0//EN\" "
                       "\"http://www.apple.com/DTDs/PropertyList-1.0.dtd\"/>\n\n"
                       "<plist version=\"1.0\">\n";
  print(result, value, 1);
  return result + "</plist>\n";
}

Value readList(std::string_view name) {
  auto bytes = read(name);
  return bytes ? parseList(*bytes) : Value();
}

bool writeList(std::string_view path, const Value& value) { return write(path, printList(value)); }

} // namespace eng::files
