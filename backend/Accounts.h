#pragma once
#include "backend/Allowance.h"
#include "backend/Backend.h"
#include "backend/BadWords.h"

namespace backend {

/// Who a player is. He proves it with a secret code, of which only the hash is kept.
class Accounts : public Department {
 public:
  Accounts(Database& db, const BackendSettings& settings);
  /// Accounts whose time is over go for good.
  void TidyUp(int64_t now) override;

 private:
  Json SignIn(const Call& call);
  Json Create(const Call& call, const std::string& secret);
  Json Rename(const Call& call);
  Json AskToDelete(const Call& call);
  Json CancelDeletion(const Call& call);
  void Delete(int64_t account);

  BadWords badWords_;
  Allowance newOnes_{"new accounts", 200};  // of one address and day: a whole school may begin at once
};

}  // namespace backend
