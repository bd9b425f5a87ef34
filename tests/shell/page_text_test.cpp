/*
 * Checks how a page of HTML becomes a list of paragraphs with headings, list marks, bold parts and
 * links. The helper read flattens the result into lines of text that are easy to compare.
 */
#include "shell/page_text.h"

#include "engine/core/text.h"

#include <gmock/gmock.h>

namespace {

// One line a paragraph: "h2" or "p", its mark after a ">" for each list, then the parts; *bold*, [text](link).
std::vector<std::string> read(std::string_view html) {
  std::vector<std::string> lines;
  for (auto& paragraph : readPage(html)) {
    std::string line = paragraph.heading ? "h" + std::to_string(paragraph.heading) : "p";
    line += std::string(paragraph.indent, '>') + paragraph.mark + " ";
    for (auto& part : paragraph.parts) {
      // Bold is put on first, so a bold link reads [*text*](link).
      std::string text = part.bold ? "*" + part.text + "*" : part.text;
      line += part.link.empty() ? text : "[" + text + "](" + part.link + ")";
    }
    lines.push_back(line);
  }
  return lines;
}

} // namespace

TEST(PageText, ReadsWhatAReaderSees) {
  // White space shrinks to one space and only br breaks a line. List items need no end tag; a
  // second paragraph in an item is indented without a mark. Paragraphs without text vanish, while
  // a lone "<" at the end is kept as text.
  const struct {
    const char* html;
    std::vector<std::string> text;
  } cases[] = {
      {"<html><head><title>a</title><style>b</style></head><body>c<script>d</script></body></html>", {"p c"}},
      {"<h1>News</h1>\n<h3>Old\n news</h3>", {"h1 News", "h3 Old news"}},
      {"one<p> two \n words<br>\nand more</p>three", {"p one", "p two words\nand more", "p three"}},
      {"a <b>big</b> <a href='x?y=1&amp;z'>link</a>.", {"p a *big* [link](x?y=1&z)."}},
      {"<ul><li>a<li><p>b</p><p>c</p><ol><li>d</li>\n<li>e</li></ol></ul><p>f",
       {"p>• a", "p>• b", "p> c", "p>>1. d", "p>>2. e", "p f"}},
      {"Fish &amp; chips &lt;3 &eacute;&#x4E2D; <!-- no --><i>x", {"p Fish & chips <3 é中 x"}},
      {"", {}},
      {"<div><div></div></div><", {"p <"}},
  };
  for (auto& [html, text] : cases) EXPECT_EQ(read(html), text) << html;
}

TEST(PageText, SurvivesTagsThatNeverEnd) {
  // The stray </x> closes nothing, and the number makes each tag different. Even a million open
  // tags must be survived, and text nested that deep is dropped.
  for (std::string_view tags : {"<div>", "<div></x>", "<b a=%d><p>"})
    for (int count : {1000, 9000, 1'000'000}) {
      std::string html;
      for (int i = 0; i < count; i++) html += eng::fmt(tags, i);
      EXPECT_TRUE(readPage(html + "text").empty()) << tags;
    }
}
