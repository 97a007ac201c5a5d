/*
 * Fills a popup with a booster row for each buy_buff_adshop config entry, and counts down to the
 * next offers. The rows are made and set up once in OnStart and then follow their own state; the
 * popup itself only renews the countdown, and leaves paid renewal to PopupRefresh.
 */
#include "game/ui/offers/PopupBuffBooster.h"

#include "engine/core/Clock.h"
#include "game/app/PopupManager.h"
#include "game/app/TimeText.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigManager.h"
#include "game/meta/BuffController.h"
#include "game/meta/TutorialController.h"
#include "game/ui/offers/ItemBuffBase.h"
#include "game/ui/offers/PopupRefresh.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"

COMPONENT(PopupBuffBooster);

void PopupBuffBooster::Open() { PopupManager::instance->OpenPopup<PopupBuffBooster>().Detach(); }

void PopupBuffBooster::OnStart() {
  BasePopup::OnStart();
  // Who is just being shown round leaves by the button that is lit.
  TutorialController::SubscribeTutorialNotify(subs, [this] { canCloseByBackKey = !TutorialController::InTutorial(); });
  constexpr int taught = 1;  // it is free
  int place = 0;
  for (const auto* row : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop)) {
    auto& offer = Instantiate<ItemBuffBooster>(itemBuy_buff_adshop, *parentBuff);
    offer.Setup(*row);
    // The place is compared before it is raised, so with taught at 1 the second row's button gets
    // the tutorial's name.
    TutorialItemPresenter::NameIf(offer.btnItem->object(), place++ == taught,
                                  TutorialTargetNameType::button_select_booster_02);
  }
  btnRefresh->onClick.Subscribe(subs, [] { PopupRefresh::Open(&PopupRefresh::SetupRefreshBuffBooster).Detach(); });
  auto tell = [this] {
    txtRefreshTime->SetKeyAndParameters("uitext_offer_new_in", {TimeText::Left(BuffController::GetRefreshTimeLeft())});
  };
  // Writes the time now, without relying on the timer for the first text.
  tell();
  Interval(subs, 1, tell);
  PopupRefresh::ShowDailyLimit(subs, *localizedDailyLimit);
}
