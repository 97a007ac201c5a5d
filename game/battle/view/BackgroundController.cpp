/*
 * Loads the scenery of a stage and keeps it going with the camera. The controller waits for the
 * pictures, puts the map in place of the old one and colours the fighters and castles with its
 * light. The layers then listen to the camera: a drag shifts them, and each event lays their tiles
 * around the view again.
 */
#include "game/battle/view/BackgroundController.h"

#include <cmath>

#include "engine/core/Clock.h"
#include "engine/draw/Stage.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/view/CameraController.h"
#include "game/data/StageConfig.h"

COMPONENT(ParallaxLooper);
COMPONENT(ThemeMap);
COMPONENT(BackgroundController);

void ParallaxLooper::OnStart() {
  auto move = [this](Vec2 before, Vec2 after) { OnMove(before, after); };
  CameraController::OnCameraDragging.Subscribe(subs, move);
  CameraController::OnCameraMove.Subscribe(subs, move);
  tiles_ = {&item->object()};
  for (int copy = 0; looper && copy < 2; ++copy) {
    Object& tile = Object::Make(object(), item->object().Name());
    tile.SetPlace(item->object().GetPlace());
    tile.Add<Image>().SetPicture(item->picture);
    tiles_.emplace_back(&tile);
  }
  // Two equal positions shift nothing and only lay out the tiles, so the strip is in place before
  // the camera first moves.
  if (auto camera = CameraController::instance) OnMove(camera->Position(), camera->Position());
}

void ParallaxLooper::OnMove(Vec2 beforePos, Vec2 afterPos) {
  if (!looper) return;
  Vec2 place = object().Position();
  // Only the direction of the drag counts, not its length. The camera also reports equal positions
  // every frame, and these must not shift the layer.
  if (afterPos.x != beforePos.x)
    place.x -= (afterPos.x > beforePos.x ? 1.0f : -1.0f) * moveSpeed * movSpdMul * Clock::Delta();
  object().SetPosition(place);
  // The tile under the camera and its neighbours, wherever it jumped to.
  constexpr float overlap = 0.03f;  // hides the seam, whose pixels are half transparent
  // Counted from the layer's own place: with a width of 10, a camera at 26 and the layer at 2, 2.4
  // rounds to 2, and the tiles go to 10, 20 and 30.
  float width = item->object().Size().x - overlap, middle = std::round((afterPos.x - place.x) / width);
  for (size_t i = 0; i < tiles_.size(); ++i) {
    const float tile = middle + static_cast<float>(i) - 1;
    tiles_[i]->SetPosition({tile * width, tiles_[i]->Position().y});
  }
}

void ThemeMap::OnStart() {
  CameraController::OnCameraMove.Subscribe(subs,
                                           [this](Vec2, Vec2 to) { air->SetPosition({to.x, air->Position().y}); });
}

void ThemeMap::LoadResource() {
  // Pictures are numbered from 1, so the first layer takes the one ending in "_1".
  for (size_t i = 0; i < parallaxs.size(); ++i)
    parallaxs[i]->LoadResource(
        assetGroup_.LoadSprite("sprite-ui/background_map", fmt::format("{}_{}", prefix_map_name, i + 1)));
}

Task<> BackgroundController::LoadBackground() {
  const std::string land = GameController::stageCfg().resource_background;
  // Its pictures come first, so that there is no moment without a country.
  co_await Until(
      [land] { return AssetManager::instance->ExpectLand(land, CameraController::instance->ScaleOfPictures()); });
  if (bg_) bg_->Destroy();
  Template pattern = co_await AssetManager::instance->LoadTemplate("background_prefab", land);
  auto& map = Instantiate<ThemeMap>(pattern, object());
  bg_ = &map.object();
  map.LoadResource();
  for (Object* lit : {&AllyController::instance->object(), &MonsterController::instance->object(),
                      &TowerController::instance->object()}) {
    // A tint left from an earlier stage is used again, so loading another map replaces the colour.
    Tint* tint = lit->Get<Tint>();
    (tint ? *tint : lit->Add<Tint>()).color = map.light;
  }
}
