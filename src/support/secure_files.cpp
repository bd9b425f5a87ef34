#include "support/secure_files.h"

#include "engine/io/files.h"

#include <memory>
#include <openssl/evp.h>

namespace {

constexpr size_t block = 16;

std::string cipher(std::string_view bytes, const std::string& key, bool encrypt) {
  std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  auto* keyBytes = reinterpret_cast<const unsigned char*>(key.data());
  EVP_CipherInit_ex(context.get(), EVP_aes_256_ecb(), nullptr, keyBytes, nullptr, encrypt);
  EVP_CIPHER_CTX_set_padding(context.get(), 0);
  std::string result(bytes.size(), '\0');
  int written = 0;
  EVP_CipherUpdate(context.get(), reinterpret_cast<unsigned char*>(result.data()), &written,
                   reinterpret_cast<const unsigned char*>(bytes.data()), int(bytes.size()));
  return result;
}

} // namespace

AesCipher::AesCipher(std::string_view key) : key_(key) { key_.resize(32); }

std::string AesCipher::encryptString(std::string_view text) const {
  std::string padded(text.substr(0, text.find('\0')));
  padded.resize((padded.size() + block - 1) / block * block);
  return cipher(padded, key_, true);
}

std::optional<std::string> AesCipher::decryptString(std::string_view bytes) const {
  if (bytes.size() % block) return {};
  auto text = cipher(bytes, key_, false);
  text.resize(std::min(text.size(), text.find('\0')));
  return text;
}

eng::Value CCSecureFileUtils::readList(const std::string& path, std::string_view key) {
  auto text = readData(path, key);
  return text ? eng::files::parseList(*text) : eng::Value();
}
bool CCSecureFileUtils::writeList(const eng::Value& value, const std::string& path, std::string_view key) {
  return writeData(eng::files::printList(value), path, key);
}

std::optional<std::string> CCSecureFileUtils::readData(const std::string& path, std::string_view key) {
  auto bytes = eng::files::read(path);
  if (!bytes || bytes->empty()) return {};
  return AesCipher(key).decryptString(*bytes);
}
bool CCSecureFileUtils::writeData(std::string_view text, const std::string& path, std::string_view key) {
  return eng::files::write(path, AesCipher(key).encryptString(text));
}
