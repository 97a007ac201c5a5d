/*
 * Runs the entry panel of the endless mode around one shared value, the element being looked at.
 * The four element buttons write it, and the wave texts, the buttons' greying and the ranking
 * board follow it. The castle's skills are loaded once at the start from the chosen difficulty.
 * Pressing battle does not start a fight here but opens the popup where the element to fight is
 * chosen.
 */
#include "game/ui/menu/runs/ContentBattleEndlessMode.h"

#include "engine/base/Log.h"
#include "engine/core/Loop.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StageUtils.h"
#include "game/meta/SkillController.h"
#include "game/meta/StageController.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/runs/PopupSelectElementEndless.h"
#include "game/ui/ranking/PopupRanking.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(ContentBattleEndlessMode);
COMPONENT(EnemyTowerSkillGroupInformationPresenter);
COMPONENT(ItemEnemySkillInformationPresenter);

// The flag is static and outlives the panel, so it has to be reset when the game ends.
static const AtGameEnd forget([] { ContentBattleEndlessMode::isShowingRewardInfoRx = false; });

void ContentBattleEndlessMode::OnStart() {
  RunPanel::OnStart();
  BindElements();
  LoadTowerSkillInformation();
  btnBattle->onClick.Subscribe(subs, [this] { ChooseElement().Detach(); });
  btnPoints->onClick.Subscribe(subs, [] { PopupRanking::OpenPoints().Detach(); });
  redDotPoints->Set(StageController::GetObservableCanClaimScoreRewardEndlessMode());
}

void ContentBattleEndlessMode::BindElements() {
  // Naming std::pair in the first entry fixes the list's type; the braced entries after it are
  // converted to it.
  for (auto [button, element] : {std::pair(btnNonElemental, ElementalType::none),
                                 {btnFireElemental, ElementalType::fire},
                                 {btnWindElemental, ElementalType::wind},
                                 {btnWaterElemental, ElementalType::water}}) {
    button->onClick.Subscribe(subs, [this, element] { elementalSelectingRx = element; });
    // Every button listens, so the one that loses the choice turns grey without being told by the
    // other.
    elementalSelectingRx.Subscribe(subs, [button, element](ElementalType selected) {
      UIGrayscale::Apply(button->object(), selected == element ? 0 : 1);
    });
  }
  elementalSelectingRx.Subscribe(subs, [this](ElementalType element) {
    const auto& progress = GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(element);
    // Drops the former element's waves; otherwise a change there would overwrite the texts of the
    // one now shown. They have their own container because clearing `subs` would take the buttons'
    // subscriptions too.
    waves_.Clear();
    progress.highestWaveRx.Subscribe(waves_, [this, element, &progress](int highest) {
      txtDailyWave->SetKeyAndParameters(LocalizedHelper::GetKeyCurrentWaveEndlessMode(element), {progress.currentWave});
      txtWeeklyWave->SetKeyAndParameters(LocalizedHelper::GetKeyHighestWaveEndlessMode(element), {highest});
    });
    LogInfo("UpdateLeaderboard: {}", EnumName(element));
    // Board() is worked out from elementalSelectingRx, so another element means another board.
    BoardChanged();
  });
}

void ContentBattleEndlessMode::LoadTowerSkillInformation() {
  const auto [part, chapter, first] =
      StageUtils::GetLocation(StageController::GetLocationValue(PartType::mode_endless));
  // The stored location supplies part and chapter only; its third value is left aside and the
  // chosen difficulty serves as the stage number.
  const int stage = static_cast<int>(MenuController::instance->endlessModeDifficultRx.Get());
  const auto& row = *StageController::GetStage(PartType::mode_endless, StageUtils::GetLocation(part, chapter, stage));
  if (const auto* skills = GetConfig<ItemSkillGroupConfig>().GetConfig(row.enemy_tower_item_ref))
    towerSkillInformation->Setup(skills->GetAllTowerSkill());
}

Task<> ContentBattleEndlessMode::ChooseElement() {
  if (Refuse(Runs::WhyNotEnter(PartType::mode_endless))) co_return;
  // Lives in the coroutine's frame, so it holds the button until the popup's task has finished.
  BusyGuard busy(btnBattle);
  co_await PopupManager::instance->OpenPopup<PopupSelectElementEndless>();
}

void EnemyTowerSkillGroupInformationPresenter::Setup(const std::vector<std::string>& skills) {
  // Removes the rows of an earlier call, so that a repeated Setup does not add to them.
  parentSkill->DestroyAllChild();
  for (const std::string& skill : skills)
    if (skill != NONE_STR)
      Instantiate<ItemEnemySkillInformationPresenter>(itemSkill, *parentSkill)
          .Setup(GetRow<BattleSkillLevelConfig>(skill));
}

void ItemEnemySkillInformationPresenter::Setup(const BattleSkillLevelConfigItem& cfg) {
  imgSkill->SetPicture(AssetManager::instance->LoadSpriteResourceBattleSkillIcon(cfg.resource_icon));
  // The writer keeps a reference to `cfg` for later calls, so it must be a lasting config row and
  // not a temporary.
  localizedSkill->SetWriter([&cfg] { return SkillController::TooltipText(cfg); });
}
