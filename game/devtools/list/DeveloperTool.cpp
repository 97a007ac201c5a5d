#include "game/devtools/list/DeveloperTool.h"

#include <algorithm>

#include "game/battle/flow/GameController.h"
#include "game/ui/shell/MenuController.h"

namespace {

/// A function's own, as the tools of other files enter themselves before this one's variables begin.
std::vector<const DeveloperTool*>& Tools() {
  static std::vector<const DeveloperTool*> tools;
  return tools;
}

}  // namespace

DeveloperTool::DeveloperTool(std::string name, Place place, std::function<void()> open)
    : name(std::move(name)), place(place), open(std::move(open)) {
  Tools().push_back(this);
}

bool DeveloperTool::CanOpen() const {
  return place == anywhere ||
         (place == menu ? static_cast<bool>(MenuController::instance) : static_cast<bool>(GameController::instance));
}

std::vector<const DeveloperTool*> DeveloperTool::All() {
  std::vector<const DeveloperTool*> sorted = Tools();
  std::ranges::sort(sorted, {}, &DeveloperTool::name);
  return sorted;
}
