#pragma once
#include "engine/core/Object.h"
#include "engine/core/Task.h"
#include "game/app/SceneSingleton.h"
#include "game/data/Enums.h"

/// What part of the field is seen.
class CameraController : public SceneSingleton<CameraController> {
 public:
  Vec2 Position() const { return position_; }
  /// Back to the player's castle: a stage begins.
  void InitDragging() { position_ = {}; }
  void SetZoom(ZoomType) {}
  /// Neither the player nor auto battle moves it until a scripted move has ended.
  void LockCamera() {}
  void SetCameraPosition(Vec2 pos) { position_.x = pos.x; }
  void ShakeCamera() {}

  Task<> ShowTower(TeamType) { co_return; }
  Task<> MoveToTowerAlly() { co_return; }
  Task<> MoveFromTowerEnemyToTowerAlly() { co_return; }

  /// Holds what follows units and castles, in the field's own units.
  Object& canvasWorld() { return object(); }

 private:
  Vec2 position_;
};
