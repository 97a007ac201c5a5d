#pragma once
#include <string>
#include <string_view>

/// Texts made small enough to be sent: gzip, then Base64.
namespace StaticUtils::CompressionHelper {

std::string Compress(std::string_view data);
/// Throws when it is no such text, or holds more than 16 MB.
std::string Decompress(std::string_view compressedData);

}  // namespace StaticUtils::CompressionHelper
