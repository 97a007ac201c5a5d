/*
 * Offers a stage's rewards for sweep tickets and pays them out for the number of runs chosen on
 * the slider. Setup ties the slider, the ticket count and the button together, and ShowRewards
 * builds the cells from the stage's reward rows. Cells of normal rewards follow the slider by
 * themselves, so moving it rebuilds nothing. A press hands the number to SweepController, and
 * SetupNotify shows what comes back.
 */
#include "game/ui/menu/stage/PopupSweep.h"

#include <algorithm>

#include "engine/text/Counting.h"
#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/meta/StageController.h"
#include "game/meta/SweepController.h"
#include "game/meta/UserController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(PopupSweep);
COMPONENT(ItemStageSelectRewardSweep);

namespace {

// Detached, since the callers are plain functions and don't wait until the popup closes.
void OpenRewards(const Rewards& rewards) { PopupReceiveReward::Open(rewards).Detach(); }

}  // namespace

void PopupSweep::Setup(PartType part_type, int location) {
  // The same number goes into the description and into the slider, so that the two agree.
  const int most = GetConfig<GeneralConfig>().battle_setting_number_sweep_per();
  const Observable<int64_t>& tickets = *GetPlayerModel<CurrencyModel>().GetRx(CurrencyType::sweep_ticket);
  localizedDesc->SetKeyAndParameters(LocalizedHelper::name_text_desc_sweep, {most});
  ticketQuantity->Setup(CurrencyType::sweep_ticket);
  ticketSlideQuantity->Setup(most, tickets);
  ShowRewards(part_type, location);
  UserController::OnStageRewardsChange(subs, [this, part_type, location] { ShowRewards(part_type, location); });
  // Either value can turn the button off: 3 runs with 0 tickets held won't do, nor will 0 runs
  // with 5 tickets.
  Combine(ticketSlideQuantity->amountRx(), tickets).Subscribe(subs, [this](int64_t runs, int64_t held) {
    btnSweep->SetInteractable(runs > 0 && held > 0);
  });
  btnSweep->onClick.Subscribe(subs, [this, part_type, location] {
    // The number is read at the press, not at setup. The sweep comes before the cells are rebuilt,
    // so that ShowRewards already sees what it claimed.
    SetupNotify(SweepController::Reward(part_type, location, static_cast<int>(ticketSlideQuantity->amount())));
    ShowRewards(part_type, location);  // some come only once
  });
}

void PopupSweep::ShowRewards(PartType part_type, int location) {
  const Observable<int64_t>& runs = ticketSlideQuantity->amountRx();
  const int stars = StageController::GetTotalStarCollectedInStage(part_type, location);
  // This runs at setup, on changes of the stage's rewards and after a sweep, so the old cells must
  // go or they would pile up.
  parentReward->DestroyAllChild();
  parentRewardSpecial->DestroyAllChild();
  for (const auto& reward : StageController::GetBattleRewards(part_type, location)) {
    const auto& row = *reward.rewardAtt;
    const bool isNormal = RewardConditionTypeExt::IsNormalReward(row.reward_condition_type);
    const bool isSpecial = RewardConditionTypeExt::IsSpecialReward(row.reward_condition_type);
    // Such a row counts for its exact number of stars: of rows for 1, 2 and 3, a player with 2
    // stars sees the second alone.
    if (row.reward_condition_type == RewardConditionType::stage_star_collected_stack &&
        row.reward_condition_value != stars)
      continue;
    if (isSpecial && StageController::IsStageSpecialRewardClaimed(part_type, location, reward.index)) continue;
    Instantiate<ItemStageSelectRewardSweep>(itemReward, isNormal ? *parentReward : *parentRewardSpecial)
        .SetupSweep(location, part_type, reward, runs);
    // A row can thus fill two cells, the usual one above and an extra one among the special
    // rewards.
    if (!isSpecial && row.reward_sweep_type != RewardSweepType::none)
      Instantiate<ItemStageSelectRewardSweep>(itemReward, *parentRewardSpecial)
          .SetupExtra(location, part_type, reward, runs);
  }
  // Decided after the loop, because extra cells count as well.
  objRewardSpecial->SetActive(!parentRewardSpecial->Children().empty());
}

void PopupSweep::SetupNotify(const Rewards& rewards) {
  if (rewards.empty()) return;
  std::vector<int> items;
  // The types make the outer loop, so a unit comes ahead of a treasure even when the rewards list
  // them the other way round.
  for (ItemType type : {ItemType::unitcard, ItemType::treasure_item})
    for (const auto& [item, amount] : rewards)
      if (const auto& row = GetRow<ItemConfig>(item); row.item_type == type) {
        items.push_back(row.index_num);
        break;
      }
  if (items.empty()) return OpenRewards(rewards);
  newItemDisplay->Setup(items);
  // Without this, a display still open from an earlier sweep would bring up its old rewards, too.
  disposableNotifyNewItem_.Clear();
  // The rewards are captured by value, because the callback can run long after this method has
  // returned.
  newItemDisplay->newItems.Subscribe(disposableNotifyNewItem_, [this, rewards] {
    const bool isShown = newItemDisplay->StillContainNewItem();
    newItemDisplay->object().SetActive(isShown);
    if (isShown) return;
    disposableNotifyNewItem_.Clear();
    OpenRewards(rewards);
  });
}

// ---- Cells

void ItemStageSelectRewardSweep::SetupSweep(int location, PartType part_type, const RewardValid& reward,
                                            const Observable<int64_t>& runs) {
  const auto& row = *reward.rewardAtt;
  Setup(location, part_type, reward);
  if (!RewardConditionTypeExt::IsNormalReward(row.reward_condition_type)) {
    // This amount is fixed. The return below keeps it away from the subscription to the runs,
    // which would overwrite it.
    txtAmount->SetText(fmt::format("{}", row.reward_item_value));  // of cards and treasures, too
    if (row.reward_sweep_value != 0)
      txtRate->SetText(fmt::format("{} <color=#246b12>+ {}</color>", Counting::Percent(row.reward_rate),
                                   Counting::Percent(row.reward_sweep_value)));
    return;
  }
  txtRate->SetText("");
  // With 50 for one run, 3 runs show 150; 0 runs still show 50, not nothing.
  runs.Subscribe(subs, [this, once = Amount(row)](int64_t many) {
    txtAmount->SetText(fmt::format("{}", once * std::max<int64_t>(1, many)));
  });
}

void ItemStageSelectRewardSweep::SetupExtra(int location, PartType part_type, const RewardValid& reward,
                                            const Observable<int64_t>& runs) {
  SetupSweep(location, part_type, reward, runs);
  const auto& row = *reward.rewardAtt;
  // Must follow SetupSweep, which writes a rate of its own. Here the sweep's rate stands alone,
  // and other sweep types show none.
  txtRate->SetText(
      row.reward_sweep_type == RewardSweepType::sweep_apply_rate_per ? Counting::Percent(row.reward_sweep_value) : "");
}
