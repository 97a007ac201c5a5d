#pragma once
#include <vector>

#include "engine/core/Observable.h"
#include "game/data/Enums.h"
#include "game/data/StatEnums.h"

/// One stat of a unit or castle, put together from what its sources contribute. Each source has a key of its own, so it
/// can be replaced, or taken back by storing 0, without touching the others. How the keys of a group combine stands in
/// one table in the source file.
class StatParam {
 public:
  struct Factor {
    StatType type;
    double value = 0;
    double multiplier = 1, limitMultiplier = 1;

    /// 1 at least, and no more than the limit: a multiplier counts only after its limit was raised too.
    double FormulaMultiplier() const;
  };

  explicit StatParam(GroupStatType group = GroupStatType::undefined) : group_(group) {}

  GroupStatType group() const { return group_; }
  double GetFinalValue() const { return finalValueRx.Get(); }
  const Observable<double>& GetFinalValueRx() const { return finalValueRx; }
  const std::vector<Factor>& GetFactors() const { return factors_; }

  /// In place of what the key held. Without `updateStat` the final value waits for the next UpdateStat.
  void AddOrUpdateStat(StatType type, double val, bool updateStat);
  void UpdateStat();
  void Reset();

  double GetMultiplier(StatType type) const;
  /// `limit` -1 leaves the limit as it is.
  void SetMultiplier(StatType type, double multiplier, double limit);

  // What developers see: the value without help, what raises it and what lowers it.
  double GetBaseStat() const;
  double GetBuffStat() const;
  double GetDebuffStat() const;

  Rx<double> finalValueRx;

 private:
  struct Sums {
    double flat = 0, increase = 0, decrease = 0;
  };
  Sums Add() const;
  Factor& Find(StatType type);

  GroupStatType group_;
  std::vector<Factor> factors_;
};
