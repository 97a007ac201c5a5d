#pragma once
#include "game/state/BasePlayerModel.h"

/// Where the player stands on each calendar of daily gifts, by the number of its row.
class AttendanceModel : public BasePlayerModel {
 public:
  struct AttendanceAttribute {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    void SetClaim(bool isClaim) { isClaimedRx = isClaim; }
    void SetDay(int day) { dayRx = day; }

    Rx<bool> isClaimedRx;  // today's gift
    Rx<int> dayRx;
  };

  int ModelVersion() const override { return 1; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelLoaded() override;

  /// Throws for a calendar that the tables don't have.
  AttendanceAttribute& GetAttendance(int index_num);

  OrderedMap<int, AttendanceAttribute> attendances;
};
