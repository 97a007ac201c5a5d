/*
 * Lists the missions by category, one tab each, and lets the player claim them singly or together
 * or go where they are fulfilled. PopupMission builds the rows of all tabs at the start; from then
 * on each ItemMission redraws itself when its entry in the model changes. MissionController
 * decides what can be claimed and hands out the rewards, which then appear in a popup of their
 * own.
 */
#include "game/ui/missions/PopupMission.h"

#include <algorithm>

#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/data/ItemConfig.h"
#include "game/meta/MissionController.h"
#include "game/meta/UnitController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/MissionModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(PopupMission);
COMPONENT(ItemMissionContent);
COMPONENT(ItemMission);

namespace {

/// All units and the whole castle: from then on gold buys calls.
bool IsAllRaised() {
  const auto units = GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, ItemType::unitcard);
  // A single unit below its highest level settles it, and the castle isn't asked.
  return std::ranges::all_of(units, [](const auto* unit) { return UnitController::IsUnitMaxLevel(unit->index_num); }) &&
         UpgradeController::IsCastleMaxLevel();
}

}  // namespace

// ---- The popup

void PopupMission::OnStart() {
  BasePopup::OnStart();
  for (size_t tab = 0; tab < contents.size(); ++tab) {
    contents[tab]->Setup();
    // Needs a red dot for each tab, in the same order; at() throws if one is lacking.
    redDots.at(tab)->Set(RedDotController::instance->GetMissionCategoryState(contents[tab]->type));
  }
  tabPresenter->indexRx.Subscribe(subs, [this] {
    // Drops the watch on the category left behind, or each change of tab would add another one.
    disposables_.Clear();
    MissionController::GetObservableNotifyClaimAll(Chosen()).Subscribe(disposables_, [this] {
      const bool can = MissionController::CanClaimAllReward(Chosen());
      // Grey is only a look: the button still takes presses, so ClaimAll has to cope with having
      // nothing to claim.
      btnClaimAll->object().Get<Image>()->grey = can ? 0 : 1;
      fxClaimAll->SetActive(can);
    });
    redDotClaimAll->Set(RedDotController::instance->GetMissionCategoryState(Chosen()));
  });
  btnClaimAll->onClick.Subscribe(subs, [this] { ClaimAll().Detach(); });
}

Task<> PopupMission::ClaimAll() {
  const Rewards rewards = MissionController::ClaimAllRewards(Chosen());
  if (rewards.empty()) co_return;
  // Started before the popup and not awaited, so the upload doesn't depend on when the player
  // closes the rewards.
  PlayerModelManager::instance->UploadPlayerData().Detach();
  co_await PopupReceiveReward::Open(rewards);
}

void ItemMissionContent::Setup() {
  // Two passes put the claimed missions last and keep the config's order within each half: of 1, 2
  // and 3 with 1 claimed, the rows read 2, 3, 1. This happens once; later claims rely on
  // MoveToLastIfClaimed.
  for (bool claimed : {false, true})
    for (const auto* mission : GetConfig<MissionConfig>().GetConfigs(type))
      if (MissionController::IsClaimedToday(mission->index) == claimed)
        Instantiate<ItemMission>(itemMission, *parent).Setup(*mission);
}

// ---- A mission

void ItemMission::Setup(const MissionConfigItem& missionCfg) {
  cfg_ = &missionCfg;
  auto& item = GetPlayerModel<MissionModel>().GetItem(missionCfg.index);
  // The step, its progress and the daily claim all shape the row, so a change in one of them
  // redraws it whole.
  Combine(static_cast<const Observable<int>&>(item.numIndexRx), item.progressRx, item.claimedInDayRx)
      .Subscribe(subs, [this] { Refresh(); });
  MissionController::notifyClaimRewardRx().OnChange(subs, [this] { Refresh(); });
  btnClaim->onClick.Subscribe(subs, [this] { Claim().Detach(); });
  btnGo->onClick.Subscribe(subs, [this] { GoTo(); });
}

