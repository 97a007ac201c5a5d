#pragma once
#include <vector>

#include "engine/ui/Button.h"
#include "game/app/BaseContentPresenter.h"
#include "game/app/Refusal.h"
#include "game/data/Enums.h"
#include "game/ui/ranking/RunBoards.h"

/// Runs of the infinite and the endless mode: each costs an entry, and every day brings new ones.
namespace Runs {

/// A limit of -1 is none.
bool HasEntry(PartType mode);
Refusal WhyNotEnter(PartType mode);
/// Takes an entry and leads into the battle, which begins at that wave. False when there is no entry.
bool Begin(PartType mode, int location, int firstWave);

}  // namespace Runs

/// What the entry panels of both modes share: the entries that are left, the button that uses one, and the leaderboard.
class RunPanel : public BaseContentPresenter {
  FIELDS(BaseContentPresenter, btnCloses, btnBattle, localizedDailiyLimit, btnBoards, objMain, boards)
  void OnShow() override;
  void OnStart() override;

  std::vector<Ref<Button>> btnCloses;
  Ref<Button> btnBattle;
  Ref<LocalizedText> localizedDailiyLimit;
  Ref<Button> btnBoards;  // only with a backend
  Ref<Object> objMain;    // gives way to the boards
  Ref<RunBoards> boards;

 protected:
  /// `isShowingRewardInfoRx`: in place of the leaderboard, what its ranks earn.
  RunPanel(PartType mode, Rx<bool>& isShowingRewardInfoRx)
      : mode_(mode), isShowingRewardInfoRx_(isShowingRewardInfoRx) {}
  virtual LeaderboardType Board() const = 0;
  /// Another one than before.
  void BoardChanged() {
    if (boards->object().IsActive()) boards->Show(Board());
  }

 private:
  void BindBoards();
  PartType mode_;
  Rx<bool>& isShowingRewardInfoRx_;
};
