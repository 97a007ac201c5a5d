#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "game/app/ObjectPool.h"
#include "game/devtools/battle/ConsoleItem.h"

class UnitBase;

/// One stat of a unit, in its parts.
class ConsoleItemStat : public Component {
  FIELDS(Component, imgIcon, txtStatName, txtBaseValue, txtBuffValue, txtDebuffValue, txtTotalValue)
  void UpdateStat(GroupStatType statType, double baseVal, double buffVal, double debuffVal, double totalVal);

  Ref<Image> imgIcon;
  Ref<Label> txtStatName, txtBaseValue, txtBuffValue, txtDebuffValue, txtTotalValue;
};

/// A unit on the field. After its death the row stands still for a second.
class ConsoleItemUnit : public ConsoleItem {
  FIELDS(ConsoleItem, txtNumberMark, txtName, txtHP, txtShield, txtFinalCritDmg, imgIcon, barHP, barShield, btnExpand,
         btnCopy, btnKill, btnUnlimitHP, parentDetail, itemStat, monster)
  static constexpr float HEIGHT_DEFAULT = 150, HEIGHT_EXPAND = 800;

  void Setup(UnitBase& spawned, const std::string& item_index, int number);
  /// A second after its unit has fallen, or as soon as it has left.
  bool IsOver() const;

  Ref<Label> txtNumberMark, txtName, txtHP, txtShield, txtFinalCritDmg;
  Ref<Image> imgIcon;
  Ref<Slider> barHP, barShield;
  Ref<Button> btnExpand, btnCopy, btnKill, btnUnlimitHP;
  Ref<Object> parentDetail;
  Template itemStat;
  Picture monster;  // in place of an enemy's own icon

  Ref<UnitBase> unit;
  Rx<bool> isExpandRx;

 private:
  void ApplyBar();
  void ApplyStat();
  void ApplyButtonEvent();
  void ApplyObservable();
  std::optional<double> fallenAt_;
};

/// The console's page of units: a row for each on the field, of either side.
class ConsoleContentUnit : public Component {
  FIELDS(Component, pool, parentAlly, parentMonster)
  void OnStart() override;
  void OnUnitSpawn(UnitBase& unit, const std::string& item_index);
  /// No row stays: a stage begins.
  void ResetAll();

  Ref<ObjectPool> pool;  // "unit"
  Ref<Object> parentAlly, parentMonster;
  std::vector<Ref<ConsoleItemUnit>> spawnedUnits;
  static inline std::map<TeamType, int> dicUnitSpawned;  // rows so far, over all battles: the next one's number

 private:
  void DropThoseWhoLeft();
};
