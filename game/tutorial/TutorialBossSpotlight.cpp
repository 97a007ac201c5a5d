#include "game/tutorial/TutorialBossSpotlight.h"

#include <algorithm>

#include "game/app/AssetManager.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/view/CameraController.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/meta/TutorialController.h"

COMPONENT(TutorialBossSpotlight);

namespace {

constexpr auto bossPosition = TutorialTargetNameType::enemy_boss_position;

const Enemy* FindBoss() {
  const auto monsters = MonsterController::instance->GetMonsters(true);
  auto boss = std::find_if(monsters.begin(), monsters.end(),
                           [](const Enemy* each) { return CharacterTypeExt::IsBossType(each->stat.charType); });
  return boss == monsters.end() ? nullptr : *boss;
}

}  // namespace

void TutorialBossSpotlight::OnStart() {
  TutorialItemPresenter::OnStart();
  TutorialController::SubscribeTutorialNotify(subs, [this] { ShowBoss(); });
}

void TutorialBossSpotlight::ShowBoss() {
  const auto* line = TutorialController::TryGetCurrentLine();
  const Enemy* boss = line && line->target_ui_name_type == bossPosition ? FindBoss() : nullptr;
  objMain->SetActive(boss);
  if (!boss) return Name(object(), {});
  CameraController::instance->SetCameraPosition(boss->object().WorldPosition());
  Stand(*boss);
  skelGraphic->SetSkeleton(AssetManager::instance->LoadSkeletonUnit(boss->resource_char, false), boss->skin_name);
  skelGraphic->Play("idle", true);
  const ElementalType element = boss->stat.elementalType;
  imgElement->object().SetActive(element > ElementalType::none);
  if (element > ElementalType::none) imgElement->SetPicture(AssetManager::instance->LoadSpriteIconElement(element));
  Name(object(), {bossPosition});
}

/// Just where he is, and as large.
void TutorialBossSpotlight::Stand(const Enemy& boss) {
  const Camera& camera = CameraController::instance->MainCamera();
  const Vec2 foot = camera.ToCanvas(boss.GetPositionCharacter(CharacterPartType::foot)),
             head = camera.ToCanvas(boss.GetPositionCharacter(CharacterPartType::above_head));
  const float height = head.y - foot.y, perUnit = Distance(camera.ToCanvas({0, 1}), camera.ToCanvas({0, 0}));
  object().SetWorldPosition((foot + head) / 2);
  object().SetSize({height, height});
  skelGraphic->object().SetWorldPosition(camera.ToCanvas(boss.skeleton->object().WorldPosition()));
  skelGraphic->object().SetScale(boss.skeleton->object().WorldScale().y * perUnit);
}
