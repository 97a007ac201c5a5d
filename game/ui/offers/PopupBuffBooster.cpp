#include "game/ui/offers/PopupBuffBooster.h"

#include "engine/core/Clock.h"
#include "game/app/PopupManager.h"
#include "game/app/TimeText.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigManager.h"
#include "game/meta/BuffController.h"
#include "game/ui/offers/ItemBuffBase.h"
#include "game/ui/offers/PopupRefresh.h"

COMPONENT(PopupBuffBooster);

void PopupBuffBooster::Open() { PopupManager::instance->OpenPopup<PopupBuffBooster>().Detach(); }

void PopupBuffBooster::OnStart() {
  BasePopup::OnStart();
  for (const auto* row : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop))
    Instantiate<ItemBuffBooster>(itemBuffBooster, *parentBuff).Setup(*row);
  btnRefresh->onClick.Subscribe(subs, [] { PopupRefresh::Open(&PopupRefresh::SetupRefreshBuffBooster).Detach(); });
  auto tell = [this] {
    txtRefreshTime->SetKeyAndParameters("uitext_offer_new_in", {TimeText::Left(BuffController::GetRefreshTimeLeft())});
  };
  tell();
  Interval(subs, 1, tell);
  PopupRefresh::ShowDailyLimit(subs, *localizedDailyLimit);
}
