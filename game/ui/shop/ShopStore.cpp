#include "engine/app/Program.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ShopConfig.h"
#include "game/meta/IAPImplementation_editor.h"
#include "game/meta/ShopController.h"
#include "game/services/ServerAPIConfig.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/shop/IAPImplementation_server.h"

/// The store with its screens.
class ShopStore : public IAPController {
 protected:
  void OpenStore() override {
    if (Program::HasDeveloperTools())
      Use<IAPImplementation_editor>();
    else if (ServerAPIConfig::instance().IsSet())
      Use<IAPImplementation_server>();
  }

  /// A purchase may also end during a battle, or come again while the game starts.
  Task<> ShowNotificationSuccess(std::string productId, Rewards given) override {
    co_await MenuController::InMenu();
    const ShopConfigItem* row = GetConfig<ShopConfig>().GetConfig(productId);
    if (row && row->category_type == ShopCategoryType::pass) {
      auto popup = co_await PopupManager::instance->OpenPopup<PopupReceiveRewardBattlePass>();
      popup->Setup(*row);
    } else if (row) {  // the shop may have changed since
      co_await PopupReceiveReward::Open(given.empty() ? ShopController::GetListReward(*row) : given);
    }
    onShown.Raise(productId);
  }
};
COMPONENT(ShopStore);
COMPONENT(IAPImplementation_editor);
