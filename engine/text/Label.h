#pragma once
#include <memory>
#include <string>

#include "engine/core/Fields.h"
#include "engine/draw/Painter.h"
#include "engine/text/TextStyle.h"

enum class TextAlign { left, center, right };
ENUM_MEMBERS(TextAlign, left, center, right)
enum class TextStand { top, middle, bottom };
ENUM_MEMBERS(TextStand, top, middle, bottom)

/// Text on the screen. Known tags are <color=..>, <voffset=..em> and <sprite name="..">; any other stays text. One with
/// `plain` reads no tags: for every text from outside. Laid out when its text, style or room changes, else it only
/// copies its quads.
///
/// A text too long for its object shrinks down to `smallest`, then it breaks into lines, and where there is no room for
/// them it is cut. With `wrap` it breaks into lines first. An object without a width or height of its own gets the
/// text's, and grows away from the side that `align` and `stand` name.
class Label : public Component {
  FIELDS(Component, text, style, align, stand, wrap, plain, smallest, lineSpacing)
  Label();
  void OnCreate() override;
  void OnDraw(Painter& painter) override;
  void OnLayout() override;

  void SetText(std::string newText);
  const std::string& Text() const { return text; }
  void SetStyle(const TextStyle& newStyle);
  void SetColor(const Color& color) { SetGradient(color, color); }
  const Color& GetColor() const { return style.color; }
  /// An upper and a lower colour.
  void SetGradient(const Color& above, const Color& below);
  void SetUnderlayColor(const Color& color) { style.underlayColor = color; }
  void SetAlpha(float alpha) { alpha_ = alpha; }
  float Alpha() const { return alpha_; }

  /// The room that the text takes, wrapped at `width` (0: not wrapped).
  Vec2 PreferredSize(float width = 0) const;
  /// The bytes of the text at which its letters begin, as the eye counts them: without tags, with their accents.
  std::vector<size_t> LetterPlaces() const;
  size_t LetterCount() const { return LetterPlaces().size(); }
  /// How far the text had to shrink, and its lines.
  float ShownSize() const;
  int LineCount() const;

  // For whoever lets the player edit it. Places are bytes of the text, before a letter.
  /// Where a caret stands: the middle of its line.
  Vec2 CaretAt(size_t place) const;
  size_t PlaceAt(Vec2 point) const;

  std::string text;
  TextStyle style;
  TextAlign align = TextAlign::center;
  TextStand stand = TextStand::middle;
  bool wrap = false;
  bool plain = false;
  float smallest = 0.8f;
  float lineSpacing = 1;

 private:
  struct Layout;
  Layout& Shaped() const;
  const Layout& LaidOut() const;
  mutable std::shared_ptr<Layout> layout_;
  float alpha_ = 1;
  Vec2 grown_;  // the size that it gave its object
};
