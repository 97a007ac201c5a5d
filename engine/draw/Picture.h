#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/base/Geometry.h"

/// A place on a texture page, for the painter.
struct TexturePart {
  int page = -1;
  Rect uv;  // min is the upper left corner
};

/// A picture in the asset store, by address: "sprite-ui/currency/gold.png", "ui/panel". A handle: copies share the
/// pixels. SVG is drawn at the size needed, and again when the window grows.
class Picture {
 public:
  struct Data;
  /// What doesn't stretch at the left, top, right and bottom; all 0 when the picture stretches as a whole.
  struct Slice {
    float left = 0, top = 0, right = 0, bottom = 0;
  };

  Picture() = default;
  /// Empty, and logged once, when there is none of that address.
  static Picture Load(const std::string& address);
  /// Without a log line.
  static bool Exists(const std::string& address);
  /// Drawn from what stands inside an <svg> element; `box` is the part of the drawing that the picture shows, y counts
  /// downwards. For parts of characters.
  static Picture FromSvg(std::string svg, const Rect& box, const Slice& slice);
  static Picture FromSvg(std::string svg, const Rect& box) { return FromSvg(std::move(svg), box, {}); }
  /// Pictures whose address begins with `prefix` come from `make`, which gets the rest of it: "portrait/archer".
  struct Maker {
    Maker(const std::string& prefix, std::function<Picture(const std::string&)> make);
  };

  explicit operator bool() const { return data_ != nullptr; }
  const std::string& Address() const;
  /// In canvas units.
  Vec2 Size() const;
  const Slice& Slices() const;

  friend bool operator==(const Picture&, const Picture&) = default;

  const std::shared_ptr<Data>& GetData() const { return data_; }

 private:
  explicit Picture(std::shared_ptr<Data> data) : data_(std::move(data)) {}
  std::shared_ptr<Data> data_;
};

/// A field of that type takes an address; an empty text is no picture.
void ReadField(const std::string& address, Picture& picture);