void ItemMission::Refresh() {
  const bool claimed = MissionController::IsClaimedToday(cfg_->index);
  const bool claimable = MissionController::CanClaimReward(cfg_->index);
  // The entry's number selects the current step, so icon, reward and goal move on with it. It must
  // name an existing step, as the result is dereferenced at once.
  const auto& step = *cfg_->GetAttribute(GetPlayerModel<MissionModel>().GetItem(cfg_->index).GetNumIndex());
  imgMission->SetPicture(AssetManager::instance->LoadSprite("sprite-ui/mission", EnumName(step.mission_type)));
  txtRewardAmount->SetText(fmt::format("{}", step.reward_item_value));
  imgReward->SetPicture(LoadItemIcon(step.reward_item_ref));
  ShowProgress(step, claimed);
  btnClaim->object().SetActive(claimable);
  fxClaimIcon->SetActive(claimable);
  // As long as the mission isn't claimed, exactly one of the three buttons shows: claim, go, or in
  // progress where there is no place to go to.
  btnGo->object().SetActive(!claimable && !claimed && step.CanMoveLocation());
  btnInProgress->object().SetActive(!claimable && !claimed && !step.CanMoveLocation());
  objClaimed->SetActive(claimed);
  imgRow->SetPicture(claimed ? done : open);
}

void ItemMission::ShowProgress(const MissionConfigItem::Attribute& step, bool isClaimed) {
  // Other missions than achievements are capped at their goal: 7 of 5 reads "5/5", and a claimed
  // one reads full whatever its counter says. An achievement takes its goal from the controller
  // and keeps its real count, which may exceed it.
  int64_t progress = GetPlayerModel<MissionModel>().GetItem(cfg_->index).GetProgress(), needed = step.require();
  if (cfg_->category_type == MissionCategoryType::achievement)
    needed = MissionController::GetProgressMissionAchievement(cfg_->index);
  else
    progress = isClaimed ? needed : std::min(progress, needed);
  localizedMissionDesc->SetKey(LocalizedHelper::GetKeyMissionType(step.mission_type));
  txtMissionProgress->SetText(fmt::format("{}/{}", progress, needed));
  // The lower bound of 1 avoids a division by zero when the goal is 0.
  imgProgressFill->SetValueSilently(
      isClaimed ? 1 : static_cast<float>(progress) / static_cast<float>(std::max<int64_t>(needed, 1)));
}

Task<> ItemMission::Claim() {
  const auto [item, amount] = MissionController::ClaimReward(cfg_->index, true);
  // Zero means that nothing was claimed, so the row stays put and no popup opens.
  if (amount == 0) co_return;
  // Done before the wait, so the row has moved by the time the rewards are closed.
  MoveToLastIfClaimed();
  co_await PopupReceiveReward::Open(item, static_cast<double>(amount));
}

void ItemMission::MoveToLastIfClaimed() {
  // A mission that isn't claimed for today keeps its place. Indices start at 0, so among 6 rows
  // the last is 5.
  if (MissionController::IsClaimedToday(cfg_->index))
    object().SetSiblingIndex(static_cast<int>(object().Parent()->Children().size()) - 1);
}

void ItemMission::GoTo() {
  const auto& step = *cfg_->GetAttribute(GetPlayerModel<MissionModel>().GetItem(cfg_->index).GetNumIndex());
  using Place = MissionContentLocationType;
  // Settled before the lock is checked, so that the check concerns the place that will really
  // open.
  const Place place = step.content_location == Place::upgrade && IsAllRaised() ? Place::summon : step.content_location;
  // A locked place ends it here, with the popups still open and the tab unchanged.
  if (!ContentController::RequireUnlocked(MissionContentLocationTypeExt::ToContentIndex(place))) return;
  MenuController::instance->SelectContent(MissionContentLocationTypeExt::ToMenuContentType(place));
  if (place == Place::upgrade)  // the deck beside it costs nothing
    MenuController::instance->GotoSubTabOfUpgradeAndDeck(SubTabUpgradeAndDeck::upgrade);
  PopupManager::instance->CloseAllPopup();  // the tab lies beneath them
}
