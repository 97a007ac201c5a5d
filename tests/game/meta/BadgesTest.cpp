/*
 * Compares what observables have announced with what the rules answer when asked directly, while a
 * simulated player goes through his days. Badges subscribes to each observable once and keeps the
 * last value beside the function that works out the truth. After each habit ExpectRight compares
 * the two, so a change that an observable fails to announce shows up together with the habit that
 * caused it. At the end no subscription may be left over.
 */
#include <deque>

#include "game/data/AttendanceConfig.h"
#include "game/data/BattleSkillLevelConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/SummonDetailConfig.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/meta/AttendanceController.h"
#include "game/meta/BuffController.h"
#include "game/meta/GrowthPassController.h"
#include "game/meta/SkillController.h"
#include "game/meta/StageController.h"
#include "game/meta/SummonController.h"
#include "game/meta/UpgradeController.h"
#include "game/spare/Rules.h"
#include "tests/game/meta/SimulatedPlayer.h"

namespace {

/// Every badge and button that tells whether something can be had, as a screen that stays open shows them.
class Badges {
 public:
  Badges() {
    for (const auto* card : GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, ItemType::unitcard)) {
      if (card->subcontent_type == SubContentType::tower) continue;
      const int unit = card->index_num;
      Watch(UnitController::GetCanUpgradeRx(unit), [=] { return UnitController::CanUpgrade(unit); });
      Watch(UnitController::GetCanUnlockRx(unit), [=] { return UnitController::CanUnlock(unit); });
      Watch(UnitController::GetCanExchangeOnUpgradeRx(unit),
            [=] { return UnitController::CanExchangeOnUpgrade(unit); });
    }
    // The lambda refers to the table's own row, so the table has to outlive the badges.
    for (const auto& row : GetConfig<TowerBaseLevelConfig>())
      Watch(UpgradeController::GetCanUpgradeTowerRx(row.index_name),
            [&] { return UpgradeController::CanUpgradeTower(row.index_name); });
    Watch(BuffController::GetObservableCanBuyRefresh(), BuffController::CanBuyRefresh);
    for (const auto* row : GetConfig<BattleSkillLevelConfig>().GetConfigs(ContentType::battle_skill_sale))
      Watch(SkillController::GetObservableSoldOut(row->index_name),
            [=] { return SkillController::IsSoldOut(row->index_name); });
    Watch(SkillController::GetObservableCanBuyRefreshBattleSkill(), SkillController::CanBuyRefreshBattleSkill);
    for (const auto* pass : GetConfig<GrowthPassConfig>().GetConfigs())
      for (const auto* row : pass->lAttributesOutput())
        for (const PassReward which : PASS_REWARDS)
          Watch(GrowthPassController::GetObservableCanClaim(pass->index_type, row->slot, which),
                [index = pass->index_type, slot = row->slot, which] {
                  return GrowthPassController::IsCanClaim(index, slot, which);
                });
    for (auto calendar : {AttendanceIndex::regular_attendance_day, AttendanceIndex::new_user_attendance_day})
      Watch(AttendanceController::CanClaimRx(calendar), [=] { return AttendanceController::CanClaim(calendar); });
    for (int offer : {1, 2})
      Watch(SummonController::CanSummonRx(offer, 10, false),
            [=] { return SummonController::CanSummon(offer, 10, false); });
    Watch(StageController::GetObservableCanClaimScoreRewardEndlessMode(),
          [] { return StageController::CanClaimScoreRewardEndlessMode(); });
  }

  /// Counts how often each was on and off.
  void ExpectRight(const std::string& after) {
    for (size_t i = 0; i < all_.size(); ++i) {
      // The shown value is only what was last announced; can() works it out afresh.
      EXPECT_EQ(all_[i].shown, all_[i].can()) << "badge " << i << ", after " << after;
      ++(all_[i].shown ? on : off);
    }
  }
  // Totals over all badges and all calls, which the test uses to see that both answers came up
  // often.
  int on = 0, off = 0;

 private:
  struct Badge {
    std::function<bool()> can;
    bool shown = false;
  };
  // The badge is stored first and subscribed afterwards, because the subscription writes into the
  // stored one. It begins as off until a value arrives.
  void Watch(const Observable<bool>& observable, std::function<bool()> can) {
    Badge& badge = all_.emplace_back(std::move(can));
    observable.Subscribe(subs_, [&badge](bool value) { badge.shown = value; });
  }
  // A deque leaves its elements in place when it grows at the end. The subscriptions hold
  // references to them, which a growing vector would break.
  std::deque<Badge> all_;
  // Declared after the badges and so destroyed before them: no subscription outlives the badge it
  // writes to.
  Subscriptions subs_;
};

}  // namespace

TEST(Badges, FollowWhateverAPlayerDoes) {
  SimulatedPlayer player(5);
  const int before = LiveSubscriptions();
  {
    Badges badges;
    player.afterHabit = [&](const std::string& habit) { badges.ExpectRight(habit); };
    for (int day = 0; day < 15 && !testing::Test::HasFailure(); ++day) player.PlayDay();
    // The callback refers to badges, which ends with this block, while the player lives on.
    player.afterHabit = nullptr;
    // Without these two counts the test would also pass if the badges hardly ever changed.
    EXPECT_GT(badges.on, 1000);
    EXPECT_GT(badges.off, 1000);
  }
  EXPECT_EQ(LiveSubscriptions(), before);
}
