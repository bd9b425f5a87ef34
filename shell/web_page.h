#pragma once
// The phone's web view: shows the text of one page above the game. Links that are tapped go to Java's side of the view,
// which asks the game whether it may load them.
#include <string>

namespace webPage {
void open();                           // an empty one, unless one is open
void load(const std::string& address); // http, https, or a file of the package
void place(int x, int y);              // of its upper left corner, in pixels of the surface
void resize(int w, int h);             // in pixels
void fill();                           // nearly all of the surface
void show(bool visible);
void close();
} // namespace webPage
