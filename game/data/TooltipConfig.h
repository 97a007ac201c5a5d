/*
 * Holds tooltip rows with their shortcuts and finds a row by its text index.
 */
#pragma once
#include "game/data/BaseConfig.h"

/// Where an item can be had.
struct TooltipConfigItem {
  static constexpr int SHORTCUT_COUNT = 10;

  std::string index;
  // Read it through shortcuts(), which skips the places set to none and keeps the order of the
  // rest.
  std::array<TooltipShortcutType, SHORTCUT_COUNT> _shortcut_array{};
  OutputDataType output_csv_data = OutputDataType::output;
  COLUMNS(index, _shortcut_array, output_csv_data)

  std::vector<TooltipShortcutType> shortcuts() const;
};

class TooltipConfig : public BaseConfig<TooltipConfigItem> {
 public:
  const Item* GetConfig(const std::string& index_tooltip) const { return byName_(*this, index_tooltip); }

 private:
  Finder<&Item::index> byName_;
};
