/*
 * Takes both values from macros that the build must define.
 */
#include "places.h"

const std::string places::package = PACKAGE, places::answers = ANSWERS;
