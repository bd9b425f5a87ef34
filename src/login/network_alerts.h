#pragma once
// Lets the network cover the screen and show its alerts, and missing tables show theirs. Called once, at launch.
void connectNetworkAlerts();
