#include "game/ui/menu/stage/PopupTransition.h"

#include "engine/base/Random.h"
#include "engine/core/Clock.h"

COMPONENT(PopupTransition);

void PopupTransition::OnStart() {
  BasePopup::OnStart();
  rtBall->SetPosition(rdPos.at(static_cast<size_t>(ShownChance().Int(0, static_cast<int>(rdPos.size())))));
  TweenScale(*rtBall, {1, 1}, autoCloseDuration * 0.8).From(Vec2{}).SetEase(Ease::inQuad);
  After(subs, autoCloseDuration, [this] {
    if (OnEventClosePopup) OnEventClosePopup();
    seqClose->Run(subs, *rtBall, {this, [this] { ClosePopup(); }});
  });
}
