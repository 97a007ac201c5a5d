#pragma once
#include "engine/core/Template.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/ScriptableAssets.h"

struct ItemConfigItem;

/// Who a unit is, for the popups about it: as it is when they open.
class UnitHead : public Component {
  FIELDS(Component, localizedUnitName, localizedLevel, imgClass, btnElemental, imgElement, skeletonGraphic,
         scriptableSizeUnitCharacter, parentStarUnit, starTemplate)
  void OnStart() override;
  void Setup(const ItemConfigItem& unit);

  Ref<LocalizedText> localizedUnitName, localizedLevel;
  Ref<Image> imgClass, imgElement;
  Ref<Button> btnElemental;
  Ref<SkeletonView> skeletonGraphic;
  Asset<ScriptableSizeUnitCharacter> scriptableSizeUnitCharacter;
  Ref<Object> parentStarUnit;
  Template starTemplate;
};

/// "Lv. 12", or that there is nothing above it.
void ShowUnitLevel(LocalizedText& label, int index_num);
/// The unit as it looks at its level, standing idle, as large as its frame wants it.
void ShowUnitLooks(SkeletonView& view, ScriptableSizeUnitCharacter& sizes, int index_num);
void ShowUnitLooks(SkeletonView& view, ScriptableSizeUnitCharacter& sizes, const std::string& character,
                   const std::string& skin);
/// One blow, then idle again. A new one in between begins afresh; clearing `end` leaves the view as it is.
void ShowUnitAttack(SkeletonView& view, Subscriptions& end);
/// All stars that the unit can earn; those that it has shine.
void ShowUnitStars(Object& parent, const Template& star, const ItemConfigItem& unit);
