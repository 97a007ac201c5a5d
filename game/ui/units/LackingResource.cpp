#include "game/ui/units/LackingResource.h"

#include "game/app/LocalizedHelper.h"
#include "game/app/PopupConfirm.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/ui/shell/MenuController.h"

namespace {

struct Help {
  const char* key;
  TooltipShortcutType way;
};

Help HelpFor(ItemType type) {
  if (type == ItemType::resource) return {"name_text_upgrade_condition_lack_gold", TooltipShortcutType::shop_gold};
  if (IsOneOf(type, {ItemType::unitpiece, ItemType::share_unitpiece}))
    return {"name_text_upgrade_condition_lack_piece", TooltipShortcutType::summon};
  return {"name_text_upgrade_condition_lack_resource",
          type == ItemType::towerpiece ? TooltipShortcutType::summon : TooltipShortcutType::upgrade};
}

Task<> Explain(Help help) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupConfirm>();
  popup->Setup(LocalizedHelper::Notice, help.key, LocalizedHelper::Go,
               {popup.Get(), [popup, help] {
                  popup->ClosePopup();
                  MenuController::instance->OnNavigate(help.way);
                }});
}

}  // namespace

void ShowPopupLackingResource(const std::string& resource_lacking) {
  if (const auto* item = GetConfig<ItemConfig>().GetConfig(resource_lacking))
    Explain(HelpFor(item->item_type)).Detach();
}
