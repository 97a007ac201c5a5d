/*
 * Runs two tabs, one that sets mission progress and one that sets the summon level. The mission
 * tab makes a row for each mission type, and its mass button sends the largest progress for all of
 * them through the same input struct. The summon tab has a single row whose level is converted
 * into a number of summons before it is stored.
 */
#include "game/devtools/cheats/CheatToolTabMissionPresenter.h"

#include <limits>

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/SummonLevelConfig.h"
#include "game/devtools/Tell.h"
#include "game/meta/MissionController.h"
#include "game/state/PlayerModel.h"
#include "game/state/SummonModel.h"

COMPONENT(CheatToolTabMissionPresenter);
COMPONENT(CheatToolTabSummonPresenter);

namespace {

// The loops below cast 0 up to this count back to the enum, so its values must run without gaps
// from 0, with `count` last.
constexpr int missionTypes = static_cast<int>(MissionType::count);
constexpr int64_t most = std::numeric_limits<int64_t>::max();

}  // namespace

void CheatToolTabMissionPresenter::OnStart() {
  for (int i = 0; i < missionTypes; ++i) {
    const auto type = static_cast<MissionType>(i);
    auto& row = Instantiate<CheatToolSetValuePresenter>(setValueTemplates, *parent);
    row.Set(EnumName(type), {{most}}, [&row, type] { CheatToolMissionInput{{{type, row.GetValue()}}}.ClaimReward(); });
  }
  massAllMissions->Set([] { CheatToolMissionInput::CreateAllCompleteMission().ClaimReward(); });
}

CheatToolMissionInput CheatToolMissionInput::CreateAllCompleteMission() {
  CheatToolMissionInput input;
  for (int i = 0; i < missionTypes; ++i) input.dMissions[static_cast<MissionType>(i)] = most;
  return input;
}

void CheatToolMissionInput::ClaimReward() const {
  for (const auto& [type, progress] : dMissions) MissionController::SetProgress(type, progress, true);
  TellDone("Cheated mission successfully");
}

void CheatToolTabSummonPresenter::OnStart() {
  auto& row = Instantiate<CheatToolSetValuePresenter>(setValueTemplates, *parent);
  // GetInt reads the held value, so a number typed with points can't ask the level table for a row
  // beyond the maximum.
  row.Set("summon", {{GetConfig<SummonLevelConfig>().GetConfig(SummonType::summon)->MAX_LEVEL()}},
          [&row] { CheatToolSummonInput{{{SummonType::summon, row.GetInt()}}}.ClaimReward(); });
}

void CheatToolSummonInput::ClaimReward() const {
  auto& model = GetPlayerModel<SummonModel>();
  // The model stores how many summons were made, not a level, so the level is translated into the
  // count that leads to it.
  for (const auto& [type, level] : dLevel)
    model.SetSummonCount(GetConfig<SummonLevelConfig>().GetConfig(type)->GetCountPrevLevel(level));
  model.Save();
}
