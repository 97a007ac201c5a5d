#pragma once
#include "game/state/BasePlayerModel.h"

/// When each reset is due. One that was never set only gets its next time, without the reset.
class TimeModel : public BasePlayerModel {
 public:
  int ModelVersion() const override { return 2; }
  void ReadOrWrite(IFileStream& stream, int version) override {
    RequireVersion(version, ModelVersion(), "model TimeModel has invalid version={0}");
    stream.ReadOrWriteDateTime(nextDayReset, "nextDayReset");
    stream.ReadOrWriteDateTime(nextWeekReset, "nextWeekReset");
    stream.ReadOrWriteDateTime(nextMonthReset, "nextMonthReset");
    stream.ReadOrWriteDateTime(nextMinuteReset, "nextMinuteReset");
    stream.ReadOrWriteRxInt(dayLoggedInRx, "dayLoggedInRx");
    stream.ReadOrWriteRxLong(cheatMinuteRx, "cheatMinuteRx");
    if (version >= 2) stream.ReadOrWriteDateTime(nextYearReset, "nextYearReset");
  }

  DateTime nextDayReset, nextWeekReset, nextMonthReset, nextMinuteReset, nextYearReset;
  Rx<int> dayLoggedInRx{1};
  Rx<int64_t> cheatMinuteRx;  // moves the game clock, for developers only
};
