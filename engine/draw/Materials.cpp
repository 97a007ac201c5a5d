/*
 * Turns the material names in an SVG drawing into gradient definitions. Gradients collects each
 * name once, Find looks up its one colour, first in the given table and then in the palette, and
 * Gradient writes out a light, a plain and a dark tone made from it. The ending of the name
 * decides the kind of gradient and where its tones meet.
 */
#include "engine/draw/Materials.h"

#include <algorithm>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/core/Fields.h"

namespace {

const std::map<std::string, std::string>& Palette() {
  // Read at the first use and kept until the program ends.
  static const std::map<std::string, std::string> palette = ReadJsonContent("skeleton/palette.json");
  return palette;
}

Color Times(const Color& color, float f) { return {color.r * f, color.g * f, color.b * f, 1}; }

Color Light(const Color& color) { return Lerp(color, Color::Hex(0xfff6d6), 0.36f); }

/// Stronger, darker, a little towards plum; warm colours lose green, so that they don't turn to mud.
Color Shade(const Color& color) {
  float grey = 0.299f * color.r + 0.587f * color.g + 0.114f * color.b;
  // Goes beyond the colour, away from grey: with a grey of 0.5, a part of 0.8 becomes 0.89. Bright
  // parts can pass 1 this way, hence the clamp.
  Color strong = Lerp({grey, grey, grey, 1}, color, 1.3f);
  for (float* part : {&strong.r, &strong.g, &strong.b}) *part = std::clamp(*part, 0.f, 1.f);
  Color dark = Times(strong, 0.8f);
  if (color.r > color.b) dark.g *= 0.87f;
  return Lerp(dark, Color::Hex(0x4a206e), 0.07f);
}

std::string Text(const Color& color) {
  auto part = [](float value) { return static_cast<int>(std::lround(std::clamp(value, 0.f, 1.f) * 255)); };
  return fmt::format("#{:02x}{:02x}{:02x}", part(color.r), part(color.g), part(color.b));
}

/// Three flat tones with hard edges between them.
std::string Stops(const Color& color, int light, int shade) {
  std::string stops;
  auto stop = [&](int percent, const Color& tone) {
    stops += fmt::format(R"(<stop offset="{}%" stop-color="{}"/>)", percent, Text(tone));
  };
  // With 22 and 70, the light tone reaches to 22%, the colour itself from 25% to 70%, and the
  // shade begins at 73%.
  stop(light, Light(color));
  stop(light + 3, color);
  stop(shade, color);
  stop(shade + 3, Shade(color));
  return stops;
}

std::string Gradient(const std::string& name, const std::string& ending, const Color& color) {
  if (ending == "-flat")
    return fmt::format(R"(<linearGradient id="{}" x1="0%" y1="0%" x2="100%" y2="0%">{}</linearGradient>)", name,
                       Stops(color, 24, 62));
  if (ending == "-down")
    return fmt::format(R"(<linearGradient id="{}" x1="0%" y1="0%" x2="0%" y2="100%">{}</linearGradient>)", name,
                       Stops(color, 18, 66));
  // Also for an ending that is none of the above.
  return fmt::format(R"(<radialGradient id="{}" cx="30%" cy="22%" r="86%">{}</radialGradient>)", name,
                     Stops(color, 22, 70));
}

}  // namespace

Color Materials::Find(const std::string& name, const std::map<std::string, std::string>& colours) {
  std::string value = name;
  // A name may lead to another name: steel to iron in `colours`, then iron to its #rrggbb in the
  // palette, is two steps. The limit ends names that lead in a circle, which then throw below.
  for (int steps = 0; steps < 4 && !value.starts_with('#'); ++steps) {
    // A row may give a material the palette's colour of the same name.
    auto own = colours.find(value);
    auto common = Palette().find(value);
    if (own != colours.end() && own->second != value)
      value = own->second;
    else if (common != Palette().end())
      value = common->second;
    else
      break;
  }
  if (!value.starts_with('#')) throw Error("there is no colour for the material \"{}\"", name);
  Color color;
  ReadField(value, color);
  return color;
}

std::string Materials::Gradients(const std::string& svg, const std::map<std::string, std::string>& colours) {
  std::map<std::string, std::string> found;
  for (size_t at = svg.find("url(#"); at != std::string::npos; at = svg.find("url(#", at + 1)) {
    // From url(#steel-flat) comes the name steel-flat, which is the gradient's id; the material
    // looked up is steel.
    std::string name = svg.substr(at + 5, svg.find(')', at) - at - 5);
    if (found.contains(name)) continue;
    size_t dash = name.find('-');
    std::string ending = dash == std::string::npos ? "" : name.substr(dash);
    found[name] = Gradient(name, ending, Find(name.substr(0, dash), colours));
  }
  std::string gradients;
  for (auto& [name, gradient] : found) gradients += gradient;
  return gradients.empty() ? gradients : "<defs>" + gradients + "</defs>";
}
