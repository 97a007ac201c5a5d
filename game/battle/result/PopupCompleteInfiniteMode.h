#pragma once
#include "engine/ui/Slider.h"
#include "game/app/LocalizedText.h"
#include "game/battle/result/RunEndPopup.h"

/// After a run of the infinite mode, however it ended: its wave, the best one, and how far it is to the next chest.
class PopupCompleteInfiniteMode : public RunEndPopup {
  FIELDS(RunEndPopup, txtTitleWaveCleared, textHighestRecord, txtRewardProgressBox, imgRewardProgress, objNewRecord)
  void Setup(int currentRecord, bool isNewRecord);

  Ref<LocalizedText> txtTitleWaveCleared, textHighestRecord;
  Ref<Label> txtRewardProgressBox;
  Ref<Slider> imgRewardProgress;
  Ref<Object> objNewRecord;

 protected:
  std::string LocalRankText(int now, int before) const override;
};
