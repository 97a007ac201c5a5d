/*
 * Keeps the display of one enemy castle skill up to date. Setup binds it to a skill and its
 * counters, then each frame moves it into view and redraws the cooldown.
 */
#include "game/battle/view/AbilitySkillTowerBase.h"

#include "game/app/AssetManager.h"
#include "game/base/StringHelper.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/view/CameraController.h"

COMPONENT(AbilitySkillTowerBase);

void AbilitySkillTowerBase::Setup(const Keep<AbilityController::AbilityData>& skill, Vec2 place, float below) {
  constexpr int unlimited = 9000;
  skill_ = skill;
  place_ = place;
  below_ = below;
  // Ends the binding to an earlier skill, which would otherwise go on writing to the same label.
  uses_.Clear();
  int limit = skill->cfg->use_battle_limit;
  imgSkill->SetPicture(AssetManager::instance->LoadSpriteResourceBattleSkillIcon(skill->cfg->resource_icon));
  // Limits from 1 to 8999 are shown; 0 and anything from 9000 up hide the count.
  txtAmount->object().SetActive(limit > 0 && limit < unlimited);
  Combine(static_cast<const Observable<int>&>(skill->useCountRx), skill->useCountMaxRx)
      .Subscribe(uses_, [this](int left, int most) { txtAmount->SetText(fmt::format("{}/{}", left, most)); });
}

void AbilitySkillTowerBase::OnUpdate() {
  if (!skill_) return;
  const float castle = TowerController::instance->towerEnemy->GetFootPosition().x;
  object().SetWorldPosition(CameraController::instance->InSight(place_, castle) - Vec2{0, below_});
  // With a progress of 0.25 the fill is 0.75, and a cooldown of 20 seconds shows 15.
  float left = skill_->useCountRx.Get() == 0 ? 0 : 1 - skill_->cooldown.Progress();
  imgCooldown->fill = left;
  double seconds = left * skill_->cfg->cooldown_value;
  txtCooldown->SetText(StringHelper::ToTenth(seconds) + "s");
}
