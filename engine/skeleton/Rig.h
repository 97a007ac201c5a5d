#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Keys.h"

/// Bones, drawing order and movements that many characters share: content/skeleton/RIG.json. It counts in the units of
/// the drawings: the origin between the feet, y downwards, angles with the clock.
struct Rig {
  struct Bone {
    std::string name;
    int parent = -1;  // stands before its children
    Vec2 pivot;
  };
  /// A place for one drawing at a time, from back to front.
  struct Slot {
    std::string name;
    int bone = 0;
    int drawing = 0;  // its own, shown when nothing else is said
  };
  /// What a movement changes in a bone.
  struct Local {
    float angle = 0;
    Vec2 move, scale{1, 1};
  };
  struct Track {
    enum class Kind { rotate, move, scale } kind;
    int bone;
    std::vector<Key<float>> angles;  // when it rotates
    std::vector<Key<Vec2>> values;   // else
  };
  struct ShowKey {
    float time = 0;
    int drawing = -1;  // none
  };
  struct SlotTrack {
    int slot;
    std::vector<Key<Color>> colors;
    std::vector<ShowKey> shows;
  };
  struct Animation {
    std::string name;
    float length = 0;
    float impact = 0;  // the second in which an attack lands
    bool loop = false;
    std::vector<Vec2> blows;  // on the ground: time and strength
    std::vector<Track> tracks;
    std::vector<SlotTrack> slots;

    /// What the bones do at that time, in their order; `locals` is at rest before.
    void Pose(float time, Local* locals) const;
    /// The strongest from one time to another, which lies before it when the movement has begun again.
    float BlowBetween(float from, float to) const;
  };
  /// From the drawing at rest to where each bone takes it.
  void Place(const Local* locals, std::vector<Transform>& places) const;

  std::string name;
  std::vector<Bone> bones;
  std::vector<Slot> slots;
  std::vector<std::string> drawings;  // all that slots and movements name
  std::map<std::string, Animation> animations;
  std::map<std::string, std::string> aliases;  // another name for a movement; characters may say otherwise
  Json skins;                                  // what further skins add to a character, unless it has its own
  Rect portrait;                               // what a card shows of it
  float shadow = 0;                            // how wide the one on the ground is
  std::map<std::string, int> anchors;          // bones that others look for; they come before bones of the same name

  /// Throws with the file's name when something is wrong in it.
  static std::shared_ptr<const Rig> Load(const std::string& name);
  /// Left, top, width and height.
  static Rect ReadPortrait(const Json& json);
  int FindBone(const std::string& name) const;  // -1 when there is none
};
