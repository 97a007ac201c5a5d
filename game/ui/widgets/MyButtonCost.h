#pragma once
#include <string>

#include "engine/core/Action.h"
#include "game/app/LocalizedText.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/ui/widgets/MyItemQuantity.h"

/// A button with what it does and what that costs. It doesn't judge: its screen asks whether the player can pay, and
/// says so when he can't. The last Setup counts.
class MyButtonCost : public Component {
  FIELDS(Component, btn, localizedText, itemQuantity)
  using OnClick = Action<Ref<Button>>;

  /// The amount is a number or an observable one. An empty key leaves the label as it is.
  template <class Amount>
  void Setup(const std::string& item_index, const Amount& amount, OnClick OnEventClick,
             const std::string& localizedKey) {
    Bind(std::move(OnEventClick), localizedKey);
    itemQuantity->Setup(item_index, amount);
  }
  template <class Amount>
  void Setup(CurrencyType type, const Amount& amount, OnClick OnEventClick, const std::string& localizedKey) {
    Setup(CurrencyTypeExtension::ToItemIndex(type), amount, std::move(OnEventClick), localizedKey);
  }

  Ref<Button> btn;
  Ref<LocalizedText> localizedText;
  Ref<MyItemQuantity> itemQuantity;

 private:
  void Bind(OnClick OnEventClick, const std::string& localizedKey);
  Subscriptions disposable_;
};
