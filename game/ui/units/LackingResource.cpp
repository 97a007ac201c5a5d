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
  if (IsOneOf(type, {ItemType::unitpiece, ItemType::share_unitpiece, ItemType::towerpiece}))
    return {"name_text_upgrade_condition_lack_piece", TooltipShortcutType::summon};
  return {"name_text_upgrade_condition_lack_resource", TooltipShortcutType::upgrade};
}

}  // namespace

void ShowPopupLackingResource(const std::string& resource_lacking) {
  const auto* item = GetConfig<ItemConfig>().GetConfig(resource_lacking);
  if (!item) return;
  const Help help = HelpFor(item->item_type);
  auto* menu = MenuController::instance.Get();
  PopupConfirm::Ask(help.key, LocalizedHelper::Confirm, {menu, [menu, help] { menu->OnNavigate(help.way); }}).Detach();
}
