#pragma once
#include <string>
#include <utility>

#include "engine/core/Counted.h"
#include "engine/core/Observable.h"
#include "game/meta/SummonController.h"

/// One of the ways to pay for an offer: what a button stands for, and what is repeated.
struct SummonOrder {
  static constexpr int advert = -1;

  const SummonController::Offer* offer = nullptr;
  int option = advert;  // the place of its price

  bool IsAdvert() const { return option == advert; }
  /// An offer whose options are ranks.
  bool IsByRank() const;
  int Count() const;
  /// What it takes now: tickets, when they reach. Not for adverts.
  std::pair<std::string, int64_t> Price() const;
  bool CanPay() const { return !WhyNot(); }
  /// Tells whenever price or purse may have changed; that a wait is over it doesn't know.
  Observable<bool> CanPayRx() const;
  Refusal WhyNot() const;
  /// Pays, gives and saves. Without rewards nothing happened.
  SummonController::SummonResult Summon() const;
  /// The same, heard, and told to the statistics. What repeats by itself is neither.
  SummonController::SummonResult SummonByPress(const std::string& u_ad_id = "") const;
};

/// What the player has ticked for an offer. Its card and its result share them; they last as long as the menu.
struct SummonSettings : Counted {
  Rx<bool> skipsOpening, repeats;
};
