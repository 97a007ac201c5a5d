#include "game/ui/menu/map/ItemStage.h"

#include "game/app/AssetManager.h"
#include "game/meta/StageController.h"

COMPONENT(ItemGraphicStage);
COMPONENT(ItemDotLinePath);

void ItemStage::Setup(int newLocation) {
  disposable.Clear();
  location_ = newLocation;
}

Vec2 ItemStage::DotPosition() const { return object().ToParent() * tfDot->Position(); }

void ItemGraphicStage::Setup(const std::string& resource_character, Object& parent) {
  if (!skelGraphic->skeleton)
    skelGraphic->SetSkeleton(AssetManager::instance->LoadSkeletonUnit(resource_character, false));
  parent.SetScale(scriptableSizeUnitCharacter->GetScale(resource_character));
}

void ItemDotLinePath::Setup(PartType partType, int location, bool customizeAnimation) {
  disposable_.Clear();
  StageController::GetLocation(partType).Subscribe(disposable_, [this, location, customizeAnimation](int next) {
    dotLine->SetActive(location < next || (location == next && !customizeAnimation));
  });
}

void ItemDotLinePath::DoEnableDot() {
  dotLine->SetActive(true);
  effects->GetSequence("dot").Run(subs, *dotLine);
}
