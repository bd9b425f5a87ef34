/*
 * Checks how the address of a network card is read from a file and brought into twelve small
 * hexadecimal digits without colons, and that an identifier is there whatever the machine has.
 */
#include "engine/io/files.h"
#include "support/device.h"

#include <filesystem>
#include <gtest/gtest.h>

TEST(Device, ReadsTheAddressOfTheNetworkCard) {
  // The process number keeps test runs at the same time from sharing a file.
  std::string path = std::filesystem::temp_directory_path() / ("device_test." + std::to_string(getpid()));
  for (auto [bytes, address] : {std::pair{"0A:1b:2C:3d:4E:5f\n", "0a1b2c3d4e5f"},
                                {"0A:1b:2C:3d:4E\n", ""}, // too short
                                {"junk\n0A:1b:2C:3d:4E:5f", "0a1b2c3d4e5f"},
                                {"", ""}}) {
    eng::files::write(path, bytes);
    EXPECT_EQ(MacUtils::getMacFromFile(path), address) << bytes;
  }
  std::filesystem::remove(path);
  EXPECT_EQ(MacUtils::getMacFromFile(path), "");
  auto own = MacUtils::getMacFromWifi(); // what this machine has
  EXPECT_TRUE(own.empty() || own.size() == 12) << own;
  EXPECT_FALSE(MacAddressUdid::imitateDeviceIdentifer().empty());
}
