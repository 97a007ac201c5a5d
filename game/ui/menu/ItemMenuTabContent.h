#pragma once
#include <vector>

#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/Enums.h"
#include "game/ui/menu/ItemCondition.h"
#include "game/ui/menu/RedDotPresenter.h"

/// One of the tabs along the menu's lower edge.
class ItemMenuTabContent : public Component {
  FIELDS(Component, btnTab, imgIcon, objSelecteds, localizedContents, tabCondition, redDotPresenter)
  void Setup(MenuContentType type);

  Ref<Button> btnTab;
  Ref<Image> imgIcon;
  std::vector<Ref<Object>> objSelecteds;  // shown while it is the chosen one
  std::vector<Ref<LocalizedText>> localizedContents;
  Ref<ItemCondition> tabCondition;
  Ref<RedDotPresenter> redDotPresenter;

 private:
  void ShowSelected(MenuContentType type, bool isSelected);
};
