/*
 * Declares a viewer that picks which stats to show for units and castles, and the item that shows
 * one of them. After its setup an item keeps its number current and follows its owner without the
 * viewer.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/EffectEnums.h"
#include "game/data/StatEnums.h"
#include "game/devtools/viewers/BattleViewer.h"

class TowerBase;

/// Writes some stats of units and castles over them, as they are right now.
class StatViewerController : public BattleViewer {
 public:
  void OnStart() override;

  // Read when somebody spawns or a stage has loaded; turning it off doesn't remove lines already
  // shown.
  static inline Rx<bool> isStatViewRx;

 private:
  bool IsOn() const override { return isStatViewRx.Get(); }
  void Watch(UnitBase& unit) override;
  void WatchTower(TowerBase& tower);
  void Show(IObjectBase& owner, CharacterPartType part, const std::vector<GroupStatType>& stats);
};

class ItemStatView : public ViewerItem {
  FIELDS(ViewerItem, iconStat, localizedName, txtStatValue)
  void Setup(GroupStatType groupType, const Observable<double>& statRx, IObjectBase& owner, CharacterPartType part,
             Vec2 offset);

  Ref<Image> iconStat;
  Ref<LocalizedText> localizedName;
  Ref<Label> txtStatValue;
};
