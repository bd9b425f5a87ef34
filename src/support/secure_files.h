#pragma once
// Property lists and texts, each block of 16 bytes encrypted with AES-256 by itself. There is no header: the text ends
// at its first zero byte, and zeros fill the last block.
#include "engine/core/value.h"

#include <optional>
#include <string>
#include <string_view>

class AesCipher {
public:
  explicit AesCipher(std::string_view key); // its first 32 bytes
  std::string encryptString(std::string_view text) const;
  // None for what cannot come from encryptString().
  std::optional<std::string> decryptString(std::string_view bytes) const;

private:
  std::string key_;
};

class CCSecureFileUtils {
public:
  static eng::Value readList(const std::string& path, std::string_view key);
  static bool writeList(const eng::Value& value, const std::string& path, std::string_view key);
  static std::optional<std::string> readData(const std::string& path,
                                             std::string_view key); // none when missing or empty
  static bool writeData(std::string_view text, const std::string& path, std::string_view key);
};
