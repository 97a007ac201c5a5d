#pragma once
#include <string>
#include <string_view>

/// Bytes are kept in texts. What can't be read or has the wrong length throws.
namespace Crypto {

/// With "=" at the end.
std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);
/// 32 bytes.
std::string Sha256(std::string_view bytes);
/// 32 bytes that nobody can make without the key.
std::string Hmac(std::string_view bytes, std::string_view key);
std::string ToHex(std::string_view bytes);
/// Bytes that nobody can guess.
std::string Random(size_t count);
/// Takes as long however early they differ: nobody can guess a secret letter by letter.
bool IsSame(std::string_view a, std::string_view b);

/// AES-256 in CBC mode with PKCS7 padding: a key of 32 bytes, a start vector of 16.
std::string Encrypt(std::string_view bytes, std::string_view key, std::string_view iv);
std::string Decrypt(std::string_view bytes, std::string_view key, std::string_view iv);

}  // namespace Crypto
