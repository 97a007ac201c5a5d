/*
 * Judges from a table of opening hours whether a mode can be entered now, and words the refusal
 * when it can't. Both other answers rest on the row that GetTimes finds: without one a mode counts
 * as open and has no time remaining.
 */
#include "game/meta/ModeOpening.h"

#include "game/app/TimeText.h"
#include "game/data/ConfigManager.h"
#include "game/data/ContentsOpenTimeConfig.h"
#include "game/data/StagePartConfig.h"
#include "game/meta/TimeController.h"

const ContentsOpenTimeConfigItem* ModeOpening::GetTimes(PartType mode) {
  const auto parts = GetConfig<StagePartConfig>().GetConfigs(mode);
  const auto* times =
      parts.empty() ? nullptr : GetConfig<ContentsOpenTimeConfig>().GetConfig(parts.front()->index_name);
  // A row for all time counts as no row, so callers need only test for null.
  return times && times->time_type != TimeType::all_time ? times : nullptr;
}

Refusal ModeOpening::WhyClosed(PartType mode) {
  const auto* times = GetTimes(mode);
  if (!times || times->IsOpening(TimeController::UtcNow())) return {};
  const auto left = TimeRemaining(mode);
  // Closed with no time left means that it won't open again, so the text carries no countdown.
  if (!left) return "uitext_common_no_longer_available";
  return {mode == PartType::mode_endless ? "uitext_mode_is_not_available_for_entry_common"
                                         : "uitext_event_is_not_available_for_entry_common",
          {TimeText::Left(*left)}};
}

std::optional<int64_t> ModeOpening::TimeRemaining(PartType mode) {
  const auto* times = GetTimes(mode);
  return times ? times->TimeRemaining(TimeController::UtcNow()) : std::nullopt;
}
