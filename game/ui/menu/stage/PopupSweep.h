#pragma once
#include "game/app/BasePopup.h"
#include "game/data/Rewards.h"
#include "game/ui/menu/stage/ContentSelectStagePresenter.h"
#include "game/ui/rewards/MyNewItemDisplay.h"
#include "game/ui/widgets/MyItemQuantity.h"
#include "game/ui/widgets/MySlideQuantity.h"

/// The stage's rewards without its battle, for tickets: several at once.
class PopupSweep : public BasePopup {
  FIELDS(BasePopup, localizedDesc, itemReward, parentReward, parentRewardSpecial, objRewardSpecial, ticketQuantity,
         ticketSlideQuantity, btnSweep, newItemDisplay)
  void Setup(PartType part_type, int location);

  Ref<LocalizedText> localizedDesc;
  Template itemReward;
  Ref<Object> parentReward, parentRewardSpecial, objRewardSpecial;
  Ref<MyItemQuantity> ticketQuantity;
  Ref<MySlideQuantity> ticketSlideQuantity;
  Ref<Button> btnSweep;
  Ref<MyNewItemDisplay> newItemDisplay;

 private:
  void ShowRewards(PartType part_type, int location);
  /// New units and treasures first, then everything.
  void SetupNotify(const Rewards& rewards);
  Subscriptions disposableNotifyNewItem_;
};

/// What one run can give, or several.
class ItemStageSelectRewardSweep : public ItemStageSelectReward {
 public:
  using RewardValid = StageChapterConfigItem::Attribute::RewardValid;
  void SetupSweep(int location, PartType part_type, const RewardValid& reward, const Observable<int64_t>& runs);
  /// Comes on top of the usual reward, with sweeps alone.
  void SetupExtra(int location, PartType part_type, const RewardValid& reward, const Observable<int64_t>& runs);
};
