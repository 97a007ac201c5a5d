#pragma once
#include "engine/core/Fields.h"

/// What a layout takes into account for its own object: a preferred size, or that it is to be passed over.
class LayoutHint : public Component {
  FIELDS(Component, preferred, ignored)
  Vec2 preferred{-1, -1};  // -1: the object's own size
  bool ignored = false;
};

/// Places its object's children. Hidden ones take no room. With `fit` the object grows with what it holds. Switched off
/// (`enabled`), the children keep their places.
class LayoutGroup : public Component {
  FIELDS(Component, padding, gap, align, fit)
  void OnLayout() override;
  std::vector<float> padding{0, 0, 0, 0};  // left, top, right, bottom; one number for all
  Vec2 gap;
  Vec2 align{0.5f, 0.5f};  // where the children stand in what is left over: 0 left or bottom, 1 right or top
  bool fit = false;

 protected:
  struct Child {
    Object* object;
    Vec2 size;
  };
  std::vector<Child> Shown() const;
  /// The size of what it holds; places the children when `room` is given.
  virtual Vec2 Arrange(const std::vector<Child>& children, const Rect* room) = 0;
};

class Row : public LayoutGroup {
  FIELDS(LayoutGroup, stretch)
  bool stretch = false;  // children take the full height
 protected:
  Vec2 Arrange(const std::vector<Child>& children, const Rect* room) override;
};

class Column : public LayoutGroup {
  FIELDS(LayoutGroup, stretch)
  bool stretch = false;  // children take the full width
 protected:
  Vec2 Arrange(const std::vector<Child>& children, const Rect* room) override;
};

class Grid : public LayoutGroup {
  FIELDS(LayoutGroup, cell, columns)
  void SetCell(Vec2 size);
  Vec2 cell{100, 100};
  int columns = 0;  // 0: as many as fit
 protected:
  Vec2 Arrange(const std::vector<Child>& children, const Rect* room) override;
};
