#pragma once
#include "backend/Backend.h"

namespace backend {

/// What the house gives: presents for single players, and texts for the game.
class Rewards : public Department {
 public:
  explicit Rewards(Database& db);
  /// A present that the player finds in his settings. Throws when he isn't there, and for what no game could give him.
  static void Give(Database& db, const std::string& player, const std::string& item, int64_t amount, int64_t now);

 private:
  Json List(const Call& call);
  Json Take(const Call& call);
  Json Texts(const char* member, const std::string& prefix, int64_t now);
};

}  // namespace backend
