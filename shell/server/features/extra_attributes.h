#pragma once
#include "shell/server/fields.h"

namespace server {

// A new extra attribute for a piece, as the piece holds it: its id, its value, and that it does not count yet. The
// player unlocks it.
Fields newExtra(const Fields& piece);

} // namespace server
