#pragma once
#include <string>
#include <utility>

#include "engine/core/Observable.h"
#include "game/data/Enums.h"
#include "game/data/Rewards.h"

/// The tasks of each day, week and month, and the achievements, which never start anew. Missions go by the name of
/// their row.
namespace MissionController {

/// Something that missions count has happened `val` times. The next save writes it, unless `saveModel` does so at once.
void UpdateProgress(MissionType missionType, int64_t val, bool saveModel);
void SetProgress(MissionType missionType, int64_t val, bool saveModel);

/// Done until its next reset.
bool IsClaimedToday(const std::string& index);
bool CanClaimReward(const std::string& indexMission);
bool CanClaimAllReward(MissionCategoryType missionTab);
/// What an achievement must have counted, from its very beginning, for its next reward.
int64_t GetProgressMissionAchievement(const std::string& indexMission);
/// Of all missions of that kind, the one for doing all of them left out.
bool IsAllMissionComplete(MissionCategoryType type);

/// Saves. "none" and 0 when there is nothing to claim.
std::pair<std::string, int64_t> ClaimReward(const std::string& indexMission, bool uploadData);
/// Also what becomes ready by the claims themselves. Starts no upload. Whoever has more than a hundred of one mission
/// takes them in several goes.
Rewards ClaimAllRewards(MissionCategoryType type);

void ResetMission(const std::string& indexMission);

/// Tells after every claim.
Rx<bool>& notifyClaimRewardRx();
/// Tells at once, and whenever `CanClaimAllReward` may have changed. What it says has no meaning.
Observable<bool> GetObservableNotifyClaimAll(MissionCategoryType missionTab);

}  // namespace MissionController
