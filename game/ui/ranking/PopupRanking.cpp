#include "game/ui/ranking/PopupRanking.h"

#include "engine/base/Log.h"
#include "game/app/PopupManager.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/StageController.h"
#include "game/services/ServerAPIController.h"

COMPONENT(PopupRanking);

namespace {

Task<std::optional<LeaderboardRangeData>> Ask(LeaderboardType type) {
  try {
    co_return co_await LeaderboardController::GetLeaderboardFromServer(type);
  } catch (const std::exception& error) {
    LogWarning("a leaderboard: {}", error.what());
  }
  co_return std::nullopt;
}

}  // namespace

void PopupRanking::Open() { PopupManager::instance->OpenPopup<PopupRanking>().Detach(); }

Task<> PopupRanking::OpenPoints() {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupRanking>();
  popup->pages->indexRx = 1;
}

void PopupRanking::OnStart() {
  BasePopup::OnStart();
  redDotPoints->Set(StageController::GetObservableCanClaimScoreRewardEndlessMode());
  multiTabEndless->indexRx.Subscribe(subs, [this](int tab) {
    constexpr LeaderboardType boards[] = {LeaderboardType::endless_mode, LeaderboardType::endless_mode_fire,
                                          LeaderboardType::endless_mode_water, LeaderboardType::endless_mode_wind};
    loading_.Clear();
    Bound(loading_, LoadLeaderboard(boards[tab]));
  });
}

Task<> PopupRanking::LoadLeaderboard(LeaderboardType type) {
  ShowNotice("");
  if (!ServerAPIController::IsLoggedIn()) {
    ShowNotice("uitext_leaderboard_no_internet");
    co_return;
  }
  auto board = co_await Ask(type);
  if (!board || board->rank_list.empty()) {
    ShowNotice("uitext_leaderboard_no_available_rank");
    co_return;
  }
  players_ = std::move(board->rank_list);
  myRankPresenter->Setup(board->rank_info ? &*board->rank_info : nullptr, type);
  myRankPresenter->object().SetActive(true);
  list->object().SetActive(true);
  list->SetCount(static_cast<int>(players_.size()), [this, type](Object& cell, int index) {
    cell.Get<ItemRankStage>()->Setup(&players_[static_cast<size_t>(index)], type);
  });
}

/// Nothing else is there then; without a key nothing at all.
void PopupRanking::ShowNotice(const std::string& key) {
  txtNoti->object().SetActive(!key.empty());
  txtNoti->SetKey(key);
  list->object().SetActive(false);
  myRankPresenter->object().SetActive(false);
}
