#pragma once
#include <algorithm>

#include "engine/core/Event.h"
#include "engine/text/Label.h"
#include "engine/ui/Pointer.h"

/// One line of text that the player types, also with an input method. Enter, the back key and a press elsewhere end it.
/// A double click marks all of it, and so do the keys that do in other programs.
class TextInput : public Component, public Writing {
  FIELDS(Component, label, placeholder, limit, digitsOnly, value)
  void OnCreate() override;
  void OnHide() override;
  void OnDrawn(Painter& painter) override;
  /// With event only when it differs; the caret goes to the end.
  void SetText(std::string text);
  const std::string& Text() const { return value; }
  bool IsWriting() const { return Input::CurrentWriting() == this; }
  /// Without a click. The first letters replace what stands there.
  void BeginWriting();

  void OnText(const std::string& text) override;
  void OnComposing(const std::string& text) override;
  void OnKey(const std::string& name, int modifiers) override;
  std::string MarkedText() const override;
  bool HasChanged() const override { return value != before_ || !composing_.empty(); }
  void OnEndWriting() override;
  Rect WritingArea() const override;

  Event<std::string> onChange, onEndEdit;
  Ref<Label> label;
  Maybe<Label> placeholder;
  int limit = 0;  // letters; 0: none
  bool digitsOnly = false;
  std::string value;

 private:
  void Show();
  void MarkAll();
  void Change(std::string text, size_t caret);
  std::pair<size_t, size_t> Marked() const { return std::minmax(caret_, mark_); }
  /// In the object's own units.
  Vec2 CaretPoint(size_t place) const;
  std::string before_, composing_;
  size_t caret_ = 0, mark_ = 0;  // in bytes of the value; what lies between them is marked
  double since_ = 0;             // the caret blinks from its last move on
  double clicked_ = -1;
};
