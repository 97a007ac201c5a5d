/*
 * Turns what the player can claim or buy into boolean flags for badges to bind to. Begin runs the
 * Follow steps in batches spread over frames. The steps shown here subscribe to player state, ask
 * a controller or entry for its verdict again on a change, and write the flag of a single thing.
 * Gather then joins such flags into the flag of a feature, where needed behind a story stage.
 * Since flags are themselves observables, a feature may be joined before its parts are worked out:
 * later changes still pass through.
 */
#include "game/ui/menu/RedDotController.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/data/AttendanceConfig.h"
#include "game/data/ConfigManager.h"
#include "game/data/ContentConfig.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/MissionConfig.h"
#include "game/data/ShopConfig.h"
#include "game/data/StageUtils.h"
#include "game/meta/AttendanceController.h"
#include "game/meta/GrowthPassController.h"
#include "game/meta/MissionController.h"
#include "game/meta/ShopController.h"
#include "game/meta/StageController.h"
#include "game/meta/SummonController.h"
#include "game/meta/TreasureController.h"
#include "game/state/GrowthPassModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/ShopModel.h"
#include "game/state/SummonModel.h"
#include "game/state/TreasureModel.h"
#include "game/ui/collection/CollectionEntry.h"

COMPONENT(RedDotController);

namespace {

/// Once its stage is won, even where the feature itself waits for nothing.
Observable<bool> IsGateOpen(ContentIndex gate) {
  // Gather can thus combine with a gate in every case and needs no branch for features without
  // one.
  if (gate == ContentIndex::undefined) return Constant(true);
  return StageController::GetLocation(PartType::mode_story).Map([gate](int location) {
    const auto& row = *GetConfig<ContentConfig>().GetConfig(gate);
    // The comparison is strict: with a row at location 5, story location 5 still gives no, and 6
    // gives yes. The row is dereferenced unchecked, so a gate needs its entry in ContentConfig.
    return row.isOpen() && row.GetLocation() < location;
  });
}

}  // namespace

void RedDotController::OnCreate() {
  SceneSingleton::OnCreate();
  Bound(subs, Begin());
}

/// One feature after the other, with frames between them, so that the menu opens without a jolt. One that fails takes
/// none of the others with it.
Task<> RedDotController::Begin() {
  using Steps = std::vector<void (RedDotController::*)()>;
  // Steps in one inner list run without a pause between them. FollowUpgrades already uses
  // promoState, though FollowPromotions comes two batches later; that works because it subscribes
  // to the flag instead of reading it once.
  const Steps features[] = {
      {&RedDotController::FollowStoryFeats, &RedDotController::FollowModes},
      {&RedDotController::FollowTreasures},
      {&RedDotController::FollowStoryChests},
      {&RedDotController::FollowPasses},
      {&RedDotController::FollowAttendance},
      {&RedDotController::FollowCollection},
      {&RedDotController::FollowMissions},
      {&RedDotController::FollowSummons},
      {&RedDotController::FollowShop},
      {&RedDotController::FollowUnits, &RedDotController::FollowCastle, &RedDotController::FollowUpgrades},
      {&RedDotController::FollowBoosters},
      {&RedDotController::FollowPromotions},
  };
  for (const Steps& steps : features) {
    // The guard is around the single step, not the batch, so FollowCastle still runs when
    // FollowUnits throws.
    for (auto step : steps) Guarded(this, "badges", [&] { (this->*step)(); });
    co_await Frames(2);
  }
  Gather(battleState, {achievementState, bonusChestState, boosterState});
}

// The subscription keeps a reference to `feature`, so this must be a member or a map entry that
// stays in place for as long as `subs` lives, also when further entries are added to its map.
void RedDotController::Gather(Flag& feature, std::vector<Observable<bool>> things, ContentIndex gate) {
  Combine(AnyTrue(std::move(things)), IsGateOpen(gate)).Subscribe(subs, [&feature](bool any, bool isOpen) {
    feature = any && isOpen;
  });
}

void RedDotController::FollowTreasures() {
  const auto& model = GetPlayerModel<TreasureModel>();
  // The three values only say when to look again; the callback takes none of them and asks the
  // controller about each tier.
  Combine(model.listItemTreasure.Count(), model.listRewardClaimed.Count(),
          StageController::GetLocation(PartType::mode_story))
      .Subscribe(subs, [this] {
        bool any = false;
        for (const auto& set : GetConfig<TreasureBuffConfig>())
          for (const auto& tier : set.buffAttributes) {
            // No early exit at the first hit, as each tier has a flag of its own to refresh. The
            // unlock check below holds back only the feature: a tier can say yes while
            // treasureBuffState says no.
            const bool can = TreasureController::CanClaimTreasureReward(tier);
            GetNotifyTreasure(tier.buff_index_num) = can;
            any |= can;
          }
        treasureBuffState = any && TreasureController::IsTreasureUnlocked();
      });
}

void RedDotController::FollowMissions() {
  using Category = MissionCategoryType;
  for (Category type :
       {Category::daily_mission, Category::weekly_mission, Category::monthly_mission, Category::achievement})
    MissionController::GetObservableNotifyClaimAll(type).Subscribe(subs, [this, type] {
      for (const auto* mission : GetConfig<MissionConfig>().GetConfigs(type))
        GetMissionState(mission->index) = MissionController::CanClaimReward(mission->index);
      // Must be set before the scan below, which reads the same map. The scan covers all
      // categories, so a daily mission that has just been claimed doesn't switch off missionState
      // while a weekly one is waiting.
      GetMissionCategoryState(type) = MissionController::CanClaimAllReward(type);
      missionState = std::any_of(missionCategories_.begin(), missionCategories_.end(),
                                 [](const auto& category) { return category.second.Get(); });
    });
}

