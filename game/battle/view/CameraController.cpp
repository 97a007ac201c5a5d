/*
 * Moves, zooms and shakes the battle's camera. Each frame settles the height first, from the zoom,
 * the covered part of the display and the current tremor, then lets the player drag, then follows
 * the foremost ally in auto battle, and at last tells listeners where the camera is. Scripted
 * moves raise a lock that stops both dragging and following. The parent carries the height while
 * the camera itself carries x, so the two don't disturb each other.
 */
#include "game/battle/view/CameraController.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Raised.h"
#include "engine/core/Clock.h"
#include "engine/ui/Pointer.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/UnitBase.h"
#include "game/battle/view/UIMainGameplay.h"
#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/StageConfig.h"

COMPONENT(CameraController);

namespace {

constexpr float strip = 196, upperRow = 142;  // what the display covers below and above, in canvas units
constexpr float secondRow = 244;              // above, while buffs run
constexpr float foreground = 0.08f;           // of what it leaves free lies before the road
constexpr float canvasHalf = 540;             // of the usual window
constexpr float tremor = 0.45f;               // battle seconds

}  // namespace

void CameraController::OnStart() {
  // The size and height set in the scene are the base of all later sums, so they must be read
  // before anything changes them.
  defaultSize_ = camera->size;
  parentY_ = parentCamera->Position().y;
  camera->size = SizeAt(zoomRx.Get());
  zoomRx.OnChange(subs, [this](ZoomType type) { Zoom(type); });
}

void CameraController::OnUpdate() {
  auto display = UIMainGameplay::instance;
  const float below = display && display->IsDisplayed() ? strip : 0;
  // Closes a part of the gap each frame. The limit of 1 prevents overshooting in a long frame:
  // 0.25 seconds would give 1.5.
  covered_ += (below - covered_) * std::min(1.0f, 6 * Clock::Delta());
  if (std::abs(below - covered_) < 0.5f) covered_ = below;
  // Battle time, so a tremor stands still in a pause and goes on afterwards.
  const float seconds = GameController::BattleDelta();
  sinceBlow_ += seconds;
  usedTo_ = std::max(0.0f, usedTo_ - 4 * seconds);
  // Always built from the starting height; adding to the current one would let the camera drift.
  parentCamera->SetPosition({parentCamera->Position().x, parentY_ + Lift() + Sunk()});
  // Must run before FollowAllies, which stays away while a drag is under way.
  Drag();
  FollowAllies();
  // Whatever moved it: the background and the bars go with it.
  OnCameraMove.Raise(Position(), Position());
}

// Also defined when max_x_ lies below min_x, where std::clamp would not be.
float CameraController::Limited(float x) const { return x < min_x ? min_x : std::min(x, max_x_); }

/// On to both castles: what falls where he looks reaches whoever storms one.
float CameraController::LimitedByHand(float x) const {
  constexpr float beforeACastle = 3;
  // InitDragging adds offsetMaxX to the distance between the castles, so taking it off gives that
  // distance back: 40 allows 3 to 37. It must be at least 6, or the bounds would cross.
  return std::clamp(x, beforeACastle, max_x_ - offsetMaxX - beforeACastle);
}

/// From the camera's usual height.
float CameraController::Lift() const {
  // On a canvas 1080 high with the strip shown, 742 units are free and the middle lies 284.64
  // above the road instead of 344. At a usual size of 5.4 that lowers the camera by about 0.59
  // world units.
  const float height = Stage::CanvasSize().y, free = height - covered_ - upperRow;
  const float above = height / 2 - covered_ - foreground * free;  // the window's middle over the road
  return (above * camera->size - (canvasHalf - strip) * defaultSize_) / canvasHalf;
}

Vec2 CameraController::InSight(Vec2 place, float castle) const {
  constexpr float halfOfBar = 2.15f, halfOfCastle = 1.9f;  // in world units
  const Vec2 seen = Stage::CanvasSize() / 2 * (camera->size / canvasHalf), middle = camera->object().WorldPosition();
  auto display = UIMainGameplay::instance;
  const float covered = display && display->HasSecondRow() ? secondRow : upperRow;
  const float top = seen.y - covered * camera->size / canvasHalf;
  const float from = castle - middle.x, room = seen.x - halfOfBar;
  // The inner clamp finds the shift that brings the bar into the window, the outer one keeps it
  // over its castle. With room for 6, a castle 7 to the right shifts it by -1; one 10 away would
  // need -4 but gets -1.9, so the bar leaves the view with it.
  const float aside = std::clamp(std::clamp(from, -room, room) - from, -halfOfCastle, halfOfCastle);
  return {place.x + aside, std::min(place.y, middle.y + top)};
}

void CameraController::Place(float x) { camera->object().SetPosition({x, Position().y}); }

// ---- The player's hand

void CameraController::Drag() {
  if (lockCameraMove_ || !Input::IsHeld() || Input::IsOverWidget()) {
    onDragging_ = false;
    return;
  }
  float toWorld = camera->size / 540, pointer = Input::Position().x * toWorld;
  // A drag starts only with a press on the field. A press that began on a widget and slid off it
  // moves nothing.
  if (Input::IsDown()) {
    dragFromCamera_ = Position().x;
    dragFromPointer_ = pointer;
    onDragging_ = true;
  }
  if (onDragging_) {
    // Against the pointer, so the ground stays under it: 2 units to the right move the camera 2 to
    // the left.
    float x = LimitedByHand(dragFromCamera_ - (pointer - dragFromPointer_));
    // Raised before the camera moves, as listeners need both the old and the new place to tell the
    // direction.
    OnCameraDragging.Raise(Position(), Vec2{x, Position().y});
    Place(x);
  }
}

