#pragma once
// Tells devices apart by the address of their network card, 12 lower-case digits.
#include <string>

namespace MacUtils { // "" when there is none
std::string getMacFromFile(const std::string& path = "/sys/class/net/wlan0/address");
std::string getMacFromWifi(); // of the first network interface that has one
} // namespace MacUtils

namespace MacAddressUdid {
std::string macAddress(); // "" when none can be read
std::string imitateDeviceIdentifer();
} // namespace MacAddressUdid
