#pragma once
#include "engine/core/Keys.h"
#include "engine/particle/Emitter.h"
#include "engine/skeleton/SkeletonArt.h"

/// Layers from back to front. They count in the units of the drawings, x to the right, y upwards, angles against the
/// clock from the right.
struct Effect::Data {
  /// A number drawn anew for each particle.
  struct Range {
    float from = 0, to = 0;
    float Draw() const;
  };
  enum class Kind {
    burst,   // some particles at once
    stream,  // one after another
    trail,   // a ribbon behind the emitter
    fan,     // beams of light around a middle
    clip     // a movement of the effects' skeleton
  };

  struct Layer {
    Kind kind = Kind::burst;
    float delay = 0;
    bool follows = false;  // stays with the emitter in place of the world
    bool light = false;    // adds to what lies below
    Vec2 offset;

    std::vector<std::string> pictures;  // one of them each: addresses, or drawings of the effects
    std::vector<Color> tints;           // one of them each
    Range count{1, 1};
    float rate = 0, seconds = 0;  // of a stream: particles a second, and for how long; 0: until it is stopped
    Vec2 area;                    // they begin somewhere in it
    float radius = 0;             // or that far away, in the direction in which they go
    Range way{0, 360}, push;      // direction and speed
    bool evenly = false;          // the directions of a burst are spread alike
    bool along = false;           // they look where they fly
    float gravity = 0, drag = 0;  // drag: the share of its speed that it would lose in a second
    float orbit = 0, flat = 1;    // turns their places around the middle, seen flat: stars around a head
    Range life{1, 1};             // 0: until it is stopped
    Range turn, spin, size{1, 1};
    std::vector<Key<Vec2>> grow;      // by the share of its life
    std::vector<Key<Color>> colours;  // the same; of a trail and a fan from near to far

    std::vector<const Rig::Animation*> clips;  // one of them each; its length is their life

    const SkeletonArt::Piece& Piece(size_t picture) const;

   private:
    mutable std::vector<SkeletonArt::Piece> pieces_;  // made when they are first drawn
  };
  std::string name;
  std::vector<Layer> layers;
};
