#include "game/ui/tutorial/TutorialItemPresenter.h"

#include <algorithm>

#include "game/data/GuideEnums.h"
#include "game/meta/TutorialController.h"
#include "game/ui/tutorial/TutorialBoxController.h"

COMPONENT(TutorialItemPresenter);

namespace {

template <class T>
bool Has(const std::vector<T>& all, T one) {
  return std::find(all.begin(), all.end(), one) != all.end();
}

}  // namespace

void TutorialItemPresenter::Setup(int order) {
  order_ = order;
  disposable_.Clear();
  TutorialController::SubscribeTutorialNotify(disposable_, [this] { Refresh(); });
  if (btnHighlight) btnHighlight->onClick.Subscribe(disposable_, [this] { OnClick(); });
}

void TutorialItemPresenter::AddType(TutorialTargetNameType type) {
  if (Has(types, type)) return;
  types.push_back(type);
  if (HasStarted()) Refresh();
}

void TutorialItemPresenter::RemoveType(TutorialTargetNameType type) {
  if (std::erase(types, type) && HasStarted()) Refresh();
}

void TutorialItemPresenter::Refresh() {
  const auto* line = TutorialController::TryGetCurrentLine();
  if (!line || !Has(types, line->target_ui_name_type)) return DestroyFocusObject();
  if (!canvas_) {
    canvas_ = &(objCanvasCustomize ? *objCanvasCustomize : object()).Add<Sorting>();
    canvas_->layer = Layer::popups;
  }
  canvas_->order = order_ + HIGHLIGHT_ORDER_INTEGER;
  if (line->category_script_type == TutorialCategoryScriptType::message_box && TutorialBoxController::instance)
    TutorialBoxController::instance->ShowMessageBox(object(), offset, *line);
}

void TutorialItemPresenter::DestroyFocusObject() {
  if (canvas_) canvas_->object().Remove(*canvas_);
  canvas_ = {};
}

void TutorialItemPresenter::OnClick() {
  const Keep<TutorialController::Step> step = TutorialController::TryGetCurrentStep();
  if (!step) return;
  const TutorialScriptOpenType event = TutorialController::GetCurrentAttributeStep().script_open_type;
  const auto* line = TutorialController::TryGetCurrentLine();
  if (line && Has(types, line->target_ui_name_type))
    TutorialController::UpdateTutorialProgress(ScriptActionType::click, 1);
  // The last line's click can already be what the next step waits for.
  if (step->IsCurrentStepAreScript() || !Has(openTypes, event)) return;
  for (TutorialScriptOpenType type : openTypes) TutorialController::UpdateTutorialProgress(type, 1);
}
