#pragma once
#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/draw/Stage.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"

/// What part of the field is seen. It moves sideways only: by the player's hand, after his foremost unit in auto
/// battle, or by a script, which locks it meanwhile. In windows of every shape and at every zoom the road stands above
/// the buttons.
class CameraController : public SceneSingleton<CameraController> {
  FIELDS(SceneSingleton, camera, parentCamera, canvasWorld, min_x, offsetMaxX, shakeDuration, shakeStrength)
  void OnStart() override;
  void OnUpdate() override;

  // Where it was and where it goes. The first one comes from the player's hand.
  static inline Event<Vec2, Vec2> OnCameraDragging;
  static inline Event<Vec2, Vec2> OnCameraMove;

  Vec2 Position() const { return camera->object().Position(); }
  /// A stage begins: its road is as long as it says, and the view is at the player's castle.
  void InitDragging();
  /// Back to where the stage began.
  void ResetPan();
  void SetZoom(ZoomType type);
  void AutoZoom();
  /// Neither the player nor auto battle moves it until a scripted move has ended.
  void LockCamera() { lockCameraMove_ = true; }
  void SetCameraPosition(Vec2 pos);
  Tween ShakeCamera();
  /// A blow on the ground at that place, as strong as the movement says: a boss stamps with 18, the castles fall with
  /// 22. The picture sinks a little under it, in battle time. Among many only the strongest is felt, and one gets used
  /// to them.
  static void Feel(float strength, Vec2 place);

  Task<> ShowTower(TeamType teamType);
  Task<> MoveToTowerAlly();
  Task<> MoveFromTowerEnemyToTowerAlly();

  /// A place over the castle that stands at `castle`: not above the display's upper row, and as far aside as its bar
  /// needs to be read while the castle is partly seen.
  Vec2 InSight(Vec2 place, float castle) const;

  Camera& MainCamera() const { return *camera; }
  /// How large it shows a picture of the field, once a zoom has come to rest.
  float ScaleOfPictures() const;
  /// Holds what follows units and castles, in the field's own units.
  Object& GetCanvasWorld() const { return *canvasWorld; }

  Ref<Camera> camera;
  Ref<Object> parentCamera;  // moved up and down by the zoom and the window's shape
  Ref<Object> canvasWorld;
  float min_x = 0, offsetMaxX = 0;
  float shakeDuration = 0.5f, shakeStrength = 2;  // seconds, degrees
  Rx<ZoomType> zoomRx{ZoomType::normal};

 private:
  void Drag();
  void FollowAllies();
  void Place(float x);
  float Limited(float x) const;
  float LimitedByHand(float x) const;
  float Lift() const;
  float FootX(TeamType teamType) const;
  void Zoom(ZoomType type);
  float SizeAt(ZoomType type) const;
  float Sunk() const;
  Task<> MoveTo(float x);

  float max_x_ = 0;
  float defaultSize_ = 0, parentY_ = 0;
  float covered_ = 0;  // by the buttons, in canvas units
  float dragFromCamera_ = 0, dragFromPointer_ = 0;
  bool onDragging_ = false, lockCameraMove_ = false;
  float blow_ = 0, sinceBlow_ = 0;  // its strength, and the battle time since then
  float usedTo_ = 0;                // blows of that strength
};
