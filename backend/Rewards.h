#pragma once
#include "backend/Backend.h"

namespace backend {

/// What the house gives: presents for single players, and texts for the game.
class Rewards : public Department {
 public:
  explicit Rewards(Database& db);

 private:
  Json List(const Call& call);
  Json Take(const Call& call);
  Json Texts(const char* member, const std::string& prefix, int64_t now);
};

}  // namespace backend
