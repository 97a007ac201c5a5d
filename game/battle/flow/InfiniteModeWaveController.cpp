/*
 * Holds the battle between two waves of an infinite run. A clear is remembered and pauses the
 * game; each card page counted afterwards loads a wave from the remembered group, and the last one
 * also announces it and ends the pause. The chest counter in the player's model moves on with
 * every clear.
 */
#include "game/battle/flow/InfiniteModeWaveController.h"

#include "game/battle/flow/InfiniteModeGameController.h"
#include "game/battle/flow/InfinityCardController.h"
#include "game/battle/view/UIMainGameplay.h"
#include "game/data/StageUtils.h"
#include "game/meta/StageController.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(InfiniteModeWaveController);

void InfiniteModeWaveController::OnStart() {
  InfinityCardController::OnEventPickCard.Subscribe(subs, [this](int remainingPage, bool isLoaded) {
    // Pages picked before the run arrive with isLoaded false and must not load a wave;
    // groupCleared_ is null until the first clear.
    if (isLoaded && groupCleared_) OnEventSpawnNextWave(remainingPage);
  });
}

void InfiniteModeWaveController::OnEventWaveClear(WaveGroupMonster& group, int wave) {
  WaveController::OnEventWaveClear(group, wave);
  groupCleared_ = &group;
  // A pause that still runs is kept: a second one would replace it in hold_, and SetupNewWave,
  // which ends only what hold_ refers to, would leave the first in force.
  if (!hold_ || hold_->IsEnded()) hold_ = GameController::instance->Pause(GameController::instance->disposableGame);
  CountForAchievement();
}

/// The chest for waves starts over when it is reached.
void InfiniteModeWaveController::CountForAchievement() {
  const int location = GameController::location();
  auto& model = GetPlayerModel<GameModeInfinityModel>();
  const int counter = model.infiniteModeWaveClearRx.Get() + 1;
  model.infiniteModeWaveClearRx = counter;
  int index = -1;
  for (const auto& chest : StageController::GetPartAttribute(PartType::mode_infinite, location)->chapterAchievements) {
    // Counts every chest, also those that the test passes over, because a claim is looked up by
    // the place in the list.
    ++index;
    if (chest.chapter_achieve_condition == ChapterAchieveConditionType::wave_clear_num &&
        chest.chapter_achieve_reward_payment_type == AchieveAdditionalRewardPaymentType::none &&
        counter >= chest.chapter_achieve_condition_value &&
        !StageController::IsChapterAchievementClaimed(PartType::mode_infinite, StageUtils::GetPart(location),
                                                      StageUtils::GetChapter(location), index))
      model.infiniteModeWaveClearRx = 0;
  }
  model.Save();
}

void InfiniteModeWaveController::OnEventSpawnNextWave(int remainingPage) {
  LoadNextWave(*groupCleared_, InfiniteModeGameController::GetWaveReached());
  if (remainingPage == 0) Bound(GameController::instance->disposableGame, SetupNewWave());
}

Task<> InfiniteModeWaveController::SetupNewWave() {
  auto& display = *UIMainGameplay::instance;
  co_await display.ShowBanner("name_infinite_mode_wave_start_notice_inform",
                              {InfiniteModeGameController::GetWaveReached()}, true);
  // The battle may have ended during the banner. The display then stays hidden and the pause is
  // left alone.
  if (GameController::instance->IsOver()) co_return;
  display.DisplayUI(true);
  hold_->End();
}
