#pragma once
#include "engine/draw/Picture.h"
#include "engine/text/FontFace.h"
#include "engine/text/LineBreaks.h"
#include "engine/text/Markup.h"

/// A text read and shaped once, so that it can be measured and broken into lines at any size: all its lengths are in
/// parts of the letter size. Needs no renderer.
class ShapedText {
 public:
  /// Between two lines, and the height of capital letters.
  static constexpr float lineHeight = 1.36f, capHeight = 0.714f;
  static constexpr float spriteHeight = 1.3f;

  void Read(const std::string& text, bool plain);

  struct Line {
    uint32_t from, to;  // letters; blanks at its end are left out
    float width;
  };
  /// A new line at each line break of the text, and, when `width` isn't 0, wherever the text would become wider. A word
  /// that is wider itself stands out, or is broken when `breakWords` says so.
  std::vector<Line> Lines(float width = 0, bool breakWords = false) const;
  /// No more lines than these, but they end where it reads best. Centred ones are of similar length, others full, and
  /// no word stands alone in the last one. Empty when a word is wider.
  std::vector<Line> BestLines(float width, bool centred) const;
  /// As wide as the widest one.
  static float WidthOf(const std::vector<Line>& lines);
  /// Cuts the line so that three dots behind it fit into the width.
  void Cut(Line& line, float width) const;

  struct Glyph {
    const FontFace* face;  // null: a sprite
    uint32_t id;
    uint32_t letter;  // the first one that it shows
    float x, y;       // its origin, from the start of the line's base
    float advance;
    bool leftward;  // its text runs from right to left
  };
  /// The glyphs of a line from left to right.
  void Place(const Line& line, std::vector<Glyph>& glyphs) const;
  /// The three dots of a line that was cut, at that place.
  static Glyph Dots(float x);

  /// The next line break of the text, or its end.
  uint32_t ParagraphEnd(uint32_t from) const;
  /// The letter at that byte of the text as written, and back.
  uint32_t LetterAt(size_t byte) const;
  size_t ByteOf(uint32_t letter) const;
  /// How far from the line's start a caret before that letter stands; blanks at its end count.
  float CaretIn(const Line& line, uint32_t letter) const;
  /// Whether a letter with the marks that stand on it begins there, or the text ends.
  bool BeginsCluster(uint32_t letter) const { return letter >= codes_.size() || starts_[letter + 1] > starts_[letter]; }

  const MarkedText& Text() const { return text_; }
  /// A glyph without a face is one of these, by its id.
  const std::vector<Picture>& Sprites() const { return sprites_; }
  const TextMark& MarkOf(const Glyph& glyph) const { return text_.marks[text_.letters[glyph.letter].mark]; }

 private:
  struct Run {
    const FontFace* face;
    hb_script_t script;
    uint8_t level;  // odd: from right to left
    uint32_t from, to;
    uint32_t firstGlyph, endGlyph;
  };
  void FindLevels();
  void FindRuns();
  void Shape(Run& run);
  const std::vector<LineBreak>& Breaks() const;
  std::vector<LineBreak>::const_iterator BreakBehind(uint32_t letter) const;
  bool AddBestLines(const Line& paragraph, float width, bool centred, std::vector<Line>& lines) const;
  Line Trimmed(uint32_t from, uint32_t to) const;
  float Width(uint32_t from, uint32_t to) const { return starts_[to] - starts_[from]; }

  MarkedText text_;
  std::vector<Picture> sprites_;
  std::vector<uint32_t> codes_;  // of the letters, for the shaper
  std::vector<uint8_t> levels_;  // empty when all runs from left to right
  std::vector<Run> runs_;
  std::vector<Glyph> glyphs_;  // in reading order of the runs, x and y as offsets
  std::vector<float> starts_;  // where each letter begins when all stood in one line; one more
  mutable std::optional<std::vector<LineBreak>> breaks_;
};
