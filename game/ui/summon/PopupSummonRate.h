#pragma once
#include <string>
#include <vector>

#include "engine/core/Template.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/ui/rewards/RewardCell.h"
#include "game/ui/summon/SummonPickup.h"

/// A unit or its pieces, with the chance to get them.
class ItemRankSummonUnitIcon : public RewardCell {
  FIELDS(RewardCell, imgClass, imgElement, txtProbability, objSpecial, txtSpecial)
  /// Of a unit also its class and its element.
  void Setup(const std::string& item_index, int amountReceive);

  Ref<Image> imgClass, imgElement;
  Ref<Label> txtProbability;
  Ref<Object> objSpecial;  // on what is special today
  Ref<Label> txtSpecial;
};

/// All that an offer gives of one rank, as units or as pieces.
class ItemRankSummonRate : public Component {
  FIELDS(Component, localizedRank, imgBackgroundTitle, txtProbability, parent, templateItemRank)
  void Setup(const SummonController::Offer& detailCfg, RankType rankType, bool isUnit, const Observable<int>& level);

  Ref<LocalizedText> localizedRank;
  Ref<Image> imgBackgroundTitle;
  Ref<Label> txtProbability;
  Ref<Object> parent;
  Template templateItemRank;
};

/// The chances of an offer at each summon level, and what reaching the level gives.
class PopupSummonRate : public BasePopup {
  FIELDS(BasePopup, localizedSummonLevel, btnPrevLevel, btnNextLevel, btnSummonRateTable, parentReward,
         itemRewardLevelSummonPresenter, parentItemRank, templateItemHeaderRankSummon, templateItemRankSummonRate)
  void Setup(const SummonController::Offer& detailCfg);

  Ref<LocalizedText> localizedSummonLevel;
  Ref<Button> btnPrevLevel, btnNextLevel;
  Ref<Button> btnSummonRateTable;  // the same on a page of the house
  Ref<Object> parentReward;
  Template itemRewardLevelSummonPresenter;
  Ref<Object> parentItemRank;
  Template templateItemHeaderRankSummon, templateItemRankSummonRate;

 private:
  void ShowLevel(const SummonLevelConfigItem& levels);
  void AddGroup(const SummonController::Offer& offer, bool isUnit);
  Rx<int> levelRx_;
};
