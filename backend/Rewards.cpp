#include "backend/Rewards.h"

#include <algorithm>

#include "engine/base/Files.h"
#include "engine/base/FindContent.h"
#include "engine/base/Log.h"
#include "game/serialization/Csv.h"

namespace backend {

namespace {

/// How many of it a player can hold, by the games' own table.
int64_t MostOf(const std::string& item) {
  const std::string table = Files::Read(FindContent() / "tables/ItemConfig.csv").value_or("");
  CsvReader reader{LineReader(table)};
  const std::vector<std::string> columns = reader.ReadRecord().value_or(std::vector<std::string>{});
  while (const auto record = reader.ReadRecord()) {
    auto cell = [&](const char* name) { return record->at(std::ranges::find(columns, name) - columns.begin()); };
    if (cell("index_num") != item) continue;
    // Food is for the battle in which it was cooked; boxes would come unopened; the rest belongs to enemies.
    const std::string kind = cell("item_type");
    const bool isHeld =
        kind == "unitcard" ? cell("content_type") == "upgrade" : kind != "random_box" && kind != "tower";
    if (isHeld && cell("index_name") != "item_resource_food") return std::stoll(cell("amount_max"));
  }
  throw Error("the games know no present {}", item);
}

}  // namespace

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

/// A game notes in the save what that has got, and passes it over: in the list it stays, for his other saves. Older
/// games don't, so what they take is gone from there. But the same computer may ask again: the answer may have been
/// lost.
Json Rewards::Take(const Call& call) {
  const std::string device = db_.Run("select device from account where id=$1", {call.account}).Text(0, 0);
  const int64_t isInSave = call.form.Has("in_save");
  const auto done = db_.Run(
      "update reward set taken_by=case when cast($4 as bigint)=1 then null else $3 end, kept=0"
      " where account=$1 and code=$2 and (taken_by is null or taken_by=$3)",
      {call.account, call.form.Text("reward_code"), device, isInSave});
  return Reply(done.changed == 0 ? Code::invalidForm : Code::success);
}

void Rewards::Give(Database& db, const std::string& player, const std::string& item, int64_t amount, int64_t now) {
  if (const int64_t most = MostOf(item); amount < 1 || amount > most) throw Error("give 1 to {} of {}", most, item);
  const Json items{{{"reward_code", item}, {"reward_amount", amount}}};
  const auto done = db.Run("insert into reward(account, code, items) select id, $2, $3 from account where user_id=$1",
                           {player, std::to_string(now), items.dump()});
  if (done.changed == 0) throw Error("there is no such player");
}

/// Settings whose names begin so.
Json Rewards::Texts(const char* member, const std::string& prefix, int64_t now) {
  Json texts = Json::object();
  for (const auto& row : db_.Run("select name, value from setting").rows)
    if (row[0].starts_with(prefix)) texts[row[0].substr(prefix.size())] = row[1];
  return {{"result_code", Code::success}, {"time", now / 1000}, {member, texts}};
}

}  // namespace backend
