/*
 * Draws a unit's head for popups and supplies the drawing functions that other unit views share:
 * level text, looks, attack preview and stars. Setup reads the player's records once and
 * subscribes to nothing, so later changes need another call. The functions keep no state of their
 * own; the attack preview leaves its timer with the caller.
 */
#include "game/ui/units/UnitHead.h"

#include "engine/core/Clock.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/ui/guide/PopupElemental.h"
#include "game/ui/widgets/ElementIcon.h"

COMPONENT(UnitHead);

void UnitHead::OnStart() { btnElemental->onClick.Subscribe(subs, PopupElemental::Open); }

void UnitHead::Setup(const ItemConfigItem& unit) {
  const auto& nature = GetRow<UnitAllyConfig>(unit.ally_unit_detail_ref);
  localizedUnitName->SetKey(unit.name_text);
  ShowUnitLevel(*localizedLevel, unit.index_num);
  imgClass->SetPicture(AssetManager::instance->LoadSpriteClassIcon(nature.class_type));
  // A unit without an element has nothing to explain, so the button goes.
  btnElemental->object().SetActive(nature.elemental_type != ElementalType::none);
  ShowElementIcon(*imgElement, nature.elemental_type);
  ShowUnitLooks(*skeletonGraphic, *scriptableSizeUnitCharacter, unit.index_num);
  ShowUnitStars(*parentStarUnit, starTemplate, unit);
}

void ShowUnitLevel(LocalizedText& label, int index_num) {
  if (UnitController::IsUnitMaxLevel(index_num)) return label.SetKey(LocalizedHelper::MAX);
  label.SetKeyAndParameters("uitext_common_lv", {GetPlayerModel<UnitModel>().GetUnitGrowth(index_num).Level()});
}

void ShowUnitLooks(SkeletonView& view, ScriptableSizeUnitCharacter& sizes, int index_num) {
  const auto [character, skin] = UnitController::GetResourceCharAlly(index_num);
  ShowUnitLooks(view, sizes, character, skin);
}

void ShowUnitLooks(SkeletonView& view, ScriptableSizeUnitCharacter& sizes, const std::string& character,
                   const std::string& skin) {
  view.SetSkeleton(AssetManager::instance->LoadSkeletonUnit(character), skin);
  view.Play("idle", true);
  view.object().SetScale(sizes.GetScale(character));
}

void ShowUnitAttack(SkeletonView& view, Subscriptions& end) {
  // Cancels the return to idle of an earlier blow, which would otherwise cut this one short.
  end.Clear();
  const float seconds = view.skeleton.Length("attack");
  view.Play("attack", false);
  // When the skeleton reports no length for the attack, one second stands in. The timer holds a
  // reference to the view, so `end` must not outlive it.
  After(end, seconds > 0 ? seconds : 1, [&view] { view.Play("idle", true); });
}

void ShowUnitStars(Object& parent, const Template& star, const ItemConfigItem& unit) {
  // Stars are built from scratch, so a repeated call doesn't add to those already there.
  parent.DestroyAllChild();
  const auto& promotions = PromotionsOf(unit.index_name);
  const int earned = GetPlayerModel<UnitModel>().GetUnitPromotion(unit.index_num).promoLevelRx.Get();
  // With 5 stars to earn and promotion 2, those at 0 and 1 are lit and the other three are off.
  for (int i = 0; i < promotions.MAX_LEVEL_PROMO_LEVEL_CONDITION(); ++i)
    Instantiate(star, parent).Get<Image>()->Load(i < earned ? "ui/star" : "ui/star-off");
}
