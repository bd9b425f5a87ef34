/*
 * Turns XML bytes into calls of the functions in an Events, with expat doing the parsing, and
 * escapes text for writing. read() first looks for a document type that expat would refuse, then
 * feeds what lies before and after it to one parser, so the handlers see a single document. The
 * parser carries a pointer to the caller's Events, from which each handler picks its function; an
 * unset function is passed over.
 */
#include "engine/io/xml.h"

#include "engine/core/text.h"

#include <expat.h>
#include <memory>

namespace eng::xml {
namespace {

// The document type written as an empty element, which the parser would refuse; an empty view when there is none.
std::string_view emptyDoctype(std::string_view bytes) {
  // Only instructions and comments are skipped; the first other tag decides, so a document that
  // starts with its root element ends the search there.
  for (size_t at = 0; (at = bytes.find('<', at)) != std::string_view::npos;) {
    auto rest = bytes.substr(at);
    std::string_view last = rest.starts_with("<?") ? "?>" : rest.starts_with("<!--") ? "-->" : "";
    if (!last.empty()) {
      auto end = rest.find(last, 2);
      if (end == std::string_view::npos) return {};
      at += end + last.size();
      continue;
    }
    if (!rest.starts_with("<!DOCTYPE")) return {};
    char quote = 0;
    // A '>' or '[' inside quotes does not count. A '[' opens an inner part, which is left to the
    // parser. So <!DOCTYPE a/> is returned whole, while <!DOCTYPE a> gives an empty view.
    for (size_t i = 0; i < rest.size(); i++) {
      char c = rest[i];
      if (quote) quote = c == quote ? 0 : quote;
      else if (c == '"' || c == '\'') quote = c;
      else if (c == '[') return {};
      else if (c == '>') return rest[i - 1] == '/' ? rest.substr(0, i + 1) : std::string_view();
    }
    return {};
  }
  return {};
}

void XMLCALL startElement(void* events, const XML_Char* name, const XML_Char** pairs) {
  auto& start = static_cast<const Events*>(events)->start;
  if (!start) return;
  std::map<std::string, std::string> attributes;
  // Names and values alternate, and a null pointer ends the list.
  for (; *pairs; pairs += 2) attributes[pairs[0]] = pairs[1];
  start(name, attributes);
}
void XMLCALL endElement(void* events, const XML_Char* name) {
  if (auto& end = static_cast<const Events*>(events)->end) end(name);
}
void XMLCALL someText(void* events, const XML_Char* piece, int length) {
  if (auto& text = static_cast<const Events*>(events)->text) text({piece, size_t(length)});
}

bool feed(XML_Parser parser, std::string_view bytes, bool last) {
  constexpr size_t most = 1 << 20;
  // XML_Parse takes its length as an int, hence the pieces. The body runs once even for no bytes,
  // because the parser still has to hear that the input is over.
  do {
    auto piece = bytes.substr(0, most);
    bytes.remove_prefix(piece.size());
    if (XML_Parse(parser, piece.data(), int(piece.size()), last && bytes.empty()) != XML_STATUS_OK) return false;
  } while (!bytes.empty());
  return true;
}

} // namespace

bool read(std::string_view bytes, const Events& events) {
  std::unique_ptr<std::remove_pointer_t<XML_Parser>, decltype(&XML_ParserFree)> parser(XML_ParserCreate(nullptr),
                                                                                       XML_ParserFree);
  // The cast only satisfies expat's signature; the handlers turn the pointer back into a const
  // one.
  XML_SetUserData(parser.get(), const_cast<Events*>(&events));
  XML_SetElementHandler(parser.get(), startElement, endElement);
  XML_SetCharacterDataHandler(parser.get(), someText);
  auto doctype = emptyDoctype(bytes);
  if (doctype.empty()) return feed(parser.get(), bytes, true);
  // The document type is a view into the same bytes, so the distance between the pointers is its
  // offset.
  size_t before = doctype.data() - bytes.data();
  return feed(parser.get(), bytes.substr(0, before), false) &&
         feed(parser.get(), bytes.substr(before + doctype.size()), true);
}

std::string escaped(std::string_view text) {
  std::string result;
  while (!text.empty()) {
    auto rest = text;
    char32_t code = nextChar(rest);
    // The size that rest has lost is the length of this character in bytes, which lets ordinary
    // ones be copied unchanged.
    auto bytes = text.substr(0, text.size() - rest.size());
    text = rest;
    if (code == '&') result += "&amp;";
    else if (code == '<') result += "&lt;";
    else if (code == '>') result += "&gt;";
    else if (code == '\r') result += "&#13;"; // a plain one would come back as a line feed
    else if (code < ' ' && code != '\n' && code != '\t') continue;
    else if (code == 0xFFFD || code == 0xFFFE || code == 0xFFFF) result += "\xEF\xBF\xBD";
    else result += bytes;
  }
  return result;
}

} // namespace eng::xml
