#pragma once
#include <vector>

#include "engine/draw/Stage.h"
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"
#include "game/data/GuideEnums.h"

/// On a widget that the tutorial can point at. While a line does, the widget lies above the dialogue's shade, and a
/// click on it goes on with the tutorial.
class TutorialItemPresenter : public Component {
  FIELDS(Component, types, openTypes, btnHighlight, offset, objCanvasCustomize)
  void OnStart() override { Setup(); }

  /// Those with a higher order lie above the others.
  void Setup(int order = 0);
  void AddType(TutorialTargetNameType type);
  void RemoveType(TutorialTargetNameType type);

  static constexpr int HIGHLIGHT_ORDER_INTEGER = 8000;

  std::vector<TutorialTargetNameType> types;
  std::vector<TutorialScriptOpenType> openTypes;  // events that a click on it is
  Maybe<Button> btnHighlight;
  Vec2 offset;                       // more distance for the text
  Maybe<Object> objCanvasCustomize;  // what is lifted in its place

 private:
  void Refresh();
  void OnClick();
  void DestroyFocusObject();
  Subscriptions disposable_;
  Ref<Sorting> canvas_;
  int order_ = 0;
};
