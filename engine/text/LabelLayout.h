#pragma once
#include "engine/text/Glyphs.h"
#include "engine/text/Label.h"
#include "engine/text/ShapedText.h"

/// A label's text in its place.
struct Label::Layout {
  /// What the shapes depend on.
  struct Source {
    std::string text;
    bool plain = false;
    int fonts = 0;
    friend bool operator==(const Source&, const Source&) = default;
  };
  /// What else the places depend on.
  struct Frame {
    Rect area;
    float size = 0, outline = 0, smallest = 0, lineSpacing = 0;
    TextAlign align{};
    TextStand stand{};
    bool wrap = false;
    friend bool operator==(const Frame&, const Frame&) = default;
  };

  void Arrange(const Frame& newFrame);
  /// Of that many lines of letters of that size.
  static float Height(size_t lines, float size, float spacing);
  /// What a width leaves for letters, in parts of their size; 0: no end.
  static float Room(float width, float size, float outline);

  Source source;
  Frame frame;
  bool shaped = false, arranged = false;
  bool isCut = false;  // three dots stand for its end

  ShapedText text;
  float size = 0;         // what the letters shrank to
  float lineSpacing = 1;  // and how near the lines moved to each other
  std::vector<ShapedText::Line> lines;
  std::vector<Vec2> starts;               // of each line's base
  std::vector<ShapedText::Glyph> glyphs;  // in the label's units
  Rect bounds;                            // of all that is drawn

  /// Letters drawn for a size on the screen.
  struct Quad {
    TexturePart part;
    std::array<Vec2, 4> corners;
    uint32_t glyph;
  };
  /// Finds them for that many pixels a unit. While a text grows or shrinks, those at hand are stretched, and better
  /// ones are drawn when it rests. The first ones have at least the size `atLeast`: what opens starts small.
  void DrawLetters(float pixelsPerUnit, float atLeast);
  std::vector<Quad> outlines, letters;

 private:
  std::vector<Quad> QuadsFor(float pixelsPerUnit, float outlineInPixels) const;
  void ChooseLines();
  void Balance();
  void CutTo(size_t count);
  bool Fits() const;
  float Room() const { return Room(frame.area.Size().x, size, frame.outline * size / frame.size); }
  float drawnFor_ = 0, lastAsked_ = 0;  // pixels a unit
  int unfit_ = 0, life_ = 0;
};