/// Steps that are reached while the menu is open call with the next visit, or once one buys the pass.
void RedDotController::FollowPasses() {
  const auto& config = GetConfig<GrowthPassConfig>();
  for (const auto* pass : config.GetAllConfig()) {
    std::vector<Observable<bool>> slots;
    for (const auto* step : pass->lAttributesOutput())
      for (PassReward which : PASS_REWARDS) {
        // Flags build up in levels: reward of a step, pass, group, growthPassState. A pass with 10
        // steps has 10 flags for each kind in PASS_REWARDS.
        Flag& flag = GetItemPassState(pass->index_type, step->slot, which);
        Combine(GetPlayerModel<GrowthPassModel>().GetSlotPass(pass->index_type, step->slot).IsClaimedRx(which),
                GrowthPassController::GetObservableUnlockPass(pass->index_type))
            .Subscribe(subs, [&flag, pass, slot = step->slot, which] {
              flag = GrowthPassController::IsCanClaim(pass->index_type, slot, which);
            });
        slots.push_back(flag);
      }
    Gather(GetGrowthPassState(pass->index_type), slots);
  }
  using Group = GroupGrowthPassType;
  // Only the summon group waits for a gate. The flags of its single passes don't, so they can say
  // yes while the group says no.
  for (Group group : {Group::attendance, Group::stage_clear, Group::summon}) {
    std::vector<Observable<bool>> passes;
    for (const std::string& pass : config.GetIndexByGroupPass(group)) passes.push_back(GetGrowthPassState(pass));
    Gather(GetGroupPassState(group), passes,
           group == Group::summon ? ContentIndex::pass_summon_open : ContentIndex::undefined);
  }
  // Needs no gate, as a closed summon group already says no here.
  Gather(growthPassState, {GetGroupPassState(Group::attendance), GetGroupPassState(Group::stage_clear),
                           GetGroupPassState(Group::summon)});
}

void RedDotController::FollowAttendance() {
  std::vector<Observable<bool>> calendars;
  for (const auto& calendar : GetConfig<AttendanceConfig>()) {
    // The controller knows a calendar by its `index`, the flag by its `index_num`. The feature
    // below listens to the controller's observables directly, not to these flags.
    calendars.push_back(AttendanceController::CanClaimRx(calendar.index));
    calendars.back().Subscribe(subs,
                               [this, number = calendar.index_num](bool can) { GetAttendanceState(number) = can; });
  }
  Gather(attendanceState, calendars);
}

void RedDotController::FollowSummons() {
  const auto* levels = GetConfig<SummonLevelConfig>().GetConfig(SummonType::summon);
  // Without a config row nothing is followed, and both summon flags keep the no they start with.
  if (!levels) return;
  const auto& model = GetPlayerModel<SummonModel>();
  Combine(model.countRx, model.rewardReceiveRx).Subscribe(subs, [this, levels] {
    GetSummonState(SummonType::summon) = SummonController::IsCanTakeReward(levels->index_num);
  });
  Gather(summonState, {GetSummonState(SummonType::summon)}, ContentIndex::main_summon_open);
}

/// What costs nothing, not even an advert.
void RedDotController::FollowShop() {
  std::vector<Observable<bool>> goods;
  for (const auto* row : GetConfig<ShopConfig>().GetFreeItems()) {
    Flag& flag = GetShopItem(row->index_num);
    goods.push_back(flag);
    auto follow = [&flag, row] { flag = ShopController::CanBuyShop(*row); };
    // Time running out changes no observable, so goods with a waiting time are polled. The others
    // are checked again when the number of purchases left changes.
    if (row->purchase_waiting_time > 0)
      Interval(subs, 1, follow);
    else
      GetPlayerModel<ShopModel>().GetShopItem(row->index_num).buyLeftRx.Subscribe(subs, follow);
    flag.Subscribe(subs, [this, type = row->category_type] {
      // Goes through the whole category, so one item turning to no leaves it lit while another
      // says yes. Asking for goods that aren't free creates their flags, which this step never
      // sets, so they don't count.
      const auto all = GetConfig<ShopConfig>().GetConfigs(type);
      GetShopCategory(type) =
          std::any_of(all.begin(), all.end(), [this](const auto* each) { return GetShopItem(each->index_num).Get(); });
    });
  }
  Gather(shopState, goods, ContentIndex::summon_shop_open);
}

void RedDotController::FollowCollection() {
  for (CollectionTab tab : collectionTabs)
    GetCollectionChanges(tab).Subscribe(subs, [tab] {
      // The groups are fetched again with each change and go at the end of the call; what lasts
      // are the flags that GetBadge refers to.
      const auto groups = GetCollection(tab);
      for (const auto& group : groups)
        for (const auto& entry : group.entries) entry.GetBadge() = entry.CanClaim();
      GetCollectionBadge(tab) = CanClaimAny(groups);
    });
  // The gate holds back only collectionState; the badges of entries and tabs are set whether it is
  // open or not.
  Gather(collectionState,
         {stageCollectionState, unitCollectionState, monsterCollectionState, treasureCollectionState,
          resourceCollectionState},
         ContentIndex::main_collection_open);
}

RedDotController::Flag& RedDotController::GetUnitPromoStar(int index_num, int slot, int statIndex) {
  // The separator keeps keys apart: slot 1 with stat 12 is "1_12", slot 11 with stat 2 is "11_2".
  return unitPromoStars_[index_num][fmt::format("{}_{}", slot, statIndex)];
}
