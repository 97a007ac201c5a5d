/*
 * Turns what the screen shows into sorted lines of text, so that two moments can be compared. Seen
 * walks both object trees through Read, and Difference subtracts one such list from another.
 */
#include "tests/game/ui/SeenScreen.h"

#include <algorithm>
#include <regex>

#include "engine/core/World.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizationController.h"

namespace {

// An object that is left out takes its children with it, because the return comes before the
// recursion.
void Read(const Object& object, std::vector<std::string>& lines) {
  // Matches 3:05, 5m 30s, and a number tied to d, h or min by a hard space.
  static const std::regex time("[0-9]+((:[0-9]{2})+|\u00a0(d|h|min)|([DHMdhm] [0-9]+)*[Ss])");
  // One mission counts minutes, and a pass its steps only when it is chosen.
  if (!object.IsActive() || object.HasName("txtMissionProgress") || object.HasName("sliderTrophy")) return;
  if (const auto* label = object.Get<Label>())
    lines.push_back(object.Path() + ": " + std::regex_replace(label->Text(), time, "?"));
  if (const auto* image = object.Get<Image>(); image && image->picture)
    lines.push_back(fmt::format("{}: {}, grey {}", object.Path(), image->picture.Address(), image->grey));
  for (const Object* child : object.Children()) Read(*child, lines);
}

}  // namespace

std::vector<std::string> Seen() {
  std::vector<std::string> lines;
  for (Lifetime lifetime : {Lifetime::scene, Lifetime::game}) Read(World::Root(lifetime), lines);
  // Difference needs sorted input, and the order of the tree would show there as a change.
  std::sort(lines.begin(), lines.end());
  return lines;
}

std::string Difference(const std::vector<std::string>& one, const std::vector<std::string>& other) {
  std::vector<std::string> lines;
  std::set_difference(one.begin(), one.end(), other.begin(), other.end(), std::back_inserter(lines));
  return fmt::format("{}", fmt::join(lines, "\n"));
}

void SpeakAnotherLanguage() {
  auto& texts = *LocalizationController::instance;
  const bool isEnglish = texts.CurrentLanguage() == Language::English;
  // Nothing here waits for the load to end.
  texts.LoadLocalizationData(isEnglish ? Language::German : Language::English).Detach();
}
