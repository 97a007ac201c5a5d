/*
 * Keeps the red-dot flags of stage rewards, game modes and boosters up to date. A leaf flag, for a
 * part's chapters, a stage's chest or a booster, is worked out anew in a subscription to the data
 * it depends on. Gather then joins leaf flags into those of a feature, in places behind a
 * ContentIndex gate. Subscriptions keep references to flags, so a flag must stay where it is once
 * it is handed out.
 */
#include "engine/core/Clock.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigManager.h"
#include "game/data/StageUtils.h"
#include "game/meta/BuffController.h"
#include "game/meta/ChapterFeats.h"
#include "game/meta/ItemController.h"
#include "game/meta/ModeOpening.h"
#include "game/meta/StageController.h"
#include "game/state/BuffModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/menu/RedDotController.h"

namespace {

constexpr PartType story = PartType::mode_story, infinite = PartType::mode_infinite;

/// Until all of it is taken, adverts included: the next one fills only then.
Observable<bool> IsWaveChestReady() {
  // The number that arrives is only a trigger; the controller is asked for the answer.
  return GetPlayerModel<GameModeInfinityModel>().infiniteModeWaveClearRx.Map(
      [](int) { return StageController::IsCanClaimInfiniteMode(); });
}

/// With an advert, or with what the player holds.
Observable<bool> CanBuyRx(const BuffShopConfigItem& row) {
  // Both the observables and the question inside Map use this entry, so the model must keep it in
  // place.
  const auto& buff = GetPlayerModel<BuffModel>().GetBuff(row.index_num);
  std::vector<Observable<int64_t>> prices;
  // An option paid with an advert costs no item, so there is no amount to follow.
  for (const auto& option : row.attributes)
    if (!option.IsAdWatch()) prices.push_back(ItemController::GetAmountRx(option.purchase_item_ref));
  // Whichever of these changes, CanBuy decides with the group that holds at that moment.
  return Combine(buff.groupIndexRx, buff.purchasedCountRx, buff.freeUseRx, Combine(std::move(prices)))
      .Map([&buff, number = row.index_num] { return BuffController::CanBuy(number, buff.groupIndexRx.Get()); });
}

}  // namespace

/// What each part of the mode gives for the stars of its chapters.
std::vector<Observable<bool>> RedDotController::FollowFeats(PartType mode) {
  std::vector<Observable<bool>> parts;
  for (const auto* row : GetConfig<StagePartConfig>().GetConfigs(mode)) {
    const int part = row->Part(), last = StageController::MaxChapter(*row);
    Flag& flag = GetPartAchievement(mode, part);
    parts.push_back(flag);
    for (int chapter = 1; chapter <= last; ++chapter)
      Combine(StageController::GetNotifyChangedStar(mode, part, chapter),
              StageController::GetChapterAchievementItemReward(mode, part, chapter)->rewardClaimIndexs.Count())
          .Subscribe(subs, [&flag, mode, part, last] {
            // The whole part is asked, not just the changed chapter: if chapters 1 and 2 both have
            // something and 1 is claimed, the flag must stay on.
            bool any = false;
            for (int each = 1; each <= last; ++each) any |= ChapterFeats::CanClaim(mode, part, each);
            flag = any;
          });
  }
  return parts;
}

/// What its stages give for their stars, until all of it is taken, adverts included.
std::vector<Observable<bool>> RedDotController::FollowChests(PartType mode) {
  std::vector<Observable<bool>> chests;
  for (int location : StageController::GetStages(mode)) {
    Flag& flag = GetBonusChest(mode, location);
    chests.push_back(flag);
    const int needed =
        StageController::GetChapterAttribute(mode, location)->stageAchievesBonus.achieve_additional_reward_star_count;
    Combine(StageController::GetStageAchievementObject(mode, location)->Count(),
            StageController::GetStageBonusReward(mode, location).Count())
        .Subscribe(subs, [=, &flag](int stars, int) {
          // With 3 needed, 2 stars leave it off and 3 turn it on until the bonus is claimed; with
          // 0 needed it stays off.
          flag = needed > 0 && stars >= needed && !StageController::IsStageBonusAchievementClaimed(mode, location);
        });
  }
  return chests;
}

void RedDotController::FollowStoryFeats() { Gather(achievementStoryModeNotify, FollowFeats(story)); }

void RedDotController::FollowStoryChests() {
  Gather(bonusChestState, FollowChests(story));
  OrderedMap<int, std::vector<Observable<bool>>> chests;  // by part
  // GetBonusChest gives the flags that FollowChests keeps, so a chest counts for the whole story
  // and for its part without being worked out twice.
  for (int location : StageController::GetStages(story))
    chests[StageUtils::GetPart(location)].push_back(GetBonusChest(story, location));
  for (const auto& [part, flags] : chests) Gather(GetPartChests(part), flags);
}

/// The other modes show what they hold only in their hours.
void RedDotController::FollowModes() {
  auto follow = [this](Flag& feature, PartType mode, ContentIndex gate, std::vector<Observable<bool>> things) {
    Flag& isOpen = modesOpen_[mode];
    // The hours pass by the clock without a change in the data, so the state is set now and asked
    // again every second.
    isOpen = ModeOpening::IsOpen(mode);
    Interval(subs, 1, [&isOpen, mode] { isOpen = ModeOpening::IsOpen(mode); });
    // A reward left over outside the hours lights nothing, yet shows again by itself once the mode
    // opens.
    Gather(feature, {AllTrue({AnyTrue(std::move(things)), isOpen})}, gate);
  };
  for (auto [feature, mode] : {std::pair(&achievementEventFrozenModeNotify, PartType::event_frozen),
                               {&achievementEventNormalModeNotify, PartType::event_normal}}) {
    std::vector<Observable<bool>> things = FollowFeats(mode), chests = FollowChests(mode);
    things.insert(things.end(), chests.begin(), chests.end());
    follow(*feature, mode, ContentIndex::event_mode_open, things);
  }
  follow(achievementInifiniteModeNotify, infinite, ContentIndex::infinity_mode_open, {IsWaveChestReady()});
  follow(achievementEventEndlessModeNotify, PartType::mode_endless, ContentIndex::endless_mode_open,
         {StageController::GetObservableCanClaimScoreRewardEndlessMode()});
  // The story joins in without opening hours; its flag is fed by FollowStoryFeats.
  Gather(achievementState,
         {achievementStoryModeNotify, achievementInifiniteModeNotify, achievementEventFrozenModeNotify,
          achievementEventNormalModeNotify, achievementEventEndlessModeNotify});
}

void RedDotController::FollowBoosters() {
  std::vector<Observable<bool>> boosters;
  for (const auto* row : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop)) {
    Flag& flag = GetBooster(row->index_num);
    boosters.push_back(flag);
    CanBuyRx(*row).Subscribe(subs, [&flag](bool can) { flag = can; });
  }
  // The gate is on the joined flag only: a single booster's flag can be on while the shop is still
  // closed.
  Gather(boosterState, std::move(boosters), ContentIndex::buff_shop_chapter_open);
}
