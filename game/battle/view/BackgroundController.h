#pragma once
#include <string>

#include "engine/core/Task.h"
#include "engine/ui/Image.h"
#include "game/app/AssetManager.h"
#include "game/base/SceneSingleton.h"

/// One layer of the country behind the field: a strip of equal tiles without an end. A drag of the camera shifts it a
/// little, the far ones along with it.
class ParallaxLooper : public Component {
  FIELDS(Component, item, looper, movSpdMul, moveSpeed, follow)
  void OnStart() override;
  void LoadResource(const Picture& picture) { item->SetPicture(picture); }

  Ref<Image> item;  // the tile in the middle
  bool looper = true;
  float movSpdMul = 0, moveSpeed = 320;  // their product: world units a second
  float follow = 0;                      // of the camera's way; 1 for sun and moon, below 0 in front of the fighters

 private:
  void OnMove(Vec2 beforePos, Vec2 afterPos);
  std::vector<Ref<Object>> tiles_;
  float dragged_ = 0;
};

/// All layers of one place, from the back to the front.
class ThemeMap : public Component {
  FIELDS(Component, parallaxs, prefix_map_name, light)
  void LoadResource();

  std::vector<Ref<ParallaxLooper>> parallaxs;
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
