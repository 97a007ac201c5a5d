/*
 * Picks the text and the screen that help with a missing item and asks the player whether to go
 * there. HelpFor takes the first rule that fits, so the order of its checks matters.
 */
#include "game/ui/units/LackingResource.h"

#include "game/app/LocalizedHelper.h"
#include "game/app/PopupConfirm.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/PopupTooltip.h"

namespace {

struct Help {
  std::string key;
  TooltipShortcutType way;
};

Help HelpFor(const ItemConfigItem& item) {
  if (CurrencyTypeExtension::ToCurrencyType(item.index_name) == CurrencyType::gold)
    return {"name_text_upgrade_condition_lack_gold", TooltipShortcutType::shop_gold};
  // Star shards, powerstones and bricks lie in the stages; their own texts say in which.
  if (IsOneOf(item.item_type, {ItemType::resource, ItemType::towerpiece}))
    return {LocalizedHelper::GetKeyNotEnoughResource(item.index_name), WayTo(item)};
  // Has to stand before the check for pieces: a unit piece that is found first in the event leads
  // there, not to the calls.
  if (WayTo(item) == TooltipShortcutType::event_normal)
    return {"name_text_upgrade_condition_lack_festival_piece", TooltipShortcutType::event_normal};
  if (IsOneOf(item.item_type, {ItemType::unitpiece, ItemType::share_unitpiece}))
    return {"name_text_upgrade_condition_lack_piece", TooltipShortcutType::summon};
  // Whatever is left leads to the upgrade tab, without asking WaysTo.
  return {"name_text_upgrade_condition_lack_resource", TooltipShortcutType::upgrade};
}

}  // namespace

TooltipShortcutType WayTo(const ItemConfigItem& item) {
  const auto ways = WaysTo(item);
  return ways.empty() ? TooltipShortcutType::summon : ways.front();
}

void ShowPopupLackingResource(const std::string& resource_lacking) {
  const auto* item = GetConfig<ItemConfig>().GetConfig(resource_lacking);
  if (!item) return;
  const Help help = HelpFor(*item);
  auto* menu = MenuController::instance.Get();
  // The answer comes after this function has returned, so the handler takes its own copy of
  // `help`.
  PopupConfirm::Ask(help.key, LocalizedHelper::Confirm, {menu, [menu, help] { menu->OnNavigate(help.way); }}).Detach();
}
