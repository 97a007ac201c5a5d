/*
 * Puts a canvas copy of the boss in place of his own figure while the current tutorial line points
 * at him. Each tutorial notice makes ShowBoss choose again, and OnUpdate then fits the copy to him
 * every frame through Stand. Both share boss_: while it is empty the copy is hidden and Stand is
 * skipped.
 */
#include "game/tutorial/TutorialBossSpotlight.h"

#include <algorithm>

#include "game/app/AssetManager.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/view/CameraController.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/meta/TutorialController.h"
#include "game/ui/widgets/ElementIcon.h"

COMPONENT(TutorialBossSpotlight);

namespace {

constexpr auto bossPosition = TutorialTargetNameType::enemy_boss_position;

// The first boss in the list; null without one, which ShowBoss treats like a line that doesn't
// speak of him.
Enemy* FindBoss() {
  const auto monsters = MonsterController::instance->GetMonsters();
  auto boss = std::find_if(monsters.begin(), monsters.end(),
                           [](const Enemy* each) { return CharacterTypeExt::IsBossType(each->stat.charType); });
  return boss == monsters.end() ? nullptr : *boss;
}

}  // namespace

void TutorialBossSpotlight::OnStart() {
  TutorialItemPresenter::OnStart();
  TutorialController::SubscribeTutorialNotify(subs, [this] { ShowBoss(); });
}

void TutorialBossSpotlight::OnUpdate() {
  if (boss_) Stand();
}

void TutorialBossSpotlight::ShowBoss() {
  const auto* line = TutorialController::TryGetCurrentLine();
  // The last boss becomes visible before the choice, so he isn't left transparent when the
  // tutorial moves on.
  if (boss_) boss_->skeleton->color.a = 1;
  boss_ = line && line->target_ui_name_type == bossPosition ? FindBoss() : nullptr;
  objMain->SetActive(static_cast<bool>(boss_));
  if (!boss_) return Name(object(), {});
  boss_->skeleton->color.a = 0;  // nobody sees him twice
  CameraController::instance->SetCameraPosition(boss_->object().WorldPosition());
  skelGraphic->SetSkeleton(AssetManager::instance->LoadSkeletonUnit(boss_->resource_char), boss_->skin_name);
  skelGraphic->Play("idle", true);
  ShowElementIcon(*imgElement, boss_->stat.elementalType);
  Name(object(), {bossPosition});
}

/// Just where he is, and as large, wherever the camera comes to rest.
void TutorialBossSpotlight::Stand() {
  const Camera& camera = CameraController::instance->MainCamera();
  const Object& figure = boss_->skeleton->object();
  const Vec2 foot = camera.ToCanvas(figure.WorldPosition()),
             head = camera.ToCanvas(boss_->skeleton->BoneInWorld("above_head"));
  // With the foot at y 100 and the head at 340, height is 240 and the centre lies at 220. If one
  // world unit spans 50 on the canvas, a figure of world scale 2 gets scale 100.
  const float height = head.y - foot.y, perUnit = Distance(camera.ToCanvas({0, 1}), camera.ToCanvas({0, 0}));
  object().SetWorldPosition(foot + Vec2{0, height / 2});
  object().SetSize({height, height});
  skelGraphic->object().SetWorldPosition(foot);
  skelGraphic->object().SetScale(figure.WorldScale().y * perUnit);
}
