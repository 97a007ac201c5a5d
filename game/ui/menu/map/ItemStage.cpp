/*
 * Holds what map stages share: their location, the point where paths meet and the claim of the
 * star reward, along with the boss figure and the path dots. Stages and dots can be set up
 * repeatedly, because each first drops the subscriptions of its previous location.
 */
#include "game/ui/menu/map/ItemStage.h"

#include "game/app/AssetManager.h"
#include "game/data/StageUtils.h"
#include "game/meta/StageController.h"
#include "game/ui/rewards/PopupBoxSelection.h"
#include "game/ui/rewards/PopupReceiveReward.h"

COMPONENT(ItemGraphicStage);
COMPONENT(ItemDotLinePath);

void ItemStage::Setup(int newLocation) {
  // Derived stages put their own subscriptions in here too, so they must call this before they
  // subscribe.
  disposable.Clear();
  location_ = newLocation;
}

Vec2 ItemStage::DotPosition() const { return object().ToParent() * tfDot->Position(); }

Task<> ItemStage::ClaimChest(PartType mode, Ref<Button> button) {
  if (StageController::WhyNotClaimStageBonus(mode, Location())) co_return;
  const BusyGuard busy{button};
  const auto& bonus = StageController::GetChapterAttribute(mode, Location())->stageAchievesBonus;
  // A box to choose from goes through OpenChest; other kinds are claimed at once and the result is
  // shown.
  if (bonus.achieve_additional_reward_payment_type != AchieveAdditionalRewardPaymentType::select_box)
    co_return co_await PopupReceiveReward::Open(StageController::ClaimStageBonus(mode, Location()));
  co_await OpenChest(
      {RandomBoxLocationType::stage_bonus_reward, mode, Location(), bonus.achieve_additional_reward_item_ref});
}

void ItemGraphicStage::Setup(const std::string& resource_character, Object& parent) {
  if (!skelGraphic->skeleton) skelGraphic->SetSkeleton(AssetManager::instance->LoadSkeletonUnit(resource_character));
  parent.SetScale(scriptableSizeUnitCharacter->GetScale(resource_character));
}

void ItemDotLinePath::Setup(PartType partType, int location, bool customizeAnimation) {
  disposable_.Clear();
  StageController::GetLocation(partType).Subscribe(disposable_, [this, location, customizeAnimation](int next) {
    // With `next` at 5, the dots to 4 are on, those to 6 are off, and those to 5 are on unless
    // their animation is awaited.
    dotLine->SetActive(location < next || (location == next && !customizeAnimation));
  });
}

void ItemDotLinePath::DoEnableDot() {
  dotLine->SetActive(true);
  effects->GetSequence("dot").Run(subs, *dotLine);
}
