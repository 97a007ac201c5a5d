#include "game/ui/ranking/PopupRanking.h"

#include "game/app/PopupManager.h"
#include "game/meta/StageController.h"
#include "game/services/ServerAPIConfig.h"

COMPONENT(PopupRanking);

void PopupRanking::Open() { PopupManager::instance->OpenPopup<PopupRanking>().Detach(); }

Task<> PopupRanking::OpenPoints() {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupRanking>();
  popup->pages->indexRx = 1;
}

void PopupRanking::OnStart() {
  BasePopup::OnStart();
  redDotPoints->Set(StageController::GetObservableCanClaimScoreRewardEndlessMode());
  if (ServerAPIConfig::instance().IsSet()) {
    multiTabEndless->indexRx.Subscribe(subs, [this](int tab) {
      constexpr LeaderboardType boards[] = {LeaderboardType::endless_mode, LeaderboardType::endless_mode_fire,
                                            LeaderboardType::endless_mode_water, LeaderboardType::endless_mode_wind};
      board->Setup(boards[tab]);
    });
  } else {
    pages->btnSelect[0]->object().SetActive(false);
    pages->indexRx = 1;
  }
}
