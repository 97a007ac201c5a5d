#include "game/ui/ranking/PopupRanking.h"

#include "game/app/PopupManager.h"
#include "game/meta/StageController.h"
#include "game/services/ServerAPIConfig.h"

COMPONENT(PopupRanking);

void PopupRanking::Open() { PopupManager::instance->OpenPopup<PopupRanking>().Detach(); }

Task<> PopupRanking::OpenPoints() {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupRanking>();
  popup->multiTab->indexRx = 1;
}

void PopupRanking::OnStart() {
  BasePopup::OnStart();
  redDotPoints->Set(StageController::GetObservableCanClaimScoreRewardEndlessMode());
  if (!ServerAPIConfig::instance().IsSet()) {
    multiTab->btnSelect[0]->object().SetActive(false);
    multiTab->indexRx = 1;
    return;
  }
  multiTab->indexRx.Subscribe(subs, [this](int tab) {
    disposableMainTab_.Clear();
    if (tab == 0) SetupEndlessLeaderboard(disposableMainTab_);
  });
}

LeaderboardType PopupRanking::LeaderboardTypeEndless() const {
  constexpr LeaderboardType boards[] = {LeaderboardType::endless_mode, LeaderboardType::endless_mode_fire,
                                        LeaderboardType::endless_mode_water, LeaderboardType::endless_mode_wind};
  return boards[multiTabEndless->indexRx.Get()];
}

void PopupRanking::SetupEndlessLeaderboard(Subscriptions& group) {
  multiTabEndless->indexRx.Subscribe(group, [this] { board->Setup(LeaderboardTypeEndless()); });
}
