/*
 * Lays out the chests of a box with the rewards they may hold, and opens them from left to right.
 * A click runs OpenNext, which draws an item; Open then claims it, at once for the first chest and
 * after an advert for the others, and refreshes the display. opened_ is both the number of open
 * chests and the position of the next. `given` and `goesOn` must be set before Setup, which reads
 * them.
 */
#include "game/ui/rewards/PopupBoxSelection.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/ui/Pointer.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/app/StaticUtilsView.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/StageUtils.h"
#include "game/meta/AdManager.h"

COMPONENT(PopupBoxSelection);

void PopupBoxSelection::OnStart() {
  BasePopup::OnStart();
  // Hooks up the chests that exist at this moment, so Setup must have filled boxes_ before.
  for (size_t i = 0; i < boxes_.size(); ++i)
    for (Ref<Button> button : {boxes_[i]->btnOpen, boxes_[i]->btnOpenChest})
      button->onClick.Subscribe(subs, [this, i] {
        // Clicks on a chest that isn't the next one are ignored.
        if (i == opened_) OpenNext();
      });
}

void PopupBoxSelection::Setup(RandomBoxController::Box newBox) {
  box_ = std::move(newBox);
  const bool isGiven = box_.locationType == RandomBoxLocationType::chapter_achievement_reward;
  if (box_.locationType == RandomBoxLocationType::infinite_reward)
    localizedStage->SetKey("uitext_runs_wave_chest");
  else if (isGiven)
    localizedStage->SetKeyAndParameters(LocalizedHelper::Chapter, {StageUtils::GetChapter(box_.location)});
  else
    localizedStage->SetKeyAndParameters(LocalizedHelper::Stage, {StageUtils::GetStage(box_.location)});
  objBoxRemain->SetActive(goesOn);

  const auto items = GetConfig<RandomBoxConfig>().GetRewardsWithIndex(box_.boxName);
  // There are never more chests than items: 5 items with a condition value of 3 give 3 chests, 2
  // items give 2.
  const size_t chests =
      std::min(items.size(), static_cast<size_t>(GetRow<RandomBoxConfig>(box_.boxName).condition_value));
  for (size_t i = 0; i < chests; ++i)
    boxes_.emplace_back(&Instantiate<ItemBoxPresenter>(itemBoxPresenter, *parentBoxes));
  for (const Item& item : items) {
    // A chapter's box takes its opened items from `given`; for other boxes the controller knows
    // what was claimed.
    const bool isTaken = isGiven ? std::ranges::find(given, item.index, &Item::index) != given.end()
                                 : RandomBoxController::IsRewardClaimed(box_, item.index);
    // Taken items fill the chests from the left in the order of the list, not in the order they
    // were drawn.
    if (isTaken && opened_ < chests) boxes_[opened_++]->ShowOpened(item);
    rewards_.emplace_back(&Instantiate<ItemTitleRewardPresenter>(itemRewardPresenter, *parentRewards));
    rewards_.back()->Setup(item, isTaken);
  }
  ShowProgress();
}

void PopupBoxSelection::ShowProgress() {
  const bool isDone = opened_ >= boxes_.size();
  localizedCount->SetKeyAndParameters("name_text_chest_opened_count",
                                      {fmt::format("{}/<color=#FFFFFF>{}", opened_, boxes_.size())});
  const bool hasBadge = box_.locationType == RandomBoxLocationType::stage_bonus_reward;
  // Chests already open are left alone. With 2 of 5 open, the third is next and needs an advert,
  // and the last two stay grey.
  for (size_t i = opened_; i < boxes_.size(); ++i) boxes_[i]->ShowClosed(i == opened_, opened_ == 0, hasBadge);
  // When no chest is left, a chance of 0 hides the text.
  for (Ref<ItemTitleRewardPresenter> reward : rewards_)
    reward->ShowChance(isDone ? 0 : RandomBoxController::GetProbabilityRemainingItem(box_, reward->index()));
}

/// The first one is free; any other is offered for an advert.
void PopupBoxSelection::OpenNext() {
  if (IsClosing()) return;
  const auto item = RandomBoxController::Draw(box_);
  if (!item) return;
  if (opened_ == 0) return Open(*item, "");
  // The item is drawn before the advert and kept by value, so the one offered is the one opened
  // afterwards.
  AdManager::ShowRewarded(WatchAdsLocation::OpenBonusChest, {{item->item, item->value}},
                          {this, [this, item](const std::string& u_ad_id) { Open(*item, u_ad_id); }});
}

void PopupBoxSelection::Open(const Item& item, const std::string& u_ad_id) {
  // If the controller refuses, the chest stays shut and opened_ keeps its value.
  if (!RandomBoxController::Open(box_, item, u_ad_id)) return;
  boxes_[opened_]->ShowOpening(item);
  // Counted before ShowProgress, which would otherwise draw the rattling chest as closed again.
  ++opened_;
  for (Ref<ItemTitleRewardPresenter> reward : rewards_)
    if (reward->index() == item.index) reward->ShowTaken();
  ShowProgress();
  cmdReceiveBox.Raise(item.index, box_.type);
}

void PopupBoxSelection::OnUpdate() {
  if (StaticUtils::IsBeginTouchScreen() || Input::IsBack()) {
    // One touch or a press of back stops the countdown for good.
    userActionOnce_ = true;
    objBoxRemain->SetActive(false);
  }
  if (IsClosing() || userActionOnce_ || !goesOn) return;
  timeAutoClose_ -= Clock::Delta();
  // The cast cuts off the fraction, so 4.9 seconds read as 4, and the limit at 0 keeps a negative
  // rest off the screen.
  localizedTime->SetKeyAndParameters("uitext_close_popup_in_second",
                                     {fmt::format("({})", static_cast<int>(std::max(timeAutoClose_, 0.0)))});
  if (timeAutoClose_ <= 0) ClosePopup();
}

Task<> OpenChest(RandomBoxController::Box chest) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupBoxSelection>();
  popup->Setup(std::move(chest));
}
