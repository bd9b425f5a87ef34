#pragma once
#include "network/manager.h"

// What the phone and the publisher's SDK tell about the device. An unknown fact is "0".
ClientFacts deviceInformation();
