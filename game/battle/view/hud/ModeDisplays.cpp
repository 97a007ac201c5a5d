/*
 * Feeds the displays that single modes add to a battle: the boss's element, the wave number, the
 * rewards of an infinite run and the scores of an endless one. The components subscribe when they
 * start, and a reward's entry does so in Setup, which InfiniteRewards calls right after creating
 * it. Nothing is polled by frame; texts and pictures change when the game's streams fire.
 */
#include "game/battle/view/hud/ModeDisplays.h"

#include <algorithm>

#include "game/app/AssetManager.h"
#include "game/battle/flow/EndlessGameController.h"
#include "game/battle/flow/InfiniteModeGameController.h"
#include "game/battle/flow/WaveController.h"
#include "game/data/ConfigManager.h"
#include "game/data/StageConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(BossElement);
COMPONENT(TextWaveClear);
COMPONENT(ItemRewardInfinite);
COMPONENT(InfiniteRewards);
COMPONENT(EndlessScores);

void BossElement::OnStart() {
  GameController::stageCfgRx.Subscribe(subs, [this](const StageConfigItem* stage) {
    const auto* group = GetConfig<StageMonGroupConfig>().GetConfig(stage->wave_mon_group_ref);
    const auto* first = group ? group->GetDetail(group->MIN_GROUP()) : nullptr;
    // A missing group or detail counts as no element, so the object is hidden instead of keeping
    // the picture of an earlier stage.
    ElementalType element = first ? first->enemy_boss_elemental : ElementalType::none;
    object().SetActive(element > ElementalType::none);
    if (element > ElementalType::none) imgElemental->SetPicture(AssetManager::instance->LoadSpriteIconElement(element));
  });
}

void TextWaveClear::OnStart() {
  // Read once at the start. The stream and the text key are both chosen by it and have to match.
  bool isInfinite = GameController::partType() == PartType::mode_infinite;
  Observable<int> wave =
      isInfinite ? InfiniteModeGameController::GetWaveReachedRx() : WaveController::instance->waveClearObservable();
  wave.Subscribe(subs, [this, isInfinite](int number) {
    localizedText->SetKeyAndParameters(isInfinite ? "name_infinite_mode_title_wave" : "name_text_endless_wave",
                                       {number});
  });
}

void ItemRewardInfinite::Setup(const std::string& item_ref) {
  imgIcon->SetPicture(LoadItemIcon(item_ref));
  // The handler keeps its own copy of item_ref, because the parameter is only a reference and the
  // handler runs long after Setup. The amount is looked up again at each notification.
  InfiniteModeGameController::Current().notifyNewRewardClaimedRx.Subscribe(subs, [this, item_ref] {
    txtAmount->SetText(fmt::format("{}", InfiniteModeGameController::Current().cacheRewards[item_ref]));
  });
}

void InfiniteRewards::OnStart() {
  InfiniteModeGameController::Current().notifyNewRewardClaimedRx.Subscribe(subs, [this] {
    // The set lets each item through once: if the first notice brings item A and the next brings A
    // and B, only B gets a new entry then. The entry of A updates its own amount.
    for (const auto& [item, amount] : InfiniteModeGameController::Current().cacheRewards)
      if (rewards_.insert(item).second) Instantiate<ItemRewardInfinite>(templateReward, *parentReward).Setup(item);
  });
  btnReward->onClick.Subscribe(subs, [this] { parentReward->SetActive(!parentReward->IsActive()); });
}

void EndlessScores::OnStart() {
  // Needs an endless battle: the cast isn't checked at run time, so this component belongs only
  // where the running game is an EndlessGameController.
  auto& game = static_cast<EndlessGameController&>(*GameController::instance);
  ElementalType element = GameController::stageCfg().GetElementByMonGroupInEndlessMode();
  // Records are kept for each element, so the best values shown are those of this stage's element.
  auto& best = GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(element);
  Observable<int> wave = WaveController::instance->waveClearObservable();
  // Makes a handler that writes a number into one label. Label and key are captured by value,
  // because the handlers outlive this method.
  auto show = [](Ref<LocalizedText> label, const char* key) {
    return [label, key](int value) { label->SetKeyAndParameters(key, {value}); };
  };
  game.wavePointRx.Subscribe(subs, show(localizedCurrentScore, "uitext_endless_mode_current_score"));
  wave.Subscribe(subs, show(localizedCurrentWave, "uitext_endless_mode_current_wave"));
  auto highScore = show(localizedHighScore, "uitext_endless_mode_high_score");
  auto highWave = show(localizedHighWave, "uitext_endless_mode_high_wave");
  // The record shown grows along with the run: 300 points against a best of 1000 show 1000, and
  // 1200 show 1200. Combining both streams redraws it when either one changes.
  Combine(static_cast<const Observable<int>&>(game.wavePointRx), best.highestPointRx)
      .Subscribe(subs, [highScore](int now, int before) { highScore(std::max(now, before)); });
  Combine(wave, best.highestWaveRx).Subscribe(subs, [highWave](int now, int before) {
    // Never below 1: a first run with no wave cleared and no record still shows wave 1.
    highWave(std::max({now, before, 1}));
  });
  for (Ref<Image> image : elementImages)
    image->SetPicture(element == ElementalType::none ? Picture::Load("ui/hourglass")
                                                     : AssetManager::instance->LoadSpriteIconElement(element));
}
