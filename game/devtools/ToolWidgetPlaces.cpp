/*
 * Shows developers where a tapped widget stands. Open creates the overlay once and then shows it
 * again, OnShow clears the old answer and pauses a battle, and each tap goes through Pick, which
 * chooses a widget, to Show, which frames it and writes its places.
 */
#include "game/devtools/ToolWidgetPlaces.h"

#include "engine/base/Format.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Stage.h"
#include "game/battle/flow/GameController.h"
#include "game/devtools/list/DeveloperTool.h"

COMPONENT(MyCustomCheckComponentProperty);
COMPONENT(ToolWidgetPlaces);

static const DeveloperTool widgets("Places of widgets", DeveloperTool::anywhere, ToolWidgetPlaces::Open);

namespace {

std::string Text(Vec2 place) { return NumberText(place.x) + ", " + NumberText(place.y); }

/// The end of its path: what stands before is too long to be read.
std::string Where(const Object& widget) {
  const std::string path = widget.Path();
  size_t from = path.size();
  // Each turn steps back one slash, at most four: "a/b/c/d/e/f" becomes "c/d/e/f". With fewer
  // slashes the search ends in npos and the whole path is kept. The check for 0 keeps from - 1
  // from wrapping around.
  for (int names = 0; names < 4 && from != std::string::npos && from > 0; ++names) from = path.rfind('/', from - 1);
  return from == std::string::npos ? path : path.substr(from + 1);
}

}  // namespace

void ToolWidgetPlaces::Open() {
  if (!instance) Instantiate(LoadTemplate("devtools/ToolWidgetPlaces"), World::Root(Lifetime::scene));
  instance->object().SetActive(true);
}

void ToolWidgetPlaces::OnShow() {
  mark->SetActive(false);
  txtWidget->SetText("Tap a widget to see where it stands");
  txtPlaces->SetText("");
  // The pause is tied to battle_, which OnHide clears. Outside a battle there is no controller to
  // ask.
  if (GameController::instance) GameController::instance->Pause(battle_);
}

void ToolWidgetPlaces::OnStart() {
  PointerOf(object()).onDown.Subscribe(subs, [this](const PointerEvent& tap) { Pick(tap.position); });
  btnClose->onClick.Subscribe(subs, [this] { object().SetActive(false); });
}

void ToolWidgetPlaces::Pick(Vec2 point) {
  std::vector<std::pair<Object*, Rect>> touched;  // from the top down
  const auto& order = Stage::DrawingOrder();
  // What is drawn last lies on top, so the order is walked backwards.
  for (auto one = order.rbegin(); one != order.rend(); ++one) {
    const Rect area = one->toCanvas.BoundsOf(one->object->Area());
    // Only images and labels count, and the overlay's own are skipped. The clip must hold the
    // point too, or parts that are cut off from view would be found.
    if ((one->object->Get<Image>() || one->object->Get<Label>()) && !one->object->IsBelow(object()) &&
        one->clip.Contains(point) && area.Contains(point))
      touched.emplace_back(one->object, area);
  }
  // The exchange stores this tap and returns the last one, so the distance is measured from tap to
  // tap. A tap close by goes one deeper, any other starts again at the top.
  below_ = Distance(point, std::exchange(point_, point)) < Input::dragThreshold ? below_ + 1 : 0;
  // The remainder leads back to the top: with three widgets, below_ 0, 1, 2, 3 shows the first,
  // second, third and first again. The check for empty also prevents a division by zero.
  if (!touched.empty()) Show(*touched[below_ % touched.size()].first, touched[below_ % touched.size()].second);
}

void ToolWidgetPlaces::Show(Object& widget, const Rect& area) {
  // The component is added only to read the places. It is removed after the text is made, as
  // places refers to it.
  auto& places = widget.Add<MyCustomCheckComponentProperty>();
  places.CheckLocalPosition();
  places.CheckAnchorPosition();
  txtWidget->SetText(Where(widget));
  txtPlaces->SetText(fmt::format("Own place: {}    Anchored: {}", Text(places.localPos), Text(places.anchorPos)));
  widget.Remove(places);

  constexpr float frame = 12;
  mark->SetActive(true);
  mark->SetPosition(area.Center());
  // The frame is added on both sides: an area of 100 by 40 gets a mark of 124 by 64.
  mark->SetSize(area.Size() + Vec2{2 * frame, 2 * frame});
  const float side = area.Center().y < 0 ? 1.f : 0.f;  // the other half of the screen
  Place shown = panel->GetPlace();
  // Anchors and pivot move together, so the panel lies against the edge it is anchored to. For a
  // widget with its centre below 0 that is 1, otherwise 0.
  shown.anchorMin.y = shown.anchorMax.y = shown.pivot.y = side;
  panel->SetPlace(shown);
}
