#pragma once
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

  Picture() = default;
  /// Empty, and logged once, when there is none of that address.
  static Picture Load(const std::string& address);
  /// Without a log line.
  static bool Exists(const std::string& address);

  explicit operator bool() const { return data_ != nullptr; }
  const std::string& Address() const;
  /// In canvas units.
  Vec2 Size() const;
  /// What doesn't stretch at the left, top, right and bottom; all 0 when the picture stretches as a whole.
  struct Slice {
    float left = 0, top = 0, right = 0, bottom = 0;
  };
  const Slice& Slices() const;

  friend bool operator==(const Picture&, const Picture&) = default;

  const std::shared_ptr<Data>& GetData() const { return data_; }

 private:
  std::shared_ptr<Data> data_;
};

/// A field of that type takes an address; an empty text is no picture.
void ReadField(const std::string& address, Picture& picture);
