/*
 * Turns the fixed shortcut columns of a row into a list without the unused ones.
 */
#include "game/data/TooltipConfig.h"

std::vector<TooltipShortcutType> TooltipConfigItem::shortcuts() const {
  std::vector<TooltipShortcutType> used(_shortcut_array.begin(), _shortcut_array.end());
  std::erase(used, TooltipShortcutType::none);
  return used;
}
