#include "backend/CloudSave.h"

#include <algorithm>
#include <sstream>

#include "engine/base/Crypto.h"

namespace backend {

namespace {

constexpr size_t longestModel = 1 << 20;
constexpr int64_t largestSave = 8 << 20, mostParts = 100;
constexpr const char* coinPrefix = "coin:";  // in a draft; no model's name has a colon

/// Requests without one are an upload of their own.
int64_t UploadOf(const Call& call) { return call.form.Has("upload") ? call.form.Number("upload") : 0; }

/// Throws when the account keeps more than a save can be; then nothing of the transaction counts.
void RequireRoom(Connection& connection, int64_t account) {
  const auto models = connection.Run("select count(*), sum(length(data)) from model where account=$1", {account});
  const auto coins = connection.Run("select count(*) from coin where account=$1", {account});
  if (models.Int(0, 0) > mostParts || coins.Int(0, 0) > mostParts) throw InvalidForm("too many names");
  if (models.Int(0, 0) > 0 && models.Int(0, 1) > largestSave) throw InvalidForm("too much in all");
}

/// Only large parts can make more than a save, so whoever plays never waits for the sum. Another part may have ended
/// the upload meanwhile.
bool IsTooMuch(Database& db, int64_t account, const std::string& data) {
  if (data.size() <= largestSave / mostParts) return false;
  return db.Run("select coalesce(sum(length(data)), 0) from draft where account=$1", {account}).Int(0, 0) > largestSave;
}

/// The wanted ones of the rows; an empty list when nothing is kept.
Json Wanted(const Result& found, const std::string& names, bool areNumbers) {
  Json wanted = Json::object();
  std::stringstream list(names);
  for (std::string name; std::getline(list, name, ',');)
    for (const auto& row : found.rows)
      if (row[0] == name) areNumbers ? wanted[name] = std::stoll(row[1]) : wanted[name] = row[1];
  return wanted.empty() ? Json::array() : wanted;
}

}  // namespace

CloudSave::CloudSave(Database& db) : Department(db) {
  Add("game/save", [this](const Call& call) { return SaveModel(call); });
  Add("game/get", [this](const Call& call) { return GetModels(call); });
  Add("coin/save", [this](const Call& call) { return SaveCoin(call); });
  Add("coin/get", [this](const Call& call) { return GetCoins(call); });
}

Json CloudSave::SaveModel(const Call& call) {
  const std::string &name = call.form.Name("game_key"), &data = call.form.Text("game_data", longestModel);
  const int64_t size = call.form.Has("upload") ? call.form.Number("upload_size") : 1;
  if (size < 1 || size > mostParts) return Reply(Code::invalidForm);
  return AddToDraft(call, name, data) < size ? Reply(Code::success) : TakeOver(call);
}

/// How many parts of the upload are here now. One runs at a time: what is there of older ones is left over, and what
/// comes of them when a newer one has begun is late.
int64_t CloudSave::AddToDraft(const Call& call, const std::string& name, const std::string& data) {
  const int64_t upload = UploadOf(call);
  db_.Run(
      "insert into draft values($1, $2, $3, $4) on conflict(account, upload, name) do update set data=excluded.data",
      {call.account, upload, name, data});
  int64_t parts = 0, newest = upload;
  const auto all =
      db_.Run("select upload, count(nullif(name, '')) from draft where account=$1 group by upload", {call.account});
  for (size_t row = 0; row < all.rows.size(); ++row) {
    newest = std::max(newest, all.Int(row, 0));
    if (all.Int(row, 0) == upload) parts = all.Int(row, 1);
  }
  if (all.rows.size() > 1 && upload != 0)
    db_.Run("delete from draft where account=$1 and upload<$2", {call.account, newest});
  if (newest > upload && upload != 0) throw InvalidForm("a newer upload has begun");
  if (parts > mostParts || IsTooMuch(db_, call.account, data)) {
    db_.Run("delete from draft where account=$1", {call.account});
    throw InvalidForm("more than a save can be");
  }
  return parts;
}

/// A player who has signed in elsewhere meanwhile is refused. Each model's last text of the five days before on which
/// it changed is kept.
Json CloudSave::TakeOver(const Call& call) {
  const std::string token = Crypto::ToHex(Crypto::Sha256(call.form.Text("user_token")));
  const int64_t upload = UploadOf(call), today = call.now / day;
  bool isHis = false;
  auto replace = [&](Connection& connection) {
    isHis = connection
                .Run(
                    "update account set saver=case when save='' then device else save end where id=$1 and token=$2"
                    " and (cast($3 as bigint)=0 or not exists(select 1 from draft where account=$1 and upload>$3))",
                    {call.account, token, upload})
                .changed;
    if (!isHis) return;
    connection.Run(
        "insert into model_old(account, name, day, data) select m.account, m.name, m.day, m.data from model m, draft d"
        " where m.account=$1 and m.day<$3 and d.account=$1 and d.upload=$2 and d.name=m.name and d.data<>m.data"
        " on conflict do nothing",
        {call.account, upload, today});
    connection.Run(
        "delete from model_old where account=$1 and day<=(select o.day from model_old o where o.account=$1"
        " and o.name=model_old.name order by o.day desc limit 1 offset 5)",
        {call.account});
    connection.Run(
        "insert into model(account, name, day, data) select account, name, cast($3 as bigint), data from draft"
        " where account=$1 and upload=$2 and name<>'' and name not like 'coin:%' on conflict(account, name)"
        " do update set day=excluded.day, data=excluded.data where model.data<>excluded.data",
        {call.account, upload, today});
    connection.Run(
        "insert into coin(account, code, amount) select account, substr(name, 6), cast(data as bigint) from draft"
        " where account=$1 and upload=$2 and name like 'coin:%' on conflict(account, code)"
        " do update set amount=excluded.amount",
        {call.account, upload});
    // Presents that this computer took are in its save. What another one took and never brought here waits again.
    connection.Run(
        "update reward set kept=1, taken_by=case when taken_by=(select device from account where id=$1) then taken_by"
        " else null end where account=$1 and kept=0",
        {call.account});
    connection.Run("delete from draft where account=$1 and upload<=$2", {call.account, upload});
    // Without a name: what comes late must not take its place.
    if (upload != 0) connection.Run("insert into draft values($1, $2, '', '')", {call.account, upload});
    RequireRoom(connection, call.account);
  };
  try {
    db_.Transact(replace);
  } catch (const InvalidForm&) {
    db_.Run("delete from draft where account=$1 and upload=$2", {call.account, upload});
    throw;
  }
  return Reply(isHis ? Code::success : Code::invalidToken);
}

Json CloudSave::GetModels(const Call& call) {
  const auto found = db_.Run("select name, data from model where account=$1", {call.account});
  return {{"result_code", Code::success}, {"game_data", Wanted(found, call.form.Text("game_key", 10'000), false)}};
}

Json CloudSave::GetCoins(const Call& call) {
  const auto found = db_.Run("select code, amount from coin where account=$1", {call.account});
  return {{"result_code", Code::success}, {"coin_data", Wanted(found, call.form.Text("coin_code", 10'000), true)}};
}

/// A difference only counts against the amount that it was made for, so none is added twice.
Json CloudSave::SaveCoin(const Call& call) {
  const std::string& code = call.form.Name("coin_code");
  const int64_t held = call.form.Number("coin_amount");
  int64_t wanted = 0;
  if (__builtin_add_overflow(held, call.form.Number("change_coin"), &wanted)) return Reply(Code::invalidForm);
  if (call.form.Has("upload")) {
    const auto now = db_.Run("select amount from coin where account=$1 and code=$2", {call.account, code});
    if ((now ? now.Int(0, 0) : 0) != held) return Reply(Code::invalidForm);
    AddToDraft(call, coinPrefix + code, std::to_string(wanted));
    return Reply(Code::success);
  }
  if (db_.Run("select count(*) from coin where account=$1 and code<>$2", {call.account, code}).Int(0, 0) >= mostParts)
    return Reply(Code::invalidForm);
  const auto done = held == 0 ? db_.Run(
                                    "insert into coin values($1, $2, $3) on conflict(account, code)"
                                    " do update set amount=excluded.amount where coin.amount=0",
                                    {call.account, code, wanted})
                              : db_.Run("update coin set amount=$3 where account=$1 and code=$2 and amount=$4",
                                        {call.account, code, wanted, held});
  return Reply(done.changed == 0 ? Code::invalidForm : Code::success);
}

}  // namespace backend
