/*
 * Lets one popup sell two kinds of refresh, of boosters and of battle skills. Open waits for the
 * popup and then calls the given setup method on it, which hands the cost, the observable and the
 * check and buy functions of its controller to Setup.
 */
#include "game/ui/offers/PopupRefresh.h"

#include "game/app/PopupManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"
#include "game/meta/BuffController.h"
#include "game/meta/SkillController.h"
#include "game/state/BuffModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(PopupRefresh);

Task<> PopupRefresh::Open(void (PopupRefresh::*setup)()) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupRefresh>();
  (popup.Get()->*setup)();
}

void PopupRefresh::SetupRefreshBuffBooster() {
  Setup(GetConfig<GeneralConfig>().buffshop_adshop_refresh_gem_count(), BuffController::GetObservableCanBuyRefresh(),
        BuffController::WhyNotRefresh, BuffController::BuyRefreshTime);
  ShowDailyLimit(subs, *localizedDailyLimit);
}

void PopupRefresh::SetupRefreshBattleSkill() {
  Setup(GetConfig<GeneralConfig>().battleskill_refresh_gem_count(),
        SkillController::GetObservableCanBuyRefreshBattleSkill(), SkillController::WhyNotRefresh,
        SkillController::BuyRefreshBattleSkill);
  // The limit that ShowDailyLimit writes comes from the BuffModel, so it says nothing about battle
  // skills.
  localizedDailyLimit->object().SetActive(false);
}

void PopupRefresh::Setup(int gems, const Observable<bool>& can, Refusal (*whyNot)(), bool (*buy)()) {
  txtCost->SetText(fmt::format("{}", gems));
  can.Subscribe(subs, [this](bool value) { btn->object().Get<Image>()->grey = value ? 0 : 1; });
  btn->onClick.Subscribe(subs, [this, whyNot, buy] {
    // The order matters: a press while the popup closes can't buy again, and a refused or failed
    // purchase leaves it open.
    if (!IsClosing() && !Refuse(whyNot()) && buy()) ClosePopup();
  });
}

void PopupRefresh::ShowDailyLimit(Subscriptions& group, LocalizedText& text) {
  GetPlayerModel<BuffModel>().repeatCountRx.Subscribe(group, [&text](int left) {
    text.SetKeyAndParameters("name_text_common_daily_limit",
                             {left, GetConfig<GeneralConfig>().GetRefreshLimitBoosterCount().second});
  });
}
