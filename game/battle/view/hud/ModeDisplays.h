#pragma once
#include <set>

#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"

// What single modes add to the display of a battle.

/// The element of the stage's boss; hidden when he has none.
class BossElement : public Component {
  FIELDS(Component, imgElemental)
  void OnStart() override;
  Ref<Image> imgElemental;
};

/// The number of the wave that comes.
class TextWaveClear : public Component {
  FIELDS(Component, localizedText)
  void OnStart() override;
  Ref<LocalizedText> localizedText;
};

/// A reward of an infinite run, and how many of it there are by now.
class ItemRewardInfinite : public Component {
  FIELDS(Component, imgIcon, txtAmount)
  void Setup(const std::string& item_ref);
  Ref<Image> imgIcon;
  Ref<Label> txtAmount;
};

/// What an infinite run has brought so far, behind a button.
class InfiniteRewards : public Component {
  FIELDS(Component, btnReward, parentReward, templateReward)
  void OnStart() override;
  Ref<Button> btnReward;
  Ref<Object> parentReward;
  Template templateReward;

 private:
  std::set<std::string> rewards_;
};

/// Points and waves of an endless run beside the best ones so far.
class EndlessScores : public Component {
  FIELDS(Component, localizedCurrentScore, localizedHighScore, localizedCurrentWave, localizedHighWave, elementImages)
  void OnStart() override;
  Ref<LocalizedText> localizedCurrentScore, localizedHighScore, localizedCurrentWave, localizedHighWave;
  std::vector<Ref<Image>> elementImages;
};
