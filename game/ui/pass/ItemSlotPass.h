#pragma once
#include "engine/core/Task.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Widgets.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/ScriptableAssets.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/rewards/RewardCell.h"
#include "game/ui/widgets/VListAdapter.h"

/// One of the two rewards of a step. A press takes it, or says what is missing.
class ItemPassReward : public Component {
  FIELDS(Component, btn, cell, objCanClaim, objClaimed, objLastClaimed, objLocked, imgLock, imgWatchAds,
         redDotPresenter)
  /// The last step's rewards keep the colour that they were drawn in, and are shown once more when they are claimed.
  void Setup(const std::string& indexPass, const GrowthPassConfigItem::Attribute& att, PassReward which, bool isLast);

  Ref<Button> btn;
  Ref<RewardCell> cell;
  Ref<Object> objCanClaim, objLocked;
  Ref<Image> objClaimed;
  Ref<Object> objLastClaimed;  // on the reward that stands in its place
  Ref<Object> imgLock;         // it takes the pass, which he hasn't got
  Ref<Object> imgWatchAds;     // it takes an advert
  Ref<RedDotPresenter> redDotPresenter;
  Asset<ScriptableColorStatus> scriptableColorStatus{"pass-colors"};  // behind one that can be claimed, or not

 private:
  void Show(bool canClaim, bool isClaimed, bool isPassOpen);
  void Press();
  void OnWatchAds();

  std::string pass_;
  const GrowthPassConfigItem::Attribute* step_ = nullptr;
  PassReward which_ = PassReward::free;
  bool isLast_ = false;
};

struct SlotPassData {
  std::string index_pass;
  const GrowthPassConfigItem::Attribute* att = nullptr;
  const GrowthPassConfigItem::Attribute* attNext = nullptr;  // null: the way there isn't shown
  bool isLastItem = false, isFirstItem = false;
};

/// A step of a pass: how far one must come for it, the way there, and its rewards.
class ItemSlotPass : public Component {
  FIELDS(Component, imgSlot, imgBGSlot, srFirstPoint, srPointNormal, sliderProgress, sliderNextProgress, txtProgress,
         freeReward, paidReward)
  void SetData(const SlotPassData& data);

  Ref<Object> imgSlot;  // over its point, once it is reached
  Ref<Image> imgBGSlot;
  Picture srFirstPoint, srPointNormal;
  Ref<Slider> sliderProgress, sliderNextProgress;
  Ref<Label> txtProgress;
  Ref<ItemPassReward> freeReward, paidReward;
};

class VListSlotPassPresenter : public VList_BasicListAdapter<ItemSlotPass, SlotPassData> {};
