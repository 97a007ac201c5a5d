/*
 * Builds the tabs for the parts of the story and holds the chosen part in partIndexRx, which the
 * lists subscribe to. Each tab writes that value when pressed and reads it back to mark itself.
 */
#include "game/ui/menu/feats/PartTabs.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/meta/StageController.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(PartTabs);
COMPONENT(ItemPartAchievementPresenter);

namespace {

constexpr PartType story = PartType::mode_story;

}  // namespace

void PartTabs::OnShow() {
  if (!showsChests) partIndexRx = MenuController::instance->selectedPartIndexRx.Get();
}

void PartTabs::OnStart() {
  if (showsChests) partIndexRx = GetConfig<StagePartConfig>().GetMinPart(story);
  RedDotController& badges = *RedDotController::instance;
  for (const StagePartConfigItem* row : GetConfig<StagePartConfig>().GetConfigs(story)) {
    const int part = row->Part();
    // Tabs are made once, in OnStart; a part that unlocks later gets none from this loop.
    if (!ContentController::IsUnlockedFromPartContentIndex(part)) continue;
    auto& tab = Instantiate<ItemPartAchievementPresenter>(itemPartAchievementPresenter, object());
    tab.Setup(*row, partIndexRx);
    tab.redDotPresenter->Set(showsChests ? badges.GetPartChests(part) : badges.GetPartAchievement(part));
  }
}

void ItemPartAchievementPresenter::Setup(const StagePartConfigItem& cfg, Rx<int>& chosen) {
  ItemPartTitle::Setup(cfg, chosen);
  const int part = cfg.Part();
  StageController::GetLocation(story).Subscribe(subs, [this, part] {
    const bool isOpen = StageController::IsUnlocked(story, part);
    imgLock->SetActive(!isOpen);
    // The title is optional in ItemPartTitle but is used here without a test, so a tab must have
    // one.
    txtTitle->label().SetColor(scriptableColorStatus->GetColor(isOpen));
  });
  chosen.Subscribe(subs, [this, part](int shown) {
    imgSelected->SetActive(shown == part);
    // The chosen tab can't be pressed again, so a press always changes the part.
    btnPartTile->SetInteractable(shown != part);
  });
}
