#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Observable.h"
#include "game/app/Refusal.h"

/// What the player holds of each item, wherever it is kept, and the way to spend it. Whatever names an item that the
/// tables don't have throws before anything has changed.
namespace ItemController {

/// 0 for things that are not held as amounts, -1 for food: that is the castle's, in battle.
int64_t GetAmount(const std::string& itemRef);
/// Also of unit cards. Throws for things that are not held as amounts.
Observable<int64_t> GetAmountRx(const std::string& item_ref);

/// Never of things that are not held as amounts.
bool IsEnoughItem(const std::string& item_ref, int64_t valRequire);
bool IsEnoughItem(int index_num, int64_t valRequire);
/// Of all of them together; "none" and repetitions don't count.
bool IsEnoughItem(const std::vector<std::string>& items, int64_t totalValRequire);
/// That he hasn't enough of it.
Refusal Lacking(const std::string& item_ref);
Refusal WhyNotPay(const std::string& item_ref, int64_t price);

/// Takes it at once, bought gems and gold before earned ones. Whoever charges asks first whether there is enough. The
/// next save writes it, with what was bought. Without `reason` the statistics don't hear of it.
void Cost(const std::string& item_ref, int64_t costVal, const std::string& reason,
          const std::string& reason_detail = "");

}  // namespace ItemController
