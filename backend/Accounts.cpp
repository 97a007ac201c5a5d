/*
 * Signs players in, renames them and takes their accounts away when they ask. A sign-in finds the
 * row by user_id, compares the secret's hash, then refuses, creates or renews it. The token it
 * hands out is stored only as a hash, which later requests are matched against. Deletion is a time
 * in out_time: 0 means none is asked for, a later one can still be called off, and once it has
 * come SignIn or TidyUp erases the rows.
 */
#include "backend/Accounts.h"

#include <cstring>

#include "engine/base/Crypto.h"

namespace backend {

namespace {

constexpr int64_t second = 1000, tokenLives = 30 * day;

std::string Hash(const std::string& text) { return Crypto::ToHex(Crypto::Sha256(text)); }

struct Token {
  // The order matters: hash is made from text, and members are initialised as they are declared.
  std::string text = Crypto::ToHex(Crypto::Random(16)), hash = Hash(text);
};

/// A game that signs in, and its save. That has a new name each time, behind the one before: a copy of the save that
/// was left behind knows only older ones.
struct SignedIn {
  // Of "a b c" the save is "c". Without a blank rfind gives npos, and npos + 1 wraps to 0, so the
  // whole text is taken.
  explicit SignedIn(const Call& call)
      : device(call.form.Has("device") ? call.form.Text("device") : ""),
        saves(call.form.Has("saves") ? call.form.Text("saves") : device),
        save(saves.substr(saves.rfind(' ') + 1)) {}
  /// Older games named their device alone.
  bool Knows(const std::string& saver) const { return saver == device || saves.find(saver) != saves.npos; }

