#include "backend/Backend.h"

#include "backend/Accounts.h"
#include "backend/CloudSave.h"
#include "backend/Events.h"
#include "backend/Leaderboards.h"
#include "backend/Rewards.h"
#include "backend/Store.h"
#include "engine/base/Crypto.h"

namespace backend {

namespace {

// Clocks of home computers are wrong by hours; the key proves the game, the secret the player.
constexpr int64_t second = 1000, clockMayDiffer = 86'400 * second;

}  // namespace

Json Reply(Code code) { return {{"result_code", code}}; }

Backend::Backend(Database& db, const BackendSettings& settings, std::function<int64_t()> clock)
    : db_(db), gameCode_(settings.gameCode), key_(settings.key), iv_(settings.iv), clock_(std::move(clock)) {
  PrepareTables(db);
  departments_.push_back(std::make_unique<Accounts>(db, settings));
  departments_.push_back(std::make_unique<CloudSave>(db));
  departments_.push_back(std::make_unique<Leaderboards>(db, settings));
  departments_.push_back(std::make_unique<Rewards>(db));
  departments_.push_back(std::make_unique<Events>(db));
  departments_.push_back(std::make_unique<Store>(db, settings.catalogue));
}

Json Backend::Answer(const std::string& action, const Form& form, const std::string& address) try {
  if (form.Text("game_code") != gameCode_) return Reply(Code::invalidForm);
  for (const auto& department : departments_) {
    const auto found = department->Actions().find(action);
    if (found == department->Actions().end()) continue;
    Call call{.form = form, .now = clock_(), .address = address};
    if (found->second.whom == Department::For::game && !IsFromGame(call)) return Reply(Code::invalidKey);
    if (found->second.whom == Department::For::players) {
      call.account = AccountOf(form.Text("user_token"), call.now);
      if (call.account == 0) return Reply(Code::invalidToken);
    }
    return found->second.answer(call);
  }
  return Reply(Code::invalidForm);
} catch (const InvalidForm&) {
  return Reply(Code::invalidForm);
}

/// 0 when it is nobody's. Each account has one: who signs in elsewhere ends what runs here.
int64_t Backend::AccountOf(const std::string& token, int64_t now) {
  const std::string hash = Crypto::ToHex(Crypto::Sha256(token));
  const auto found = db_.Run("select id from account where token=$1 and token_end>$2", {hash, now});
  return found ? found.Int(0, 0) : 0;
}

/// The game sends the time, encrypted with a key that only it and the backend have.
bool Backend::IsFromGame(const Call& call) const {
  try {
    const std::string time = Crypto::Decrypt(Crypto::FromBase64(call.form.Text("auth_code")), key_, iv_);
    return std::abs(std::stoll(time) * second - call.now) <= clockMayDiffer;
  } catch (const std::exception&) {
    return false;
  }
}

void Backend::TidyUp() {
  for (const auto& department : departments_) department->TidyUp(clock_());
}

}  // namespace backend
