#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Observable.h"
#include "game/app/Refusal.h"
#include "game/data/Columns.h"
#include "game/data/Formula.h"
#include "game/data/Rewards.h"

/// The pieces of the next step: how many are missing, and how many would be taken from what is there.
struct PieceNeed {
  int missing = 0;
  int piece = 0, sharePiece = 0;
  friend bool operator==(const PieceNeed&, const PieceNeed&) = default;
};

/// What one step of growth costs, of a unit, a promotion or a part of the castle: an amount of one item, and pieces, of
/// which the first kind is used up before the next one helps out.
class GrowthPrice {
 public:
  /// Of the step that leads on from `level`, which lies in `band`.
  template <class Band>
  GrowthPrice(const Band& band, int level)
      : GrowthPrice(
            band.levelup_item_ref, Formula::GetInitAddValue(band.levelup_cost_init, band.levelup_cost_add, level),
            {band.levelup_share_use_item_ref.begin(), band.levelup_share_use_item_ref.end()},
            Formula::GetInitAddValue(band.levelup_share_use_cost_init, band.levelup_share_use_cost_add, level)) {}

  bool IsHeld() const { return !WhyNotPay(); }
  /// Names the first item that is short.
  Refusal WhyNotPay() const;

  /// Those that are paid with: the item first, then the kinds of pieces.
  std::vector<std::string> Items() const;
  /// The number of the first of them that is of that kind.
  std::optional<int> ItemOfType(ItemType type) const;
  int TotalPieces() const;
  PieceNeed Need() const;

  struct Payment {
    Rewards spent;

    /// Tells the statistics what went into which growth.
    void Log(const std::string& reason, const std::string& reason_detail, int levelBefore) const;
  };
  /// Whoever pays has asked whether it is held.
  Payment Pay(const std::string& reason, const std::string& reason_detail) const;

 private:
  GrowthPrice(std::string item, double amount, std::vector<std::string> pieces, double pieceAmount);

  std::string item_;
  int64_t amount_;
  std::vector<std::string> pieces_;
  int64_t pieceAmount_;
};

/// Tells when the player's holdings of one of these items change.
Observable<std::vector<int64_t>> HoldingsOf(const std::vector<std::string>& items);
/// Of anything that one of the bands costs.
template <class Bands>
Observable<std::vector<int64_t>> HoldingsFor(const Bands& bands) {
  std::vector<std::string> items;
  for (const auto& band : bands)
    for (const std::string& item : GrowthPrice(band, 0).Items()) items.push_back(item);
  return HoldingsOf(items);
}
