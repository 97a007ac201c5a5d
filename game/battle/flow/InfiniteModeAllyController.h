#pragma once
#include "game/battle/flow/AllyController.h"

/// Cards raise the limit of units. Between waves the units go home and wait there for the choice of cards.
class InfiniteModeAllyController : public AllyController {
 public:
  void OnStart() override;

  Observable<int> GetUnitMaxLimitRx() override { return unitMaxLimitRx; }
  void AddUnitMaxLimit(int val) override;
  void LoadAlly() override;
  /// Afresh each time: cards change them.
  Stats GetAllStat(const ItemConfigItem& itemCfg, int levelCustom, StatSources sources) override;

  Rx<int> unitMaxLimitRx;

 private:
  void OnAlliesReturn();
  void OnAlliesMove();
};
