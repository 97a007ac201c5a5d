/*
 * Gives each watched unit two items: a box scaled to its collision size and a shape scaled to the
 * recognition range. The second one tests on every update whether the current skill's nearest
 * target lies inside that range, and changes colour accordingly.
 */
#include "game/devtools/viewers/CollisionViewerController.h"

#include "game/base/StaticUtilsMath.h"
#include "game/battle/units/TargetQueries.h"
#include "game/data/ConfigManager.h"
#include "game/data/EffectEnums.h"
#include "game/data/GeneralConfig.h"

COMPONENT(CollisionViewerController);
COMPONENT(ItemCollisionBox);
COMPONENT(ItemCollisionRecognition);

void CollisionViewerController::Watch(UnitBase& unit) {
  pool->Spawn<ItemCollisionBox>("collision-unit")->Setup(unit);
  pool->Spawn<ItemCollisionRecognition>("collision-recognition")->Setup(unit);
}

void ItemCollisionBox::Setup(UnitBase& unit) {
  object().SetScale(unit.collisionSize);
  Follow(unit, CharacterPartType::body);
}

void ItemCollisionRecognition::Setup(UnitBase& unit) {
  unit_ = &unit;
  object().SetScale(GetConfig<GeneralConfig>().GetRecognitionRange());
  // The item comes from a pool and may still have the red of an earlier unit.
  SetStatus(false);
  Follow(unit, CharacterPartType::foot);
}

void ItemCollisionRecognition::OnUpdate() {
  ViewerItem::OnUpdate();
  // Has to follow the base update, which has just put the item at the foot part.
  if (unit_) object().SetWorldPosition(unit_->GetCharPosition());  // that is what recognition goes by
  const UnitSkillBaseData* skill = unit_ && unit_->sk ? unit_->sk->current_skill : nullptr;
  if (!skill) return;  // it keeps its colour
  Vec2 target = TargetQueries::GetEnemyNearestPosition(*unit_, *skill->cfg, true);
  // Centre and range are those the item is drawn with, so colour and picture agree.
  SetStatus(StaticUtils::IsPointInsideOval(unit_->GetCharPosition(), GetConfig<GeneralConfig>().GetRecognitionRange(),
                                           target));
}

void ItemCollisionRecognition::SetStatus(bool isTouch) {
  sr->color = isTouch ? Color{1, 0, 0, 55 / 255.0f} : Color{0, 1, 0, 55 / 255.0f};
}
