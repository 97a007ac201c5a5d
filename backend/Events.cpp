#include "backend/Events.h"

#include "engine/base/Json.h"
#include "engine/base/Log.h"

namespace backend {

namespace {

constexpr int64_t keptFor = 400 * day;                       // one year beside the one before
constexpr size_t longestBatch = 2 << 20, mostEvents = 5000;  // a game sends less than a thousand at once
constexpr size_t besideText = 200;                           // bytes of an event: its columns and their indexes

/// Empty for what a column can't hold.
std::string TextOf(const Json& event, const char* member) {
  const auto found = event.find(member);
  if (found == event.end() || !found->is_string()) return "";
  const auto& text = found->get_ref<const std::string&>();
  return text.size() <= 100 && text.find('\0') == text.npos ? text : "";
}

}  // namespace

Events::Events(Database& db) : Department(db) {
  AddForGame("event/log", [this](const Call& call) { return Keep(call); });
}

/// The game sends a batch again when the answer was lost, or when too many come at once or fill the disk: players go
/// before statistics. What is too much for today waits with it until tomorrow.
Json Events::Keep(const Call& call) {
  if (!hasRoom_ || !places_.try_acquire()) return Reply(Code::notSaved);
  const std::shared_ptr<void> giveBack(nullptr, [this](void*) { places_.release(); });
  const std::string& text = call.form.Text("events", longestBatch);
  const Json batch = ParseForeign(text);
  if (!batch.is_array() || batch.size() > mostEvents) return Reply(Code::invalidForm);
  const size_t size = text.size() + batch.size() * besideText;
  if (!bytes_.Take(call.address, static_cast<int64_t>(size), call.now)) return Reply(Code::tooMuch);
  db_.Transact([&](Connection& connection) {
    int64_t place = 0;
    for (const Json& event : batch) {
      const std::string id = event.is_object() ? TextOf(event, "id") : "";
      if (id.empty() || !IsShallow(event, 20)) continue;
      const std::string name = TextOf(event, "name"), user = TextOf(event, "user_id"), whole = event.dump();
      connection.Run(
          "insert into event(id, time, place, name, user_id, text) values($1, $2, $3, $4, $5, $6)"
          " on conflict do nothing",
          {id, call.now, place++, name, user, whole});
    }
  });
  return Reply(Code::success);
}

void Events::TidyUp(int64_t now) {
  const bool hasRoom = db_.HasRoom();
  if (hasRoom_.exchange(hasRoom) && !hasRoom) LogWarning("the disk is nearly full: no more events are kept");
  db_.Run("delete from event where time<$1", {now - keptFor});
}

/// In short steps: a year of them is larger than the memory.
void Events::Print(Database& db, int64_t since, std::ostream& out) {
  int64_t time = since, place = -1;
  std::string id;
  while (out) {
    const auto next = db.Run(
        "select time, place, id, text from event where (time, place, id)>($1, $2, $3) order by time, place, id"
        " limit 1000",
        {time, place, id});
    if (!next) break;
    for (const auto& row : next.rows) out << row[3] << "\n";
    const size_t last = next.rows.size() - 1;
    time = next.Int(last, 0), place = next.Int(last, 1), id = next.Text(last, 2);
  }
}

}  // namespace backend
