#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/ui/Slider.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/ui/pass/ItemSlotPass.h"
#include "game/ui/widgets/PictureTab.h"

/// The tab of a group of passes.
class ItemTabPass : public PictureTab {
  FIELDS(PictureTab, type, btn, redDotPresenter)
  void OnStart() override;

  GroupGrowthPassType type = GroupGrowthPassType::attendance;
  Ref<Button> btn;
  Ref<RedDotPresenter> redDotPresenter;
};

/// The tab of a pass within its group.
class ItemTabSubPass : public PictureTab {
  FIELDS(PictureTab, btn, redDotPresenter)
  void Setup(GroupGrowthPassType groupType, const GrowthPassConfigItem& pass);

  Ref<Button> btn;
  Ref<RedDotPresenter> redDotPresenter;
};

/// The passes of the group that the menu has chosen, and the steps of one of them. The last step, which is what one
/// plays for, always stays in view.
class PopupBattlePass : public BasePopup {
  FIELDS(BasePopup, itemTabSubPass, parentSubTab, vListSlotPassPresenter, itemLastSlot, objLocked, objPaidPass,
         sliderTrophy, txtAmount, localizedRequire, localizedPaidPass, localizedDescription, iconPass, iconPassFree,
         btnPurchasePass, txtPrice, btnClaimAll, redDotClaimAllPresenter, btnSetting, btnCurrencies)
  void OnStart() override;

  Template itemTabSubPass;
  Ref<Object> parentSubTab;
  Ref<VListSlotPassPresenter> vListSlotPassPresenter;
  Ref<ItemSlotPass> itemLastSlot;
  std::vector<Ref<Object>> objLocked;  // while the second rewards wait for the pass to be bought
  Ref<Object> objPaidPass;             // above the second rewards; without it only adverts bring some
  Ref<Slider> sliderTrophy;
  Ref<Label> txtAmount;
  Ref<LocalizedText> localizedRequire, localizedPaidPass, localizedDescription;
  std::vector<Ref<Image>> iconPass;
  Ref<Image> iconPassFree;
  Ref<Button> btnPurchasePass;
  Ref<Label> txtPrice;
  Ref<Button> btnClaimAll;
  Ref<RedDotPresenter> redDotClaimAllPresenter;
  Ref<Button> btnSetting;
  std::vector<Ref<Button>> btnCurrencies;  // the ways to more of them, which lead out of here

 private:
  void ShowGroup(GroupGrowthPassType type);
  void ShowPass(const std::string& indexPass);
  void ShowOffer();
  void LoadSpriteTicket(bool hasPaid);
  void UpdateDescriptionWhenBuyPass(bool hasPaid);
  void ShowSteps();
  void Purchase();
  Task<> ClaimAll();

  const GrowthPassConfigItem* pass_ = nullptr;
  Subscriptions ofGroup_, ofPass_;
};
