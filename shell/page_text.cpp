/*
 * Parses HTML with Gumbo and flattens the tree into paragraphs of styled text. readPage limits the
 * tags and the parser's memory, and a Reader then walks the tree in document order. Block elements
 * only announce that a paragraph begins; the first visible character creates it, so empty blocks
 * leave no trace. A page beyond the limits gives an empty list, just like one without text.
 */
#include "shell/page_text.h"

#include <gumbo.h>

#include <algorithm>
#include <csetjmp>
#include <memory_resource>
#include <set>
#include <utility>

namespace {

const std::set<GumboTag> unseen = {GUMBO_TAG_HEAD,     GUMBO_TAG_SCRIPT,   GUMBO_TAG_STYLE,
                                   GUMBO_TAG_TEMPLATE, GUMBO_TAG_NOSCRIPT, GUMBO_TAG_TEXTAREA};
const std::set<GumboTag> inLine = {GUMBO_TAG_A,    GUMBO_TAG_ABBR,   GUMBO_TAG_B,   GUMBO_TAG_CODE, GUMBO_TAG_EM,
                                   GUMBO_TAG_FONT, GUMBO_TAG_I,      GUMBO_TAG_IMG, GUMBO_TAG_S,    GUMBO_TAG_SMALL,
                                   GUMBO_TAG_SPAN, GUMBO_TAG_STRONG, GUMBO_TAG_SUB, GUMBO_TAG_SUP,  GUMBO_TAG_U};

class Reader {
public:
  std::vector<PageParagraph> paragraphs;

  // The style is passed by value, so bold and link end with their element. Block settings live in
  // next_ instead and are put back by hand.
  void read(const GumboNode* node, PageParagraph::Part style = {}) {
    if (node->type == GUMBO_NODE_TEXT || node->type == GUMBO_NODE_WHITESPACE || node->type == GUMBO_NODE_CDATA)
      return write(node->v.text.text, style);
    if (node->type != GUMBO_NODE_ELEMENT || unseen.contains(node->v.element.tag)) return;

    const GumboElement& element = node->v.element;
    const GumboTag tag = element.tag;
    if (tag == GUMBO_TAG_BR) return lineBreak(style);
    if (tag == GUMBO_TAG_B || tag == GUMBO_TAG_STRONG) style.bold = true;
    if (tag == GUMBO_TAG_A)
      if (auto* address = gumbo_get_attribute(&element.attributes, "href")) style.link = address->value;
    if (inLine.contains(tag)) return readAll(element, style);

    const PageParagraph around = next_;
    if (tag >= GUMBO_TAG_H1 && tag <= GUMBO_TAG_H6) next_.heading = tag - GUMBO_TAG_H1 + 1;
    if (tag == GUMBO_TAG_UL || tag == GUMBO_TAG_OL) next_.indent++;
    if (tag == GUMBO_TAG_LI) mark_ = markOf(node);
    // Set before and after the children, so that text on either side of a block stays apart:
    // "one<p>two</p>three" makes three paragraphs.
    begins_ = true;
    readAll(element, style);
    begins_ = true;
    // An entry without text has not used its mark, which must not pass to the next paragraph.
    if (tag == GUMBO_TAG_LI) mark_.clear();
    next_ = around;
  }

private:
  void readAll(const GumboElement& element, const PageParagraph::Part& style) {
    // Limits the recursion, and with it the stack; anything nested deeper is left out.
    if (depth_ == 200) return; // no page for people
    depth_++;
    for (unsigned i = 0; i < element.children.length; i++)
      read(static_cast<const GumboNode*>(element.children.data[i]), style);
    depth_--;
  }

  static std::string markOf(const GumboNode* entry) {
    const GumboNode* list = entry->parent;
    if (list->type != GUMBO_NODE_ELEMENT || list->v.element.tag != GUMBO_TAG_OL) return "•";
    int number = 1;
    // Counts only the entries before this one, not the blanks between them: after two LI elements
    // the mark is "3.".
    for (unsigned i = 0; i < entry->index_within_parent; i++) {
      auto* other = static_cast<const GumboNode*>(list->v.element.children.data[i]);
      number += other->type == GUMBO_NODE_ELEMENT && other->v.element.tag == GUMBO_TAG_LI;
    }
    return std::to_string(number) + ".";
  }

  // Blanks and line ends between words count as one blank, and as none where a line begins.
  void write(std::string_view text, const PageParagraph::Part& style) {
    for (char c : text) {
      // Bytes of longer UTF-8 characters never equal these, so going byte by byte leaves such
      // characters whole.
      const bool blank = c == ' ' || c == '\n' || c == '\t' || c == '\r' || c == '\f';
      if (blank && (begins_ || last_ == ' ' || last_ == '\n')) continue;
      append(blank ? ' ' : c, style);
    }
  }

  void lineBreak(const PageParagraph::Part& style) {
    if (!begins_) append('\n', style);
  }

  void append(char c, const PageParagraph::Part& style) {
    if (begins_) {
      paragraphs.push_back(next_);
      paragraphs.back().mark = std::exchange(mark_, {});
      begins_ = false;
    }
    auto& parts = paragraphs.back().parts;
    // Neighbouring text of the same look grows one part; "a<b>b</b>c" makes three.
    if (parts.empty() || parts.back().link != style.link || parts.back().bold != style.bold)
      parts.push_back({"", style.link, style.bold});
    parts.back().text += last_ = c;
  }

  PageParagraph next_; // how the next paragraph begins
  std::string mark_;   // for the first paragraph of a list's entry
  int depth_ = 0;
  bool begins_ = true;
  char last_ = 0;
};

} // namespace

// What the parser takes, which goes as a whole. Tags that are never closed can fill any memory from a short page.
class Memory {
public:
  std::jmp_buf isFull;
  static void* take(void* self, size_t bytes) {
    auto& memory = *static_cast<Memory*>(self);
    // Jumps back into readPage, which has to be still running, and past the parser's own frames,
    // which are C and have no destructors to miss.
    if (bytes > memory.left_) std::longjmp(memory.isFull, 1); // the parser knows no failure
    memory.left_ -= bytes;
    return memory.blocks_.allocate(bytes);
  }
  // Nothing is given back singly, so left_ counts all that was ever taken, not what is in use.
  static void keep(void*, void*) {}

private:
  std::pmr::monotonic_buffer_resource blocks_;
  size_t left_ = 256 << 20;
};

std::vector<PageParagraph> readPage(std::string_view html) {
  constexpr int mostTags = 20000; // the parser looks at all open ones for each
  if (std::ranges::count(html, '<') > mostTags) return {};
  Memory memory;
  // Zero on the first pass; take comes back here with 1. The memory was made before this point and
  // is released on either way out, while the Reader is made only after the last possible jump.
  if (setjmp(memory.isFull)) return {};
  GumboOptions options = kGumboDefaultOptions;
  options.allocator = Memory::take;
  options.deallocator = Memory::keep;
  options.userdata = &memory;
  options.max_errors = 0; // each lists all open tags
  const GumboOutput* page = gumbo_parse_with_options(&options, html.data(), html.size());
  Reader reader;
  // The nodes lie in memory, so they are read before it goes. The paragraphs hold copies and
  // outlive it.
  reader.read(page->root);
  return std::move(reader.paragraphs);
}
