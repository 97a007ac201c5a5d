#include "backend/Rewards.h"

namespace backend {

Rewards::Rewards(Database& db) : Department(db) {
  Add("game/reward", [this](const Call& call) { return List(call); });
  Add("game/receive", [this](const Call& call) { return Take(call); });
  AddForAll("game/data", [this](const Call& call) { return Texts("game_data", "data.", call.now); });
  AddForAll("config/get", [this](const Call& call) { return Texts("config_data", "config.", call.now); });
}

Json Rewards::List(const Call& call) {
  Json list = Json::array();
  const auto found =
      db_.Run("select code, items from reward where account=$1 and taken_by is null order by code", {call.account});
  for (const auto& row : found.rows) list.push_back({{"reward_code", row[0]}, {"reward_data", Json::parse(row[1])}});
  return {{"result_code", Code::success}, {"reward_data", list}};
}

/// The computer that took it may ask again: the answer may have been lost.
Json Rewards::Take(const Call& call) {
  const std::string device = db_.Run("select device from account where id=$1", {call.account}).Text(0, 0);
  const auto done = db_.Run(
      "update reward set taken_by=$3 where account=$1 and code=$2 and (taken_by is null or taken_by=$3)",
      {call.account, call.form.Text("reward_code"), device});
  return Reply(done.changed == 0 ? Code::invalidForm : Code::success);
}

/// Settings whose names begin so.
Json Rewards::Texts(const char* member, const std::string& prefix, int64_t now) {
  Json texts = Json::object();
  for (const auto& row : db_.Run("select name, value from setting").rows)
    if (row[0].starts_with(prefix)) texts[row[0].substr(prefix.size())] = row[1];
  return {{"result_code", Code::success}, {"time", now / 1000}, {member, texts}};
}

}  // namespace backend
