/*
 * Plays the closed box, its opening and its end on timers that share one set of subscriptions.
 * Whether by time, by a press or by skipping, each run ends in CloseBox, which tells the listener.
 */
#include "game/ui/summon/MyBoxDisplay.h"

#include "engine/core/Clock.h"
#include "engine/core/Tween.h"

COMPONENT(MyBoxDisplay);

void MyBoxDisplay::Setup(RankType highest, bool isSkipAnimation) {
  constexpr double shown = 0.6;  // how long the open box stays
  disposable_.Clear();
  object().SetActive(true);
  if (isSkipAnimation) return CloseBox();
  btnSkip->SetInteractable(true);
  // Lights just the effect whose index is the rank's distance from common, so common itself lights
  // index 0.
  for (size_t i = 0; i < objFxRank.size(); ++i)
    objFxRank[i]->SetActive(static_cast<int>(highest) - static_cast<int>(RankType::common) == static_cast<int>(i));
  imgBox->SetPicture(closed);
  TweenScale(imgBox->object(), {1, 1}, 0.35).From(Vec2{}).SetEase(Ease::outBack);
  // With the default 2 seconds the box shakes for 1.4 and then stands open for 0.6.
  ShakeRotation(imgBox->object(), durationAnimation - shown, 12, 12, 90, false);
  btnSkip->onClick.Subscribe(disposable_, [this] { CloseBox(); });
  After(disposable_, durationAnimation - shown, [this] { Open(); });
  After(disposable_, durationAnimation, [this] { CloseBox(); });
}

void MyBoxDisplay::Open() {
  imgBox->SetPicture(opened);
  fxOpen->Play();
  TweenScale(imgBox->object(), {1, 1}, 0.35).From(Vec2{1.3f, 1.3f}).SetEase(Ease::outBack);
}

void MyBoxDisplay::CloseBox() {
  btnSkip->SetInteractable(false);
  // Drops the timers first, so that after a press the box neither opens nor closes a second time.
  // The event comes last, when the box is already hidden.
  disposable_.Clear();
  object().SetActive(false);
  cmdCloseBox.Raise();
}
