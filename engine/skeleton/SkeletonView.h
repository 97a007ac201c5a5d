#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/draw/Painter.h"

/// The rig, movements and drawings of one character: parsed once, shared, also without a renderer.
class Skeleton {
 public:
  struct Data;

  Skeleton() = default;
  /// Throws when there is no such character. Names are rows of content/skeleton/characters.json.
  static Skeleton Load(const std::string& character);
  static bool Exists(const std::string& character);
  static std::vector<std::string> Names();

  explicit operator bool() const { return data_ != nullptr; }
  /// Seconds; 0 when it has no such animation.
  float Length(const std::string& animation) const;
  bool Has(const std::string& animation) const;
  /// The second in which an attack lands; its length when the data doesn't say.
  float Impact(const std::string& animation) const;
  std::vector<std::string> Animations() const;
  /// "default" comes first.
  std::vector<std::string> Skins() const;
  std::vector<std::string> Bones() const;
  /// How wide its shadow on the ground is, in units of the drawing.
  float ShadowWidth() const;
  /// How many places for drawings lie one over the other.
  int PartCount() const;
  const std::shared_ptr<const Data>& GetData() const { return data_; }

 private:
  std::shared_ptr<const Data> data_;
};
void ReadField(const std::string& character, Skeleton& skeleton);

/// Parts from `first` to `last`, counted from the back, that lie where this says and not with the rest.
struct PartsApart {
  int first, last;
  int layer, order;  // as in Painter::PushGroup
};

/// Shows a skeleton and moves it. One track; lengths and bones also work without a renderer, and never depend on one.
class SkeletonView : public Component {
  FIELDS(Component, skeleton, animation, skin, unitScale, timeScale, color, mirrored, hasShadow)
  void OnCreate() override;
  void OnDestroy() override;
  void OnDraw(Painter& painter) override;

  /// Starts afresh with other data, in the same movement when that has it, else standing idle. A skin that it doesn't
  /// have gives the first one.
  void SetSkeleton(Skeleton newSkeleton, const std::string& newSkin = {});
  void SetSkin(const std::string& newSkin);
  /// From its start, with a short fade from the last pose. A movement that it doesn't have is standing still.
  void Play(const std::string& name, bool loop, float speed = 1);
  void Clear();
  const std::string& Current() const { return animation; }
  float Time() const { return time_; }
  void SetTime(float seconds);
  void SetSpeed(float speed) { speed_ = speed; }
  /// How hard its last step hit the ground; 0 nearly always.
  float Blow() const { return blow_; }
  /// Where a bone stands now, in the object's units and in the world's: right directly after SetSkeleton or Play too.
  /// Its own middle when there is no such bone.
  Vec2 Bone(const std::string& name) const;
  Vec2 BoneInWorld(const std::string& name) const;
  /// Steps all views; the battle sets `timeScale` to 0 in a pause.
  static void StepAll(float seconds);

  Skeleton skeleton;
  std::string animation = "idle";
  std::string skin;
  float unitScale = 1;  // object units for each unit of the drawing
  float timeScale = 1;
  Color color;
  Color added{0, 0, 0, 0};
  float grey = 0;
  bool mirrored = false;
  bool hasShadow = true;          // on the ground between its feet
  std::vector<PartsApart> apart;  // others can stand between them and the rest

 private:
  struct Pose;
  void Begin(const std::string& name, bool loop);
  void DrawShadow(Painter& painter) const;
  Transform FromDrawing() const;

  std::shared_ptr<Pose> pose_;
  float time_ = 0, speed_ = 1, blow_ = 0;
  bool loop_ = true;
};
