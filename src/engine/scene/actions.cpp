#include "engine/scene/actions.h"

#include "engine/scene/node.h"

namespace eng {

Actions& Actions::all() {
  static auto* actions = new Actions; // static nodes leave it at exit
  return *actions;
}

void Actions::drop(Run& run) {
  hold(run);
  if (run.busy) run.stopped = true;
  else auto dropped = std::move(run.steps); // with what it captured
}

void Actions::run(double seconds) {
  constexpr size_t startedByOthers = 1000; // in one pass; more wait for the next frame
  Row row;
  running_.walk(startedByOthers, [&](Run& run) {
    if (!run.node->parent()) run.held = run.node;
    double time = std::exchange(run.begun, true) ? seconds : 0;
    run.busy = true;
    bool finished = run.steps->advance(run, *run.node, time);
    run.busy = false;
    if (run.stopped) auto dropped = std::move(run.steps);
    else if (finished) run.node->dropRun(run);
    if (run.held) run.held = nullptr;
    Row::release();
  });
}

bool Actions::pending() const {
  return running_.any([](const Run&) { return true; });
}

} // namespace eng
