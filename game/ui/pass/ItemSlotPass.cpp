/*
 * Draws the steps of a pass as list rows with requirement, progress bars and two rewards, and
 * claims a reward when it is pressed. SetData passes the step on to a free and a paid
 * ItemPassReward, which follow the claim and unlock state in GrowthPassController. A row can be
 * given another step later, so both setups first clear the subscriptions in showing and then bind
 * the new step.
 */
#include "game/ui/pass/ItemSlotPass.h"

#include "game/app/Refusal.h"
#include "game/meta/AdManager.h"
#include "game/meta/GrowthPassController.h"
#include "game/state/GrowthPassModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(ItemPassReward);
COMPONENT(ItemSlotPass);
COMPONENT(VListSlotPassPresenter);

namespace {

/// By value: the row may show another step by the time an advert is over.
Task<> Claim(std::string indexPass, int slot, PassReward which) {
  const auto [item, amount] = GrowthPassController::Claim(indexPass, slot, which);
  // An amount of 0 means that there is nothing to show, so no reward popup opens.
  if (amount == 0) co_return;
  co_await PopupReceiveReward::Open(item, static_cast<double>(amount));
}

// A story step is written as chapter and stage: chapter 3, stage 10 gives 3-10. Attendance shows
// the config value as it stands, and other types the second part of their parsed value.
std::string RequirementText(const GrowthPassConfigItem::Attribute& step) {
  switch (step.requirement_type) {
    case GrowthPassRequirementType::clear_storymode: {
      const StagePoint stage = step.GetFormatStage();  // each chapter has a stage 10
      return fmt::format("{}-{}", stage.chapter, stage.stage);
    }
    case GrowthPassRequirementType::user_attendance:
      return step.requirement_unlock_value;
    default:
      return fmt::format("{}", step.requirement_unlock_value_summon().second);
  }
}

}  // namespace

void ItemPassReward::Setup(const std::string& indexPass, const GrowthPassConfigItem::Attribute& att, PassReward which,
                           bool isLast) {
  // Without this, the step shown before would go on redrawing this cell, and its press handler
  // would stay beside the new one.
  showing.Clear();
  pass_ = indexPass;
  step_ = &att;
  which_ = which;
  isLast_ = isLast;
  const auto [item, amount] = GrowthPassController::GetAmountReward(indexPass, att.slot, which);
  cell->object().Get<Image>()->Load("ui/cell");  // without the rank of what the row showed before
  cell->Show(item, amount);
  objLastClaimed->SetActive(isLast);
  if (isLast) objClaimed->SetPicture(LoadItemIcon(item));
  imgWatchAds->SetActive(which == PassReward::paid && att.IsWatchAd());
  redDotPresenter->Set(RedDotController::instance->GetItemPassState(indexPass, att.slot, which));
  Combine(GrowthPassController::GetObservableCanClaim(indexPass, att.slot, which),
          GetPlayerModel<GrowthPassModel>().GetSlotPass(indexPass, att.slot).IsClaimedRx(which),
          GrowthPassController::GetObservableUnlockPass(indexPass))
      .Subscribe(showing,
                 [this](bool canClaim, bool isClaimed, bool isPassOpen) { Show(canClaim, isClaimed, isPassOpen); });
  btn->onClick.Subscribe(showing, [this] { Press(); });
}

// objLocked covers a reward that is neither claimable nor claimed, for whatever reason; imgLock
// appears only if the pass itself has to be bought. A free reward stays pressable until it is
// claimed, even before its step is reached, so that Press can answer. A paid one is pressable
// unless the pass is missing.
void ItemPassReward::Show(bool canClaim, bool isClaimed, bool isPassOpen) {
  const bool needsPass = which_ == PassReward::paid && !isPassOpen && !step_->IsWatchAd();
  objCanClaim->SetActive(canClaim);
  objClaimed->object().SetActive(isClaimed);
  objLocked->SetActive(!canClaim && !isClaimed);
  imgLock->SetActive(needsPass);
  btn->SetInteractable(which_ == PassReward::free ? !isClaimed : !needsPass);
  btn->object().SetScale(canClaim ? 1.05f : 1.f);
  if (!isLast_) btn->object().Get<Image>()->color = scriptableColorStatus->GetColor(canClaim);
}

void ItemPassReward::Press() {
  // Asked again at the press. Only the free reward answers with a message; a paid one that can't
  // be claimed does nothing.
  if (!GrowthPassController::IsCanClaim(pass_, step_->slot, which_)) {
    if (which_ == PassReward::free) Refuse("text_growth_pass_complete");
    return;
  }
  if (which_ == PassReward::paid && step_->IsWatchAd()) return OnWatchAds();
  Claim(pass_, step_->slot, which_).Detach();
}

void ItemPassReward::OnWatchAds() {
  // The pass and the slot are copied into the callback now, because pass_ and step_ may belong to
  // another step when it runs.
  AdManager::ShowRewarded(
      WatchAdsLocation::BattlePass, {{step_->paid_reward_item, step_->paid_reward_count}},
      {this, [pass = pass_, slot = step_->slot](const std::string&) { Claim(pass, slot, PassReward::paid).Detach(); }});
}

void ItemSlotPass::SetData(const SlotPassData& data) {
  showing.Clear();
  const auto& [pass, step, next, isLast, isFirst] = data;
  imgBGSlot->SetPicture(isFirst ? srFirstPoint : srPointNormal);
  txtProgress->SetText(RequirementText(*step));
  GrowthPassController::GetObservableHasPaidReward(pass, step->slot).Subscribe(showing, [this](bool isThere) {
    paidReward->object().SetActive(isThere);
  });
  freeReward->Setup(pass, *step, PassReward::free, isLast);
  paidReward->Setup(pass, *step, PassReward::paid, isLast);
  // The first step has no way leading to it, and the way to the last is drawn by the row before
  // it, through sliderNextProgress.
  sliderProgress->object().SetActive(!isFirst && !isLast);
  GrowthPassController::GetProgress(pass, step->slot)
      .Subscribe(showing, [this, indexPass = pass, slot = step->slot](double progress) {
        sliderProgress->SetValueSilently(static_cast<float>(progress));
        // The point goes by the free reward's unlock state, which is asked again whenever the
        // progress changes.
        imgSlot->SetActive(GrowthPassController::IsUnlocked(indexPass, slot, PassReward::free));
      });
  sliderNextProgress->object().SetActive(next != nullptr);
  if (next)
    GrowthPassController::GetProgress(pass, next->slot).Subscribe(showing, [this](double progress) {
      sliderNextProgress->SetValueSilently(static_cast<float>(progress));
    });
}