// ---- Auto battle

void CameraController::FollowAllies() {
  auto game = GameController::instance;
  if (!game || !game->isAutoBattleRx.Get() || onDragging_ || lockCameraMove_) return;
  const UnitBase* first = nullptr;
  for (const UnitBase* ally : AllyController::instance->GetAlliesAsBase())
    if (!first || ally->GetCharPosition().x > first->GetCharPosition().x) first = ally;
  if (!first) return;
  const float x = Position().x, share = GameController::BattleDelta();
  const float back = Limited(x) - x;  // from where only the player looks
  // A hand may have left the camera outside the automatic limits; it glides back first, since
  // limiting at once would make it jump. With 6 units to go and a delta of 0.02 it moves 0.12.
  Place(std::abs(back) > 0.01f ? x + back * share : Limited(x + (first->GetCharPosition().x - x) * share));
}

void CameraController::InitDragging() {
  lockCameraMove_ = false;
  max_x_ = offsetMaxX + static_cast<float>(GameController::stageCfg().enemy_ally_tower_distance);
  ResetPan();
}

void CameraController::ResetPan() {
  // On a field so short that max_x_ is the smaller one, the camera starts there.
  Place(std::min(min_x, max_x_));
  OnCameraMove.Raise(Position(), Position());
}

void CameraController::SetCameraPosition(Vec2 pos) { Place(pos.x); }

// ---- Zoom and shakes

void CameraController::AutoZoom() { zoomRx = zoomRx.Get() == ZoomType::normal ? ZoomType::closer : ZoomType::normal; }

/// Also when the step stays the same: the fall of a castle was looked at from nearer by.
void CameraController::SetZoom(ZoomType type) {
  zoomRx = type;
  Zoom(type);
}

void CameraController::Zoom(ZoomType type) {
  Tween::Float(subs, [this] { return camera->size; }, [this](float size) { camera->size = size; }, SizeAt(type), 0.22);
}

float CameraController::SizeAt(ZoomType type) const { return defaultSize_ * GetConfig<GeneralConfig>().GetZoom(type); }

float CameraController::ScaleOfPictures() const {
  constexpr float unitsOfPictures = 100;  // in one of the world's
  // A size of 5.4 gives 1, and half that size gives 2, as everything then looks twice as large.
  return canvasHalf / (unitsOfPictures * SizeAt(zoomRx.Get()));
}

Tween CameraController::ShakeCamera() { return ShakeRotation(camera->object(), shakeDuration, shakeStrength); }

void CameraController::Feel(float strength, Vec2 place) {
  if (strength == 0 || !instance || GameController::BattleDelta() == 0) return;
  constexpr float weakest = 3, lostOnTheWay = 0.4f;  // for each world unit
  CameraController& camera = *instance;
  // A strength of 12 at 10 units away arrives as 8. It adds 4 to usedTo_, so the same blow right
  // after it arrives as 4, and this habit fades by 4 a second.
  const float felt = strength - lostOnTheWay * std::abs(place.x - camera.Position().x) - camera.usedTo_;
  // A weaker blow is dropped while more than its strength is left of the running one, so it can't
  // cut a strong tremor short.
  if (felt < weakest || felt < camera.blow_ * (1 - camera.sinceBlow_ / tremor)) return;
  camera.blow_ = felt, camera.sinceBlow_ = 0;
  camera.usedTo_ += felt / 2;
}

/// World units up, as the picture goes down first.
float CameraController::Sunk() const {
  constexpr float perStrength = 0.01f, swings = 2.5f;
  const float part = sinceBlow_ / tremor;
  if (part >= 1) return 0;
  // Starts at zero and fades with the square of the time left, so the picture doesn't jump at
  // either end. A blow of 8 lifts the camera by about 0.065 after a tenth of the tremor.
  return perStrength * blow_ * (1 - part) * (1 - part) * std::sin(2 * std::numbers::pi_v<float> * swings * part);
}

// ---- Scripted moves

float CameraController::FootX(TeamType teamType) const {
  auto towers = TowerController::instance;
  return teamType == TeamType::team ? towers->towerAlly->GetFootPosition().x : towers->towerEnemy->GetFootPosition().x;
}

Task<> CameraController::MoveTo(float x) {
  co_await TweenPosition(camera->object(), {Limited(x), Position().y}, 3).Done();
  co_await Seconds(1);
}

Task<> CameraController::MoveToTowerAlly() {
  // Lives as long as the coroutine, so the lock also holds during the waits.
  const Raised lock(lockCameraMove_);
  co_await MoveTo(FootX(TeamType::team));
}

Task<> CameraController::MoveFromTowerEnemyToTowerAlly() {
  const Raised lock(lockCameraMove_);
  // A cut straight to the castle's foot, without the limits that MoveTo applies to where it ends.
  Place(FootX(TeamType::enemy));
  co_await Seconds(2);
  co_await MoveTo(FootX(TeamType::team));
}

Task<> CameraController::ShowTower(TeamType teamType) {
  const Raised lock(lockCameraMove_);
  Place(FootX(teamType));
  // Not awaited, so the shake goes on while the size changes.
  ShakeCamera();
  co_await Seconds(0.33);
  // Goes to the scene's own size and leaves zoomRx as it is, so the chosen zoom returns only
  // through a later call such as SetZoom.
  co_await Tween::Float(
      subs, [this] { return camera->size; }, [this](float size) { camera->size = size; }, defaultSize_, 0.33)
      .SetEase(Ease::outExpo)
      .Done();
}
