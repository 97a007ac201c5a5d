#pragma once
#include <string>

#include "engine/base/Geometry.h"

/// How a text looks.
struct TextStyle {
  float size = 30;                  // canvas units
  Color color;                      // above
  Color colorBelow;                 // at the letters' lower edge: the same when there is no gradient
  Color underlayColor{0, 0, 0, 1};  // of the outline
  float outline = 0;                // on each side of the letter

  /// From content/assets/text-styles.json: a size and, behind a blank, what differs from it: "label", "small good",
  /// "heading paper".
  static TextStyle Named(const std::string& names);

  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};
void ReadField(const std::string& names, TextStyle& style);
