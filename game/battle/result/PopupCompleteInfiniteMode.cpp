/*
 * Shows how far an infinite run came. Setup has to be called by whoever opens the popup: it fills
 * floor, record and chest progress from the player's model, then starts the ranking, which later
 * asks LocalRankText for its wording.
 */
#include "game/battle/result/PopupCompleteInfiniteMode.h"

#include <algorithm>

#include "game/app/RichTextHelper.h"
#include "game/battle/flow/GameController.h"
#include "game/meta/BattleChoice.h"
#include "game/meta/StageController.h"
#include "game/services/LeaderboardData.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(PopupCompleteInfiniteMode);

void PopupCompleteInfiniteMode::Setup(int currentRecord, bool isNewRecord) {
  const auto& model = GetPlayerModel<GameModeInfinityModel>();
  // A run begun on floor 11 with a record of 5 reached 11 + 5 - 1 = 15.
  const int floor = BattleChoice::waveStartRx.Get() + currentRecord - 1;  // the floors of a run count from 1
  txtFloor->SetKeyAndParameters("uitext_run_floor", {floor});
  txtTitleWaveCleared->SetKeyAndParameters("name_infinite_mode_title_wave", {model.infiniteModeWaveClearRx.Get()});
  textHighestRecord->SetText(fmt::format("{}", model.infiniteModeHighestClearRx.Get()));
  objNewRecord->SetActive(isNewRecord && floor > 1);  // to stand on the first floor is no feat
  txtChallenge->SetText(fmt::format("{}", model.infiniteModeEnterCountRx.Get()));
  const auto* chapter = StageController::GetPartAttribute(PartType::mode_infinite, GameController::location());
  // Only the first box counts, and the loop ends with it. Without one the progress widgets keep
  // what they had.
  for (const auto& reward : chapter->chapterAchievements) {
    if (!reward.IsBox()) continue;
    const int goal = reward.chapter_achieve_condition_value;
    // Held within the goal, so 37 waves towards 30 read 30/30.
    const int held = std::clamp(model.infiniteModeWaveClearRx.Get(), 0, goal);
    txtRewardProgressBox->SetText(fmt::format("{}/{}", held, goal));
    imgRewardProgress->SetRange(0, static_cast<float>(goal));
    imgRewardProgress->SetValueSilently(static_cast<float>(held));
    break;
  }
  ShowRanking(LeaderboardType::infinite_mode).Detach();
}

/// Only a fall is worth its arrows.
std::string PopupCompleteInfiniteMode::LocalRankText(int now, int before) const {
  // Passing the same rank twice makes the base see no change and print the plain number. From 8 to
  // 5 gives "5"; from 5 to 8 gives 5, arrow, 8 and the difference of 3.
  if (before == 0 || now <= before) return RunEndPopup::LocalRankText(now, now);
  static const std::string arrow = RichTextHelper::GetSpriteName(RichTextHelper::STAT_ARROW_RICH_TAG);
  return fmt::format("{} {} {} ({} {})", before, arrow, now, arrow, now - before);
}
