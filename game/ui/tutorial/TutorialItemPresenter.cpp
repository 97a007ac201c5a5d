/*
 * Raises the widgets that the current tutorial line names and turns clicks on them into progress.
 * Each tutorial notification makes a widget compare its types with the line; on a match it gets a
 * Sorting component and joins the shared list lifted, otherwise it loses both. Pointed searches
 * that list for the area to point at. canvas_ is set exactly while the widget is in the list, so
 * both have to change together.
 */
#include "game/ui/tutorial/TutorialItemPresenter.h"

#include "game/data/Match.h"
#include "game/meta/TutorialController.h"
#include "game/services/CloudServicesController.h"

COMPONENT(TutorialItemPresenter);

namespace {

/// In the order in which they came.
std::vector<Ref<TutorialItemPresenter>> lifted;

}  // namespace

void TutorialItemPresenter::OnStart() {
  TutorialController::SubscribeTutorialNotify(subs, [this] { Refresh(); });
  if (Button* button = Pressed()) button->onClick.Subscribe(subs, [this] { OnClick(); });
}

void TutorialItemPresenter::Name(Object& widget, std::vector<TutorialTargetNameType> names) {
  auto* item = widget.Get<TutorialItemPresenter>();
  if (!item) return;
  item->types = std::move(names);
  if (item->HasStarted()) item->Refresh();
}

std::optional<Rect> TutorialItemPresenter::Pointed() {
  const auto* line = TutorialController::TryGetCurrentLine();
  const bool isPressed = line && line->script_action_type == ScriptActionType::click;
  // Drops references to widgets that are gone, since the loop dereferences the rest.
  std::erase_if(lifted, [](const auto& each) { return !each; });
  for (const Ref<TutorialItemPresenter>& each : lifted) {
    // A button that can't be pressed matters only to a line that waits for a click; other lines
    // may point at a widget without one.
    if (const Button* button = each->Pressed(); isPressed && !(button && button->interactable)) continue;
    if (auto area = each->ShownArea()) return area;
  }
  return {};
}

void TutorialItemPresenter::AddType(Object& widget, TutorialScriptOpenType type) {
  widget.Get<TutorialItemPresenter>()->openTypes.push_back(type);
}

/// On the canvas. A cell that still grows in has none yet.
std::optional<Rect> TutorialItemPresenter::ShownArea() const {
  constexpr float least = 20;
  for (const Stage::Drawn& drawn : Stage::DrawingOrder()) {
    if (drawn.object != &object()) continue;
    const Rect area = drawn.toCanvas.BoundsOf(object().Area());
    // The middle decides about clipping, so a cell that is partly scrolled away still counts while
    // its middle shows. Both sides must exceed the minimum: 200 by 15 is not enough.
    if (drawn.touchable && drawn.clip.Contains(area.Center()) && area.Size().x > least && area.Size().y > least)
      return area;
  }
  return {};
}

bool TutorialItemPresenter::IsMeant() const {
  const auto* line = TutorialController::TryGetCurrentLine();
  return line && Contains(types, line->target_ui_name_type);
}

void TutorialItemPresenter::Refresh() {
  if (!IsMeant()) return DestroyFocusObject();
  // Notifications may repeat for the same target; without this there would be a second Sorting and
  // a second place in the list.
  if (canvas_) return;
  canvas_ = &object().Add<Sorting>();
  canvas_->layer = Layer::popups;
  canvas_->order = HIGHLIGHT_ORDER_INTEGER;
  lifted.emplace_back(this);
}

void TutorialItemPresenter::DestroyFocusObject() {
  if (!canvas_) return;
  std::erase(lifted, Ref(this));
  object().Remove(*canvas_);
  canvas_ = {};
}

/// An answer to the last line may also be what the next step waits for.
void TutorialItemPresenter::OnClick() {
  // Held for the whole method, because the progress reported below may end this step while it is
  // still read afterwards.
  const Keep<TutorialController::Step> step = TutorialController::TryGetCurrentStep();
  if (!step) return;
  if (IsMeant()) {
    // Read before the update, which may move on to another line with another target.
    const TutorialTargetNameType target = TutorialController::TryGetCurrentLine()->target_ui_name_type;
    TutorialController::UpdateTutorialProgress(ScriptActionType::click, 1);
    CloudServicesController::LogEventTutorialProgress(target);
    OnEventTutorialClicked.Raise(target);
  }
  // One match with the step's type is enough; then all the types of this widget are reported.
  if (step->IsCurrentStepAreScript() || !Contains(openTypes, step->main.type)) return;
  for (TutorialScriptOpenType type : openTypes) TutorialController::UpdateTutorialProgress(type, 1);
}
