/*
 * Turns a picture's address into an SVG drawing. The list in assets/pictures.json is read once, on
 * first use, into two tables: single parts of SVG files, and names that stand for a stack of
 * layers. Find by address tries these tables and the file system in a fixed order, and Draw parses
 * each layer's text, looks the layer up in turn and stacks the results into one drawing.
 */
#include "engine/draw/Catalogue.h"

#include <filesystem>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/core/Fields.h"
#include "engine/draw/PictureData.h"

namespace {

// The search goes on behind what was inserted, so `to` may contain `from`, as in RenameMaterials;
// starting again at the same place would never end.
void Replace(std::string& text, const std::string& from, const std::string& to) {
  for (size_t at = text.find(from); at != std::string::npos; at = text.find(from, at + to.size()))
    text.replace(at, from.size(), to);
}

/// Each layer colours its materials for itself.
void RenameMaterials(std::string& svg, size_t layer) {
  Replace(svg, "url(#", fmt::format("url(#{}.", layer));
  Replace(svg, " id=\"", fmt::format(" id=\"{}.", layer));
}

}  // namespace

/// "ui/star x0.5 20 -18 gold=#b060ee"
struct Catalogue::Layer {
  // The first word is the address, whatever it looks like. "=" is tested before "x", so a colour's
  // name may begin with x.
  explicit Layer(const std::string& text) {
    std::vector<float> numbers;
    for (const std::string& word : Words(text)) {
      if (address.empty())
        address = word;
      else if (size_t equals = word.find('='); equals != std::string::npos)
        colours[word.substr(0, equals)] = word.substr(equals + 1);
      else if (word[0] == 'x')
        ReadField(word.substr(1), scale);
      else
        ReadField(word, numbers.emplace_back());
    }
    if (numbers.size() == 2) moved = {numbers[0], numbers[1]};
  }

  std::string address;
  std::map<std::string, std::string> colours;
  float scale = 1;
  Vec2 moved;  // from the middle, y upwards
};

const Catalogue& Catalogue::Get() {
  static const Catalogue catalogue;
  return catalogue;
}

Catalogue::Catalogue() {
  Json data = ReadJsonContent("assets/pictures.json");
  for (auto& [folder, files] : data.at("parts").items())
    for (const std::string file : files)
      for (const std::string& id : Svg::PartsOf(file)) parts_[folder + "/" + id] = {file, id};
  for (auto& [folder, names] : data.at("names").items())
    for (auto& [name, layers] : names.items())
      names_[folder + "/" + name] = layers.is_array() ? layers.get<Layers>() : Layers{layers.get<std::string>()};
}

std::vector<std::string> Catalogue::Addresses() const {
  std::vector<std::string> all;
  for (auto& [address, part] : parts_) all.push_back(address);
  for (auto& [address, layers] : names_)
    if (!address.ends_with("*")) all.push_back(address);
  return all;
}

std::optional<SvgDrawing> Catalogue::Find(const std::string& address) const {
  // Parts are matched by the full address, before the extension is cut off.
  if (auto part = parts_.find(address); part != parts_.end()) return Svg::Read(part->second.file, part->second.id, {});
  std::string name = std::filesystem::path(address).replace_extension().generic_string();
  if (auto layers = names_.find(name); layers != names_.end()) return Draw(layers->second, "");
  if (auto file = Svg::Read(name + ".svg", "", {})) return file;
  // Without a slash, rfind gives npos, and adding one wraps to 0: the folder is empty and the
  // whole name fills the star.
  size_t folder = name.rfind('/') + 1;
  auto pattern = names_.find(name.substr(0, folder) + "*");
  return pattern == names_.end() ? std::nullopt : Draw(pattern->second, name.substr(folder));
}

std::optional<SvgDrawing> Catalogue::Draw(const Layers& layers, const std::string& star) const {
  std::optional<SvgDrawing> whole;
  for (size_t i = 0; i < layers.size(); ++i) {
    std::string text = layers[i];
    Replace(text, "*", star);
    Layer layer(text);
    std::optional<SvgDrawing> one = Find(layer);
    if (!one) return std::nullopt;
    // A lone layer is returned as it is: its scale and shift don't apply.
    if (layers.size() == 1) return one;
    RenameMaterials(one->content, i);
    if (!whole) whole = SvgDrawing{"", one->box, one->slice};
    // Scaling works from the origin, so the scaled middle is subtracted. With both middles at (50,
    // 50), "x0.5 20 -18" gives to = (70, 68), from = (25, 25) and a translation of (45, 43).
    Vec2 from = one->box.Center() * layer.scale, to = whole->box.Center() + layer.moved * Vec2{1, -1};
    whole->content += fmt::format(R"x(<g transform="translate({} {}) scale({})">{}</g>)x", to.x - from.x, to.y - from.y,
                                  layer.scale, one->content);
  }
  return whole;
}

std::optional<SvgDrawing> Catalogue::Find(const Layer& layer) const {
  // Only parts take the layer's colours.
  if (auto part = parts_.find(layer.address); part != parts_.end())
    return Svg::Read(part->second.file, part->second.id, layer.colours);
  Picture picture = Picture::Exists(layer.address) ? Picture::Load(layer.address) : Picture();
  return picture ? std::optional(picture.GetData()->drawing) : std::nullopt;
}
