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
  if (effectWhenEnableObj) Play();
}

void MyObjectEffect::OnStart() {
  if (!effectWhenEnableObj) Play();
}

void MyObjectEffect::Play() {
  for (Ref<Object> one : objs) {
    RewindTweens(*one);
    seq->Run(subs, *one);
  }
}

void MyWaveTextEffect::Lower(float by) { txtWave->object().SetPosition(txtWave->object().Position() - Vec2{0, by}); }

void MyWaveTextEffect::OnHide() {
  disposable_.Clear();
  Lower(-std::exchange(lowered_, 0.f));
}

void MyWaveTextEffect::OnShow() {
  After(disposable_, TIME_WAIT, [this] {
    constexpr float secondsEachLetter = 0.05f, height = 1;
    RichTextHelper::SubscribeWaveText(disposable_, *txtWave, secondsEachLetter, height);
    lowered_ = height * txtWave->ShownSize();  // the wave carries the letters so high
    Lower(lowered_);
  });
}
