#include "engine/scene/actions.h"

#include "engine/scene/node.h"

namespace eng {

Actions& Actions::all() {
  static auto* actions = new Actions; // static nodes leave it at exit
  return *actions;
}

void Actions::drop(Run& run) {
  hold(run);
  if (&run == updated_) run.stopped = true;
  else auto dropped = std::move(run.steps); // with what it captured
}

void Actions::run(double seconds) {
  constexpr size_t startedByOthers = 1000; // in one pass; more wait for the next frame
  Row row;
  running_.walk(running_.count() + startedByOthers, [&](Run& run) {
    double time = run.first < 0 ? seconds : std::exchange(run.first, -1);
    if (!run.node->parent()) Row::keep(run.node); // no list of children holds it
    updated_ = &run;
    bool finished = run.steps->advance(run, *run.node, time);
    updated_ = nullptr;
    if (run.stopped) auto dropped = std::move(run.steps);
    else if (finished) run.node->dropRun(run);
    if (row.keeps()) row.release();
  });
}

bool Actions::pending() const {
  return running_.any([](const Run&) { return true; });
}

} // namespace eng
