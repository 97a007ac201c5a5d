/*
 * Fills the popup with a card for each buff on offer and decides what closing it means. Setup runs
 * once the popup is open and picks text, template and scale by the kind of buff. The flag
 * restarts_ carries the outcome: Setup sets it for buy_buff alone, using a card clears it, and
 * OnClosePopup begins the stage anew if it still stands.
 */
#include "game/battle/offers/PopupBuffCombat.h"

#include "game/app/PopupManager.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/offers/ItemBuffInBattle.h"

COMPONENT(PopupBuffCombat);

namespace {

Task<> OpenShop() {
  (co_await PopupManager::instance->OpenPopup<PopupBuffCombat>())->Setup(BuffType::buy_buff_shop, {});
}

}  // namespace

void PopupBuffCombat::Open() {
  if (!GameController::instance->IsOver()) OpenShop().Detach();
}

const Template& PopupBuffCombat::GetItemBuff(BuffType buffType) const {
  if (buffType == BuffType::buy_buff_adshop) return itemBuy_buff_adshop;
  return buffType == BuffType::buy_buff ? itemBuy_buff : itemBuy_buff_shop;
}

void PopupBuffCombat::Setup(BuffType buffType, const std::vector<ConditionType>& conditionTypes) {
  restarts_ = buffType == BuffType::buy_buff;
  localizedDesc->SetKey(restarts_ ? "uitext_lose_popup_guideline_desc_01" : "uitext_select_booster_guideline_desc");
  constexpr float ofBoosters = 0.68f;  // four stand side by side
  if (buffType == BuffType::buy_buff_adshop) tfParent->SetScale(ofBoosters);
  for (const auto* row : BuffsOnOffer(buffType, conditionTypes)) {
    auto& card = Instantiate<ItemBuffBase>(GetItemBuff(buffType), *tfParent);
    card.Setup(*row);
    if (!restarts_) continue;
    // The cast relies on the itemBuy_buff template carrying an ItemBuffInBattle; other kinds have
    // left the loop by here.
    static_cast<ItemBuffInBattle&>(card).OnEventUseCard.Subscribe(subs, [this] {
      // Must come before ClosePopup, since OnClosePopup reads it.
      restarts_ = false;
      ClosePopup();
    });
  }
}

void PopupBuffCombat::OnClosePopup(bool isRunAnim) {
  BattlePopup::OnClosePopup(isRunAnim);
  if (isRunAnim && restarts_) GameController::instance->RestartStage().Detach();
}
