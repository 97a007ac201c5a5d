#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "game/battle/units/IObjectBase.h"
#include "game/data/BuffShopConfig.h"

/// Changes stats for a while: each of its values stands under its own key in the stats of those it reaches, and 0 takes
/// its place at the end.
class BuffBase : public Counted {
 public:
  float duration() const { return durationRx.Get(); }
  virtual void OnBuffExpired() { cmdBuffExpired.Raise(); }

  int lv = 0;
  Rx<float> durationRx;  // seconds left
  Event<> cmdBuffExpired;
  Subscriptions disposable;  // its clocks and watches
};

/// One that applies the option of a shop to units and castles.
class ShopBuff : public BuffBase {
 public:
  explicit ShopBuff(const BuffShopConfigItem::Attribute& option) : att(&option) {}
  virtual bool IsBuffRunning() const { return duration() > 0; }
  /// Whether one of that kind is among its targets.
  bool Covers(CharacterType type) const;
  /// Stores its values; remembers whom it reached.
  void Apply(IObjectBase& target);
  void OnBuffExpired() override;
  void ForgetTargets() { targets_.clear(); }
  /// Those that still live.
  std::vector<IObjectBase*> Targets() const;
  /// Whose values count: of the stack or of the booster.
  virtual int StatLevel() const { return lv; }

  const BuffShopConfigItem::Attribute* att;

 private:
  std::vector<ObjectRef> targets_;
};

/// Bought in battle; each use of a running one makes it longer and stronger.
class CombatBuff : public ShopBuff {
 public:
  using ShopBuff::ShopBuff;
  bool IsBuffRunning() const override { return duration() > 0 || isUse; }
  bool CanBuy() const { return buyCountRx.Get() != useCountMaxRx.Get(); }
  /// One purchase.
  void AddQuantity();
  /// Uses one up. False when it ran already.
  bool UsePower();
  void OnBuffExpired() override;
  /// As if none had been bought yet.
  void BeginAnew();
  int StatLevel() const override { return stackBuffCountRx.Get(); }

  bool isUse = false, isBuyOnce = false;
  Rx<int> useCountRx, useCountMaxRx, buyCountRx;
  Rx<int> stackBuffCountRx{-1};  // uses before this one; -1 while it doesn't run
};

/// Bought outside of the battle; runs in frame time, also while the battle is paused.
class BoosterBuff : public ShopBuff {
 public:
  using ShopBuff::ShopBuff;
  void Setup(float seconds);
};
