#pragma once
// Where the first server is: the one that tells the others. The package names it, unless this device keeps another one.
#include <string>

namespace ServerConfig { // read anew each time
std::string getServerIp(); // "0" when nothing names it
int getServerPort();
bool setServerInfo(const std::string& ip, const std::string& port); // false when it could not be written
} // namespace ServerConfig
