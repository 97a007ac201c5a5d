/*
 * Packs text with zlib and writes it as Base64, and undoes both. Compress and Decompress each set
 * up a stream in the same gzip format and leave the loop to Run, which collects the output in
 * pieces until zlib reports the end of the stream. Failures leave as exceptions.
 */
#include "game/spare/CompressionHelper.h"

#include <zlib.h>

#include "engine/base/Crypto.h"
#include "engine/base/Log.h"

namespace {

constexpr int gzip = 15 + 16;  // the largest window, in the gzip format
constexpr size_t most = 16 << 20;

/// Runs `step` until it has made everything out of `bytes`.
template <class Step>
std::string Run(z_stream& stream, std::string_view bytes, Step step) {
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = static_cast<uInt>(bytes.size());
  std::string made;
  char piece[16384];
  int state = Z_OK;
  while (state == Z_OK && made.size() <= most) {
    stream.next_out = reinterpret_cast<Bytef*>(piece);
    stream.avail_out = sizeof piece;
    state = step(&stream, Z_FINISH);
    // Under Z_FINISH, inflate answers Z_BUF_ERROR when the piece is full. With room left in it the
    // input has ended too soon, and the error stands.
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
  // Ends the stream on every way out, also when Run throws; the struct itself lies on the stack.
  std::unique_ptr<z_stream, decltype(&deflateEnd)> end(&stream, deflateEnd);
  return Crypto::ToBase64(Run(stream, data, deflate));
}

std::string StaticUtils::CompressionHelper::Decompress(std::string_view compressedData) {
  // The stream points into this text, so it has to live until Run is done.
  std::string bytes = Crypto::FromBase64(compressedData);
  z_stream stream{};
  if (inflateInit2(&stream, gzip) != Z_OK) throw Error("there is no memory to decompress");
  std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, inflateEnd);
  return Run(stream, bytes, inflate);
}
