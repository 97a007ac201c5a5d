#pragma once
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ScriptableAssets.h"

/// A buff that runs: its picture, whom it changes and by how much, and what is left of it.
class ItemBuffIcon : public Component {
  FIELDS(Component, btnItem, imgIcon, imgDurationBooster, imgSide, localizedApplyTarget, localizedStat, txtBuffDuration,
         txtTime)
  void Setup(const BuffShopConfigItem& row);
  void OnUpdate() override;
  int Number() const { return cfg_->index_num; }

  Ref<Button> btnItem;
  Ref<Image> imgIcon, imgDurationBooster;
  Ref<Image> imgSide;  // it makes the player's side stronger, or the other one weaker
  Ref<LocalizedText> localizedApplyTarget;
  Asset<ScriptableColorStatus> stBlueRed{"side-colors"};  // of that text: on our side or on theirs
  Ref<LocalizedText> localizedStat;
  Ref<Object> txtBuffDuration;  // that it lasts for the battle
  Ref<Label> txtTime;           // real time that a booster has left

 private:
  void Refresh();
  bool LastsTheBattle() const { return att_->duration_type == DurationType::stage; }
  bool IsBooster() const { return cfg_->buff_type == BuffType::buy_buff_adshop; }
  const BuffShopConfigItem* cfg_ = nullptr;
  const BuffShopConfigItem::Attribute* att_ = nullptr;
};

/// A row of the buffs of one type that run, with the way to more of them while there are none.
class BuffSelection : public Component {
  FIELDS(Component, buffType, parentBuff, templateItemBuffIcon, btnShop)
  void OnCreate() override;

  BuffType buffType = BuffType::buy_buff_shop;
  Ref<Object> parentBuff;
  Template templateItemBuffIcon;
  Maybe<Button> btnShop;

 private:
  void Refresh();
  bool IsRunning(const BuffShopConfigItem& row) const;
  std::vector<Ref<ItemBuffIcon>> icons_;
  Subscriptions stage_;
};
