/*
 * Builds a text style by laying named entries of one JSON file, read at first use, over the
 * default values in the order they are named, so that a later entry wins.
 */
#include "engine/text/TextStyle.h"

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/core/Fields.h"

namespace {

const Json& Styles() {
  static const Json styles = ReadJsonContent("assets/text-styles.json");
  return styles;
}

void Apply(const Json& entry, TextStyle& style) {
  for (auto& [key, value] : entry.items()) {
    if (key == "size") {
      style.size = value;
    } else if (key == "outline") {
      style.outline = value;
    } else if (key == "color") {
      ReadField(value.get<std::string>(), style.color);
      // A colour laid over an earlier style's gradient makes the letters even again, unless a
      // colorBelow is applied after it.
      style.colorBelow = style.color;
    } else if (key == "colorBelow") {
      ReadField(value.get<std::string>(), style.colorBelow);
    } else if (key == "underlayColor") {
      ReadField(value.get<std::string>(), style.underlayColor);
    } else {
      // An unknown key stops the loading, so a misspelt one can't go unnoticed.
      throw Error("text-styles.json: a style has no \"{}\"", key);
    }
  }
}

}  // namespace

TextStyle TextStyle::Named(const std::string& names) {
  TextStyle style;
  for (const std::string& name : Words(names)) {
    auto found = Styles().find(name);
    if (found == Styles().end()) throw Error("there is no text style \"{}\"", name);
    Apply(*found, style);
  }
  return style;
}

void ReadField(const std::string& names, TextStyle& style) { style = TextStyle::Named(names); }
