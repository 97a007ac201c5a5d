#include "game/ui/menu/stage/StageMonsterInfoPresenter.h"

#include <algorithm>

#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/meta/StageController.h"
#include "game/ui/guide/PopupElemental.h"

COMPONENT(StageMonsterInfoPresenter);

namespace {

/// In the order of their first appearance; `none` doesn't count.
template <class T>
void AddOnce(std::vector<T>& list, T one) {
  if (one > T::none && std::find(list.begin(), list.end(), one) == list.end()) list.push_back(one);
}

}  // namespace

void StageMonsterInfoPresenter::OnStart() { btnAreaAttribute->onClick.Subscribe(subs, PopupElemental::Open); }

void StageMonsterInfoPresenter::Setup(int location, PartType partType) {
  const StageConfigItem& stage = *StageController::GetStage(partType, location);
  const auto& group = GetRow<StageMonGroupConfig>(stage.wave_mon_group_ref);
  std::vector<ElementalType> elements;
  std::vector<ClassType> classes;
  const ItemConfigItem* shown = nullptr;
  ElementalType shownElement = ElementalType::none;
  bool isBossShown = false;
  for (const auto& wave : group.groupDetails)
    for (const auto& monster : wave.GetGroupMonsters()) {
      const auto& item = GetRow<ItemConfig>(monster->mon_item_ref);
      const auto& enemy = GetRow<UnitEnemyConfig>(item.enemy_unit_detail_ref);
      const bool isBoss = CharacterTypeExt::IsBossType(enemy.character_type);
      if (!shown || (isBoss && !isBossShown)) {
        shown = &item;
        shownElement = isBoss ? wave.enemy_boss_elemental : wave.enemy_monster_elemental;
        isBossShown = isBoss;
      }
      AddOnce(elements, wave.enemy_monster_elemental);
      AddOnce(elements, wave.enemy_boss_elemental);
      AddOnce(classes, enemy.class_type);
    }
  auto assets = AssetManager::instance;
  imgBackground->SetPicture(assets->LoadSpriteBackgroundMapChapterInformation(stage.resource_background));
  parentElements->DestroyChildren();
  parentBossClass->DestroyChildren();
  for (ElementalType element : elements)
    Instantiate<Image>(icon, *parentElements).SetPicture(assets->LoadSpriteIconElement(element));
  for (ClassType type : classes)
    Instantiate<Image>(icon, *parentBossClass).SetPicture(assets->LoadSpriteClassIcon(type));
  objTextDescription->SetActive(elements.empty());
  btnAreaAttribute->SetInteractable(!elements.empty());
  if (!shown) return;

  const auto& enemy = GetRow<UnitEnemyConfig>(shown->enemy_unit_detail_ref);
  txtNameMonster->SetKey(shown->name_text);
  for (Ref<Object> mark : bossObjs) mark->SetActive(isBossShown);
  skeleton->SetSkeleton(assets->LoadSkeletonUnit(enemy.resource_char, false));
  skeleton->object().SetScale(sizes->GetScale(enemy.resource_char));
  imgGeneralClass->object().SetActive(enemy.class_type > ClassType::none);
  if (enemy.class_type > ClassType::none) {
    imgGeneralClass->SetPicture(assets->LoadSpriteClassIcon(enemy.class_type));
    txtClassMonster->SetKey(LocalizedHelper::GetKeyClassType(enemy.class_type));
  }
  objElement->object().SetActive(shownElement > ElementalType::none);
  if (shownElement > ElementalType::none) objElement->SetPicture(assets->LoadSpriteIconElement(shownElement));
}
