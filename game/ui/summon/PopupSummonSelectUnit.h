#pragma once
#include <string>

#include "engine/core/Action.h"
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/ui/summon/SummonOrder.h"

/// The player chooses who comes. Somebody he has already brings pieces, which he is asked about.
class PopupSummonSelectUnit : public BasePopup {
  FIELDS(BasePopup, txtTitle, parentUnitSelect, itemSelectUnitTemplate, imgIconCost, txtCost, btnConfirm)
  void Setup(SummonOrder order, Keep<SummonSettings> settings);

  Ref<LocalizedText> txtTitle;
  Ref<Object> parentUnitSelect;
  Template itemSelectUnitTemplate;
  Ref<Image> imgIconCost;
  Ref<Label> txtCost;
  Ref<Button> btnConfirm;

 private:
  using Entry = SummonController::Entry;
  void AddUnit(const Entry& entry);
  void Confirm();
  Task<> AskForPieces();
  void Take();

  SummonOrder order_;
  Keep<SummonSettings> settings_;
  Rx<const Entry*> selectedRx_;
};

/// Pieces in place of a unit: yes or no.
class PopupConfirmTakePiece : public BasePopup {
  FIELDS(BasePopup, imgIconPiece, txtAmountReceive, btnYes)
  void Setup(const std::string& piece_index, int amount, Action<> actionWhenConfirm);

  Ref<Image> imgIconPiece;
  Ref<Label> txtAmountReceive;
  Ref<Button> btnYes;
};
