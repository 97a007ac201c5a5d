/*
 * Turns a list of item numbers into pages and shows the last page until the list is empty. Setup
 * builds the pages, NextItem drops the one on screen, and each change of newItems leads to
 * ShowLast, which draws a unit, a treasure or a completed set. queue_ keeps the subscription to
 * the list, page_ the effects of the current page.
 */
#include "game/ui/rewards/MyNewItemDisplay.h"

#include "engine/core/Clock.h"
#include "engine/core/Tween.h"
#include "game/app/AssetManager.h"
#include "game/app/AudioController.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/RichTextHelper.h"
#include "game/data/AudioEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/UnitAllyConfig.h"
#include "game/meta/TreasureController.h"
#include "game/meta/UnitController.h"
#include "game/ui/widgets/ElementIcon.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(MyNewItemDisplay);

void MyNewItemDisplay::OnStart() {
  btnOpenUnitUnlocked->onClick.Subscribe(subs, [this] { NextItem(); });
  // Emptying the list skips all remaining pages and hides the display through ShowLast.
  btnSkipAll->onClick.Subscribe(subs, [this] { newItems.Clear(); });
}

void MyNewItemDisplay::Setup(const std::vector<int>& items) {
  // Dropped before the list is replaced, so that a second Setup leaves one subscription, not two.
  queue_.Clear();
  std::vector<ItemData> pages;
  for (int item : items) {
    const bool isTreasure = GetRow<ItemConfig>(item).item_type == ItemType::treasure_item;
    if (auto tier = isTreasure ? TreasureController::IsBuffActivatedByItem(item) : std::nullopt)
      pages.push_back({*tier, NotifyType::treasure_buff});  // shown behind its treasure: the last page is the first
    // Pages are taken from the end: for a unit A and a treasure B that completes tier 3, the list
    // is A, set 3, B, and the player sees B, set 3, A.
    pages.push_back({item});
  }
  newItems.Assign(std::move(pages));
  newItems.Subscribe(queue_, [this] { ShowLast(); });
}

void MyNewItemDisplay::NextItem() {
  if (StillContainNewItem()) newItems.RemoveAt(newItems.size() - 1);
}

void MyNewItemDisplay::ShowLast() {
  // Ends the wave and the pending switch to idle of the page before; a late switch would cut short
  // the attack of the next unit.
  page_.Clear();
  parentMain->SetActive(StillContainNewItem());
  if (!StillContainNewItem()) return;
  const ItemData page = newItems[newItems.size() - 1];
  // Leaves before the visibility of the parts is set below, so ShowSet arranges its own.
  if (page.type == NotifyType::treasure_buff) return ShowSet(page.index);

  const auto& item = GetRow<ItemConfig>(page.index);
  const bool isUnit = item.item_type == ItemType::unitcard;
  for (Ref<Object> part : {Ref<Object>(&skeletonGraphic->object()), Ref<Object>(&localizedTitle->object()), objRarity,
                           objUnitIcon, Ref<Object>(&localizedUnitDesc->object())})
    part->SetActive(isUnit);
  imgNew->object().SetActive(!isUnit);
  objInfoTreasure->SetActive(item.item_type == ItemType::treasure_item);
  objFirework->SetActive(false);
  // The effects are matched by position: entry 0 belongs to common, entry 1 to the rank after it.
  // For a treasure all of them go dark.
  for (size_t rank = 0; rank < objFxRank.size(); ++rank)
    objFxRank[rank]->SetActive(isUnit &&
                               item.rank == static_cast<RankType>(static_cast<size_t>(RankType::common) + rank));
  if (isUnit)
    ShowUnit(item);
  else
    ShowTreasure(item);
}

void MyNewItemDisplay::ShowUnit(const ItemConfigItem& unit) {
  AudioController::instance->PlaySound(AudioKey::new_unit_acquire);
  localizedTitle->SetKey("uitext_title_unit_acquired");
  Wave(unit.name_text);
  localizedRarity->SetKey(LocalizedHelper::GetKeyRank(unit.rank));
  localizedUnitDesc->SetKey(unit.tooltip_text);
  const auto& ally = GetRow<UnitAllyConfig>(unit.ally_unit_detail_ref);
  imgIconClass->SetPicture(AssetManager::instance->LoadSpriteClassIcon(ally.class_type));
  ShowElementIcon(*imgIconElement, ally.elemental_type);

  auto [character, skin] = UnitController::GetResourceCharAlly(unit.index_num);
  SkeletonView& view = *skeletonGraphic;
  view.SetSkeleton(AssetManager::instance->LoadSkeletonUnit(character), skin);
  view.Play("attack", false);
  // Idle starts after exactly one attack, whose length is read from the skeleton just loaded.
  After(page_, view.skeleton.Length("attack"), [this] { skeletonGraphic->Play("idle", true); });
  // Characters differ in size, so the tween ends at the scale set for this one instead of 1.
  const float scale = scriptableSizeUnitCharacter->GetScale(character);
  TweenScale(view.object(), {scale, scale}, 0.35).From(Vec2{}).SetEase(Ease::outBack);
}

void MyNewItemDisplay::ShowTreasure(const ItemConfigItem& item) {
  Wave("uitext_common_new_treasure_claimed");
  txtRankTreasure->SetKey(LocalizedHelper::GetKeyRank(item.rank));
  txtRankTreasure->label().SetColor(RankTypeExtensions::ToColorRank(item.rank));
  txtNameTreasure->SetKey(item.name_text);
  imgNew->SetPicture(LoadItemIcon(item.index_name));
  TweenScale(imgNew->object(), {1, 1}, 0.35).From(Vec2{}).SetEase(Ease::outBack);
}

// Relies on the treasure's page having been shown just before: that one has already hidden the
// unit's parts and made imgNew visible, and only the differences are set here.
void MyNewItemDisplay::ShowSet(int tier) {
  const auto& set = *TreasureController::GetBuffAttribute(tier);
  objInfoTreasure->SetActive(false);
  objFirework->SetActive(true);
  // The treasure's page switched the title off, as it is otherwise used for units.
  localizedTitle->object().SetActive(true);
  localizedTitle->SetKey("uitext_title_treasure_collection_complete");
  Wave(set.tooltip_text);
  imgNew->SetPicture(AssetManager::instance->LoadSpriteTreasure(set.resource_icon));
}

void MyNewItemDisplay::Wave(const std::string& key) {
  localizedNewUnitWave->SetKey(key);
  // The text is set first, and the wave is tied to page_, so it ends with the page.
  RichTextHelper::StartWave(page_, localizedNewUnitWave->label());
}
