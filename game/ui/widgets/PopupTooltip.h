#pragma once
#include <string>
#include <vector>

#include "engine/core/Template.h"
#include "game/app/LocalizedText.h"
#include "game/app/PopupManager.h"
#include "game/data/ScriptableAssets.h"

struct ItemConfigItem;

/// Places that have some for him now, the best one first.
std::vector<TooltipShortcutType> WaysTo(const ItemConfigItem& item);

/// What an item is, how much the player has, and ways to places where there is more.
class PopupTooltip : public BasePopup {
  FIELDS(BasePopup, txtMainTitle, txtDescription, imgContent, objAmount, txtAmount, contentParent,
         tooltipNavigateItemTemplate)
  static Task<> Open(std::string index_item);
  void Setup(const std::string& index_item);

  Ref<LocalizedText> txtMainTitle, txtDescription;
  Ref<Image> imgContent;
  Ref<Object> objAmount;
  Ref<Label> txtAmount;
  Asset<ScriptableCurrencyColor> dataColor{"currency-colors"};  // of the amount
  Ref<Object> contentParent;
  Template tooltipNavigateItemTemplate;

 private:
  Subscriptions amount_;
};

/// One of those ways.
class TooltipNavigateItemPresenter : public Component {
  FIELDS(Component, txtContentName, btnGo)
  /// The popup closes when the player goes there, and stays when it is locked.
  void Setup(Ref<BasePopup> popupOpened, TooltipShortcutType type);

  Ref<LocalizedText> txtContentName;
  Ref<Button> btnGo;
};
