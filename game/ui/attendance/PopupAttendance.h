#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/data/AttendanceConfig.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/rewards/RewardCell.h"
#include "game/ui/widgets/PictureTab.h"

/// A day of a calendar with its gift. A press takes that of today.
class ItemAttendance : public RewardCell {
  FIELDS(RewardCell, btn, localizedDay, objCanClaim, objClaimed, coming, today, done)
  void Setup(const AttendanceConfigItem& calendar, const AttendanceConfigItem::Attribute& att);

  Ref<Button> btn;
  Ref<LocalizedText> localizedDay;
  Ref<Object> objCanClaim, objClaimed;
  Picture coming, today, done;  // what lies behind it
  // Of that, until the day is done and then.
  Asset<ScriptableColorStatus> scriptableColorStatus{"done-colors"};

 private:
  Task<> Claim(AttendanceIndex index);
};

/// A calendar, and how long it is until the next day.
class ItemContentAttendance : public Component {
  FIELDS(Component, index, localizedTitle, localizedDesc, itemAttendance, parent)
  void OnStart() override;

  AttendanceIndex index = AttendanceIndex::regular_attendance_day;
  Ref<LocalizedText> localizedTitle, localizedDesc;
  Template itemAttendance;
  Ref<Object> parent;

 private:
  void ShowTimeRemaining(const std::string& time);
};

/// The tab of a calendar.
class ItemTabAttendance : public PictureTab {
  FIELDS(PictureTab, index, redDotPresenter)
  void OnStart() override;

  AttendanceIndex index = AttendanceIndex::regular_attendance_day;
  Ref<RedDotPresenter> redDotPresenter;
};

/// The gifts for every day that the player drops in.
class PopupAttendance : public BasePopup {
  FIELDS(BasePopup, btnSetting, btnCurrencies)
  void OnStart() override;

  Ref<Button> btnSetting;
  std::vector<Ref<Button>> btnCurrencies;  // the ways to more of them, which lead out of here
};
