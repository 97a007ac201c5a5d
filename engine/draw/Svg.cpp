/*
 * Reads drawings out of SVG files and paints them into pixels. Parsed files stay in memory, and
 * Read cuts a marked part or the whole content out of them as text, with the box that shows it.
 * Draw wraps such text in an svg element of the wanted size, lets SDL_image paint it and copies
 * the result as premultiplied pixels. PaintedBox runs Draw on a small grid to find where the paint
 * lies, so its answer is as coarse as that grid.
 */
#include "engine/draw/Svg.h"

#include <SDL_image.h>

#include <map>
#include <pugixml.hpp>
#include <sstream>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/core/Fields.h"
#include "engine/draw/Materials.h"
#include "engine/draw/Photo.h"

namespace {

struct FreeSurface {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

/// Null when there is no such file.
const pugi::xml_document* Document(const std::string& file) {
  static std::map<std::string, std::unique_ptr<pugi::xml_document>> documents;
  // The entry is made before the file is read and stays null when there is none: a missing file is
  // looked for just once, and one that appears later isn't noticed.
  auto [found, isNew] = documents.try_emplace(file);
  if (!isNew) return found->second.get();
  auto text = Files::Read(Files::Below(Files::Content(), file));
  if (!text) return nullptr;
  auto document = std::make_unique<pugi::xml_document>();
  if (auto result = document->load_buffer(text->data(), text->size()); !result)
    throw Error("{}:{}: {}", file, 1 + std::count(text->begin(), text->begin() + result.offset, '\n'),
                result.description());
  return (found->second = std::move(document)).get();
}

std::vector<float> Numbers(const pugi::xml_attribute& attribute) {
  std::vector<float> numbers;
  ReadField(attribute.value(), numbers);
  return numbers;
}

std::string Print(const pugi::xml_node& node) {
  std::ostringstream out;
  node.print(out, "", pugi::format_raw);
  return std::move(out).str();
}

/// Inside groups that carry what it inherits, at its own origin.
std::string PrintPart(const pugi::xml_node& part) {
  // The part is changed in a copy, because later reads share the parsed document.
  pugi::xml_document copy;
  pugi::xml_node inner = copy.append_copy(part);
  inner.remove_attribute("transform");
  inner.remove_attribute("id");
  std::string text = Print(inner);
  // Goes outwards until something other than a group comes, such as the svg element. Each turn
  // wraps the text once more, so the nearest group ends up innermost and overrides what is
  // inherited from further out.
  for (pugi::xml_node above = part.parent(); std::string_view(above.name()) == "g"; above = above.parent()) {
    std::string open = "<g";
    for (const pugi::xml_attribute& attribute : above.attributes())
      if (std::string_view name = attribute.name(); name != "id" && name != "transform")
        open += fmt::format(" {}=\"{}\"", name, attribute.value());
    text = open + ">" + text + "</g>";
  }
  return text;
}

// "40 30" is a size and gets the origin 0 0; "10 20 100 50" is origin and size and becomes the
// corners 10, 20 and 110, 70.
Rect Box(const std::string& file, const pugi::xml_attribute& attribute) {
  std::vector<float> numbers = Numbers(attribute);
  if (numbers.size() == 2) numbers.insert(numbers.begin(), {0, 0});
  if (numbers.size() != 4) throw Error("{}: \"{}\" is no size of a drawing", file, attribute.value());
  return {{numbers[0], numbers[1]}, {numbers[0] + numbers[2], numbers[1] + numbers[3]}};
}

}  // namespace

std::optional<SvgDrawing> Svg::Read(const std::string& file, const std::string& id,
                                    const std::map<std::string, std::string>& colours) {
  const pugi::xml_document* document = Document(file);
  if (!document) return std::nullopt;
  pugi::xml_node root = document->document_element();
  // Without an id the children of the root are joined; the svg element's own attributes, apart
  // from its viewBox, are left behind.
  if (id.empty()) {
    std::string content;
    for (const pugi::xml_node& child : root.children()) content += Print(child);
    return SvgDrawing{Materials::Gradients(content, colours) + content, Box(file, root.attribute("viewBox")), {}};
  }
  // An element with the right id but no data-size is passed over, since its box would be unknown.
  pugi::xml_node part = root.find_node(
      [&](const pugi::xml_node& node) { return id == node.attribute("id").value() && node.attribute("data-size"); });
  if (!part) return std::nullopt;
  SvgDrawing drawing{PrintPart(part), Box(file, part.attribute("data-size")), {}};
  drawing.content.insert(0, Materials::Gradients(drawing.content, colours));
  if (pugi::xml_attribute slice = part.attribute("data-slice")) {
    std::vector<float> sides = Numbers(slice);
    if (sides.size() != 4) throw Error("{}: {} has no four numbers in data-slice", file, id);
    drawing.slice = {sides[0], sides[1], sides[2], sides[3]};
  }
  return drawing;
}

std::vector<std::string> Svg::PartsOf(const std::string& file) {
  std::vector<std::string> ids;
  if (const pugi::xml_document* document = Document(file))
    for (const pugi::xpath_node& part : document->select_nodes("//*[@data-size]"))
      ids.emplace_back(part.node().attribute("id").value());
  return ids;
}

/// `view` is stretched over width x height pixels.
static std::string WholeFile(const std::string& content, const Rect& view, int width, int height) {
  return fmt::format(
      R"(<svg xmlns="http://www.w3.org/2000/svg" width="{}" height="{}" viewBox="{} {} {} {}" preserveAspectRatio="none">{}</svg>)",
      width, height, view.min.x, view.min.y, view.Size().x, view.Size().y, content);
}

std::string Svg::ToFile(const SvgDrawing& drawing) {
  const Vec2 size = drawing.box.Size();
  return WholeFile(drawing.content, drawing.box, static_cast<int>(size.x), static_cast<int>(size.y));
}

Pixels Svg::Draw(const std::string& content, const Rect& box, int width, int height, int margin) {
  // The margin widens the view by as many units as its pixels cover, so the scale stays. A box of
  // 100 x 50 at 200 x 100 pixels has 0.5 units a pixel; a margin of 2 makes it 102 x 52 units on
  // 204 x 104 pixels.
  Vec2 pixel{box.Size().x / static_cast<float>(width), box.Size().y / static_cast<float>(height)};
  Vec2 min = box.min - pixel * static_cast<float>(margin);
  width += 2 * margin;
  height += 2 * margin;
  const Vec2 size{pixel.x * static_cast<float>(width), pixel.y * static_cast<float>(height)};
  const std::string svg = WholeFile(content, {min, min + size}, width, height);
  // The stream reads straight from `svg`, which must live until the surface is loaded.
  SDL_RWops* stream = SDL_RWFromConstMem(svg.data(), static_cast<int>(svg.size()));
  Surface surface(IMG_LoadSVG_RW(stream));
  SDL_RWclose(stream);
  // The loop below takes four bytes a pixel, in the order R, G, B, A.
  if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
    surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
  Pixels pixels{width, height, std::vector<uint32_t>(static_cast<size_t>(width) * static_cast<size_t>(height))};
  if (!surface) return pixels;  // a drawing without a single shape
  // What reaches over the box would show beside its neighbours on the page.
  for (int y = margin; y < std::min(height, surface->h) - margin; ++y) {
    auto* from = reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface->pixels) + y * surface->pitch);
    uint32_t* to = &pixels.data[static_cast<size_t>(y) * static_cast<size_t>(width)];
    // With 204 columns and a margin of 2, columns 2 to 201 are copied; the margin keeps the zeros
    // it was made with.
    std::transform(from + margin, from + std::min(width, surface->w) - margin, to + margin, Photo::Premultiply);
  }
  return pixels;
}

Rect Svg::PaintedBox(const std::string& content, const Rect& box) {
  constexpr int side = 64;
  Pixels small = Draw(content, box, side, side, 0);
  int left = side, top = side, right = 0, bottom = 0;
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      if (small.data[static_cast<size_t>(y * side + x)] == 0) continue;
      left = std::min(left, x), right = std::max(right, x + 1);
      top = std::min(top, y), bottom = std::max(bottom, y + 1);
    }
  if (left >= right) return {box.min, box.min};
  // In a box 128 wide a cell is 2 units. Paint in columns 10 to 19 gives left 10 and right 20,
  // widened to 9 and 21: 18 to 42 units from the box's edge.
  Vec2 cell = box.Size() / side;
  auto corner = [&](int x, int y) { return box.min + cell * Vec2{static_cast<float>(x), static_cast<float>(y)}; };
  // A faint edge may lie in the next cell.
  return Intersection(box, {corner(left - 1, top - 1), corner(right + 1, bottom + 1)});
}
