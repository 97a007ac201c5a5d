/*
 * Lists the endless stages of the part that the mode's first location belongs to, one cell for
 * each, and begins a run at the one that is tapped. Waves are kept by element rather than by
 * location, so a location is first turned into its element and then into its progress. A stage
 * without progress leads straight to Runs::Begin at wave 1; otherwise a second popup offers the
 * latest and the highest wave.
 */
#include "game/ui/menu/runs/PopupSelectElementEndless.h"

#include <algorithm>

#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/data/StageConfig.h"
#include "game/data/StageUtils.h"
#include "game/meta/StageController.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/runs/RunPanel.h"

COMPONENT(PopupSelectElementEndless);
COMPONENT(ItemSelectElementEndlessPresenter);
COMPONENT(PopupContinueEndlessMode);

namespace {

constexpr PartType endless = PartType::mode_endless;

// The location has to be a stage of the endless mode, since the result of GetStage is used at
// once.
ElementalType ElementAt(int location) {
  return StageController::GetStage(endless, location)->GetElementByMonGroupInEndlessMode();
}
// Gives a reference, not a copy: the subscriptions below hold on to it and read later values
// through it.
auto& ProgressAt(int location) {
  return GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(ElementAt(location));
}

}  // namespace

void PopupSelectElementEndless::OnStart() {
  PopupElemental::OnStart();
  const int part = StageUtils::GetPart(StageController::GetFirstLocation(endless));
  for (int location : StageController::GetStages(endless, part))
    Instantiate<ItemSelectElementEndlessPresenter>(itemSelectTemplate, *parentItemSelectElement).Setup(location);
}

void ItemSelectElementEndlessPresenter::Setup(int location) {
  const ElementalType element = ElementAt(location);
  const auto& progress = ProgressAt(location);
  localizedTitle->SetKey(LocalizedHelper::GetKeyElementalEndlessMode(element));
  localizedTitle->label().SetColor(scriptableElementalColor->GetColorByElemental(element));
  localizedDescription->SetKey(LocalizedHelper::GetKeyDescriptionEndlessMode(element));
  // currentWave is a plain value, so it is read again whenever highestWaveRx fires.
  progress.highestWaveRx.Subscribe(subs, [this, element, &progress](int highest) {
    localizedHighWave->SetKeyAndParameters(LocalizedHelper::GetKeyHighestWaveEndlessMode(element), {highest});
    localizedCurrentWave->SetKeyAndParameters(LocalizedHelper::GetKeyCurrentWaveEndlessMode(element),
                                              {progress.currentWave});
  });
  imgElementIcon->SetPicture(AssetManager::instance->LoadSpriteIconElement(element));
  btnEnter->onClick.Subscribe(subs, [this, location] { Enter(location).Detach(); });
}

Task<> ItemSelectElementEndlessPresenter::Enter(int location) {
  const auto& progress = ProgressAt(location);
  // Both have to be 0: a currentWave of 0 with a highest wave of 12 still opens the popup.
  if (progress.currentWave == 0 && progress.highestWaveRx.Get() == 0) {
    Runs::Begin(endless, location, 1);
    co_return;
  }
  // Lives until the coroutine ends, so the button stays busy while the popup opens.
  BusyGuard busy(btnEnter);
  auto popup = co_await PopupManager::instance->OpenPopup<PopupContinueEndlessMode>();
  popup->Setup(location);
}

void PopupContinueEndlessMode::Setup(int location) {
  const ElementalType element = ElementAt(location);
  const auto& progress = ProgressAt(location);
  tmpElement->SetKey(LocalizedHelper::GetKeyElementalEndlessMode(element));
  imgElement->SetPicture(AssetManager::instance->LoadSpriteIconElement(element));
  // Ties a button and its text to one of the two waves. The inner lambdas outlive this call, so
  // they copy the key, the location and the getter, and refer only to the widget and the progress
  // themselves.
  auto offer = [&](Button& button, LocalizedText& text, const char* key, auto reached) {
    // A new round of the leaderboard begins at 0, also while this is open.
    auto wave = [&progress, reached] { return std::max(reached(progress), 1); };
    progress.highestWaveRx.Subscribe(subs, [&text, key, wave] { text.SetKeyAndParameters(key, {wave()}); });
    // The wave is worked out at the tap, before Begin closes the popups. With a currentWave of 0
    // and a highest wave of 12, the two buttons lead to waves 1 and 12.
    button.onClick.Subscribe(subs, [location, wave] { Runs::Begin(endless, location, wave()); });
  };
  offer(*btnCurrWave, *tmpCurrWave, "uitext_endless_mode_elemental_popup_button_01",
        [](const auto& made) { return made.currentWave; });
  offer(*btnHighWave, *tmpHighWave, "uitext_endless_mode_elemental_popup_button_02",
        [](const auto& made) { return made.highestWaveRx.Get(); });
}
