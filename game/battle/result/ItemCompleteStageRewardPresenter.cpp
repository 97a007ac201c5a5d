/*
 * Shows one reward of a won stage: its icon, amount, chance, marks and stars. Setup has RewardCell
 * draw the icon and gets the item's row back, which may be null; the helpers turn that row and the
 * reward into texts and tutorial names. Each mark is switched on or off explicitly, so none
 * depends on how the template was left.
 */
#include "game/battle/result/ItemCompleteStageRewardPresenter.h"

#include "engine/text/Counting.h"
#include "game/battle/flow/GameController.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/meta/StageController.h"
#include "game/meta/TreasureController.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"

COMPONENT(ItemCompleteStageRewardPresenter);

namespace {

void ShowMark(const Maybe<Object>& mark, bool shown) {
  // A layout may lack a mark, which is then skipped.
  if (mark) mark->SetActive(shown);
}

std::string AmountText(const ItemConfigItem* item, int amount) {
  // A treasure shows whether it is owned, whatever the amount; anything else, an unknown item
  // included, shows the plain number.
  if (!item || item->item_type != ItemType::treasure_item) return fmt::format("{}", amount);
  return TreasureController::IsTreasureItemCollected(item->index_num) ? "1/1" : "0/1";
}

/// A star's reward mostly carries what the star asked for in place of a chance: it always comes.
int Rate(const CombatRewardImprove& reward) {
  // Only under these two conditions is rewardRate a chance. A reward with another condition and a
  // rewardRate of 3 shows 100, not 3.
  const bool isLucky = reward.achieveCondition == StageAchieveConditionType::none ||
                       reward.achieveCondition == StageAchieveConditionType::stage_clear_reward_rate;
  return isLucky ? reward.rewardRate : 100;
}

/// What the tutorial calls such a reward.
std::vector<TutorialTargetNameType> TutorialNamesOf(const ItemConfigItem* item, bool isAdsReward) {
  if (!item) return {};
  if (item->item_type == ItemType::treasure_item) return {TutorialTargetNameType::button_clear_page_treasure_item};
  const bool isStarPiece = CurrencyTypeExtension::IsStarPiece(CurrencyTypeExtension::ToCurrencyType(item->index_name));
  if (isStarPiece && !isAdsReward) return {TutorialTargetNameType::starpiece_reward_icon};
  return {};
}

}  // namespace

void ItemCompleteStageRewardPresenter::Setup(const CombatRewardImprove& reward) {
  const ItemConfigItem* item = ShowIcon(reward.key);
  txtAmount->SetText(AmountText(item, reward.value));
  TutorialItemPresenter::Name(object(), TutorialNamesOf(item, reward.IsAdsReward()));
  // A first-win reward that comes from an advert bears the advert's mark alone.
  ShowMark(objFirstClear, reward.IsRewardFirstClear() && !reward.IsAdsReward());
  ShowMark(objWatchAds, reward.IsAdsReward());
  ShowMark(objFound, reward.IsRewardSpecial() && reward.IsRewardClaimed());
  ShowMark(objNotFound, reward.IsRewardSpecial() && !reward.IsRewardClaimed());
  txtRate->SetText(Counting::Percent(Rate(reward)));
  const int stars = reward.IsStarReward() ? StageController::GetTotalStarCollectedInStage(GameController::partType(),
                                                                                          GameController::location())
                                          : 0;
  // Other rewards count 0 stars, which turns them all off; with 2 the first two light up.
  for (int i = 0; i < static_cast<int>(objStars.size()); ++i) objStars[static_cast<size_t>(i)]->SetActive(i < stars);
}
