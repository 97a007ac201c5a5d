/*
 * Runs designers' tweens on lists of objects, and a wave through a text. The wave changes both the
 * label's text and its position, so OnShow notes the state before it and OnHide puts that back.
 */
#include "game/ui/widgets/EffectWidgets.h"

#include "engine/core/Clock.h"
#include "game/app/RichTextHelper.h"

COMPONENT(MyButtonEffect);
COMPONENT(MyPopupEffect);
COMPONENT(MyObjectEffect);
COMPONENT(MyWaveTextEffect);

void MyButtonEffect::OnStart() {
  btn->onClick.Subscribe(subs, [this] {
    for (Ref<Object> one : objs) effect->GetSequence(open_type).Run(subs, *one);
  });
}

void MyPopupEffect::OnStart() {
  for (Ref<Object> one : objs) effects->GetSequence(open_type).Run(subs, *one);
}

void MyObjectEffect::OnShow() {
  // The flag gives each object one trigger: being shown if it is set, the start if not.
  if (effectWhenEnableObj) Play();
}

void MyObjectEffect::OnStart() {
  if (!effectWhenEnableObj) Play();
}

void MyObjectEffect::Play() {
  for (Ref<Object> one : objs) {
    // A repeat begins from the objects' first state, not from where the last run left them.
    RewindTweens(*one);
    seq->Run(subs, *one);
  }
}

void MyWaveTextEffect::Lower(float by) { txtWave->object().SetPosition(txtWave->object().Position() - Vec2{0, by}); }

void MyWaveTextEffect::OnHide() {
  // Stops the wave, or the wait for it if the text is hidden sooner.
  disposable_.Clear();
  // Zero means that the wave hasn't begun, so calm_ holds nothing to restore.
  if (lowered_ == 0) return;
  // Lowered by 30, the text now goes down by -30, which is up to its old place; the exchange
  // resets the mark.
  Lower(-std::exchange(lowered_, 0.f));
  txtWave->SetText(calm_);
}

void MyWaveTextEffect::OnShow() {
  After(disposable_, TIME_WAIT, [this] {
    calm_ = txtWave->Text();
    lowered_ = txtWave->ShownSize();  // the wave carries the letters so high
    Lower(lowered_);
    RichTextHelper::StartWave(disposable_, *txtWave);
  });
}
