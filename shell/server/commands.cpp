/*
 * Merges the tables of the features named in features.inc into one map on first use; insert keeps
 * the earlier handler of a duplicate number.
 */
#include "shell/server/commands.h"

namespace server {

#define FEATURE(commands) extern const Commands commands;
#include "shell/server/features/features.inc"
#undef FEATURE

const Commands& gameCommands() {
  static const Commands all = [] {
    Commands all;
#define FEATURE(commands) all.insert(commands.begin(), commands.end());
#include "shell/server/features/features.inc"
#undef FEATURE
    return all;
  }();
  return all;
}

} // namespace server
