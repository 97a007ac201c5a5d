#pragma once
#include <optional>
#include <vector>

#include "engine/core/Event.h"
#include "engine/draw/Stage.h"
#include "engine/ui/Widgets.h"
#include "game/data/GuideEnums.h"

/// On a widget that the tutorial can point at. While a line does, the widget lies above the dialogue's shade, and a
/// click on it goes on with the tutorial, before the widget does what it does.
class TutorialItemPresenter : public Component {
  FIELDS(Component, types, openTypes, btnHighlight)
  void OnStart() override;
  void OnDestroy() override { DestroyFocusObject(); }

  /// Of many copies one is meant: that widget has these types from now on. Passes over one that no line can point at.
  static void Name(Object& widget, std::vector<TutorialTargetNameType> names);
  static void NameIf(Object& widget, bool isMeant, TutorialTargetNameType name) {
    isMeant ? Name(widget, {name}) : Name(widget, {});
  }

  /// A click on that widget is such an event from now on.
  static void AddType(Object& widget, TutorialScriptOpenType type);

  /// The first of the widgets that the line in progress means, and where it lies on the canvas. Nothing when the player
  /// sees none, or can't press the one that he shall press.
  static std::optional<Rect> Pointed();

  static constexpr int HIGHLIGHT_ORDER_INTEGER = 8000;
  /// A click has gone on with a line about that.
  static inline Event<TutorialTargetNameType> OnEventTutorialClicked;

  std::vector<TutorialTargetNameType> types;
  std::vector<TutorialScriptOpenType> openTypes{TutorialScriptOpenType::user_click};  // what a click means to a step
  Maybe<Button> btnHighlight;  // when the widget isn't one itself

 private:
  bool IsMeant() const;
  void Refresh();
  void OnClick();
  void DestroyFocusObject();
  std::optional<Rect> ShownArea() const;
  Button* Pressed() const { return btnHighlight ? btnHighlight.Get() : object().Get<Button>(); }

  Ref<Sorting> canvas_;
};
