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
  // That one refuses, too; but a lesson that points at it goes on.
  btnCover->onClick.Subscribe(subs, [this] { object().Parent()->Get<Button>()->Click(); });
  Refresh();
  Interval(subs, 1, [this] { Refresh(); });
}

bool ItemModeOpenPresenter::RequireOpen(PartType mode) {
  if (ModeOpening::IsOpen(mode)) return true;
  BannerController& banners = *BannerController::instance;
  if (const auto left = ModeOpening::TimeRemaining(mode))
    banners.ShowBanner(BannerType::bad,
                       mode == PartType::mode_endless ? "uitext_mode_is_not_available_for_entry_common"
                                                      : "uitext_event_is_not_available_for_entry_common",
                       {TimeText::Left(*left)});
  else
    banners.ShowBanner(BannerType::bad, "uitext_common_no_longer_available");
  return false;
}

void ItemModeOpenPresenter::Refresh() {
  const auto* times = ModeOpening::GetTimes(partType);
  if (times && times->end_period_hide_type == HideType::contents_hide)
    object().Parent()->SetActive(times->IsEventHappening(TimeController::UtcNow()));  // the button that this lies on
  const bool isOpen = ModeOpening::IsOpen(partType);
  btnCover->object().SetActive(!isOpen);
  if (objEntry) objEntry->SetActive(isOpen && GetConfig<GeneralConfig>().GetEntriesMaxLimit(partType) > 0);
  const auto left = ModeOpening::TimeRemaining(partType);
  objGroupTime->SetActive(left.has_value());
  if (!left) return;
  txtTimeRemaining->SetStyle(TextStyle::Named(isOpen ? "small" : "small bad"));
  txtTimeRemaining->SetText(TimeText::LeftRoughly(*left).Text());
}
