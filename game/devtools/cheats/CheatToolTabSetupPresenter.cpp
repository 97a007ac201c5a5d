/*
 * Links developer toggles to flags that outlive the tab, fakes the result of endless runs and
 * shows when leaderboard seasons begin and end. The flags are static, so other code can reach them
 * through the two getters whether or not the tab is open. A rank row writes the run into the
 * player's models and posts a score only when signed in to a development host. The season labels
 * are filled by a coroutine that asks for one board after the other.
 */
#include "game/devtools/cheats/CheatToolTabSetupPresenter.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "game/data/Match.h"
#include "game/devtools/Tell.h"
#include "game/meta/LeaderboardController.h"
#include "game/services/ServerAPIConfig.h"
#include "game/services/ServerAPIController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/DeckModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(CheatToolTabSetupPresenter);

namespace {

// The order must match setValueEndlessMode, since BindRanks pairs the two by index.
constexpr struct {
  const char* name;
  LeaderboardType board;
  ElementalType element;
} ranks[] = {{"Endless Normal Wave:", LeaderboardType::endless_mode, ElementalType::none},
             {"Endless Fire Wave:", LeaderboardType::endless_mode_fire, ElementalType::fire},
             {"Endless Water Wave:", LeaderboardType::endless_mode_water, ElementalType::water},
             {"Endless Wind Wave:", LeaderboardType::endless_mode_wind, ElementalType::wind}};

ElementalType ElementOf(LeaderboardType board) {
  // The result of the search is used directly, so the board has to be one of the four in the
  // table.
  return std::ranges::find(ranks, board, [](const auto& rank) { return rank.board; })->element;
}

// Keeps toggle and flag equal in both directions. SetSilently stops a change of the flag from
// raising onChange and coming back here. Both subscriptions belong to the toggle, because the flag
// lives longer than it does.
void Bind(Toggle& toggle, Rx<bool>& flag) {
  toggle.onChange.Subscribe(toggle.subs, [&flag](bool isOn) { flag = isOn; });
  flag.Subscribe(toggle.subs, [&toggle](bool isOn) { toggle.SetSilently(isOn); });
}

/// Nothing either when the host can't be reached.
Task<std::optional<LeaderboardInfo>> Season(LeaderboardType board) try {
  // The await has to happen inside this try; if the task were passed on unawaited, its failure
  // would surface in the caller.
  co_return co_await LeaderboardController::GetLeaderboardInfo(board);
} catch (const std::exception&) {
  co_return std::nullopt;
}

}  // namespace

Rx<bool>* CheatToolTabSetupPresenter::GetAttendanceState(AttendanceIndex index) {
  return Match<AttendanceIndex, Rx<bool>*>(index,
                                           {{AttendanceIndex::regular_attendance_day, &attendance14DaysRx},
                                            {AttendanceIndex::new_user_attendance_day, &attendanceNewPlayerRx}},
                                           nullptr);
}

Rx<bool>* CheatToolTabSetupPresenter::GetPassState(GroupGrowthPassType type) {
  return Match<GroupGrowthPassType, Rx<bool>*>(type,
                                               {{GroupGrowthPassType::attendance, &passAttendanceRx},
                                                {GroupGrowthPassType::stage_clear, &passStageRx},
                                                {GroupGrowthPassType::summon, &passSummonRx}},
                                               nullptr);
}

void CheatToolTabSetupPresenter::OnStart() {
  Bind(*tgAttendance14Days, attendance14DaysRx);
  Bind(*tgAttendanceNewPlayer, attendanceNewPlayerRx);
  Bind(*tgPassAttendance, passAttendanceRx);
  Bind(*tgPassStage, passStageRx);
  Bind(*tgPassSummon, passSummonRx);
  Bind(*tgRandomBooster, isEnableRandomBoosterRx);
  BindRanks();
  // Tied to subs instead of detached, because the coroutine writes to this component's labels
  // after waiting for the host.
  Bound(subs, InitializeTimeRank());
}

void CheatToolTabSetupPresenter::BindRanks() {
  // Signing in or out changes only the title. The rows stay usable, and signed out they still
  // change the local progress.
  ServerAPIController::instance->LoggedInRx().Subscribe(subs, [this](bool isIn) {
    txtTitleRank->SetText(isIn ? "Rank Mode" : "Rank Mode (Require Login To Use This Cheat)");
  });
  constexpr int64_t most = 999'999'999;
  for (size_t i = 0; i < std::size(ranks); ++i) {
    // at() throws when fewer rows are wired up than the table has entries, instead of reading past
    // the end.
    CheatToolSetValuePresenter& row = *setValueEndlessMode.at(i);
    // Both fields run from 1 to 999,999,999, which fits an int even after the wave is raised by
    // one for the score.
    row.Set(ranks[i].name, {{most, most}, 1},
            [&row, board = ranks[i].board] { CheatToolRankInput{board, row.GetInt(0), row.GetInt(1)}.ClaimReward(); });
  }
}

void CheatToolRankInput::ClaimReward() const {
  auto& endless = GetPlayerModel<GameModeEndlessModel>();
  auto& progress = endless.GetWaveProgression(ElementOf(type));
  progress.pointRx = point;
  progress.currentWave = wave;
  // The record never drops: with a highest wave of 40, entering 25 makes the current wave 25 and
  // leaves 40.
  progress.highestWaveRx = std::max(progress.highestWaveRx.Get(), wave);
  auto& purse = GetPlayerModel<CurrencyModel>();
  // The points of the run are replaced above, but the purse is added to, so entering 100 twice
  // leaves the run at 100 and adds 100 at each press.
  purse.Add(CurrencyType::endless_wave_point, point);
  auto& decks = GetPlayerModel<DeckModel>();
  // Signed out it would be remembered, and posted at the next sign-in, wherever that is. Elsewhere are real players.
  if (ServerAPIController::IsLoggedIn() && ServerAPIConfig::instance().isDev)
    LeaderboardController::SetMyLeaderboard(type, LeaderboardController::ConvertValtoScore(wave + 1, point),
                                            decks.GetDeck(decks.SelectedDeck()).GetDecksValue())
        .Detach();
  purse.Save();
  endless.Save();
  TellDone(fmt::format("Cheated point rank successfully -- {}", EnumName(type)));
}

Task<> CheatToolTabSetupPresenter::InitializeTimeRank() {
  // Without a season the labels still get their caption, just with no date, so a failed request
  // shows as a bare "Start Time" or "End Time".
  const auto tell = [](const std::optional<LeaderboardInfo>& season, const char* name, Ref<Label> begin,
                       Ref<Label> end) {
    const auto date = [](DateTime time) { return FormatDate(time, "yyyy-MM-dd HH:mm:ss"); };
    begin->SetText(season ? fmt::format("[SERVER TIME]Start Date {}: {}", name, date(season->StartTime()))
                          : fmt::format("Start Time {}", name));
    end->SetText(season ? fmt::format("[SERVER TIME]End Date {}: {}", name, date(season->EndTime()))
                        : fmt::format("End Time {}", name));
  };
  // A failure here arrives as an empty season, not as an exception, so the second board is still
  // asked.
  tell(co_await Season(LeaderboardType::endless_mode), "Endless Mode", txtStartTimeEndlessMode, txtEndTimeEndlessMode);
  tell(co_await Season(LeaderboardType::infinite_mode), "Super Wave", txtStartTimeSuperWave, txtEndTimeSuperWave);
}
