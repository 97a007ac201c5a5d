/*
 * Spawns one text item for each stat of a unit or castle, stacked in lines above a chosen part of
 * its body. Units arrive through the base class, castles through the event of a loaded stage. Each
 * item subscribes to its stat's final value, so the numbers change without the lines being built
 * again.
 */
#include "game/devtools/viewers/StatViewerController.h"

#include "engine/base/Format.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerController.h"
#include "game/data/EffectEnums.h"
#include "game/data/StatEnums.h"

COMPONENT(StatViewerController);
COMPONENT(ItemStatView);

void StatViewerController::OnStart() {
  BattleViewer::OnStart();
  // Castles don't come through the spawn events, so the switch is checked here as the base class
  // does for units.
  GameController::OnEventStageLoaded.Subscribe(subs, [this] {
    if (!IsOn()) return;
    WatchTower(*TowerController::instance->towerAlly);
    WatchTower(*TowerController::instance->towerEnemy);
  });
}

void StatViewerController::Watch(UnitBase& unit) {
  using Stat = GroupStatType;
  Show(unit, CharacterPartType::above_head, {Stat::hp_max, Stat::attack_power, Stat::move_spd, Stat::atk_spd});
}

void StatViewerController::WatchTower(TowerBase& tower) {
  using Stat = GroupStatType;
  Show(tower, CharacterPartType::foot,
       {Stat::food_storage, Stat::food_production, Stat::food_unit_looting, Stat::attack_power, Stat::hp_max,
        Stat::defence, Stat::range_distance, Stat::skill_cooldown_time, Stat::production_cost, Stat::production_time});
}

void StatViewerController::Show(IObjectBase& owner, CharacterPartType part, const std::vector<GroupStatType>& stats) {
  constexpr float lineHeight = 0.5f;
  float up = 0;
  for (GroupStatType stat : stats) {
    if (const StatParam* value = owner.GetStatBase().GetStatParam(stat))
      pool->Spawn<ItemStatView>("stat")->Setup(stat, value->GetFinalValueRx(), owner, part, {0, up});
    // Moves on even when the owner lacks the stat, so that each stat has a fixed height: move_spd,
    // third for units, is at 1.0 whether or not the two before it exist.
    up += lineHeight;
  }
}

void ItemStatView::Setup(GroupStatType groupType, const Observable<double>& statRx, IObjectBase& owner,
                         CharacterPartType part, Vec2 offset) {
  localizedName->SetKey(LocalizedHelper::GetKeyStat(groupType));
  iconStat->SetPicture(AssetManager::instance->LoadSpriteStat(groupType));
  statRx.Subscribe(showing, [this](double value) { txtStatValue->SetText(NumberText(value)); });
  Follow(owner, part, offset);
}
