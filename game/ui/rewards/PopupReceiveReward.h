#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/data/Rewards.h"
#include "game/ui/rewards/RewardCell.h"

struct ShopConfigItem;

/// An item that was granted.
class ItemReceiveReward : public RewardCell {
  FIELDS(RewardCell, imgNew)
  /// Rounded to a whole amount.
  void Setup(const std::string& item, double amount);

  Ref<Object> imgNew;  // on units
};

/// Lists what the player has got, and grants nothing.
class PopupBaseReceiveReward : public BasePopup {
  FIELDS(BasePopup, itemReceiveReward, parentItem, localizedTitle)
  void OnClosePopup(bool isRunAnim) override;

  Event<> OnEventClosePopup;  // as it begins to close

  Template itemReceiveReward;
  Ref<Object> parentItem;
  Ref<LocalizedText> localizedTitle;

 protected:
  void BeginList(const std::string& titleKey);
};

/// What every grant of the menu ends in.
class PopupReceiveReward : public PopupBaseReceiveReward {
 public:
  void OnClosePopup(bool isRunAnim) override;

  static Task<> Open(Rewards rewards, std::string titleKey = "name_text_title_new_reward");
  static Task<> Open(std::string item, double amount);

  /// In place of what it shows.
  void Setup(const Rewards& rewards, const std::string& titleKey = "name_text_title_new_reward");
  /// One more.
  void Setup(const std::string& item, double amount);

 private:
  Task<> Fill(Rewards rewards);
  void GiveRoom(int count);  // few of them are drawn large
  void GiveRoomToCrowd(int count);
  Subscriptions filling_;
};

/// After the purchase of a pass, which is named.
class PopupReceiveRewardBattlePass : public PopupReceiveReward {
  FIELDS(PopupReceiveReward, txtPurchased)
  void Setup(const ShopConfigItem& shopCfg);

  Ref<LocalizedText> txtPurchased;

 private:
  Subscriptions disposableWave_;
};
