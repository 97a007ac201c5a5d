/*
 * Shows the attendance calendars, with a tab and a page for each index, and lets the player take
 * the gift of the day. A page makes one cell for each day in its config. The cells follow the day
 * and the claimed flag in the player's record, so a claim or a new day repaints them without the
 * page's help. A press runs through ItemAttendance::Claim, which asks the controller before it
 * takes anything.
 */
#include "game/ui/attendance/PopupAttendance.h"

#include "engine/core/Clock.h"
#include "game/app/AssetManager.h"
#include "game/app/PopupManager.h"
#include "game/base/StaticUtilsTime.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigManager.h"
#include "game/meta/AttendanceController.h"
#include "game/meta/TimeController.h"
#include "game/state/AttendanceModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/account/PopupSettingMenu.h"
#include "game/ui/menu/MultiTabPresenter.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/rewards/PopupReceiveReward.h"

COMPONENT(PopupAttendance);
COMPONENT(ItemTabAttendance);
COMPONENT(ItemContentAttendance);
COMPONENT(ItemAttendance);

namespace {

// Only the regular calendar names its length; any other gets the title for new players.
void ShowTitle(LocalizedText& title, const AttendanceConfigItem& calendar) {
  if (calendar.index == AttendanceIndex::regular_attendance_day)
    title.SetKeyAndParameters("uitext_attendance_daily_login", {calendar.LastDay()});
  else
    title.SetKey("uitext_attendance_new_player_login");
}

}  // namespace

void ItemTabAttendance::OnStart() {
  const auto& calendar = *GetConfig<AttendanceConfig>().GetConfig(index);
  ShowTitle(*txtTab, calendar);
  redDotPresenter->Set(RedDotController::instance->GetAttendanceState(calendar.index_num));
  object().GetAbove<MultiTabPresenter>()->indexRx.Subscribe(subs, [this](int chosen) {
    // The tabs' numbers must match the values of AttendanceIndex, or the wrong tab looks selected.
    const bool isSelected = chosen == static_cast<int>(index);
    Show(isSelected, AssetManager::instance->LoadAttendanceIconSprite(index, isSelected));
  });
}

void ItemContentAttendance::OnStart() {
  const auto& calendar = *GetConfig<AttendanceConfig>().GetConfig(index);
  ShowTitle(*localizedTitle, calendar);
  // The value isn't used, the change is just the moment to look whether the calendar is over. The
  // handler keeps a reference to the calendar, so the config has to outlive it.
  AttendanceController::CanClaimRx(index).Subscribe(
      subs, [this, &calendar] { localizedDesc->object().SetActive(!AttendanceController::IsOver(calendar)); });
  // Keeps the line filled, with no time in it, until the first tick.
  ShowTimeRemaining("");
  Interval(subs, 1, [this] {
    const DateTime now = TimeController::UtcNow();
    // Days change by UTC: at 22:30 UTC an hour and a half is left, whatever the player's own clock
    // says.
    ShowTimeRemaining(StringHelper::FormatTime(StaticUtils::NextDay(now) - now));
  });
  for (const auto& day : calendar.attributes) Instantiate<ItemAttendance>(itemAttendance, *parent).Setup(calendar, day);
}

void ItemContentAttendance::ShowTimeRemaining(const std::string& time) {
  localizedDesc->SetKeyAndParameters(index == AttendanceIndex::regular_attendance_day
                                         ? "uitext_attendance_daily_login_reset_desc"
                                         : "uitext_attendance_check_in_desc",
                                     {time});
}

void PopupAttendance::OnStart() {
  BasePopup::OnStart();
  btnSetting->onClick.Subscribe(subs, [] { PopupManager::instance->OpenPopup<PopupSettingMenu>().Detach(); });
  for (Ref<Button> button : btnCurrencies) button->onClick.Subscribe(subs, [this] { ClosePopup(); });
}

void ItemAttendance::Setup(const AttendanceConfigItem& calendar, const AttendanceConfigItem::Attribute& att) {
  Show(att.reward_item, att.reward_count);
  localizedDay->SetKeyAndParameters("uitext_attendance_day", {att.day});
  auto& record = GetPlayerModel<AttendanceModel>().GetAttendance(calendar.index_num);
  Combine(static_cast<const Observable<int>&>(record.dayRx), record.isClaimedRx)
      .Subscribe(subs, [this, day = att.day](int now, bool claimed) {
        // On day 3, unclaimed, days 1 and 2 are done, 3 is today's and 4 is still coming. Once it
        // is claimed, 3 is done as well and no cell is today's.
        const bool isDone = day < now || (day == now && claimed), isToday = day == now && !claimed;
        objClaimed->SetActive(isDone);
        objCanClaim->SetActive(isToday);
        btn->object().Get<Image>()->SetPicture(isDone ? done : isToday ? today : coming);
        btn->object().Get<Image>()->color = scriptableColorStatus->GetColor(!isDone);
      });
  btn->onClick.Subscribe(subs, [this, index = calendar.index, day = att.day, &record] {
    // Lets through today's cell even when it is already claimed; Claim stops that case.
    if (record.dayRx.Get() == day) Claim(index).Detach();
  });
}

Task<> ItemAttendance::Claim(AttendanceIndex index) {
  if (!AttendanceController::CanClaim(index)) co_return;
  const Rewards rewards = AttendanceController::Claim(index);
  // The claim is finished by now, so nothing of it depends on the popup.
  co_await PopupReceiveReward::Open(rewards);
}
