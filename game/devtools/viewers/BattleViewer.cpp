/*
 * Ties the viewers to the battle's events: whoever spawns while the switch is on goes to Watch,
 * and loading a stage clears the view. Items that called Follow then keep to their owner on each
 * update.
 */
#include "game/devtools/viewers/BattleViewer.h"

#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/data/EffectEnums.h"

void BattleViewer::OnStart() {
  auto comes = [this](UnitBase& unit) {
    if (IsOn()) Watch(unit);
  };
  AllyController::OnEventAllySpawn.Subscribe(subs, [comes](UnitBase& unit, const std::string&) { comes(unit); });
  MonsterController::OnEventMonsterSpawn.Subscribe(subs, [comes](UnitBase& unit, const std::string&) { comes(unit); });
  GameController::OnEventLoadStage.Subscribe(subs, [this] { ResetView(); });
}

void ViewerItem::Follow(IObjectBase& owner, CharacterPartType part, Vec2 offset) {
  owner_ = &owner;
  part_ = part;
  offset_ = offset;
  Place();
}

void ViewerItem::OnUpdate() {
  // An owner that no longer exists counts like one without hp, so it is tested before hp is read.
  if (owner_ && owner_->GetStatBase().hp() > 0)
    Place();
  else
    ObjectPool::Despawn(object());
}
