#include "game/battle/offers/PopupBuffCombat.h"

#include "game/app/PopupManager.h"
#include "game/battle/flow/GameController.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigManager.h"
#include "game/battle/offers/ItemBuffInBattle.h"

COMPONENT(PopupBuffCombat);

void PopupBuffCombat::Open() {
  if (!GameController::instance->IsOver()) PopupManager::instance->OpenPopup<PopupBuffCombat>().Detach();
}

void PopupBuffCombat::OnCreate() {
  if (GameController::instance) GameController::instance->Pause(pause_);
}

void PopupBuffCombat::OnStart() {
  BasePopup::OnStart();
  for (const auto* row : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_shop))
    Instantiate<ItemBuffShop>(itemBuffShop, *tfParent).Setup(*row);
}

void PopupBuffCombat::OnClosePopup(bool isRunAnim) {
  BasePopup::OnClosePopup(isRunAnim);
  pause_.Clear();
}
