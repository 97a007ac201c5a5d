#pragma once
#include "engine/core/Template.h"
#include "engine/particle/Emitter.h"
#include "game/app/LocalizedText.h"
#include "game/battle/view/BattlePopup.h"
#include "game/data/BattleSkillLevelConfig.h"

/// A skill of the castle and the present offer for more of its uses.
class ItemPurchaseBattleSkill : public Component {
  FIELDS(Component, localizedSkill, localizedTooltip, localizedCost, localizedUsage, localizedPurchaseLimit, iconSkill,
         txtAmountSkill, btnBuy, imgIconCost, srButtonWatchAd, srButtonGem, objFx)
  void Setup(const BattleSkillLevelConfigItem& cfg);

  Ref<LocalizedText> localizedSkill, localizedTooltip, localizedCost, localizedUsage, localizedPurchaseLimit;
  Ref<Image> iconSkill, imgIconCost;
  Ref<Label> txtAmountSkill;  // by one purchase
  Ref<Button> btnBuy;
  Picture srButtonWatchAd, srButtonGem;  // its faces
  Ref<Emitter> objFx;                    // when more uses have come

 private:
  void ShowOffer();
  void ShowCounts();
  void Buy();
  void Receive(const std::string& advert);
  const BattleSkillLevelConfigItem* cfg_ = nullptr;
  Subscriptions offer_;
};

/// Sells uses of the castle's skills while the battle waits.
class PopupBuyBattleSkill : public BattlePopup {
  FIELDS(BattlePopup, itemPurchaseBattleSkill, parentItem, btnBuyRefreshTime, txtTime)
  void OnStart() override;
  static void Open();

  Template itemPurchaseBattleSkill;
  Ref<Object> parentItem;
  Ref<Button> btnBuyRefreshTime;
  Ref<LocalizedText> txtTime;  // until all offers begin anew
};
