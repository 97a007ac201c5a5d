#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/ui/Slider.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/menu/runs/RunPanel.h"

/// The way into the infinite mode: the player begins at any tenth wave that he has reached before. A chest waits for
/// waves that were cleared, again and again.
class ContentBattleInfiniteMode : public RunPanel {
  FIELDS(RunPanel, txtRewardProgress, imgRewardProgress, btnReward, redDotRewardPresenters, txtReset, localizedBest,
         parentWave, templateItemWave, btnNext, btnPrev)
  static constexpr int TEN = 10;  // buttons on a page, and waves from one to the next

  ContentBattleInfiniteMode() : RunPanel(PartType::mode_infinite, isShowingRewardInfoRx) {}
  void OnStart() override;

  static inline Rx<bool> isShowingRewardInfoRx;  // stays over battles

  Ref<Label> txtRewardProgress;
  Ref<Slider> imgRewardProgress;
  Ref<Button> btnReward;
  std::vector<Ref<RedDotPresenter>> redDotRewardPresenters;
  Ref<Label> txtReset;
  Ref<LocalizedText> localizedBest;  // the highest wave that was cleared
  Ref<Object> parentWave;
  Template templateItemWave;
  Ref<Button> btnNext, btnPrev;

 private:
  LeaderboardType Board() const override { return LeaderboardType::infinite_mode; }
  void BindWaves();
  void BindReward();
  void ShowTimeToReset();
  Task<> OpenReward();
  void Start();
};

/// A wave to begin at.
class ItemWaveInfinite : public Component {
  FIELDS(Component, btnSelect, imgSelect, objLock, txtWave)
  /// Its place on the page, from 0.
  void Setup(int index);

  Ref<Button> btnSelect;
  Ref<Object> imgSelect, objLock;
  Ref<Label> txtWave;
};
