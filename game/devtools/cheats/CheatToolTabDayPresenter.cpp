/*
 * Adds typed days, hours or minutes to the clock offset in the player's time model, which is
 * counted in minutes. The label follows that offset through its subscription, so claims and the
 * reset button only have to change the value.
 */
#include "game/devtools/cheats/CheatToolTabDayPresenter.h"

#include <algorithm>

#include "game/meta/TimeController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TimeModel.h"

COMPONENT(CheatToolTabDayPresenter);

namespace {

/// In minutes. Rules also look years ahead, which dates must still hold then.
int64_t FarthestOffset() { return (DateTime::Of(9900, 1, 1) - TimeController::UtcNowNoCheat()) / 60; }

}  // namespace

void CheatToolTabDayPresenter::OnStart() {
  constexpr struct {
    const char* name;
    int64_t minutes;
  } units[] = {{"Day", 1440}, {"Minute", 1}, {"Hour", 60}};
  for (const auto& [name, minutes] : units) {
    auto& row = Instantiate<CheatToolSetValuePresenter>(setValueTemplates, *parent);
    // The limit is divided by the unit so that the product stays in range: with 3000 minutes left,
    // days stop at 2, or 2880 minutes.
    row.Set(name, {{FarthestOffset() / minutes}},
            [&row, minutes] { CheatToolTimeInput{row.GetHeldValue() * minutes}.ClaimReward(); });
  }
  auto& time = GetPlayerModel<TimeModel>();
  time.cheatMinuteRx.Subscribe(
      subs, [this](int64_t minutes) { txtTotalMinute->SetText(fmt::format("Cheated {} minute", minutes)); });
  btnReset->onClick.Subscribe(subs, [&time] { time.cheatMinuteRx = 0; });  // saved with the next minute
}

void CheatToolTimeInput::ClaimReward() const {
  auto& time = GetPlayerModel<TimeModel>();
  // Offsets add up over presses, so the sum needs its own cap; a row's limit looks at one entry
  // alone.
  time.cheatMinuteRx = std::min(time.cheatMinuteRx.Get() + minuteAdds, FarthestOffset());
  time.Save();
}
