#pragma once
// Where the tests of this build find the package, and the texts that the local server answers with.
#include <string>

namespace places {
extern const std::string package, answers;
}
