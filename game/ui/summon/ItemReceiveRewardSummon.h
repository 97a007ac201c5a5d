#pragma once
#include <string>

#include "engine/particle/Emitter.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/meta/SummonController.h"
#include "game/ui/units/UnitPortrait.h"

/// A new unit, or pieces of one, on a card that is turned over. Of a unit that can't be hired yet it shows how far its
/// pieces go. A gift may be anything else.
class ItemReceiveRewardSummon : public Component {
  FIELDS(Component, portrait, back, front, fxRank, objNew, txtName, txtAmount, objPiece, imgPiece, txtPiece, objHeld,
         txtHeld, sliderLockPieceProgress, txtLockPieceProgress, objMax)
  void Setup(const std::string& item_ref, const SummonController::SummonData& rewardValue);
  void TurnOver(double delay);

  Ref<UnitPortrait> portrait;
  Ref<Object> back, front;
  Ref<Emitter> fxRank;  // around new units
  Ref<Object> objNew;
  Ref<LocalizedText> txtName;
  Ref<Label> txtAmount;            // of units, whose name stands where others have theirs
  Ref<Object> objPiece, imgPiece;  // the amount, and the sign before it
  Ref<Label> txtPiece;
  Ref<Object> objHeld;
  Ref<LocalizedText> txtHeld;  // all pieces of a unit that is here, or could be
  Ref<Slider> sliderLockPieceProgress;
  Ref<Label> txtLockPieceProgress;
  Ref<Object> objMax;  // there are enough pieces to hire the unit

 private:
  void ShowUnit(const std::string& item_ref, const SummonController::SummonData& rewardValue);
  void ShowPieces(const ItemConfigItem& piece, const ItemConfigItem& unit, int64_t amount);
  bool shines_ = false;
};
