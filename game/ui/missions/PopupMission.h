#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/ui/Slider.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/data/MissionConfig.h"
#include "game/ui/menu/MultiTabPresenter.h"
#include "game/ui/menu/RedDotPresenter.h"

/// A mission's present step, and what it brings.
class ItemMission : public Component {
  FIELDS(Component, localizedMissionDesc, txtMissionProgress, txtRewardAmount, imgMission, imgReward, imgProgressFill,
         fxClaimIcon, btnClaim, btnGo, btnInProgress, objClaimed, imgRow, open, done)
  void Setup(const MissionConfigItem& missionCfg);
  void MoveToLastIfClaimed();

  Ref<LocalizedText> localizedMissionDesc;
  Ref<Label> txtMissionProgress, txtRewardAmount;
  Ref<Image> imgMission;  // what it is about
  Ref<Image> imgReward;
  Ref<Slider> imgProgressFill;
  Ref<Object> fxClaimIcon;  // round the reward that waits
  Ref<Button> btnClaim, btnGo, btnInProgress;
  Ref<Object> objClaimed;
  Ref<Image> imgRow;
  Picture open, done;  // of the row

 private:
  void Refresh();
  void ShowProgress(const MissionConfigItem::Attribute& step, bool isClaimed);
  Task<> Claim();
  void GoTo();
  const MissionConfigItem* cfg_ = nullptr;
};

/// The missions of one kind: those that still bring something stand first.
class ItemMissionContent : public Component {
  FIELDS(Component, type, itemMission, parent)
  void Setup();

  MissionCategoryType type = MissionCategoryType::daily_mission;
  Template itemMission;
  Ref<Object> parent;
};

/// The missions of each day, week and month, and the achievements.
class PopupMission : public BasePopup {
  FIELDS(BasePopup, contents, tabPresenter, redDots, btnClaimAll, redDotClaimAll, fxClaimAll)
  void OnStart() override;

  std::vector<Ref<ItemMissionContent>> contents;
  Ref<MultiTabPresenter> tabPresenter;
  std::vector<Ref<RedDotPresenter>> redDots;  // one for each tab
  Ref<Button> btnClaimAll;
  Ref<RedDotPresenter> redDotClaimAll;
  Ref<Object> fxClaimAll;

 private:
  MissionCategoryType Chosen() const { return contents.at(static_cast<size_t>(tabPresenter->indexRx.Get()))->type; }
  Task<> ClaimAll();
  Subscriptions disposables_;
};
