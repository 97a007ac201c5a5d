/*
 * Wraps OpenSSL's hashes, AES, Base64 and random numbers so that bytes go in and out as texts.
 * Encrypt and Decrypt share Run and differ only in its direction. Texts that OpenSSL writes into
 * get their size beforehand, and are cut to what was written where the length isn't known until
 * then.
 */
#include "engine/base/Crypto.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <memory>

#include "engine/base/Log.h"

namespace {

const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string Run(std::string_view bytes, std::string_view key, std::string_view iv, bool encrypt) {
  // OpenSSL takes bare pointers and would read past the end of a shorter key or start vector.
  if (key.size() != 32) throw Error("a key of {} bytes, where 32 are needed", key.size());
  if (iv.size() != 16) throw Error("a start vector of {} bytes, where 16 are needed", iv.size());
  std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  // PKCS7 adds 1 to 16 bytes, so there must be room for a whole block more: 16 bytes become 32.
  std::string result(bytes.size() + 16, '\0');
  int size = 0, rest = 0;
  bool good =
      EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, Bytes(key), Bytes(iv), encrypt) == 1 &&
      EVP_CipherUpdate(context.get(), Bytes(result), &size, Bytes(bytes), static_cast<int>(bytes.size())) == 1 &&
      EVP_CipherFinal_ex(context.get(), Bytes(result) + size, &rest) == 1;
  if (!good) throw Error("this can't be {}", encrypt ? "encrypted" : "decrypted with that key");
  // Both calls write a part: 20 bytes encrypt to 16 from the update and 16 from the final call.
  result.resize(static_cast<size_t>(size + rest));
  return result;
}

}  // namespace

std::string Crypto::ToBase64(std::string_view bytes) {
  // Every 3 bytes begun make 4 letters: 4 bytes give 8.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // and a zero at its end
  text.resize(static_cast<size_t>(EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()))));
  return text;
}

std::string Crypto::FromBase64(std::string_view text) {
  std::string bytes(text.size() / 4 * 3 + 3, '\0');
  int size = EVP_DecodeBlock(Bytes(bytes), Bytes(text), static_cast<int>(text.size()));
  // OpenSSL decodes each "=" as a zero byte: "TQ==" gives 3 bytes, of which 2 are filling and 1
  // stays.
  size_t filling = text.size() - (text.find_last_not_of('=') + 1);
  if (size < 0 || filling > 2) throw Error("this is no Base64 text");
  bytes.resize(static_cast<size_t>(size) - filling);
  return bytes;
}

std::string Crypto::Sha256(std::string_view bytes) {
  std::string hash(32, '\0');
  EVP_Digest(bytes.data(), bytes.size(), Bytes(hash), nullptr, EVP_sha256(), nullptr);
  return hash;
}

std::string Crypto::Hmac(std::string_view bytes, std::string_view key) {
  std::string code(32, '\0');
  HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), Bytes(bytes), bytes.size(), Bytes(code), nullptr);
  return code;
}

std::string Crypto::ToHex(std::string_view bytes) {
  std::string text;
  // Unsigned, so that bytes from 128 up don't turn negative. A byte of 10 gives "0a".
  for (char byte : bytes) text += fmt::format("{:02x}", static_cast<unsigned char>(byte));
  return text;
}

std::string Crypto::Random(size_t count) {
  std::string bytes(count, '\0');
  // Without this check a failure would hand out zeros as if they were random.
  if (RAND_bytes(Bytes(bytes), static_cast<int>(count)) != 1) throw Error("this machine gives no random numbers");
  return bytes;
}

bool Crypto::IsSame(std::string_view a, std::string_view b) {
  // The sizes come first because CRYPTO_memcmp reads equally many bytes from both.
  return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

std::string Crypto::Encrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
  return Run(bytes, key, iv, true);
}
std::string Crypto::Decrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
  return Run(bytes, key, iv, false);
}
