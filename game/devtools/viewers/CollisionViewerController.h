#pragma once
#include "engine/ui/Image.h"
#include "game/devtools/viewers/BattleViewer.h"

/// Draws how much room each unit takes, and how far it looks: red while its target is that near.
class CollisionViewerController : public BattleViewer {
 public:
  static inline Rx<bool> isCollisionViewRx;

 private:
  bool IsOn() const override { return isCollisionViewRx.Get(); }
  void Watch(UnitBase& unit) override;
};

class ItemCollisionBox : public ViewerItem {
 public:
  void Setup(UnitBase& unit);
};

class ItemCollisionRecognition : public ViewerItem {
  FIELDS(ViewerItem, sr)
  void OnUpdate() override;
  void Setup(UnitBase& unit);
  void SetStatus(bool isTouch);

  Ref<Image> sr;

 private:
  Ref<UnitBase> unit_;
};
