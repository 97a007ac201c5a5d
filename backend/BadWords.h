#pragma once
#include <string>
#include <vector>

namespace backend {

/// What nobody shall be called, in large or small letters. Latin words count whole, for Ignazio is a good name; scripts
/// that don't part their words are searched for every one.
class BadWords {
 public:
  /// One a line, in small letters.
  explicit BadWords(const std::string& lines);

  bool AreIn(const std::string& text) const { return Starred(text) != text; }
  /// With stars in their place.
  std::string Starred(const std::string& text) const;

 private:
  std::vector<std::string> words_;
};

}  // namespace backend
