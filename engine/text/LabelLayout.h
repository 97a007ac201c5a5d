#pragma once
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
  static float Height(size_t lines, float size, float lineSpacing);
  /// What a width leaves for letters, in parts of their size; 0: no end.
  static float Room(float width, float size, float outline);

  Source source;
  Frame frame;
  bool shaped = false, arranged = false;
  bool isCut = false;  // three dots stand for its end

  ShapedText text;
  float size = 0;  // what the letters shrank to
  std::vector<ShapedText::Line> lines;
  std::vector<Vec2> starts;               // of each line's base
  std::vector<ShapedText::Glyph> glyphs;  // in the label's units

 private:
  void ChooseLines();
  void Balance();
  void CutTo(size_t count);
  bool Fits() const;
  float Room() const { return Room(frame.area.Size().x, size, frame.outline * size / frame.size); }
};
