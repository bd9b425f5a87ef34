#pragma once
namespace server {

unsigned chance();   // any number
int dice(int sides); // 0 to sides - 1

// From now on the same numbers come each time, as far as players ask for them in the same order.
void seedDice(unsigned seed);

} // namespace server
