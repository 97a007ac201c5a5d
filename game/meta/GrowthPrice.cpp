/*
 * Turns a step's cost into whole amounts and checks, describes and pays it from the player's
 * holdings. The constructor tidies the input, and the other methods rely on that. Whoever grows
 * something asks WhyNotPay, then calls Pay, and can pass on what was spent with Log. Need
 * foretells how pieces would be split, without taking them.
 */
#include "game/meta/GrowthPrice.h"

#include "game/base/StaticUtilsMath.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/meta/ItemController.h"
#include "game/services/CloudServicesController.h"

namespace {

ItemType TypeOf(const std::string& item) { return GetRow<ItemConfig>(item).item_type; }
bool IsShared(const std::string& item) { return TypeOf(item) == ItemType::share_unitpiece; }
bool IsPiece(const std::string& item) {
  return IsOneOf(TypeOf(item), {ItemType::unitpiece, ItemType::share_unitpiece, ItemType::towerpiece});
}

}  // namespace

GrowthPrice::GrowthPrice(std::string item, double amount, std::vector<std::string> pieces, double pieceAmount)
    : item_(std::move(item)), amount_(item_ == NONE_STR ? 0 : StaticUtils::ToWhole(amount)) {
  for (const std::string& piece : pieces)
    if (piece != NONE_STR) AddOnce(pieces_, piece);
  // Without kinds the amount has to be 0: if pieces were short, WhyNotPay would call front() on an
  // empty list.
  pieceAmount_ = pieces_.empty() ? 0 : StaticUtils::ToWhole(pieceAmount);
}

Refusal GrowthPrice::WhyNotPay() const {
  if (item_ != NONE_STR && !ItemController::IsEnoughItem(item_, amount_)) return ItemController::Lacking(item_);
  return ItemController::IsEnoughItem(pieces_, pieceAmount_) ? Refusal() : ItemController::Lacking(pieces_.front());
}

std::vector<std::string> GrowthPrice::Items() const {
  std::vector<std::string> items;
  if (item_ != NONE_STR) items.push_back(item_);
  for (const std::string& piece : pieces_) AddOnce(items, piece);
  return items;
}

std::optional<int> GrowthPrice::ItemOfType(ItemType type) const {
  for (const std::string& item : Items())
    if (TypeOf(item) == type) return GetRow<ItemConfig>(item).index_num;
  return std::nullopt;
}

int GrowthPrice::TotalPieces() const {
  bool isPaidInPieces = item_ != NONE_STR && IsPiece(item_);
  // The amount is shared by the kinds, so it counts once however many of them are pieces.
  bool takesPieces = std::any_of(pieces_.begin(), pieces_.end(), IsPiece);
  return static_cast<int>((isPaidInPieces ? amount_ : 0) + (takesPieces ? pieceAmount_ : 0));
}

PieceNeed GrowthPrice::Need() const {
  PieceNeed need{.missing = TotalPieces()};
  for (const std::string& item : Items()) {
    if (!IsPiece(item)) continue;
    // The upper bound keeps missing from falling below 0. Of 10 pieces, with 6 of the unit's and 3
    // shared ones held, 6 and 3 are taken and 1 is missing.
    int taken = static_cast<int>(std::clamp<int64_t>(ItemController::GetAmount(item), 0, need.missing));
    (IsShared(item) ? need.sharePiece : need.piece) += taken;
    need.missing -= taken;
  }
  return need;
}

GrowthPrice::Payment GrowthPrice::Pay(const std::string& reason, const std::string& reason_detail) const {
  Payment payment;
  auto pay = [&](const std::string& item, int64_t amount) {
    ItemController::Cost(item, amount, reason, reason_detail);
    payment.spent[item] += amount;
  };
  if (item_ != NONE_STR) pay(item_, amount_);
  int64_t left = pieceAmount_;
  for (const std::string& piece : pieces_) {
    // With 10 to pay and 6 and 9 held, the first kind gives 6 and the second 4. A kind that is no
    // longer needed is entered with 0.
    int64_t taken = std::min(left, ItemController::GetAmount(piece));
    pay(piece, taken);
    left -= taken;
  }
  return payment;
}

void GrowthPrice::Payment::Log(const std::string& reason, const std::string& reason_detail, int levelBefore) const {
  for (const auto& [item, amount] : spent)
    CloudServicesController::LogEventResourceItem({.isGet = false,
                                                   .item = item,
                                                   .amount = amount,
                                                   .resource_result = reason,
                                                   .reason = reason,
                                                   .reason_detail = reason_detail,
                                                   .levelBefore = levelBefore});
}

Observable<std::vector<int64_t>> HoldingsOf(const std::vector<std::string>& items) {
  std::vector<std::string> watched;
  std::vector<Observable<int64_t>> holdings;
  for (const std::string& item : items)
    if (AddOnce(watched, item)) holdings.push_back(ItemController::GetAmountRx(item));
  return Combine(std::move(holdings));
}
