#include "game/ui/menu/feats/PartTabs.h"

#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/meta/StageController.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(PartTabs);
COMPONENT(ItemPartAchievementPresenter);

namespace {

constexpr PartType story = PartType::mode_story;

}  // namespace

void PartTabs::OnShow() { partIndexRx = MenuController::instance->selectedPartIndexRx.Get(); }

void PartTabs::OnStart() {
  RedDotController& badges = *RedDotController::instance;
  for (const StagePartConfigItem* row : GetConfig<StagePartConfig>().GetConfigs(story)) {
    const int part = row->Part();
    auto& tab = Instantiate<ItemPartAchievementPresenter>(itemPartAchievementPresenter, object());
    tab.Setup(part, partIndexRx);
    tab.redDotPresenter->Set(showsChests ? badges.GetPartChests(part) : badges.GetPartAchievement(part));
  }
}

void ItemPartAchievementPresenter::Setup(int part, Rx<int>& chosen) {
  txtTitle->SetKeyAndParameters(LocalizedHelper::Part, {part});
  StageController::GetNotifyChangedStar(story, part).Subscribe(subs, [this, part] {
    txtStarCollected->SetText(fmt::format("{}/{}", StageController::GetTotalStarCollected(story, part),
                                          StageController::GetMaxStar(story, part)));
  });
  StageController::GetLocation(story).Subscribe(subs, [this, part] {
    imgLock->SetActive(!StageController::IsUnlocked(story, part) ||
                       !ContentController::IsUnlockedFromPartContentIndex(part));
  });
  chosen.Subscribe(subs, [this, part](int shown) { imgSelected->SetActive(shown == part); });
  btnSelect->onClick.Subscribe(subs, [part, &chosen] {
    if (ContentController::RequireUnlocked(ContentIndexExt::ToContentIndexPart(part))) chosen = part;
  });
}
