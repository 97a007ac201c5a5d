#pragma once
#include <string>

#include "engine/core/Task.h"
#include "engine/ui/Image.h"
#include "game/app/AssetManager.h"
#include "game/base/SceneSingleton.h"

/// One layer of the country behind the field: a strip of equal tiles without an end. It shifts a little while the
/// player drags the view, against him, or along with him where `movSpdMul` is below 0.
class ParallaxLooper : public Component {
  FIELDS(Component, item, looper, movSpdMul, moveSpeed)
  void OnStart() override;
  void LoadResource(const Picture& picture) { item->SetPicture(picture); }

  Ref<Image> item;  // the tile in the middle
  bool looper = true;
  float movSpdMul = 0, moveSpeed = 320;  // their product: world units a second

 private:
  void OnMove(Vec2 beforePos, Vec2 afterPos);
  std::vector<Ref<Object>> tiles_;
};

/// All layers of one place, from the back to the front.
class ThemeMap : public Component {
  FIELDS(Component, parallaxs, air, prefix_map_name, light)
  void OnStart() override;
  void LoadResource();

  std::vector<Ref<ParallaxLooper>> parallaxs;
  Ref<Object> air;  // the weather, wherever one looks
  std::string prefix_map_name;
  Color light;  // falls on castles and fighters

 private:
  AssetGroup assetGroup_;
};

/// The country behind the field.
class BackgroundController : public SceneSingleton<BackgroundController> {
 public:
  /// That of the stage which begins.
  Task<> LoadBackground();

 private:
  Ref<Object> bg_;
};
