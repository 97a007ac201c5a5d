/*
 * Gives four overlays a button each, all driven by one base class. A derived class supplies only
 * the name, the shared switch and a function that looks for the overlay's controller in the scene.
 * OnStart decides from these whether the button can be used at all.
 */
#include "game/devtools/battle/ViewButtons.h"

#include "engine/core/World.h"
#include "game/devtools/viewers/BuffViewerController.h"
#include "game/devtools/viewers/CollisionViewerController.h"
#include "game/devtools/viewers/RewardViewerController.h"
#include "game/devtools/viewers/StatViewerController.h"

COMPONENT(ButtonBuffView);
COMPONENT(ButtonCollisionView);
COMPONENT(ButtonRewardView);
COMPONENT(ButtonStatView);

namespace {

template <class Viewer>
bool IsInScene() {
  // Searches the scene anew at each call, so the answer follows what is there at that moment.
  return !World::Root(Lifetime::scene).GetBelow<Viewer>().empty();
}

}  // namespace

void ButtonView::OnStart() {
  // Returns before anything is subscribed, so the grey button has no click action either.
  if (!overlay_.isThere() && !overlay_.mayCome) return btnView->SetInteractable(false);
  if (overlay_.isThere())
    overlay_.isOnRx.Subscribe(
        subs, [this](bool isOn) { txtView->SetText(fmt::format("{}({})", overlay_.name, isOn ? "ON" : "OFF")); });
  btnView->onClick.Subscribe(subs, [this] {
    // Asked again at the click, because the overlay may have come or gone since OnStart.
    if (overlay_.isThere()) overlay_.isOnRx = !overlay_.isOnRx.Get();
  });
}

ButtonBuffView::ButtonBuffView()
    : ButtonView({"Buff View", BuffViewerController::isBuffViewerRx, IsInScene<BuffViewerController>}) {}
ButtonCollisionView::ButtonCollisionView()
    : ButtonView(
          {"Collision View", CollisionViewerController::isCollisionViewRx, IsInScene<CollisionViewerController>}) {}
// The last argument is mayCome: this button stays usable in a scene that has no such overlay yet.
ButtonRewardView::ButtonRewardView()
    : ButtonView({"Reward View", RewardViewerController::isRewardViewedRx, IsInScene<RewardViewerController>, true}) {}
ButtonStatView::ButtonStatView()
    : ButtonView({"Stat View", StatViewerController::isStatViewRx, IsInScene<StatViewerController>}) {}
