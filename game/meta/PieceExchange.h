#pragma once
#include <string>

#include "engine/core/Observable.h"
#include "game/data/Enums.h"

struct ItemConfigItem;

/// Swaps pieces of a unit or of the castle for shared ones, several for each, and for gold. The rank says how many.
class PieceExchange {
 public:
  static PieceExchange OfUnit(const ItemConfigItem& unit);
  static PieceExchange OfTower(const std::string& index_tower);

  /// All of these go by how often it is done.
  int64_t Given(int64_t times) const { return times * given_; }
  int64_t Received(int64_t times) const { return times * received_; }
  int64_t Gold(int64_t times) const { return Received(times) * goldForEach_; }

  const std::string& Piece() const { return piece_; }
  const std::string& SharedPiece() const { return sharedPiece_; }
  /// How often the pieces allow it, and the room for shared ones; gold is another matter.
  Observable<int64_t> PossibleRx() const;
  bool CanExchange(int64_t times) const;
  /// Saves. False when it can't be done.
  bool Exchange(int64_t times) const;

 private:
  PieceExchange(const std::string& piece, RankType rank);
  int64_t Possible() const;

  std::string piece_, sharedPiece_;
  int64_t given_ = 0, received_ = 0, goldForEach_ = 0;
};
