#pragma once
#include <optional>
#include <span>

#include "engine/draw/Painter.h"
#include "engine/skeleton/SkeletonData.h"

/// The drawings of one skin, coloured. Each is made into a picture when it is first shown.
class SkeletonArt {
 public:
  struct Piece {
    Picture picture;
    Vec2 middle;  // in the drawing at rest
  };
  /// One group of a file below the content folder, in the colours of the palette.
  static bool Exists(const std::string& file, const std::string& id);
  static Piece Find(const std::string& file, const std::string& id);

  SkeletonArt(const Rig& rig, const Skeleton::Data::Skin& skin);
  /// Shared by all who show that skin, for the whole run.
  static SkeletonArt& Of(const Skeleton::Data& data, const std::string& skin);

  /// What a slot shows.
  struct Shown {
    int drawing;
    Color color;
  };
  /// One for each slot. To show a part that these drawings lack changes nothing.
  void ShownAt(const Rig::Animation* animation, float time, std::vector<Shown>& shown) const;
  /// The whole character at that time of a movement. `bones` says where they take the drawing, `fromDrawing` how it
  /// stands in the painter's units.
  void Draw(Painter& painter, const Rig::Animation* animation, float time, const std::vector<Transform>& bones,
            const Transform& fromDrawing, const Look& look, std::span<const PartsApart> apart = {});
  /// Null for none, and for one without a single shape.
  const Piece* Get(int drawing);
  /// What stands inside an <svg> element, and all gradients that it names.
  const std::string& Svg(int drawing) const { return drawings_[drawing].svg; }
  std::string Gradients(const std::string& svg) const;
  /// Frames all parts at rest.
  const Rect& Frame() const { return frame_; }

 private:
  struct Drawing {
    std::string svg;
    std::optional<Piece> piece;
  };
  bool Has(int drawing) const { return drawing < 0 || !drawings_[drawing].svg.empty(); }

  const Rig& rig_;
  std::vector<Drawing> drawings_;  // in the order of the rig's names
  std::map<std::string, std::string> colours_;
  Rect frame_;
};
