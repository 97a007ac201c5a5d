#include "game/ui/menu/map/ItemStage.h"

#include "game/app/AssetManager.h"
#include "game/app/BannerController.h"
#include "game/app/PopupManager.h"
#include "game/data/StageUtils.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/ui/rewards/PopupBoxSelection.h"
#include "game/ui/rewards/PopupReceiveReward.h"

COMPONENT(ItemGraphicStage);
COMPONENT(ItemDotLinePath);

void ItemStage::Setup(int newLocation) {
  disposable.Clear();
  location_ = newLocation;
}

Vec2 ItemStage::DotPosition() const { return object().ToParent() * tfDot->Position(); }

bool ItemStage::RequireReached(PartType mode) const {
  if (Location() <= StageController::GetLocationValue(mode)) return true;
  const auto [part, chapter, stage] = StageUtils::GetLocation(StageController::GetClearedLocation(mode, Location()));
  if (mode == PartType::mode_story)
    BannerController::instance->ShowBanner(BannerType::bad, "uitext_common_not_unlock_yet_must_open",
                                           {part, chapter, stage});
  else
    BannerController::instance->ShowBanner(BannerType::bad, "uitext_map_event_stage_opens_after", {chapter, stage});
  return false;
}

Task<> ItemStage::ClaimChest(PartType mode, Ref<Button> button) {
  const int location = Location();
  const StageController::StageEntry* stage = StageController::GetChapterAttribute(mode, location);
  const auto& bonus = stage->stageAchievesBonus;
  const int stars = bonus.achieve_additional_reward_star_count;
  if (stars < 1 || StageController::IsStageBonusAchievementClaimed(mode, location)) co_return;
  if (StageController::GetTotalStarCollectedInStage(mode, location) < stars)
    co_return BannerController::instance->ShowBanner(BannerType::bad, "text_star_to_receive", {stars});
  BusyGuard busy{button};
  const std::string& item = bonus.achieve_additional_reward_item_ref;
  if (bonus.achieve_additional_reward_payment_type == AchieveAdditionalRewardPaymentType::select_box) {
    auto popup = co_await PopupManager::instance->OpenPopup<PopupBoxSelection>();
    popup->Setup({RandomBoxLocationType::stage_bonus_reward, mode, location, item});
    co_return;
  }
  RewardController::Reward(item, bonus.achieve_additional_reward_item_count);
  StageController::SaveStageBonusReward(mode, location, 0, true);
  RewardController::Save();
  co_await PopupReceiveReward::Open(item, bonus.achieve_additional_reward_item_count);
}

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
