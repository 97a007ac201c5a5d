// A drawing that can't be read is a hole in the game, and a colour with a digit too few another colour.
#include "engine/base/Files.h"
#include "engine/draw/Svg.h"
#include "tools/tables/Check.h"

namespace {

/// Ids that a drawing names look the same: href="#sky".
bool IsMistypedColour(std::string_view word) {
  return word.size() > 3 && word.size() != 6 && word.find_first_not_of("0123456789abcdefABCDEF") == word.npos;
}

void CheckColours(const std::string& file, Report& report) {
  const std::string text = Files::ReadContent(file);
  for (size_t at = text.find("\"#"); at != text.npos; at = text.find("\"#", at + 1)) {
    const std::string_view word(text.data() + at + 2, std::min(text.find('"', at + 1), text.size()) - at - 2);
    if (IsMistypedColour(word)) report.wrong.push_back(fmt::format("{}: \"#{}\" is no colour", file, word));
  }
}

}  // namespace

void CheckDrawings(Report& report) {
  for (const std::string& name : Files::ContentNames("", ".svg")) try {
      Svg::PartsOf(name + ".svg");
      CheckColours(name + ".svg", report);
    } catch (const std::exception& error) {
      report.wrong.push_back(error.what());
    }
}
