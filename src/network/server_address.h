#pragma once
// Where the first server is: the one that tells the others. The package names it, unless this device keeps another one,
// or the platform names one for this start.
#include <string>

namespace ServerConfig {   // read anew each time
std::string getServerIp(); // "0" when nothing names it
int getServerPort();
bool isServerKept();                                                // on this device
bool setServerInfo(const std::string& ip, const std::string& port); // false when it could not be written
inline unsigned short accountPort = 20000;                          // of the account server, on the same host
inline unsigned short feedbackPort = 2600; // of the one that takes what players write, there too
} // namespace ServerConfig
