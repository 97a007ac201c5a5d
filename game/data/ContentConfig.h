/*
 * Holds the conditions that open each feature and finds a row by its ContentIndex. The condition's
 * value stays text in the row and is parsed anew on each call.
 */
#pragma once
#include <utility>

#include "game/data/BaseConfig.h"
#include "game/data/GuideEnums.h"
#include "game/data/StagePoint.h"

/// A feature of the game and what opens it.
struct ContentConfigItem {
  ContentIndex index = {};
  OpenContentType contents_type = {};
  HideType hide_type = HideType::none;
  OpenType open_type = {};
  // Read as one number, a pair or a stage point, so the caller must pick the method that fits the
  // row.
  std::string open_point = "0";
  COLUMNS(index, contents_type, hide_type, open_type, open_point)

  bool isOpen() const { return open_type != OpenType::not_open; }
  int32_t open_point_int_value() const;
  /// The number of the summon, and the level.
  std::pair<int32_t, int32_t> open_point_summon_value() const;
  // Parses the same text as a stage, from which GetLocation takes a single number.
  StagePoint GetFormatLocation() const { return StagePoint::Parse(open_point); }
  int32_t GetLocation() const { return GetFormatLocation().Location(); }
};

class ContentConfig : public BaseConfig<ContentConfigItem> {
 public:
  const Item* GetConfig(ContentIndex type) const { return byIndex_(*this, type); }

 private:
  Finder<&Item::index> byIndex_;
};
