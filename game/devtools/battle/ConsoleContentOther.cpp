/*
 * Binds the battle's speed to a slider and a label, in both directions, and lets an endless battle
 * jump to a typed wave. The wave part is shown and bound only if the battle is endless when the
 * page starts.
 */
#include "game/devtools/battle/ConsoleContentOther.h"

#include "game/battle/flow/EndlessModeWaveController.h"
#include "game/battle/flow/GameController.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/devtools/TypedNumber.h"

COMPONENT(ConsoleContentOther);

void ConsoleContentOther::OnStart() {
  ApplyGameSpeed();
  ApplyEndlessMode();
}

void ConsoleContentOther::ApplyGameSpeed() {
  GameController& game = *GameController::instance;
  sliderGameSpeed->SetRange(1, 3);
  sliderGameSpeed->onChange.Subscribe(subs, [&game](float speed) {
    // The cast drops the fraction, so a slider at 2.7 asks for speed 2. During a pause the slider
    // sets nothing.
    if (!game.isGamePausedRx().Get()) game.SetGameSpeed(static_cast<GameSpeedType>(speed));
  });
  Combine(game.isGamePausedRx(), static_cast<const Observable<GameSpeedType>&>(game.gameSpeedRx))
      .Subscribe(subs, [this](bool isPaused, GameSpeedType speed) {
        txtGameSpeed->SetText(fmt::format("game speed : {}{}", EnumName(speed), isPaused ? "[PAUSED]" : ""));
        // Silent, so that showing the speed doesn't come back through onChange as a new request.
        sliderGameSpeed->SetValueSilently(SpeedTypeExtension::ToSpeedFormat(speed));
      });
}

void ConsoleContentOther::ApplyEndlessMode() {
  const bool isEndless = GameController::partType() == PartType::mode_endless;
  objEndlessWave->SetActive(isEndless);
  if (!isEndless) return;
  btnApplyEndlessWave->onClick.Subscribe(subs, [this] {
    constexpr int most = 2'000'000'000;  // the game counts on from there
    const std::optional<int> wave = TypedNumber<int>(*inputFieldEndlessWave);
    if (!wave) return;
    // Zeroed before the new count goes out, so that its listeners don't add the old extra.
    EndlessModeWaveController::waveAdd = 0;
    // A typed 2,100,000,000 becomes 2,000,000,000, which leaves room below the int's maximum for
    // further waves.
    WaveController::instance->waveClearRx = std::min(*wave, most);
    WaveController::instance->waveClearRx.Notify();  // the same number counts differently without what was added
  });
}
