#pragma once
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/battle/units/BuffBase.h"
#include "game/data/StatEnums.h"

/// A unit's or a castle's row of the console, with the buffs that reach it. It is bound anew to one after the other.
class ConsoleItem : public Component {
  FIELDS(Component, parentStat, parentTextBuff, itemTextBuff)

  Ref<Object> parentStat, parentTextBuff;
  Template itemTextBuff;

  /// As players read it.
  static std::string StatText(GroupStatType type, double value);

 protected:
  void ApplyBuff(CharacterType type);

  Subscriptions disposable;  // for as long as it shows the same one
};

/// One buff: what it changes, and how long it still lasts.
class ConsoleItemTextBuff : public Component {
  FIELDS(Component, txt)
  void Setup(int indexNum, ShopBuff& running);
  bool Shows(const ShopBuff& other) const { return buff_.Get() == &other; }

  Ref<Label> txt;

 private:
  std::string Text(const std::string& name) const;
  Keep<ShopBuff> buff_;
};
