/*
 * Makes further skins by turning the cool colours of the first one towards another hue. Each
 * colour goes from red, green and blue to hue, strength and light, is shifted there and written
 * back as text. Warm and greyish colours pass through unchanged.
 */
#include "engine/skeleton/Tints.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/draw/Materials.h"

namespace {

/// A colour by its place in the rainbow, in degrees.
struct Hue {
  float angle, strength, light;

  // (0.2, 0.4, 0.8) has a range of 0.6 and a light of 0.5; blue is highest, so the angle is (-0.33
  // + 4) * 60 = 220 and the strength 0.6. Text makes "#3366cc" of it again.
  static Hue Of(const Color& color) {
    auto [low, high] = std::minmax({color.r, color.g, color.b});
    float range = high - low, light = (high + low) / 2;
    // Grey has no hue, and the divisions below would be by zero.
    if (range == 0) return {0, 0, light};
    float sixth = high == color.r   ? (color.g - color.b) / range
                  : high == color.g ? (color.b - color.r) / range + 2
                                    : (color.r - color.g) / range + 4;
    return {std::fmod(sixth * 60 + 360, 360.f), range / (1 - std::abs(2 * light - 1)), light};
  }

  std::string Text() const {
    auto part = [this](float shift) {
      float sixth = std::fmod(shift + angle / 30, 12.f);
      float value =
          light - strength * std::min(light, 1 - light) * std::clamp(std::min(sixth - 3, 9 - sixth), -1.f, 1.f);
      return static_cast<int>(std::lround(std::clamp(value, 0.f, 1.f) * 255));
    };
    return fmt::format("#{:02x}{:02x}{:02x}", part(0), part(8), part(4));
  }

  /// From the lowest to the highest of red, green and blue. What is pale has little of it, however strong.
  float Range() const { return strength * (1 - std::abs(2 * light - 1)); }
  bool IsCool() const { return strength > 0.12f && angle > 75 && angle < 335; }
};

using Colours = std::map<std::string, std::string>;

Colours Tinted(const Colours& colours, const Json& tint, const Json& accents) {
  constexpr float middle = 225, kept = 0.27f;  // parts stay apart by a quarter of what they were
  float paler = tint.value("light", 0.f);
  Colours tinted = colours;
  for (auto& [material, colour] : tinted) {
    // Looked up in the untouched `colours`: a material that names another would else get a colour
    // already tinted, and be shifted twice.
    Hue hue = Hue::Of(Materials::Find(material, colours));
    if (!hue.IsCool()) continue;
    hue.angle = std::fmod(tint.at("hue").get<float>() + (hue.angle - middle) * kept + 360, 360.f);
    float range = hue.Range();
    hue.light += paler > 0 ? (1 - hue.light) * paler : hue.light * paler;
    // A new light may not make the colour more vivid than it was. Strength 1 at light 0.8 has a
    // range of 0.4; darkened to 0.4, it may keep a strength of only 0.5.
    hue.strength = std::min(hue.strength, range / (1 - std::abs(2 * hue.light - 1)));
    colour = hue.Text();
  }
  if (!tint.contains("accent")) return tinted;
  for (const std::string accent : accents)
    if (auto found = colours.find(accent); found != colours.end()) {
      if (Hue::Of(Materials::Find(accent, colours)).IsCool())
        tinted[accent] = Hue{tint.at("accent"), 0.78f, 0.57f}.Text();
      // The first accent that the skin has decides, even when it is warm and stays as it is.
      break;
    }
  return tinted;
}

}  // namespace

void AddTints(std::vector<Skeleton::Data::Skin>& skins) {
  static const Json file = ReadJsonContent("skeleton/tints.json");
  for (auto& [name, tint] : file.at("tints").items()) {
    // A copy, since push_back may move the skins elsewhere. There must be a first one.
    Skeleton::Data::Skin skin = skins.front();
    skin.name = name;
    skin.colours = Tinted(skin.colours, tint, file.at("accents"));
    skins.push_back(std::move(skin));
  }
}
