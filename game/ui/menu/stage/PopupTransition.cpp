/*
 * Grows a ball from a randomly picked position and, when autoCloseDuration is over, calls
 * OnEventClosePopup, then plays the closing sequence that ends in ClosePopup. LeadIntoBattle
 * announces the battle, opens the popup and makes that callback start it.
 */
#include "game/ui/menu/stage/PopupTransition.h"

#include "engine/base/Random.h"
#include "engine/core/Clock.h"
#include "game/app/PopupManager.h"
#include "game/meta/BattleChoice.h"

COMPONENT(PopupTransition);

void PopupTransition::OnStart() {
  BasePopup::OnStart();
  rtBall->SetPosition(rdPos.at(static_cast<size_t>(ShownChance().NextInt(0, static_cast<int>(rdPos.size())))));
  // With 0.5 seconds in all the ball grows for 0.4, which leaves 0.1 at full size before the
  // callback.
  TweenScale(*rtBall, {1, 1}, autoCloseDuration * 0.8).From(Vec2{}).SetEase(Ease::inQuad);
  After(subs, autoCloseDuration, [this] {
    if (OnEventClosePopup) OnEventClosePopup();
    seqClose->Run(subs, *rtBall, {this, [this] { ClosePopup(); }});
  });
}

Task<> PopupTransition::LeadIntoBattle(PartType mode, int location) {
  BattleChoice::Expect(mode, location);
  auto transition = co_await PopupManager::instance->OpenPopup<PopupTransition>();
  transition->OnEventClosePopup = [=] { BattleChoice::StartBattle(mode, location); };
}
