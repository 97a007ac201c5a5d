#include "game/battle/view/CameraController.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/ui/Pointer.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/UnitBase.h"
#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/StageConfig.h"

COMPONENT(CameraController);

void CameraController::OnStart() {
  defaultSize_ = camera->size;
  parentY_ = parentCamera->Position().y;
  zoomRx.Subscribe(subs, [this](ZoomType type) { Zoom(type); });
}

void CameraController::OnUpdate() {
  Drag();
  FollowAllies();
  // Whatever moved it: the background and the bars go with it.
  OnCameraMove.Raise(Position(), Position());
}

float CameraController::Limited(float x) const { return x < min_x ? min_x : std::min(x, max_x_); }

void CameraController::Place(float x) { camera->object().SetPosition({x, Position().y}); }

// ---- The player's hand

void CameraController::Drag() {
  if (lockCameraMove_ || !Input::IsHeld() || Input::IsOverWidget()) {
    onDragging_ = false;
    return;
  }
  float toWorld = camera->size / 540, pointer = Input::Position().x * toWorld;
  if (Input::IsDown()) {
    dragFromCamera_ = Position().x;
    dragFromPointer_ = pointer;
    onDragging_ = true;
  }
  if (onDragging_) {
    float x = Limited(dragFromCamera_ - (pointer - dragFromPointer_));
    OnCameraDragging.Raise(Position(), Vec2{x, Position().y});
    Place(x);
  }
}

// ---- Auto battle

void CameraController::FollowAllies() {
  auto game = GameController::instance;
  if (!game || !game->isAutoBattleRx.Get() || game->IsOver() || onDragging_ || lockCameraMove_) return;
  const UnitBase* first = nullptr;
  for (const UnitBase* ally : AllyController::instance->GetAlliesAsBase(true, true))
    if (!first || ally->GetCharPosition().x > first->GetCharPosition().x) first = ally;
  if (!first) return;
  float x = Position().x;
  Place(Limited(x + (first->GetCharPosition().x - x) * std::min(1.0f, GameController::BattleDelta())));
}

void CameraController::InitDragging() {
  lockCameraMove_ = false;
  max_x_ = offsetMaxX + static_cast<float>(GameController::stageCfg().enemy_ally_tower_distance);
  Place(std::min(min_x, max_x_));
  OnCameraMove.Raise(Position(), Position());
}

void CameraController::SetCameraPosition(Vec2 pos) { Place(pos.x); }

// ---- Zoom and shakes

void CameraController::AutoZoom() { zoomRx = zoomRx.Get() == ZoomType::normal ? ZoomType::closer : ZoomType::normal; }

void CameraController::Zoom(ZoomType type) {
  constexpr double seconds = 0.22;
  constexpr float fixedZoomInValue = -1;
  float lower = type == ZoomType::closer ? fixedZoomInValue : 0;
  TweenPosition(*parentCamera, {parentCamera->Position().x, parentY_ + lower}, seconds);
  Tween::Float(
      subs, [this] { return camera->size; }, [this](float size) { camera->size = size; },
      defaultSize_ * GetConfig<GeneralConfig>().GetZoom(type), seconds);
}

Tween CameraController::ShakeCamera() { return ShakeRotation(camera->object(), shakeDuration, shakeStrength); }

// ---- Scripted moves

namespace {

/// Lets go of the camera on every way out.
struct Lock {
  bool& locked;
  explicit Lock(bool& flag) : locked(flag) { locked = true; }
  ~Lock() { locked = false; }
};

}  // namespace

float CameraController::FootX(TeamType teamType) const {
  auto towers = TowerController::instance;
  return teamType == TeamType::team ? towers->towerAlly->GetFootPosition().x : towers->towerEnemy->GetFootPosition().x;
}

Task<> CameraController::MoveTo(float x) {
  co_await TweenPosition(camera->object(), {Limited(x), Position().y}, 3).Done();
  co_await Seconds(1);
}

Task<> CameraController::MoveToTowerAlly() {
  Lock lock(lockCameraMove_);
  co_await MoveTo(FootX(TeamType::team));
}

Task<> CameraController::MoveFromTowerEnemyToTowerAlly() {
  Lock lock(lockCameraMove_);
  Place(FootX(TeamType::enemy));
  co_await Seconds(2);
  co_await MoveTo(FootX(TeamType::team));
}

Task<> CameraController::ShowTower(TeamType teamType) {
  Lock lock(lockCameraMove_);
  Place(FootX(teamType));
  ShakeCamera();
  co_await Seconds(0.33);
  co_await Tween::Float(
      subs, [this] { return camera->size; }, [this](float size) { camera->size = size; }, defaultSize_, 0.33)
      .SetEase(Ease::outExpo)
      .Done();
}
