/*
 * Registers a battle tool that opens the buff popup in its buying form, under the condition taken
 * from the popup of a lost stage.
 */
#include "game/app/PopupManager.h"
#include "game/battle/offers/PopupBuffCombat.h"
#include "game/battle/result/PopupLoseStage.h"
#include "game/devtools/list/DeveloperTool.h"

/// What a defeat offers, without losing first.
static Task<> OfferToGoOn() {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupBuffCombat>();
  popup->Setup(BuffType::buy_buff, {PopupLoseStage::Condition()});
}

static const DeveloperTool goOn("After a defeat", DeveloperTool::battle, [] { OfferToGoOn().Detach(); });
