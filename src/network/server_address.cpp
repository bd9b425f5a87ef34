#include "network/server_address.h"

#include "engine/core/text.h"
#include "support/local_files.h"

static const std::string file = "5D8B60131EF8E6670C0969AB49A849F9";

static std::string entry(const char* key) {
  auto info = FSFileManager::readDictionaryFromFile(file, WritableFolder, BuiltInKey);
  if (!info) info = FSFileManager::readDictionaryFromFile("globalization/" + file, PackagedAssets, BuiltInKey);
  return info ? info->get(key).string() : "0";
}

std::string ServerConfig::getServerIp() { return entry("Server_Ip"); }
int ServerConfig::getServerPort() { return eng::toInt(entry("Server_Port")); }

bool ServerConfig::setServerInfo(const std::string& ip, const std::string& port) {
  eng::Dict info;
  info.set("Server_Ip", ip);
  info.set("Server_Port", port);
  return FSFileManager::writeDictionaryToFile(info, file, WritableFolder, BuiltInKey);
}
