/*
 * Packs bytes as gzip within Base64 text and unpacks them again. Both directions go through Run,
 * which lets zlib fill one piece after another until the stream ends; the unique_ptr releases
 * zlib's state even when Run throws.
 */
#include "game/app/CompressionHelper.h"

#include <openssl/evp.h>
#include <zlib.h>

#include "engine/base/Log.h"

namespace {

constexpr int gzip = 15 + 16;  // the largest window, in the gzip format
constexpr size_t most = 16 << 20;

std::string ToBase64(const std::string& bytes) {
  // Each 3 bytes begun make 4 characters, and EVP_EncodeBlock adds a zero: 4 bytes need (4 + 2) /
  // 3 * 4 + 1 = 9, of which the resize below keeps 8.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
  int size = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                             reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
  text.resize(static_cast<size_t>(size));
  return text;
}

std::string FromBase64(std::string_view text) {
  std::string bytes(text.size() / 4 * 3 + 3, '\0');
  int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                             reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
  if (size < 0) throw Error("this is no Base64 text");
  // EVP_DecodeBlock counts the filling as decoded bytes: "QQ==" gives a size of 3, and its two '='
  // bring that down to the 1 real byte.
  size_t filling = text.size() - std::min(text.find_last_not_of('=') + 1, text.size());
  bytes.resize(static_cast<size_t>(size) - std::min(filling, static_cast<size_t>(size)));
  return bytes;
}

/// Runs `step` until it has made everything out of `bytes`.
template <class Step>
std::string Run(z_stream& stream, std::string_view bytes, Step step) {
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = static_cast<uInt>(bytes.size());
  std::string made;
  char piece[16384];
  int state = Z_OK;
  // The limit is looked at between pieces. Past it the loop ends with Z_OK in place of
  // Z_STREAM_END, which throws below, so a small input can't unpack into endless memory.
  while (state == Z_OK && made.size() <= most) {
    stream.next_out = reinterpret_cast<Bytef*>(piece);
    stream.avail_out = sizeof piece;
    state = step(&stream, Z_FINISH);
    // With Z_FINISH, inflate reports Z_BUF_ERROR whenever the output is full. With room left it
    // means that the input broke off, and that stays an error.
    if (state == Z_BUF_ERROR && stream.avail_out == 0) state = Z_OK;  // there is more to come
    made.append(piece, sizeof piece - stream.avail_out);
  }
  if (state != Z_STREAM_END) throw Error("compressed data is damaged or too large");
  return made;
}

}  // namespace

std::string StaticUtils::CompressionHelper::Compress(std::string_view data) {
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzip, 8, Z_DEFAULT_STRATEGY) != Z_OK)
    throw Error("there is no memory to compress");
  std::unique_ptr<z_stream, decltype(&deflateEnd)> end(&stream, deflateEnd);
  return ToBase64(Run(stream, data, deflate));
}

std::string StaticUtils::CompressionHelper::Decompress(std::string_view compressedData) {
  std::string bytes = FromBase64(compressedData);
  z_stream stream{};
  if (inflateInit2(&stream, gzip) != Z_OK) throw Error("there is no memory to decompress");
  std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, inflateEnd);
  return Run(stream, bytes, inflate);
}
