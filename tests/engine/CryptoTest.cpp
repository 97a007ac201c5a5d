/*
 * Compares Crypto with known results for Base64, SHA-256 and AES, and checks that input of a wrong
 * shape throws instead of giving a result.
 */
#include <gtest/gtest.h>

#include "engine/base/Crypto.h"

using namespace std::string_literals;

TEST(Crypto, Base64) {
  // The s suffix keeps zero bytes, where a plain literal would end at the first one.
  for (auto& [bytes, text] :
       {std::pair{""s, ""s}, {"f"s, "Zg=="s}, {"fo"s, "Zm8="s}, {"foo"s, "Zm9v"s}, {"\0\xff\0"s, "AP8A"s}}) {
    EXPECT_EQ(Crypto::ToBase64(bytes), text);
    EXPECT_EQ(Crypto::FromBase64(text), bytes);
  }
  // A wrong length, a sign outside the alphabet, and nothing but padding.
  for (const char* text : {"Zg=", "Z!==", "===="}) EXPECT_THROW(Crypto::FromBase64(text), std::runtime_error) << text;
}

TEST(Crypto, Sha256) {
  EXPECT_EQ(Crypto::ToHex(Crypto::Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

TEST(Crypto, AesAsPublished) {
  // NIST SP 800-38A, F.2.5: the first block; the padding makes a second one.
  std::string key = Crypto::FromBase64("YD3rEBXKcb4rc67whX13gR81LAc7YQjXLZgQowkU3/Q=");
  std::string iv = Crypto::FromBase64("AAECAwQFBgcICQoLDA0ODw==");
  std::string plain = Crypto::FromBase64("a8G+4i5An5bpPX4Rc5MXKg==");
  std::string secret = Crypto::Encrypt(plain, key, iv);
  EXPECT_EQ(secret.size(), 32u);
  EXPECT_EQ(Crypto::ToHex(secret.substr(0, 16)), "f553c79a34da3cb5493954418e8de90d");
  EXPECT_EQ(Crypto::Decrypt(secret, key, iv), plain);
  // Ten bytes are padded to 16, which Base64 writes as 24 characters.
  EXPECT_EQ(Crypto::ToBase64(Crypto::Encrypt("1700000000", key, iv)).size(), 24u);
  // The key is one byte short here, and below the secret is no longer made of whole blocks.
  EXPECT_THROW(Crypto::Encrypt(plain, key.substr(1), iv), std::runtime_error);
  EXPECT_THROW(Crypto::Decrypt(secret.substr(1), key, iv), std::runtime_error);
}
