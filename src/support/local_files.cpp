#include "support/local_files.h"

#include "engine/core/clock.h"
#include "engine/io/files.h"
#include "support/secure_files.h"
#include "support/text.h"

namespace files = eng::files;

std::string FSDirectoryManager::getRootDirectoryByType(tFSDirectoryType type) {
  auto below = [](const char* folder) {
    auto path = files::writable() + folder;
    files::makeFolder(path);
    return path;
  };
  switch (type) {
  case CacheFolder: return below("cache/");
  case TmpFolder: return below("tmp/");
  case LibsFolder: return below("libs/");
  case PackagedAssets: return "assets/";
  default: return files::writable();
  }
}

std::string FSDirectoryManager::getFileDirectoryByType(const std::string& name, tFSDirectoryType type) {
  return getRootDirectoryByType(type) + name;
}

bool FSDirectoryManager::creatChildDirectoryAtPath(const std::string& name, tFSDirectoryType type) {
  auto path = getFileDirectoryByType(name, type);
  return !files::isFolder(path) && files::makeFolder(path);
}

bool FSDirectoryManager::existFileAtPath(const std::string& name, tFSDirectoryType type, bool* isFolder) {
  auto path = getFileDirectoryByType(name, type);
  bool folder = files::isFolder(path);
  bool exists = folder || files::exists(path);
  if (isFolder && exists) *isFolder = folder;
  return exists;
}

std::string FSFileManager::hashFileName(const std::string& path) {
  size_t end = path.find_last_of("/\\");
  if (end == std::string::npos || end == 0) return {};
  auto name = path.substr(end + 1);
  return path.substr(0, end) + "/" + (name.empty() ? "" : CCStringExtend::getStringMd5(name));
}

std::string FSFileManager::getMd5Key(std::string_view fileKey) {
  return CCStringExtend::getStringMd5(DEVICE_IDENTIFIER DEVICE_KEY_SEPARATOR + std::string(fileKey));
}

namespace {

bool encrypted(tFSEnDecryptType kind) { return kind == BuiltInKey || kind == DeviceKey; }
std::string keyOf(tFSEnDecryptType kind) { return kind == DeviceKey ? FSFileManager::getMd5Key(FILE_KEY) : FILE_KEY; }

std::string storedPath(const std::string& name, tFSDirectoryType type, tFSEnDecryptType kind) {
  auto path = FSDirectoryManager::getFileDirectoryByType(name, type);
  return kind == PlainNames ? path : FSFileManager::hashFileName(path);
}
// Lists and dictionaries in the package keep their plain names; texts do not.
std::string listPath(const std::string& name, tFSDirectoryType type) {
  return storedPath(name, type, type == PackagedAssets ? PlainNames : BuiltInKey);
}

eng::Value readList(const std::string& name, tFSDirectoryType type, tFSEnDecryptType kind) {
  return encrypted(kind) ? CCSecureFileUtils::readList(listPath(name, type), keyOf(kind)) : eng::Value();
}
bool writeList(const eng::Value& value, const std::string& name, tFSDirectoryType type, tFSEnDecryptType kind) {
  return encrypted(kind) && CCSecureFileUtils::writeList(value, listPath(name, type), keyOf(kind));
}

} // namespace

eng::Ref<eng::List> FSFileManager::readArrayFromFile(const std::string& name, tFSDirectoryType type,
                                                     tFSEnDecryptType kind) {
  return readList(name, type, kind).list();
}
eng::Ref<eng::Dict> FSFileManager::readDictionaryFromFile(const std::string& name, tFSDirectoryType type,
                                                          tFSEnDecryptType kind) {
  return readList(name, type, kind).dict();
}
std::optional<std::string> FSFileManager::readStringFromFile(const std::string& name, tFSDirectoryType type,
                                                             tFSEnDecryptType kind) {
  if (!encrypted(kind)) return {};
  return CCSecureFileUtils::readData(storedPath(name, type, kind), keyOf(kind));
}
bool FSFileManager::writeStringToFile(std::string_view text, const std::string& name, tFSDirectoryType type,
                                      tFSEnDecryptType kind) {
  return encrypted(kind) && CCSecureFileUtils::writeData(text, storedPath(name, type, kind), keyOf(kind));
}
bool FSFileManager::writeArrayToFile(eng::List& array, const std::string& name, tFSDirectoryType type,
                                     tFSEnDecryptType kind) {
  return writeList(&array, name, type, kind);
}
bool FSFileManager::writeDictionaryToFile(eng::Dict& dictionary, const std::string& name, tFSDirectoryType type,
                                          tFSEnDecryptType kind) {
  return writeList(&dictionary, name, type, kind);
}

bool FSFileManager::existFileAtPath(const std::string& name, tFSDirectoryType type, tFSEnDecryptType kind,
                                    bool* isFolder) {
  return FSDirectoryManager::existFileAtPath(kind == PlainNames ? name : CCStringExtend::getStringMd5(name), type,
                                             isFolder);
}

bool FSFileManager::deleteFileAtPath(const std::string& name, tFSDirectoryType type, tFSEnDecryptType kind) {
  auto path = storedPath(name, type, kind);
  return !files::isFolder(path) && files::remove(path);
}

bool FSFileManager::renameFileAtPath(const std::string& from, const std::string& to, tFSDirectoryType type,
                                     tFSEnDecryptType kind) {
  auto source = storedPath(from, type, kind), target = storedPath(to, type, kind);
  if (files::isFolder(target)) { // nothing is emptied for a rename that cannot work
    if (!files::isFolder(source) || source == target) return false;
    deleteDirAtPath(target);
  }
  return files::rename(source, target);
}

bool FSFileManager::copyDirAtPath(const std::string& from, const std::string& to, tFSDirectoryType type,
                                  tFSEnDecryptType kind) {
  auto source = storedPath(from, type, kind), target = storedPath(to, type, kind);
  bool copied = files::copyTree(source, target);
  if (!copied) eng::log("files", eng::Error, "cannot copy %s to %s", source, target);
  return copied;
}

bool FSFileManager::deleteDirAtPath(const std::string& path) { return files::emptyFolder(path); }
