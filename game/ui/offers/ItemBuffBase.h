#pragma once
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/StatEnums.h"
#include "game/state/BuffModel.h"
#include "game/ui/menu/RedDotPresenter.h"

/// A stat that an offer changes, and whose it is.
class ItemStatBuffAdShop : public Component {
  FIELDS(Component, localizedTarget, ours, theirs, localizedStat, txtValue)
  void Setup(GroupStatType groupType, double value, ApplyTargetType target);

  Ref<LocalizedText> localizedTarget;
  TextStyle ours, theirs;  // of that text
  Ref<LocalizedText> localizedStat;
  Ref<Label> txtValue;
};

/// All stats that an offer changes.
class BuffStatList : public Component {
  FIELDS(Component, itemStat)
  void Show(const BuffShopConfigItem::Attribute& option, int level);

  Template itemStat;
};

/// An offer of the buff shop with the button that takes it.
class ItemBuffBase : public Component {
  FIELDS(Component, srButtonAds, srButtonCost, btnItem, imgIconBuff, imgCost, localizedCostAmount, localizedBuffName,
         objClaimed)
  virtual void Setup(const BuffShopConfigItem& cfg);

  Picture srButtonAds, srButtonCost;
  Ref<Button> btnItem;
  Ref<Image> imgIconBuff, imgCost;
  Ref<LocalizedText> localizedCostAmount, localizedBuffName;
  Ref<Object> objClaimed;  // in place of the button once all are taken

 protected:
  virtual void Take() = 0;
  /// What stands in a price's place when an advert pays, with how many are left.
  virtual LocalizedParameter AdvertPrice(int left, int all) const = 0;
  const BuffShopConfigItem& Row() const { return *cfg_; }
  BuffModel::AdBuffModel& Offer() const;
  const BuffShopConfigItem::Attribute& Option() const { return cfg_->GetAttribute(Offer().groupIndexRx.Get()); }

  bool IsFree() const { return Offer().freeUseRx.Get() > 0; }
  bool IsForAdvert() const { return Option().IsAdWatch() && !IsFree(); }
  /// With how many are left, when there is more than one.
  void ShowPrice(int purchased);
  /// No button: all are taken.
  void ShowButton(bool isLeft, bool canBuy);

 private:
  const BuffShopConfigItem* cfg_ = nullptr;
};

/// A booster: runs for a while, in all battles.
class ItemBuffBooster : public ItemBuffBase {
  FIELDS(ItemBuffBase, localizedEffectiveDuration, localizedDurationAdd, imgIconRefresh, imgIconTimeLimit, parentStat,
         redDotPresenter)
  void Setup(const BuffShopConfigItem& cfg) override;

  Ref<LocalizedText> localizedEffectiveDuration, localizedDurationAdd;
  Ref<Image> imgIconRefresh, imgIconTimeLimit;  // after the next refresh it stands here again, or maybe another one
  Ref<BuffStatList> parentStat;
  Ref<RedDotPresenter> redDotPresenter;

 protected:
  void Take() override;
  LocalizedParameter AdvertPrice(int left, int all) const override;

 private:
  void ShowState();
};
