#pragma once
// The one graphics context (OpenGL ES 2) that everything is drawn with. Whoever makes it current says so here; without
// one, all else works and nothing is shown.
namespace eng::graphics {

// A new context is current: the first one, or one after the old was lost. What the old one held counts as gone.
void started();
void loadShaders(); // these come by themselves before the first drawing; a return from the background calls them in
                    // order
void buildHelpers();
void setDefaults();
void ended(); // the context is about to go
bool ready();
void rest(bool resting); // meanwhile frames are not drawn, as nobody will see them
bool resting();
int generation(); // counts the contexts; names given by an earlier one mean nothing

} // namespace eng::graphics
