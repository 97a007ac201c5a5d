#pragma once
#include <hb.h>

#include <array>
#include <string>
#include <vector>

/// One face of a font file. The file is mapped, so only what is used takes memory. Lengths are in `unitsPerEm`.
struct FontFace {
  std::string file;
  unsigned index = 0;
  hb_blob_t* bytes = nullptr;
  hb_font_t* shaper = nullptr;
  float unitsPerEm = 1000;

  bool Has(char32_t letter) const;
};

/// Which fonts a language reads: the first that has a letter draws it.
struct FontChain {
  std::vector<const FontFace*> faces;
  hb_language_t language = nullptr;
  std::string breaks;  // the name by which ICU knows the language's line breaks
  int version = 0;     // counts the exchanges

  /// The place in `faces`, or `none`.
  uint8_t FaceOf(char32_t letter) const;
  static constexpr uint8_t none = 0xfe;

 private:
  mutable std::vector<uint8_t> known_;  // for the first 65,536 letters
};

/// What Fonts::Use chose; English before the first call.
const FontChain& CurrentFonts();
