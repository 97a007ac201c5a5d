#pragma once
#include "backend/Allowance.h"
#include "backend/Backend.h"
#include "game/data/ProductCatalogue.h"

namespace backend {

/// Stands in for a store that takes money: whoever confirms a payment has paid, and it costs nothing. What was paid is
/// listed until the game says that the player has it.
class Store : public Department {
 public:
  /// `catalogue`: what it sells, see ReadCatalogue.
  Store(Database& db, const std::string& catalogue);

 private:
  Json Products(const Call& call);
  Json Buy(const Call& call);
  Json Open(const Call& call);
  Json Done(const Call& call);
  Json Cancel(const Call& call);
  Json Check(const Call& call);
  void Renew(const Call& call);
  std::string Sign(int64_t account, const std::string& purchase, const std::string& product) const;

  std::vector<CatalogueProduct> products_;
  std::string key_;                         // of its receipts
  Allowance purchases_{"purchases", 1000};  // of one account and day: nobody taps that often
};

}  // namespace backend
