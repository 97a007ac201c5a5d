#pragma once
#include <string>
#include <vector>

#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/ShopConfig.h"
#include "game/data/ShopEnums.h"
#include "game/ui/menu/RedDotPresenter.h"

/// Something that the shop sells: what it brings, what it costs, how often and from when on it can be had.
class ItemShopPresenter : public Component {
  FIELDS(Component, tags, plainTag, imgTagBackground, localizedTag, localizedTitleTag, posters, imgPoster, imgIcon,
         localizedName, txtAmountReward, objMileageReward, txtAmountMileage, parentReward, itemShopRewardPresenter,
         localizedDescription, localizedLimitPurchase, objWaitingTime, txtWaitingTime, btnBuy, imgPrice, txtPriceBuy,
         objSoldOut, objLock, localizedUnlockDescription, redDotFree)
  struct Tag {
    RECORD_FIELDS(type, picture, key)
    ShopTagType type = ShopTagType::none;
    Picture picture;
    std::string key;
  };

  void Setup(const ShopConfigItem& shopCfg);

  std::vector<Tag> tags;
  Picture plainTag;
  Ref<Image> imgTagBackground;
  Maybe<LocalizedText> localizedTag;
  Maybe<LocalizedText> localizedTitleTag;  // in its place on packages, whether or not they have a tag
  std::vector<Color> posters;              // the cards take them in turn
  Ref<Image> imgPoster, imgIcon;
  Maybe<LocalizedText> localizedName;
  Maybe<Label> txtAmountReward;  // on cards that sell one thing
  Maybe<Object> objMileageReward;
  Maybe<Label> txtAmountMileage;
  Maybe<Object> parentReward;  // on cards that sell several
  Template itemShopRewardPresenter;
  Maybe<LocalizedText> localizedDescription;  // beside them, where their picture doesn't say it
  Ref<LocalizedText> localizedLimitPurchase;
  Ref<Object> objWaitingTime;
  Ref<Label> txtWaitingTime;
  Ref<Button> btnBuy;
  Ref<Image> imgPrice;
  Ref<LocalizedText> txtPriceBuy;
  Ref<Object> objSoldOut, objLock;
  Ref<LocalizedText> localizedUnlockDescription;
  Ref<RedDotPresenter> redDotFree;

 private:
  void ShowTag();
  void SetupReward();
  void ShowPrice();
  void SetupLock();
  void SetupBuyLimit();
  void ShowWait();
  void OnBuyEvent();
  Task<> Buy(std::string logId);
  Task<> Subscribe();

  const ShopConfigItem* shopCfg_ = nullptr;
};
