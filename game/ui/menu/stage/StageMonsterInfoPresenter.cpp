/*
 * Presents a stage's enemies: the first one in person, the others through icons of their elements
 * and classes. Setup walks the waves once to find the first enemy and to gather both lists, then
 * rebuilds the icons and finally draws that enemy. Both help buttons lead to the same popup.
 */
#include "game/ui/menu/stage/StageMonsterInfoPresenter.h"

#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/StageConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "game/data/StageUtils.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/meta/StageController.h"
#include "game/ui/guide/PopupElemental.h"
#include "game/ui/widgets/ElementIcon.h"

COMPONENT(StageMonsterInfoPresenter);

namespace {

/// In the order of their first appearance; `none` doesn't count.
template <class T>
void AddIfAny(std::vector<T>& list, T one) {
  // Relies on `none` being below all the values that count.
  if (one > T::none) AddOnce(list, one);
}

/// What they are called together.
std::string NameOfAll(PartType mode, int location) {
  // The two event modes have one name each, whatever the location. Elsewhere the chapter decides:
  // chapter 3 gives "uitext_monster_general_chapter_3".
  if (mode == PartType::event_normal) return "uitext_monster_event_chapter_1";
  if (mode == PartType::event_frozen) return "uitext_monster_frozen_chapter_1";
  return fmt::format("uitext_monster_general_chapter_{}", StageUtils::GetChapter(location));
}

}  // namespace

void StageMonsterInfoPresenter::OnStart() {
  for (Ref<Button> help : {btnBossElement, btnAreaAttribute}) help->onClick.Subscribe(subs, PopupElemental::Open);
}

void StageMonsterInfoPresenter::Setup(int location, PartType partType) {
  const StageConfigItem& stage = *StageController::GetStage(partType, location);
  const auto& group = GetRow<StageMonGroupConfig>(stage.wave_mon_group_ref);
  std::vector<ElementalType> elements;
  std::vector<ClassType> classes;
  // Stays null when no wave holds a monster.
  const UnitEnemyConfigItem* first = nullptr;
  ElementalType elementOfFirst = ElementalType::none;
  for (const auto& wave : group.groupDetails)
    for (const auto& monster : wave.GetGroupMonsters()) {
      const auto& enemy = GetRow<UnitEnemyConfig>(GetRow<ItemConfig>(monster->mon_item_ref).enemy_unit_detail_ref);
      if (!first) {
        first = &enemy;
        // The element is a property of the wave, not of the enemy's own row, so it has to be noted
        // here, while the wave is at hand.
        elementOfFirst = CharacterTypeExt::IsBossType(enemy.character_type) ? wave.enemy_boss_elemental
                                                                            : wave.enemy_monster_elemental;
      }
      // Inside the monster loop, so a wave without monsters adds no element.
      AddIfAny(elements, wave.enemy_monster_elemental);
      AddIfAny(elements, wave.enemy_boss_elemental);
      AddIfAny(classes, enemy.class_type);
    }
  auto assets = AssetManager::instance;
  imgBackground->SetPicture(assets->LoadSpriteBackgroundMapChapterInformation(stage.resource_background));
  // Setup may run again for another stage, whose icons would otherwise join the old ones.
  parentElements->DestroyAllChild();
  parentBossClass->DestroyAllChild();
  for (ElementalType element : elements)
    Instantiate<Image>(icon, *parentElements).SetPicture(assets->LoadSpriteIconElement(element));
  for (ClassType type : classes)
    Instantiate<Image>(icon, *parentBossClass).SetPicture(assets->LoadSpriteClassIcon(type));
  // The text takes the place of the missing icons, and the help has nothing to explain then.
  objTextDescription->SetActive(elements.empty());
  btnAreaAttribute->SetInteractable(!elements.empty());
  txtNameMonster->SetKey(NameOfAll(partType, location));
  // All below reads from the first enemy. The background, the icons and the name don't need one
  // and are set by now.
  if (!first) return;

  for (Ref<Object> mark : bossObjs) mark->SetActive(CharacterTypeExt::IsBossType(first->character_type));
  skeleton->SetSkeleton(assets->LoadSkeletonUnit(first->resource_char));
  // The scale is looked up by the same resource as the skeleton, so the two have to change
  // together.
  skeleton->object().SetScale(sizes->GetScale(first->resource_char));
  imgGeneralClass->object().SetActive(first->class_type > ClassType::none);
  if (first->class_type > ClassType::none) {
    imgGeneralClass->SetPicture(assets->LoadSpriteClassIcon(first->class_type));
    txtClassMonster->SetKey(LocalizedHelper::GetKeyClassType(first->class_type));
  }
  ShowElementIcon(*objElement, elementOfFirst);
}
