#include "game/meta/ModeOpening.h"

#include "game/data/ConfigManager.h"
#include "game/data/ContentsOpenTimeConfig.h"
#include "game/data/StagePartConfig.h"
#include "game/meta/TimeController.h"

const ContentsOpenTimeConfigItem* ModeOpening::GetTimes(PartType mode) {
  const auto parts = GetConfig<StagePartConfig>().GetConfigs(mode);
  const auto* times = parts.empty() ? nullptr : GetConfig<ContentsOpenTimeConfig>().GetConfig(parts.front()->index_name);
  return times && times->time_type != TimeType::all_time ? times : nullptr;
}

bool ModeOpening::IsOpen(PartType mode) {
  const auto* times = GetTimes(mode);
  return !times || times->IsOpening(TimeController::UtcNow());
}

std::optional<int64_t> ModeOpening::TimeRemaining(PartType mode) {
  const auto* times = GetTimes(mode);
  return times ? times->TimeRemaining(TimeController::UtcNow()) : std::nullopt;
}
