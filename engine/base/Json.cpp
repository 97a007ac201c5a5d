/*
 * Parses JSON from two kinds of source: a text from outside that fails comes back discarded, while
 * a content file that fails throws.
 */
#include "engine/base/Json.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace {

/// Of one object; one colon outside of quotes stands for each.
bool HasTooManyMembers(const std::string& text) {
  constexpr int most = 1000;
  std::vector<int> members;  // of each object that is open
  for (size_t i = 0; i < text.size(); ++i) {
    // Quoted text is skipped, including escaped quotes, so that colons and braces in it don't
    // count.
    if (text[i] == '"') {
      while (++i < text.size() && text[i] != '"')
        if (text[i] == '\\') ++i;
    } else if (text[i] == '{') {
      members.push_back(0);
    } else if (text[i] == '}' && !members.empty()) {
      // Counting goes on with the object around the closed one.
      members.pop_back();
    } else if (text[i] == ':' && !members.empty() && ++members.back() > most) {
      return true;
    }
  }
  return false;
}

}  // namespace

Json ParseForeign(const std::string& text) {
  // The count must come first, since the slow comparing happens inside the parser.
  return HasTooManyMembers(text) ? Json(Json::value_t::discarded) : Json::parse(text, nullptr, false);
}

Json ReadJsonContent(const std::string& file) {
  std::string text = Files::ReadContent(file);
  try {
    return Json::parse(text, nullptr, true, true);
  } catch (const Json::exception& error) {
    throw Error("{}: {}", file, error.what());
  }
}
