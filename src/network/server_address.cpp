#include "network/server_address.h"

#include "engine/app/app.h"
#include "engine/core/text.h"
#include "support/local_files.h"

static const std::string file = "5D8B60131EF8E6670C0969AB49A849F9";

static eng::Ref<eng::Dict> kept() { return FSFileManager::readDictionaryFromFile(file, WritableFolder, BuiltInKey); }

static std::string entry(const char* key) {
  auto info = kept();
  if (!info) info = FSFileManager::readDictionaryFromFile("globalization/" + file, PackagedAssets, BuiltInKey);
  return info ? info->get(key).string() : "0";
}

std::string ServerConfig::getServerIp() {
  const std::string named = eng::platform().server();
  return named.empty() ? entry("Server_Ip") : named.substr(0, named.rfind(':'));
}
int ServerConfig::getServerPort() {
  const std::string named = eng::platform().server();
  return eng::toInt(named.empty() ? entry("Server_Port") : named.substr(named.rfind(':') + 1));
}
bool ServerConfig::isServerKept() { return bool(kept()); }

bool ServerConfig::setServerInfo(const std::string& ip, const std::string& port) {
  eng::Dict info;
  info.set("Server_Ip", ip);
  info.set("Server_Port", port);
  return FSFileManager::writeDictionaryToFile(info, file, WritableFolder, BuiltInKey);
}
