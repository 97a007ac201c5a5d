/*
 * Keeps a mode's button up to date: OnStart follows the count of entries left, while Refresh is
 * run once at the start and then by a one-second interval to redraw cover, entry box and countdown
 * from the mode's opening times. A mode that opens or closes while the menu is showing therefore
 * changes without any event.
 */
#include "game/ui/menu/map/ItemModeOpenPresenter.h"

#include "engine/core/Clock.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/ContentsOpenTimeConfig.h"
#include "game/data/GeneralConfig.h"
#include "game/meta/ModeOpening.h"
#include "game/meta/StageController.h"
#include "game/meta/TimeController.h"

COMPONENT(ItemModeOpenPresenter);

void ItemModeOpenPresenter::OnStart() {
  StageController::GetEntry(partType)->Subscribe(subs, [this](int left) {
    txtEntryDescription->SetText(fmt::format("{}/{}", left, GetConfig<GeneralConfig>().GetEntriesMaxLimit(partType)));
  });
  // That one refuses, too; but a lesson that points at it goes on.
  btnCover->onClick.Subscribe(subs, [this] {
    // The state is asked again on the press, since the cover can be up to a second behind.
    if (!ModeOpening::IsOpen(partType)) object().Parent()->Get<Button>()->Click();
  });
  Refresh();
  Interval(subs, 1, [this] { Refresh(); });
}

void ItemModeOpenPresenter::Refresh() {
  const auto* times = ModeOpening::GetTimes(partType);
  const bool isHappening = times && times->IsEventHappening(TimeController::UtcNow());
  if (times && times->end_period_hide_type == HideType::contents_hide)
    object().Parent()->SetActive(isHappening);  // the button that this lies on
  const bool isOpen = ModeOpening::IsOpen(partType);
  btnCover->object().SetActive(!isOpen);
  objEntry->SetActive(isOpen && GetConfig<GeneralConfig>().GetEntriesMaxLimit(partType) > 0);
  const auto left = ModeOpening::TimeRemaining(partType);
  objGroupTime->SetActive(isHappening && left);
  // Without a remaining time the group was hidden just above, so its old text can stay.
  if (!left) return;
  txtTimeRemaining->SetStyle(TextStyle::Named(isOpen ? "small" : "small bad"));
  txtTimeRemaining->SetText(StringHelper::FormatTime(*left));
}
