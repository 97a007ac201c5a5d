#pragma once
#include <vector>

#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/data/Enums.h"
#include "game/devtools/cheats/CheatToolSetValuePresenter.h"

/// An endless run as if it had ended there, with its points and its score on the leaderboard, but for a host where real
/// players are: "./serve --dev" starts one for this.
struct CheatToolRankInput {
  LeaderboardType type = LeaderboardType::endless_mode;
  int wave = 1, point = 1;
  void ClaimReward() const;
};

/// Which popups show their developers' button, endless ranks, and when the seasons of their boards begin and end.
class CheatToolTabSetupPresenter : public Component {
  FIELDS(Component, tgAttendance14Days, tgAttendanceNewPlayer, tgPassAttendance, tgPassStage, tgPassSummon,
         tgRandomBooster, txtTitleRank, setValueEndlessMode, txtStartTimeEndlessMode, txtEndTimeEndlessMode,
         txtStartTimeSuperWave, txtEndTimeSuperWave)
  void OnStart() override;

  // Until the program ends. Null for anything else.
  static Rx<bool>* GetAttendanceState(AttendanceIndex index);
  static Rx<bool>* GetPassState(GroupGrowthPassType type);
  static inline Rx<bool> attendance14DaysRx, attendanceNewPlayerRx, passAttendanceRx, passStageRx, passSummonRx,
      isEnableRandomBoosterRx;

  Ref<Toggle> tgAttendance14Days, tgAttendanceNewPlayer, tgPassAttendance, tgPassStage, tgPassSummon, tgRandomBooster;
  Ref<Label> txtTitleRank;
  std::vector<Ref<CheatToolSetValuePresenter>> setValueEndlessMode;  // plain, fire, water, wind: wave and points
  Ref<Label> txtStartTimeEndlessMode, txtEndTimeEndlessMode, txtStartTimeSuperWave, txtEndTimeSuperWave;

 private:
  void BindRanks();
  Task<> InitializeTimeRank();
};
