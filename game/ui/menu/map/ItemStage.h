#pragma once
#include <vector>

#include "engine/core/Task.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"
#include "game/data/ScriptableAssets.h"
#include "game/ui/widgets/ScriptableTween.h"

/// A stage on a map. Maps use their stages again for other chapters: each Setup begins anew.
class ItemStage : public Component {
  FIELDS(Component, btnStage, tfDot, colliderWall, parentBossAnim)
  virtual void Setup(int newLocation);
  int Location() const { return location_; }

  /// The end of the paths, on the map.
  Vec2 DotPosition() const;

  Ref<Button> btnStage;
  Ref<Object> tfDot;           // where paths begin and end
  Vec2 colliderWall;           // the radii of the oval around it that the dots keep out of
  Ref<Object> parentBossAnim;  // where a boss stands

 protected:
  /// What the stage gives for its stars, once. Nothing happens while some are missing.
  Task<> ClaimChest(PartType mode, Ref<Button> button);

  Subscriptions disposable;

 private:
  int location_ = 0;
};

/// The boss of a stage, standing there.
class ItemGraphicStage : public Component {
  FIELDS(Component, skelGraphic, scriptableSizeUnitCharacter)
  void Setup(const std::string& resource_character, Object& parent);

  Ref<SkeletonView> skelGraphic;
  Asset<ScriptableSizeUnitCharacter> scriptableSizeUnitCharacter;
};

/// A dot of the path that leads to a stage. It is seen once the player has come that far.
class ItemDotLinePath : public Component {
  FIELDS(Component, dotLine, effects)
  void OnHide() override { disposable_.Clear(); }
  /// With `customizeAnimation` the dots to the next stage wait for DoEnableDot.
  void Setup(PartType partType, int location, bool customizeAnimation);
  void DoEnableDot();

  Ref<Object> dotLine;
  Asset<ScriptableEffects> effects;

 private:
  Subscriptions disposable_;
};
