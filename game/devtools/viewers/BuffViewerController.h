#pragma once
#include "engine/ui/Widgets.h"
#include "game/data/BuffShopConfig.h"
#include "game/devtools/viewers/BattleViewer.h"

/// Lists the buffs of every unit beside it, combat buffs upwards and boosters downwards.
class BuffViewerController : public BattleViewer {
 public:
  void OnStart() override;
  void ResetView() override;

  static inline Rx<bool> isBuffViewerRx;

 private:
  bool IsOn() const override { return isBuffViewerRx.Get(); }
  void Watch(UnitBase& unit) override;
  void ShowAll();
  void ShowRows(IObjectBase& unit);

  std::vector<ObjectRef> units_;
};

/// One buff: whom it favours, its picture and what it changes.
class ItemBuffViewer : public ViewerItem {
  FIELDS(ViewerItem, srBgAlly, srBgEnemy, srBuffUp, srBuffDown, imgBg, imgStatus, imgIcon, txtStat, good, bad)
  void Setup(const BuffShopConfigItem::Attribute& att, int level, IObjectBase& unit, Vec2 offset);

  Picture srBgAlly, srBgEnemy, srBuffUp, srBuffDown;
  Ref<Image> imgBg, imgStatus, imgIcon;
  Ref<Label> txtStat;
  Color good, bad;
};
