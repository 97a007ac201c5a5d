/*
 * Turns a shortcut or an item into the place in the menu that it stands for. OnNavigate checks the
 * lock, then looks the shortcut up in a table: a row either opens a popup or names a tab with an
 * optional inner tab, and a type without a row is passed on to the battle tab as an event.
 * Shortcut and CanShortcut both rely on FindStage, which leads from an item's row to the location
 * of its stage.
 */
#include <array>

#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/StageConfig.h"
#include "game/data/StageUtils.h"
#include "game/meta/StageController.h"
#include "game/ui/attendance/PopupAttendance.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/menu/map/ContentBattleStoryMode.h"
#include "game/ui/missions/PopupMission.h"
#include "game/ui/pass/PopupBattlePass.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/shop/ContentShop.h"

namespace {

/// What a shortcut does once its place is open. Those that aren't listed lead into the battle tab.
struct Target {
  TooltipShortcutType type;
  MenuContentType tab = MenuContentType::undefined;
  int subTab = -1;  // -1: as it is
  void (*open)() = nullptr;
};

/// Above whatever else is open; not twice for whoever comes from there.
template <class Popup>
void Open() {
  if (!PopupManager::instance->GetPopup<Popup>()) PopupManager::instance->OpenPopup<Popup>().Detach();
}

template <GroupGrowthPassType group>
void OpenPass() {
  // Set even when the popup is open already, in which case Open does nothing more.
  MenuController::instance->selectedGroupGrowthPassTypeRx = group;
  Open<PopupBattlePass>();
}

using To = TooltipShortcutType;
using Tab = MenuContentType;
// Rows with a function leave the tab undefined, because OnNavigate returns before it would read
// it.
const auto targets = std::to_array<Target>({
    {To::upgrade, Tab::upgrade_and_deck, 0},
    {To::upgrade_unit, Tab::upgrade_and_deck, 1},
    {To::upgrade_tower, Tab::upgrade_and_deck, 2},
    {To::shop, Tab::shop, 0},
    {To::shop_package, Tab::shop, 0},
    {To::shop_ad, Tab::shop, 1},
    {To::shop_gem, Tab::shop, 2},
    {To::shop_gold, Tab::shop, 0},
    {To::collection, Tab::collection},
    {To::summon, Tab::summon},
    {.type = To::pass_attendance, .open = OpenPass<GroupGrowthPassType::attendance>},
    {.type = To::pass_stage, .open = OpenPass<GroupGrowthPassType::stage_clear>},
    {.type = To::pass_summon, .open = OpenPass<GroupGrowthPassType::summon>},
    {.type = To::attendance, .open = Open<PopupAttendance>},
    {.type = To::mission, .open = Open<PopupMission>},
});

int SubTabOf(const Target& target) {
  // The table is filled once, but where gold is sold is asked at each call. The 0 in that row
  // still matters: OnNavigate sets an inner tab only for numbers from 0 up.
  return target.type == To::shop_gold ? static_cast<int>(ContentShop::WithGold()) : target.subTab;
}

struct StageOfItem {
  int location = 0;
  PartType mode = PartType::undefined;  // undefined: the item comes from elsewhere
};

StageOfItem FindStage(int item) {
  const ItemConfigItem& row = GetRow<ItemConfig>(item);
  // Only with this type does shortcutValue name a row of StageConfig, so it must not be looked up
  // before.
  if (row.shortcutType != ShortcutType::stage) return {};
  const auto [point, mode] = StageController::GetLocation(GetRow<StageConfig>(row.shortcutValue));
  return {point.Location(), mode};
}

}  // namespace

bool MenuController::OnNavigate(TooltipShortcutType type) {
  // Comes before anything is closed, so a locked place leaves the open popups as they are.
  if (!ContentController::RequireUnlocked(TooltipShortcutTypeExtension::ToContentIndex(type))) return false;
  const Target* target = FirstWhere(targets, [type](const Target& one) { return one.type == type; });
  if (target && target->open) {
    target->open();
    return true;
  }
  PopupManager::instance->CloseAllPopup();  // they would lie above the place
  SelectContent(target ? target->tab : Tab::battle);
  if (!target)
    OnEventNavigate.Raise(type);  // the map hears only while it is shown
  else if (target->subTab >= 0)
    (target->tab == Tab::shop ? ContentShop::subtabIndexRx : selectedSubTabIndexRx[target->tab]) = SubTabOf(*target);
  return true;
}

void MenuController::Shortcut(int index_num) {
  const StageOfItem stage = FindStage(index_num);
  if (stage.mode == PartType::undefined) return;
  const StagePoint point = StageUtils::GetLocation(stage.location);
  // Map and tab are set before the event is raised, so the stage opens over the chapter it belongs
  // to.
  SelectMap(stage.mode, point.part, point.chapter);
  SelectContent(MenuContentType::battle);
  ContentBattleStoryMode::OnEventOpenSelectStage.Raise(stage.location, stage.mode);
}

bool MenuController::CanShortcut(int index_num) {
  const StageOfItem stage = FindStage(index_num);
  // With the player at location 12, an item from stage 11 or 12 gives true and one from 13 false.
  // Items from elsewhere give true as well, though Shortcut then does nothing.
  return stage.mode == PartType::undefined || StageController::GetLocationValue(stage.mode) >= stage.location;
}

void MenuController::GotoSubTabOfUpgradeAndDeck(SubTabUpgradeAndDeck subTab) {
  selectedSubTabIndexRx[MenuContentType::upgrade_and_deck] =
      SubTabUpgradeAndDeckExt::ToIndexSubTabUpgradeAndDeck(subTab);
}