  std::string device, saves, save;
};

Json Welcome(Code code, const Token& token, const std::string& nickname, bool isSavedElsewhere) {
  return {{"result_code", code},
          {"user_data",
           {{"user_token", token.text}, {"nickname", nickname}, {"saved_elsewhere", isSavedElsewhere ? 1 : 0}}}};
}

}  // namespace

Accounts::Accounts(Database& db, const BackendSettings& settings) : Department(db), badWords_(settings.badWords) {
  AddForGame("user/info", [this](const Call& call) { return SignIn(call); });
  AddForGame("user/cancel", [this](const Call& call) { return CancelDeletion(call); });
  Add("user/nick", [this](const Call& call) { return Rename(call); });
  Add("user/out", [this](const Call& call) { return AskToDelete(call); });
}

Json Accounts::SignIn(const Call& call) {
  const std::string &user = call.form.Name("user_id"), secret = Hash(call.form.Text("secret"));
  const auto known = db_.Run(
      "select secret, id, nickname, ban_end, ban_reason, out_asked, out_time, device, saver from account"
      " where user_id=$1",
      {user});
  if (!known) return Create(call, secret);
  // Before the ban and the deletion, so that a wrong secret learns nothing of them.
  if (!Crypto::IsSame(known.Text(0, 0), secret)) return Reply(Code::invalidKey);

  const int64_t account = known.Int(0, 1), banEnd = known.Int(0, 3), outTime = known.Int(0, 6);
  const std::string& nickname = known.Text(0, 2);
  if (banEnd > call.now)
    return {{"result_code", Code::banned},
            {"reason", known.Text(0, 4)},
            {"end_time", banEnd / second},
            {"nickname", nickname}};
  if (outTime > call.now)
    return {{"result_code", Code::deleted},
            {"request_time", known.Int(0, 5) / second},
            {"out_time", outTime / second},
            {"nickname", nickname}};
  // The time has come but TidyUp has not. If Delete finds the deletion called off, the row stays,
  // the insert in Create conflicts, and SignIn runs again.
  if (outTime != 0) {
    Delete(account);
    return Create(call, secret);
  }

  const Token token;
  const SignedIn here(call);
  const std::string& saver = known.Text(0, 8);
  const bool isSavedHere = !saver.empty() && here.Knows(saver);
  // If saver is "a" and the game brings "a b", saver becomes "b". A copy with only "a" then
  // doesn't know "b" and leaves it. The comparison in the statement keeps a saver that an upload
  // has changed since the select.
  db_.Run(
      "update account set token=$2, token_end=$3, device=$4, save=$5,"
      " saver=case when saver=$6 then $5 else saver end where id=$1",
      {account, token.hash, call.now + tokenLives, here.device, here.save, isSavedHere ? saver : "nobody"});
  db_.Run("delete from draft where account=$1", {account});  // of an upload that nobody ends any more
  return Welcome(Code::success, token, nickname, !saver.empty() && !isSavedHere);
}

Json Accounts::Create(const Call& call, const std::string& secret) {
  if (!newOnes_.Take(call.address, 1, call.now)) return Reply(Code::tooMuch);
  int64_t id = 0;
  memcpy(&id, Crypto::Random(sizeof id).data(), sizeof id);
  id &= INT64_MAX;
  const Token token;
  const SignedIn here(call);
  const auto made = db_.Run(
      "insert into account(id, user_id, secret, token, token_end, device, save, made)"
      " values($1, $2, $3, $4, $5, $6, $7, $8) on conflict do nothing",
      {id, call.form.Name("user_id"), secret, token.hash, call.now + tokenLives, here.device, here.save, call.now});
  // The later one wrote no row: its token is dropped, and SignIn checks its secret against the row
  // that is there.
  return made.changed == 0 ? SignIn(call) : Welcome(Code::newLogin, token, "", false);  // two came at once
}

Json Accounts::Rename(const Call& call) {
  const std::string& nickname = call.form.Text("nickname", 100);
  if (badWords_.AreIn(nickname)) return Reply(Code::badWord);
  db_.Run("update account set nickname=$2 where id=$1", {call.account, nickname});
  return Reply(Code::success);  // also for the same name: the first answer may have been lost
}

/// The player is signed out everywhere: a late upload must not bring anything back.
Json Accounts::AskToDelete(const Call& call) {
  const int64_t days = call.form.Number("delay_day");
  // The range keeps the product below small too. With 0 the time has come at once, and nothing can
  // be called off.
  if (days < 0 || days > 365) return Reply(Code::invalidForm);
  db_.Run("update account set out_asked=$2, out_time=$3, token=null where id=$1",
          {call.account, call.now, call.now + days * day});
  return Reply(Code::success);
}

Json Accounts::CancelDeletion(const Call& call) {
  // An out_time of 0 passes, so asking twice succeeds; one that has come does not, and is answered
  // like a wrong secret.
  const auto done = db_.Run(
      "update account set out_asked=0, out_time=0 where user_id=$1 and secret=$2 and (out_time=0 or out_time>$3)",
      {call.form.Name("user_id"), Hash(call.form.Text("secret")), call.now});
  return Reply(done.changed == 0 ? Code::invalidKey : Code::success);
}

void Accounts::Delete(int64_t account) {
  db_.Transact([account](Connection& connection) {
    // He may have thought better of it at another backend, whose clock is behind.
    if (connection.Run("update account set token=null where id=$1 and out_time<>0", {account}).changed == 0) return;
    // Events are found by user_id, which is read from the account's row, so that row goes last.
    connection.Run("delete from event where user_id=(select user_id from account where id=$1)", {account});
    for (auto* table : {"model", "model_old", "draft", "coin", "score", "reward", "purchase", "subscription"})
      connection.Run(std::string("delete from ") + table + " where account=$1", {account});
    connection.Run("delete from account where id=$1", {account});
  });
}

// Takes at most 100 a call; the rest wait for the next.
void Accounts::TidyUp(int64_t now) {
  for (const auto& row : db_.Run("select id from account where out_time<>0 and out_time<=$1 limit 100", {now}).rows)
    Delete(std::stoll(row[0]));
}

}  // namespace backend
