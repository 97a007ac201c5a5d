#pragma once
#include "engine/core/Fields.h"

/// The position that puts a child's middle there, counted from its parent's middle.
Vec2 PositionForMiddle(const Object& child, Vec2 middle);

/// What a layout takes into account for its own object: a preferred size, or that it is to be passed over.
class LayoutHint : public Component {
  FIELDS(Component, preferred, ignored)
  Vec2 preferred{-1, -1};  // -1: the object's own size
  bool ignored = false;
};

enum class Fit { none, width, height, both };
ENUM_MEMBERS(Fit, none, width, height, both)

/// Places its object's children. Hidden ones take no room. A child of size "fill" takes what the others leave over; one
/// that fills both axes is a background and not part of the layout. Along `fit` the object grows with what it holds.
/// Switched off (`enabled`), the children keep their places.
class LayoutGroup : public Component {
  FIELDS(Component, padding, gap, align, fit)
  void OnLayout() override;
  std::vector<float> padding{0};  // left, top, right, bottom; one number for all
  Vec2 gap;
  Vec2 align{0.5f, 0.5f};  // where the children stand in what is left over: 0 left or bottom, 1 right or top
  Fit fit = Fit::none;

 protected:
  struct Child {
    Object* object;
    Vec2 size;
    Vec2 fills;  // 1 on an axis where it takes what is left over
  };
  /// Puts the children into `room`, whose origin is the object's middle. Gives the size that they take.
  virtual Vec2 Arrange(std::vector<Child>& children, const Rect& room) = 0;
  void Put(const Child& child, Vec2 middle) const;

 private:
  std::vector<Child> Shown() const;
};

/// One after another.
class Line : public LayoutGroup {
  FIELDS(LayoutGroup, stretch)
  bool stretch = false;  // children take the full height of a row, the full width of a column
 protected:
  explicit Line(bool down) : down_(down) {}
  Vec2 Arrange(std::vector<Child>& children, const Rect& room) override;

 private:
  bool down_;
};

/// From left to right.
class Row : public Line {
 public:
  Row() : Line(false) {}
};

/// From top to bottom.
class Column : public Line {
 public:
  Column() : Line(true) {}
};

/// Equal cells, line by line from the upper left. A last line that isn't full stands by `align`, as the whole does.
class Grid : public LayoutGroup {
  FIELDS(LayoutGroup, cell, columns)
  void SetCell(Vec2 size);
  Vec2 cell{100, 100};
  int columns = 0;  // 0: as many as fit
 protected:
  Vec2 Arrange(std::vector<Child>& children, const Rect& room) override;
};
