#include "engine/app/Program.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ShopConfig.h"
#include "game/meta/IAPImplementation_editor.h"
#include "game/meta/ShopController.h"
#include "game/meta/TutorialController.h"
#include "game/ui/menu/UIMainGeneral.h"
#include "game/ui/rewards/PopupReceiveReward.h"

/// The store with its screens.
class ShopStore : public IAPController {
 protected:
  std::unique_ptr<IIAPImplementation> OpenStore() override {
    if (Program::HasDeveloperTools()) return std::make_unique<IAPImplementation_editor>();
    return nullptr;
  }

  /// A purchase may also end during a battle, or come again while the game starts.
  Task<> ShowNotificationSuccess(std::string productId) override {
    co_await Until([] { return UIMainGeneral::isInitialized && UIMainGeneral::isStoryMapInitialized; });
    const ShopConfigItem& row = *GetConfig<ShopConfig>().GetConfig(productId);
    if (row.category_type != ShopCategoryType::pass)
      co_return co_await PopupReceiveReward::Open(ShopController::GetListReward(row));
    auto popup = co_await PopupManager::instance->OpenPopup<PopupReceiveRewardBattlePass>();
    popup->Setup(row);
  }
};
COMPONENT(ShopStore);
