#pragma once
// Gives the network what it needs from the screens and the phone, and missing tables their alert. Runs by itself at
// launch.
void fillNetworkHooks();
