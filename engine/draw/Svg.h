#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/draw/Pages.h"

/// A drawing: what stands inside an <svg> element, and the box that shows it. y counts downwards.
struct SvgDrawing {
  std::string content;
  Rect box;
  Picture::Slice slice;
  std::shared_ptr<const Pixels> photo{};  // in place of a drawing; the box is in its pixels
};

namespace Svg {

/// The part with that id of a file in the content folder, or the whole drawing when `id` is empty; nothing when there
/// is no such file or part. A part states its size as data-size="width height", counted from the group's own origin.
/// `colours` are those of Materials::Gradients.
std::optional<SvgDrawing> Read(const std::string& file, const std::string& id,
                               const std::map<std::string, std::string>& colours);
/// All ids that Read takes.
std::vector<std::string> PartsOf(const std::string& file);

/// The box fills width x height pixels, with `margin` clear ones around it. May run in a thread.
Pixels Draw(const std::string& content, const Rect& box, int width, int height, int margin);
/// A file with the drawing alone, for other programs.
std::string ToFile(const SvgDrawing& drawing);
/// What is really painted inside the box, found in a small copy: empty parts of a drawing cost pixels.
Rect PaintedBox(const std::string& content, const Rect& box);

}  // namespace Svg
