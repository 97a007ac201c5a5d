#pragma once
#include "backend/Backend.h"

namespace backend {

/// Copies of the players' saves and of their currencies.
///
/// The requests of one upload name it, and how many they are: what they bring takes the old save's place when the last
/// one has come. So nobody ever finds half of an upload. Requests that name none count at once.
///
/// A save of the game has 24 models and 35 currencies, with less than 1 MB together. There is room for a few times
/// that.
class CloudSave : public Department {
 public:
  explicit CloudSave(Database& db);

 private:
  Json SaveModel(const Call& call);
  Json GetModels(const Call& call);
  Json SaveCoin(const Call& call);
  Json GetCoins(const Call& call);
  int64_t AddToDraft(const Call& call, const std::string& name, const std::string& data);
  Json TakeOver(const Call& call);
};

}  // namespace backend
