#pragma once
#include "engine/core/Observable.h"
#include "game/data/Enums.h"
#include "game/data/Rewards.h"

struct AttendanceConfigItem;

/// The gifts of each day. A day waits until it is claimed; the next one comes with the next daily reset.
namespace AttendanceController {

void ResetDaily();
void ResetDaily(const AttendanceConfigItem& cfg);
/// Its last gift was taken, and it doesn't begin anew.
bool IsOver(const AttendanceConfigItem& cfg);
bool CanClaim(AttendanceIndex index);
Observable<bool> CanClaimRx(AttendanceIndex index);
Rewards Claim(AttendanceIndex index);

}  // namespace AttendanceController
