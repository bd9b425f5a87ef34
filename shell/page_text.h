#pragma once
// What a reader sees of a web page: its paragraphs, without scripts and styles.
#include <string>
#include <string_view>
#include <vector>

struct PageParagraph {
  struct Part {
    std::string text; // "\n" begins a new line
    std::string link; // "" for plain text
    bool bold = false;
  };
  int heading = 0;  // 1 to 6; 0 for plain text
  int indent = 0;   // lists around it
  std::string mark; // of a list's entry: "•" or "2."
  std::vector<Part> parts;
};
std::vector<PageParagraph> readPage(std::string_view html);
