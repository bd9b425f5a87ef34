#include "engine/draw/graphics.h"

namespace eng::graphics {
namespace {
int contexts = 0;
bool present = false;
} // namespace

void started() {
  ++contexts;
  present = true;
}
void ended() { present = false; }
bool ready() { return present; }
int generation() { return contexts; }

} // namespace eng::graphics
