#include "game/ui/menu/map/ItemModeOpenPresenter.h"

#include "engine/core/Clock.h"
#include "game/app/BannerController.h"
#include "game/app/TimeText.h"
#include "game/data/ConfigManager.h"
#include "game/data/ContentsOpenTimeConfig.h"
#include "game/data/GeneralConfig.h"
#include "game/meta/ModeOpening.h"
#include "game/meta/StageController.h"
#include "game/meta/TimeController.h"

COMPONENT(ItemModeOpenPresenter);

void ItemModeOpenPresenter::OnStart() {
  if (txtEntryDescription)
    StageController::GetEntry(partType)->Subscribe(subs, [this](int left) {
      txtEntryDescription->SetText(fmt::format("{}/{}", left, GetConfig<GeneralConfig>().GetEntriesMaxLimit(partType)));
    });
  btnCover->onClick.Subscribe(subs, [this] { RequireOpen(partType); });
  Refresh();
  Interval(subs, 1, [this] { Refresh(); });
}

bool ItemModeOpenPresenter::RequireOpen(PartType mode) {
  const bool isOpen = ModeOpening::IsOpen(mode);
  if (!isOpen) BannerController::instance->ShowBanner(BannerType::bad, "uitext_mode_is_not_available_for_entry_common");
  return isOpen;
}

void ItemModeOpenPresenter::Refresh() {
  const auto* times = ModeOpening::GetTimes(partType);
  const DateTime now = TimeController::UtcNow();
  const bool isOpen = ModeOpening::IsOpen(partType);
  btnCover->object().SetActive(!isOpen);
  if (objEntry) objEntry->SetActive(isOpen && GetConfig<GeneralConfig>().GetEntriesMaxLimit(partType) > 0);
  objGroupTime->SetActive(times && times->IsEventHappening(now));
  if (!objGroupTime->IsActive()) return;
  txtTimeRemaining->SetStyle(TextStyle::Named(isOpen ? "small" : "small bad"));
  txtTimeRemaining->SetText(TimeText::Left(times->TimeRemaining(now)).Text());
}
