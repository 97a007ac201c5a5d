#pragma once
#include <concepts>

#include "game/app/LocalizedText.h"

/// What speaks against something that the player wants; false when nothing does. A rule gives it, and button, hint and
/// deed ask that rule, so that none of them can say anything else:
///
///   Refusal DeckController::WhyNotBuyDeck(int deck) {
///     if (deck > FirstLocked()) return "text_deck_is_locked";
///     return ItemController::WhyNotPay("item_resource_gem", 300);
///   }
///   if (Refuse(DeckController::WhyNotBuyDeck(3))) return;
struct Refusal {
  Refusal() = default;
  template <std::convertible_to<std::string> Key>
  Refusal(Key&& text, TextParameters its = {})
      : key(std::forward<Key>(text)), parameters(std::move(its)), isThere(true) {}
  /// Nobody has to be told: he sees it.
  static Refusal Silent() { return ""; }
  /// He hasn't enough of it.
  static Refusal Lacking(std::string item, std::string key = "") {
    Refusal why(std::move(key));
    why.lacking = std::move(item);
    return why;
  }
  explicit operator bool() const { return isThere; }

  std::string key;  // of a text for the player; empty where there is nothing to say
  TextParameters parameters;
  std::string lacking;  // the item that is short, where that is it: screens may lead to where it is had
  bool isThere = false;
};

/// Tells the player why not. True when there was something against it. Without a text the button shakes, if one is
/// given.
bool Refuse(const Refusal& why, Object* button = nullptr);
