#pragma once
#include <string>

#include "engine/core/Observable.h"
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"

/// An item's icon with an amount: a fixed one, one that changes, or what the player holds. The last Setup counts.
class MyItemQuantity : public Component {
  FIELDS(Component, txtAmount, icon)
  void Setup(const std::string& item_index, int64_t amount, const std::string& strBeforeAmount = {});
  void Setup(const std::string& item_index, const Observable<int64_t>& amountRx);
  void Setup(const std::string& item_index, const Observable<int>& amountRx);
  void Setup(CurrencyType type);

  Ref<Label> txtAmount;
  Ref<Image> icon;

 private:
  void ShowIcon(const std::string& item_index);
  Subscriptions disposable_;
};

/// The picture of an item, by its reference. None, with a line in the log, when there is no such item.
Picture LoadItemIcon(const std::string& item_index);

/// How the menu writes what the player holds: gold in short from 1,000 on (1.2M), anything else in full (1,234,567).
std::string HeldAmountText(CurrencyType type, int64_t amount);
