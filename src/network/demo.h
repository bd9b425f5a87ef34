#pragma once
#include "network/fields.h"

// What a server would answer in the demo, which runs without one. Commands that it does not use have no fields.
Fields demoAnswer(int id, const Fields& request);
