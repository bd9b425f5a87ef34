#include "support/device.h"

#include <cctype>
#include <fstream>
#include <net/if.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>
#include <vector>

std::string MacUtils::getMacFromFile(const std::string& path) {
  std::ifstream file(path);
  for (std::string line; std::getline(file, line);) {
    std::string digits;
    for (char c : line)
      if (std::isxdigit(static_cast<unsigned char>(c))) digits += char(std::tolower(c));
    if (line.size() > 16 && digits.size() == 12) return digits;
  }
  return {};
}

std::string MacUtils::getMacFromWifi() {
  int socket = ::socket(AF_INET, SOCK_STREAM, 0);
  if (socket < 0) return {};
  ifconf list{};
  std::vector<ifreq> interfaces;
  if (ioctl(socket, SIOCGIFCONF, &list) == 0) { // tells the size needed
    interfaces.resize(list.ifc_len / sizeof(ifreq));
    list.ifc_req = interfaces.data();
    if (ioctl(socket, SIOCGIFCONF, &list) != 0) interfaces.clear();
  }
  std::string found;
  for (auto& interface : interfaces) {
    if (std::string_view(interface.ifr_name) == "lo" || ioctl(socket, SIOCGIFHWADDR, &interface) != 0) continue;
    for (int i = 0; i < 6; i++)
      for (int half : {interface.ifr_hwaddr.sa_data[i] >> 4, int(interface.ifr_hwaddr.sa_data[i])})
        found += "0123456789abcdef"[half & 15];
    break;
  }
  close(socket);
  return found;
}

std::string MacAddressUdid::macAddress() {
  auto address = MacUtils::getMacFromFile();
  return address.empty() ? MacUtils::getMacFromWifi() : address;
}

std::string MacAddressUdid::imitateDeviceIdentifer() {
  auto address = macAddress();
  return address.empty() ? "android_device" : address;
}
