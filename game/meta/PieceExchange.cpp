/*
 * Trades pieces for shared ones at rates that the constructor reads once from the tables. An
 * exchange holds just names and rates; what the player owns is asked afresh each time, so one
 * object stays valid while amounts change. Possible weighs pieces against room, CanExchange adds
 * the gold, and Exchange checks both again before it pays, grants, saves and uploads.
 */
#include "game/meta/PieceExchange.h"

#include <algorithm>

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/meta/ItemController.h"
#include "game/meta/RewardController.h"
#include "game/meta/UnitController.h"
#include "game/meta/UpgradeController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/PlayerModelManager.h"

namespace {

const std::string reason = "Combine";

std::string GoldItem() { return CurrencyTypeExtension::ToItemIndex(CurrencyType::gold); }

}  // namespace

PieceExchange::PieceExchange(const std::string& piece, RankType rank) : piece_(piece) {
  const auto rule = GetConfig<GeneralConfig>().GetExchangeSharedUnitPiece(rank);
  if (rule.item_ref.empty()) throw Error("GeneralConfig doesn't say what {} can be swapped for", piece);
  sharedPiece_ = rule.item_ref;
  given_ = rule.piecesPaid;
  received_ = rule.piecesGot;
  // The gold price goes by the rank of the shared piece and is paid for each one received, not for
  // each piece given.
  goldForEach_ = GetConfig<GeneralConfig>().GetExchangeUnitPiecePerGold(GetRow<ItemConfig>(sharedPiece_).rank);
}

PieceExchange PieceExchange::OfUnit(const ItemConfigItem& unit) {
  return {UnitController::GetAttribute(unit.index_num).unitpiece_item_ref, unit.rank};
}

PieceExchange PieceExchange::OfTower(const std::string& index_tower) {
  const std::string& piece = UpgradeController::GetAttribute(index_tower).towerpiece_item_ref;
  return {piece, GetRow<ItemConfig>(piece).rank};
}

int64_t PieceExchange::Possible() const {
  // Rates of zero would divide by zero below.
  if (given_ <= 0 || received_ <= 0) return 0;
  // What doesn't fit any more would be lost, and paid for.
  const int64_t room = GetRow<ItemConfig>(sharedPiece_).amount_max - ItemController::GetAmount(sharedPiece_);
  // With 47 pieces, 5 given for 2 and room for 7, it is min(9, 3) = 3. An amount above the maximum
  // makes the room negative, hence the floor of 0.
  return std::max<int64_t>(0, std::min(ItemController::GetAmount(piece_) / given_, room / received_));
}

Observable<int64_t> PieceExchange::PossibleRx() const {
  // Either amount can change the answer. The lambda keeps its own copy of the exchange, so the
  // observable may outlive this object.
  return Combine(ItemController::GetAmountRx(piece_), ItemController::GetAmountRx(sharedPiece_))
      .Map([exchange = *this] { return exchange.Possible(); });
}

bool PieceExchange::CanExchange(int64_t times) const {
  return times > 0 && times <= Possible() && ItemController::IsEnoughItem(GoldItem(), Gold(times));
}

bool PieceExchange::Exchange(int64_t times) const {
  if (!CanExchange(times)) return false;
  ItemController::Cost(piece_, Given(times), reason);
  ItemController::Cost(GoldItem(), Gold(times), reason);
  RewardController::Reward(sharedPiece_, static_cast<double>(Received(times)));
  // Reward just marks its model as unsaved. Saving after both costs and the gain puts them on the
  // disk together, before the upload starts.
  RewardController::Save();
  PlayerModelManager::instance->UploadPlayerData().Detach();
  for (const auto& [item, amount] : {std::pair{piece_, Given(times)}, std::pair{sharedPiece_, Received(times)}})
    CloudServicesController::LogEventResourceItem(
        {.isGet = false, .item = item, .amount = amount, .resource_result = reason, .reason = reason});
  return true;
}
