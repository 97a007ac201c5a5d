/*
 * Lets the player pick a starting wave from a page of tiles, shows the progress to the chest and
 * starts the run. The page's first wave and the tile's index live in MenuController; tiles and
 * panel both read them, and Start adds them up to the wave. Tiles are made once and show other
 * numbers when the page turns. Progress comes from the player's model, with the highest clear
 * deciding which waves are open and a separate wave count filling the chest's bar.
 */
#include "game/ui/menu/runs/ContentBattleInfiniteMode.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/Match.h"
#include "game/data/StageConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "game/meta/StageController.h"
#include "game/meta/TimeController.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/TimeModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/rewards/PopupBoxSelection.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(ContentBattleInfiniteMode);
COMPONENT(ItemWaveInfinite);

namespace {

constexpr PartType infinite = PartType::mode_infinite;

const AtGameEnd forget([] { ContentBattleInfiniteMode::isShowingRewardInfoRx = false; });

GameModeInfinityModel& Progress() { return GetPlayerModel<GameModeInfinityModel>(); }
// The mode is played at a single location; the run's depth is told by the wave alone.
int Location() { return StageController::GetFirstLocation(infinite); }

const auto& Chest() {
  // The result is dereferenced untested, so the part's config must contain a box achievement.
  return *FirstWhere(StageController::GetPartAttribute(infinite, Location())->chapterAchievements,
                     [](const auto& achievement) { return achievement.IsBox(); });
}

/// The one on the page that begins with wave `page`.
int Wave(int page, int index) { return page + index * ContentBattleInfiniteMode::TEN; }

}  // namespace

void ContentBattleInfiniteMode::OnStart() {
  RunPanel::OnStart();
  BindWaves();
  BindReward();
  ShowTimeToReset();
  Interval(subs, 1, [this] { ShowTimeToReset(); });
  btnBattle->onClick.Subscribe(subs, [this] { Start(); });
}

void ContentBattleInfiniteMode::BindWaves() {
  for (int index = 0; index < TEN; ++index) Instantiate<ItemWaveInfinite>(templateItemWave, *parentWave).Setup(index);
  Rx<int>& page = MenuController::instance->wavePageRx;
  // Hiding the button on the first page is what keeps the page from going below zero.
  page.Subscribe(subs, [this](int first) { btnPrev->object().SetActive(first > 0); });
  Progress().infiniteModeHighestClearRx.Subscribe(subs, [this](int highest) {
    localizedBest->SetKeyAndParameters("uitext_runs_best_floor", {highest});
    localizedBest->object().Parent()->SetActive(highest > 0);  // with its cup
  });
  // A page has TEN tiles that are TEN waves apart, hence the product. The chosen index is kept, so
  // the choice moves to the same place on the new page.
  btnNext->onClick.Subscribe(subs, [&page] { page += TEN * TEN; });
  btnPrev->onClick.Subscribe(subs, [&page] { page -= TEN * TEN; });
}

void ContentBattleInfiniteMode::BindReward() {
  Progress().infiniteModeWaveClearRx.Subscribe(subs, [this](int waves) {
    // More waves than needed still read as full: 37 of 30 is shown as 30/30.
    const int needed = Chest().chapter_achieve_condition_value, had = std::clamp(waves, 0, needed);
    txtRewardProgress->SetText(fmt::format("{}/{}", had, needed));
    // The lower bound of 1 avoids a division by zero; with nothing needed `had` is 0 and the bar
    // stays empty.
    imgRewardProgress->SetValueSilently(static_cast<float>(had) / static_cast<float>(std::max(needed, 1)));
    const bool canClaim = StageController::IsCanClaimInfiniteMode();
    UIGrayscale::Apply(btnReward->object(), canClaim ? 0 : 1);
  });
  for (Ref<RedDotPresenter> badge : redDotRewardPresenters)
    badge->Set(RedDotController::instance->achievementInifiniteModeNotify);
  btnReward->onClick.Subscribe(subs, [this] { OpenReward().Detach(); });
}

void ContentBattleInfiniteMode::ShowTimeToReset() {
  const auto& time = GetPlayerModel<TimeModel>();
  const DateTime next = Match<ResetType, DateTime>(GetConfig<GeneralConfig>().GetEntriesResetValue(infinite).first,
                                                   {{ResetType::daily, time.nextDayReset},
                                                    {ResetType::weekly, time.nextWeekReset},
                                                    {ResetType::monthly, time.nextMonthReset}},
                                                   DateTime{});
  // Any other reset type gives the unset default date, and the text is then left alone.
  if (!next.IsSet()) return;
  // Once the reset has passed, and until the model holds the next one, the difference is negative
  // and is shown as zero.
  const int64_t left = std::max<int64_t>(next - TimeController::UtcNow(), 0);
  txtReset->SetText(StringHelper::FormatTime(left));
}

Task<> ContentBattleInfiniteMode::OpenReward() {
  const int needed = Chest().chapter_achieve_condition_value;
  // Refuse is reached only when nothing can be claimed, and its message carries the number of
  // waves needed.
  if (!StageController::IsCanClaimInfiniteMode() && Refuse({"uitext_require_reward_infinite_mode", {needed}}))
    co_return;
  BusyGuard busy(btnReward);
  co_await OpenChest(
      {RandomBoxLocationType::infinite_reward, infinite, Location(), Chest().chapter_achieve_reward_item_ref});
}

void ContentBattleInfiniteMode::Start() {
  const auto& menu = *MenuController::instance;
  const int wave = Wave(menu.wavePageRx.Get(), menu.waveIndexRx.Get());
  // Turning the page keeps the index, so the choice can land on a locked wave. With a highest
  // clear of 45, page 100 and index 2 give 120, which is turned down here.
  if (Progress().infiniteModeHighestClearRx.Get() < wave && Refuse("text_growth_pass_complete")) return;
  const auto& monsters =
      GetRow<StageMonGroupConfig>(StageController::GetStage(infinite, Location())->wave_infinity_mon_group_ref);
  // The first tile stands for wave 0, so the lowest group's start is used instead: with a minimum
  // of 1, wave 0 begins at 1 while wave 40 stays 40. The button is disabled only if the run did
  // begin.
  if (Runs::Begin(infinite, Location(), std::max(monsters.groupDetails.front().unit_group_min, wave)))
    btnBattle->SetInteractable(false);  // for good: the battle takes the menu's place
}

void ItemWaveInfinite::Setup(int index) {
  auto& menu = *MenuController::instance;
  // A tile's look depends on progress, page and choice together, so a change in one of them
  // redraws it.
  Combine(static_cast<const Observable<int>&>(Progress().infiniteModeHighestClearRx), menu.wavePageRx, menu.waveIndexRx)
      .Subscribe(subs, [this, index](int highest, int page, int chosen) {
        const int wave = Wave(page, index);
        const bool reached = highest >= wave;
        // Wave 0 is shown as 1; the comparison above still uses 0, which leaves the first tile
        // open to a player without any clears.
        txtWave->SetText(fmt::format("{}", std::max(wave, 1)));
        txtWave->object().SetActive(reached);
        objLock->SetActive(!reached);
        // A choice carried over to a locked tile is not marked.
        imgSelect->SetActive(reached && chosen == index);
      });
  btnSelect->onClick.Subscribe(subs, [&menu, index] {
    // The page is read at the moment of the press, because the same tile stands for other waves
    // after a turn. Pressing a locked tile changes nothing.
    if (Progress().infiniteModeHighestClearRx.Get() >= Wave(menu.wavePageRx.Get(), index)) menu.waveIndexRx = index;
  });
}
