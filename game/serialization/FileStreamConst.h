#pragma once
#include <string_view>

struct FileStreamConst {
  /// Masks every text of every file. It hides nothing from anybody who wants to know; it is part of the format and
  /// never changes, or older files become unreadable.
  static constexpr std::string_view xorEncryptionKey = "Vq7mK2xWd9RfZ4bT";
};
