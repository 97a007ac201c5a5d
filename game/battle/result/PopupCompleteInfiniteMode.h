#pragma once
#include "engine/ui/Slider.h"
#include "game/app/LocalizedText.h"
#include "game/battle/result/RunEndPopup.h"

/// After a run of the infinite mode, however it ended: the floor it reached, the highest one ever, and how far it
/// is to the next chest.
class PopupCompleteInfiniteMode : public RunEndPopup {
  FIELDS(RunEndPopup, txtFloor, textHighestRecord, objNewRecord, txtTitleWaveCleared, txtRewardProgressBox,
         imgRewardProgress)
  /// `currentRecord`: floors of this run alone, wherever it began.
  void Setup(int currentRecord, bool isNewRecord);

  Ref<LocalizedText> txtFloor;
  Ref<Label> textHighestRecord;
  Ref<Object> objNewRecord;
  Ref<LocalizedText> txtTitleWaveCleared;  // towards the chest, in all runs
  Ref<Label> txtRewardProgressBox;
  Ref<Slider> imgRewardProgress;

 protected:
  std::string LocalRankText(int now, int before) const override;
};
