#pragma once
#include <string>

#include "engine/core/Template.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/data/ModeInfinityConfig.h"
#include "game/ui/widgets/DropDown.h"

/// One card to choose.
class ItemCheatToolCardSelection : public Component {
  FIELDS(Component, btnSelect, imgIcon, txtName, txtQuantity, objsSelected)
  void Setup(const ModeInfinityConfigItem& cfg, Rx<std::string>& selected);

  Ref<Button> btnSelect;
  Ref<Image> imgIcon;
  Ref<LocalizedText> txtName;
  Ref<Label> txtQuantity;
  Ref<Object> objsSelected;
};

/// All cards of the infinite mode, to choose the one that lies at a certain place before a certain wave.
class PopupCheatToolInfiniteCardSelection : public BasePopup {
  FIELDS(BasePopup, DDCardtype, parentCard, itemCheat)
  void Setup(int indexCard, int wave);

  Ref<DropDown> DDCardtype;
  Ref<Object> parentCard;
  Template itemCheat;

 private:
  void LoadCardType(InfinityCardType type);
  Rx<int> typeRx_;
  Rx<std::string> selectedRx_;  // none at first
};
