/*
 * Draws the bonus chest of a stage and opens it on a tap. Setup reads the requirement from the
 * stage's configuration and follows two live lists, the stars collected and the bonus rewards
 * taken. It can run again for another stage, as disposable_ first drops the earlier subscriptions.
 */
#include "game/ui/menu/stage/ItemStageRandomBox.h"

#include "game/app/Refusal.h"
#include "game/meta/StageController.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/rewards/PopupBoxSelection.h"

COMPONENT(ItemStageRandomBox);

void ItemStageRandomBox::Setup(PartType partType, int location) {
  disposable_.Clear();
  const auto& bonus = StageController::GetChapterAttribute(partType, location)->stageAchievesBonus;
  const int needed = bonus.achieve_additional_reward_star_count;
  const std::string box = bonus.achieve_additional_reward_item_ref;
  const RxList<int>& taken = StageController::GetStageBonusReward(partType, location);
  const RxList<int>& stars = *StageController::GetStageAchievementObject(partType, location);
  // Serves changes of both lists, which it holds by reference so that the sizes are current.
  auto show = [=, this, &taken, &stars] {
    const int had = static_cast<int>(stars.size());
    const bool all = StageController::IsBoxTaken(box, taken);
    objClaimedAll->SetActive(all);
    objLock->SetActive(had < needed);
    objWatchAds->SetActive(!all && taken.size() > 0);
    // In colour only while the stars suffice and something is left to take.
    imgRandomBox->grey = had < needed || all ? 1 : 0;
    imgRandomBox->SetPicture(taken.size() > 0 ? chestOpenSpr : chestClosedSpr);
    // Extra stars are capped: 3 had with 2 needed reads 2/2.
    if (txtStars) txtStars->SetText(fmt::format("{}/{}", std::min(had, needed), needed));
  };
  taken.Subscribe(disposable_, show);
  stars.OnChange(disposable_, show);
  // What an advert still gives is marked as such.
  redDotPresenter->Set(Combine(RedDotController::instance->GetBonusChest(partType, location), taken.Count())
                           .Map([](bool isOpen, int count) { return isOpen && count == 0; }));

  // Resets the whole event, so that this Setup's handler alone answers.
  btnRandomBox->onClick = {};
  btnRandomBox->onClick.Subscribe(disposable_, [=, this, &taken, &stars] {
    // Both lists are read again at the tap. Missing stars are answered with a reason, an emptied
    // chest with nothing.
    if (static_cast<int>(stars.size()) < needed) return OnStarsMissing(partType, location);
    if (StageController::IsBoxTaken(box, taken)) return;
    OnOpens(partType, location);
    OpenChest({RandomBoxLocationType::stage_bonus_reward, partType, location, box}).Detach();
  });
}

void ItemStageRandomBox::OnStarsMissing(PartType partType, int location) {
  Refuse(StageController::WhyNotClaimStageBonus(partType, location));
}
