#pragma once
#include <string>

#include "engine/core/Fields.h"
#include "engine/draw/Painter.h"

enum class TextAlign { left, center, right };
ENUM_MEMBERS(TextAlign, left, center, right)
enum class TextStand { top, middle, bottom };
ENUM_MEMBERS(TextStand, top, middle, bottom)

/// How a text looks. The named ones are in content/assets/text-styles.json: display, title, heading, label, body,
/// small.
struct TextStyle {
  std::string name;
  float size = 30;   // canvas units
  Color color;       // above
  Color colorBelow;  // the letter's lower edge, when it has a gradient
  Color underlay{0, 0, 0, 1};
  float outline = 0;  // on each side of the letter
};
void ReadField(const std::string& name, TextStyle& style);

/// Text on the screen. Known tags are <color=..>, <voffset=..em> and <sprite name="..">; any other stays text. One with
/// `plain` reads no tags: for every text from outside. Laid out when its text, style or width changes, else it only
/// copies its quads.
class Label : public Component {
  FIELDS(Component, text, style, align, stand, wrap, plain, smallest, lineSpacing)
  void OnDraw(Painter& painter) override;
  void OnLayout() override;

  void SetText(std::string newText);
  const std::string& Text() const { return text; }
  void SetStyle(const TextStyle& newStyle);
  void SetColor(const Color& color);
  const Color& GetColor() const { return style.color; }
  /// An upper and a lower colour.
  void SetGradient(const Color& above, const Color& below);
  void SetUnderlay(const Color& color);
  void SetAlpha(float alpha) { alpha_ = alpha; }

  /// The room that the text takes, wrapped at `width` (0: not wrapped).
  Vec2 PreferredSize(float width = 0) const;
  /// Letters without tags: what a text looks like to the eye.
  size_t LetterCount() const;

  std::string text;
  TextStyle style;
  TextAlign align = TextAlign::center;
  TextStand stand = TextStand::middle;
  bool wrap = false;
  bool plain = false;
  float smallest = 0.8f;  // how far it may shrink before it wraps or is cut
  float lineSpacing = 1;

 private:
  struct Layout;
  const Layout& LaidOut() const;
  mutable std::shared_ptr<Layout> layout_;
  float alpha_ = 1;
};
