/*
 * Plays the mission popup with scripted taps from the menu that the fixture prepares, then
 * compares the models and the list with what the taps should have done. One test raises progress
 * through MissionController, claims a single mission by its own button and then claims the rest
 * together. The other follows the go button of one mission twice, first while something can be
 * upgraded and then with upgrades at their maximum, and expects a different page each time.
 */
#include "game/app/PopupManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/data/UnitLevelConfig.h"
#include "game/meta/MissionController.h"
#include "game/meta/StageController.h"
#include "game/state/MissionModel.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/missions/PopupMission.h"
#include "tests/game/ui/MenuTest.h"

TEST_F(MenuTest, MissionsAreClaimedOnceAndGoToTheEnd) {
  world.RunSeconds(0.5);
  const auto& badge = RedDotController::instance->missionState;
  auto& missions = GetPlayerModel<MissionModel>();
  // Playing for a while completes the first of today's missions that counts it.
  MissionController::UpdateProgress(MissionType::stage_clear, 100, false);
  EXPECT_TRUE(badge.Get());
  ASSERT_TRUE(
      world.Play("tap tab_mission\nuntil PopupMission\nwait 0.5\ntap btnClaim\nuntil PopupReceiveReward\nwait 0.5"));
  int claimed = 0;
  // The flags are booleans, so their sum is the number of claimed missions. Exactly one proves
  // that the tap reached a single mission and not the whole list.
  for (const auto& [name, mission] : missions.missionItems_V2) claimed += mission.claimedInDayRx.Get();
  EXPECT_EQ(claimed, 1);
  ASSERT_TRUE(world.Play("key back\nwait 0.5\ntap btnClaimAll\nwait 1\nkey back\nwait 0.5"));
  EXPECT_FALSE(MissionController::CanClaimAllReward(MissionCategoryType::daily_mission));
  // The list is found through the parent of a content cell. A claimed mission has to be its last
  // child, while the first child is one that is still open.
  const auto& list = PopupManager::instance->GetPopup<PopupMission>()->contents.front()->parent->Children();
  EXPECT_TRUE(list.back()->Get<ItemMission>()->objClaimed->IsActive());
  EXPECT_FALSE(list.front()->Get<ItemMission>()->objClaimed->IsActive());
  ASSERT_TRUE(world.Play("tap PopupMission/btnSelect[3]\nwait 0.1\ntap btnClaimAll\nuntil PopupReceiveReward"));
}

TEST_F(MenuTest, TheMissionToSpendGoldLeadsToWhereItIsSpent) {
  StageController::SetLocation(PartType::mode_story, 102001);
  ASSERT_TRUE(
      world.Play("tap tab_mission\nuntil PopupMission\nwait 0.5\ntap PopupMission/btnSelect[1]\nwait 0.2\n"
                 "drag 0 -150 0 400 0.3\nwait 1\nexpect ItemMission[7]/localizedMissionDesc Spend gold\n"
                 "tap ItemMission[7]/btnGo\nuntil ContentUpgrade 1"));
  // With nothing left to raise, calls still take it.
  auto& units = GetPlayerModel<UnitModel>();
  // The unit cards of the upgrade content and the tower's stats all go to their last level, since
  // one that could still be raised would keep the button leading to ContentUpgrade.
  for (const auto* unit : GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, ItemType::unitcard))
    units.GetUnitGrowth(unit->index_num).levelRx = LevelsOf(unit->index_name).MAX_LEVEL();
  for (const auto& stat : GetConfig<TowerBaseLevelConfig>())
    GetPlayerModel<TowerModel>().GetStat(stat.index_name).levelRx = stat.MAX_LEVEL();
  ASSERT_TRUE(
      world.Play("tap tab_mission\nuntil PopupMission\nwait 0.5\ntap PopupMission/btnSelect[1]\nwait 0.2\n"
                 "drag 0 -150 0 400 0.3\nwait 1\ntap ItemMission[7]/btnGo\nuntil ContentSummon 1"));
}
