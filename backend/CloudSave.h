#pragma once
#include "backend/Backend.h"

namespace backend {

/// Copies of the players' saves and of their currencies.
///
/// The requests of one upload name it, and how many they are: what they bring takes the old save's place when the last
/// one has come. So nobody ever finds half of an upload. Requests that name none count at once.
class CloudSave : public Department {
 public:
  explicit CloudSave(Database& db);

 private:
  Json SaveModel(const Call& call);
  Json GetModels(const Call& call);
  Json SaveCoin(const Call& call);
  Json GetCoins(const Call& call);
  void Keep(const Call& call, const std::string& name, const std::string& data);
  Json TakeOver(const Call& call, int64_t upload);
};

}  // namespace backend
