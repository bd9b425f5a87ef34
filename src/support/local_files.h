#pragma once
// All local files of the game: below a few root folders, under hashed names, through the encrypted store.
#include "engine/core/value.h"

#include <optional>
#include <string>
#include <string_view>

enum tFSDirectoryType { WritableFolder, CacheFolder, TmpFolder, LibsFolder, PackagedAssets }; // the last is read-only
enum tFSEnDecryptType { BuiltInKey, DeviceKey, PlainNames }; // with plain names nothing is read or written

class FSDirectoryManager {
public:
  static std::string getRootDirectoryByType(tFSDirectoryType type); // ends in "/"; made when it is missing
  static std::string getFileDirectoryByType(const std::string& name, tFSDirectoryType type);
  static bool creatChildDirectoryAtPath(const std::string& name,
                                        tFSDirectoryType type); // false when it was there already
  static bool existFileAtPath(const std::string& name, tFSDirectoryType type, bool* isFolder = nullptr);
};

class FSFileManager {
public:
  // The folder as it is, and the name as its digest; "" for a path without folder.
  static std::string hashFileName(const std::string& path);
  // The key of this device's own files.
  static std::string getMd5Key(std::string_view fileKey);

  // None for a missing, empty or foreign file.
  static eng::Ref<eng::List> readArrayFromFile(const std::string& name, tFSDirectoryType type, tFSEnDecryptType kind);
  static eng::Ref<eng::Dict> readDictionaryFromFile(const std::string& name, tFSDirectoryType type,
                                                    tFSEnDecryptType kind);
  static std::optional<std::string> readStringFromFile(const std::string& name, tFSDirectoryType type,
                                                       tFSEnDecryptType kind);
  static bool writeStringToFile(std::string_view text, const std::string& name, tFSDirectoryType type,
                                tFSEnDecryptType kind);
  static bool writeArrayToFile(eng::List& array, const std::string& name, tFSDirectoryType type, tFSEnDecryptType kind);
  static bool writeDictionaryToFile(eng::Dict& dictionary, const std::string& name, tFSDirectoryType type,
                                    tFSEnDecryptType kind);

  static bool existFileAtPath(const std::string& name, tFSDirectoryType type, tFSEnDecryptType kind,
                              bool* isFolder = nullptr);
  static bool deleteFileAtPath(const std::string& name, tFSDirectoryType type, tFSEnDecryptType kind);
  static bool renameFileAtPath(const std::string& from, const std::string& to, tFSDirectoryType type,
                               tFSEnDecryptType kind); // replaces the target
  static bool copyDirAtPath(const std::string& from, const std::string& to, tFSDirectoryType type,
                            tFSEnDecryptType kind);
  static bool deleteDirAtPath(const std::string& path); // empties a folder by full path
};
