/*
 * Adapts the handling of allies to a run in which cards are picked between waves. A cleared wave
 * sends the units home, and each counted card page puts them at the castle and lets them idle. The
 * limit of units is set anew with every LoadAlly and moves only between two configured bounds.
 */
#include "game/battle/flow/InfiniteModeAllyController.h"

#include "game/battle/flow/Ally.h"
#include "game/battle/flow/InfinityCardController.h"
#include "game/battle/flow/TowerBase.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/flow/WaveGroupMonster.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"

COMPONENT(InfiniteModeAllyController);

void InfiniteModeAllyController::OnStart() {
  WaveGroupMonster::OnEventWaveClear.Subscribe(subs, [this] { OnAlliesReturn(); });
  InfinityCardController::OnEventPickCard.Subscribe(subs, [this] { OnAlliesMove(); });
}

void InfiniteModeAllyController::LoadAlly() {
  AllyController::LoadAlly();
  unitMaxLimitRx = GetConfig<GeneralConfig>().mode_infinity_setting_start_unit_limit();
}

void InfiniteModeAllyController::AddUnitMaxLimit(int val) {
  const auto& settings = GetConfig<GeneralConfig>();
  // The start limit is applied last, so the result never falls below it, even for a negative val.
  // With bounds 10 and 20, a limit of 18 raised by 5 gives 23 and is cut to 20.
  unitMaxLimitRx = std::max(std::min(unitMaxLimitRx.Get() + val, settings.mode_infinity_setting_maximum_unit_limit()),
                            settings.mode_infinity_setting_start_unit_limit());
}

AllyController::Stats InfiniteModeAllyController::GetAllStat(const ItemConfigItem& itemCfg, int levelCustom,
                                                             StatSources sources) {
  sources.cache = false;
  return AllyController::GetAllStat(itemCfg, levelCustom, sources);
}

void InfiniteModeAllyController::OnAlliesReturn() {
  for (Ally* ally : GetAllies(true, false)) ally->ReturnHome();
}

void InfiniteModeAllyController::OnAlliesMove() {
  const float home = TowerController::instance->towerAlly->GetFootPosition().x;
  for (Ally* ally : GetAllies(true, false)) {
    // Only x is replaced; each unit keeps its own y, so they don't all end up on one spot.
    ally->SetCharPosition({home, ally->GetCharPosition().y});
    ally->Idle();
  }
}
