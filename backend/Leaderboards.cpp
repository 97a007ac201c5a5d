/*
 * Keeps one row for each board, round and player in the table score and answers the game's
 * requests about them. Every request passes OnBoard, which checks the board's number before the
 * method reads it again. Save writes scores and tells ranking_ of it; OwnRecord asks ranking_ for
 * a rank, while Range reads a stretch of ranks from the database itself. TidyUp has to be called
 * again and again to drop old rounds and renew the ranking.
 */
#include "backend/Leaderboards.h"

namespace backend {

namespace {

constexpr int64_t week = 7 * 86'400, firstMonday = 4 * 86'400;  // seconds since 1970
constexpr int64_t roundsKept = 57;                              // who was away for a year still finds his reward
// 1970 began on a Thursday, so its first Monday is day 4. At 1'700'000'000'000 ms, (1'700'000'000
// - 345'600) / 604'800 gives round 2810, which began at 1'699'833'600 s.
int64_t RoundAt(int64_t now) { return (now / 1000 - firstMonday) / week; }

}  // namespace

Leaderboards::Leaderboards(Database& db, const BackendSettings& settings)
    : Department(db), ranking_(db), badWords_(settings.badWords) {
  Add("leaderboard/info", OnBoard(&Leaderboards::Info));
  Add("leaderboard/save", OnBoard(&Leaderboards::Save));
  Add("leaderboard/user_data", OnBoard(&Leaderboards::SaveExtra));
  Add("leaderboard/get", OnBoard(&Leaderboards::Get));
  Add("leaderboard/range", OnBoard(&Leaderboards::Range));
}

// The wrapped method can rely on a board from 1 to count. A missing or unreadable lb_code throws
// from Number, for Info too, though its answer is the same for every board.
Action Leaderboards::OnBoard(Json (Leaderboards::*answer)(const Call&)) {
  return [this, answer](const Call& call) {
    const int64_t board = call.form.Number("lb_code");
    return board < 1 || board > count ? Reply(Code::invalidBoard) : (this->*answer)(call);
  };
}

/// Nobody has looked at a name that he chose while he was signed out. JSON can write each of its letters as a number.
std::string Leaderboards::Extra(const Call& call) const {
  const std::string& text = call.form.Text("user_data", 1000);
  // Without exceptions, broken JSON gives a value that is no object. Parsing also resolves the
  // escapes, so Starred sees the plain letters.
  Json data = Json::parse(text, nullptr, false);
  if (!data.is_object()) return text;  // no game finds a name in it
  if (auto name = data.find("n"); name != data.end() && name->is_string())
    *name = badWords_.Starred(name->get_ref<const std::string&>());
  return data.dump();
}

Json Leaderboards::Info(const Call& call) {
  const int64_t round = RoundAt(call.now), start = firstMonday + round * week;
  return {{"result_code", Code::success},
          {"lb_data", {{"round", round}, {"start_time", start}, {"end_time", start + week}}}};
}

Json Leaderboards::Save(const Call& call) {
  const int64_t board = call.form.Number("lb_code");
  const std::string extra = Extra(call);
  // Only a higher score replaces the row: an equal one keeps the earlier time and the old extra,
  // and the answer is notSaved. The time is stored negated, so that larger is better for early as
  // it is for score.
  const auto done = db_.Run(
      "insert into score values($1, $2, $3, $4, $5, $6) on conflict(board, round, account)"
      " do update set score=excluded.score, early=excluded.early, extra=excluded.extra"
      " where excluded.score>score.score",
      {board, RoundAt(call.now), call.account, call.form.Number("score"), -call.now, extra});
  if (done.changed == 0) return Reply(Code::notSaved);
  ranking_.Changed(board);
  return Reply(Code::success);
}

// Needs a score in this round, else there is no row to change. A place doesn't depend on extra, so
// ranking_ isn't told.
Json Leaderboards::SaveExtra(const Call& call) {
  const std::string extra = Extra(call);
  const auto done = db_.Run("update score set extra=$4 where board=$1 and round=$2 and account=$3",
                            {call.form.Number("lb_code"), RoundAt(call.now), call.account, extra});
  return Reply(done.changed == 0 ? Code::notSaved : Code::success);
}

Json Leaderboards::OwnRecord(const Call& call, int64_t board, int64_t round) {
  const auto mine = db_.Run("select score, early, extra from score where board=$1 and round=$2 and account=$3",
                            {board, round, call.account});
  if (!mine) return nullptr;
  const Place place{mine.Int(0, 0), mine.Int(0, 1), call.account};
  return {{"rank", ranking_.Rank(board, round, place, round == RoundAt(call.now))},
          {"score", place.score},
          {"user_data", mine.Text(0, 2)}};
}

Json Leaderboards::Get(const Call& call) {
  const int64_t round = call.form.Has("round") ? call.form.Number("round") : RoundAt(call.now);
  const Json mine = OwnRecord(call, call.form.Number("lb_code"), round);
  if (mine.is_null()) return Reply(Code::success);  // the game reads no empty list here
  return {{"result_code", Code::success}, {"rank_info", mine}};
}

Json Leaderboards::Range(const Call& call) {
  const int64_t board = call.form.Number("lb_code"), round = RoundAt(call.now);
  const int64_t first = call.form.Number("rank_start"), last = call.form.Number("rank_end");
  if (first < 1 || last < first || last > 1000) return Reply(Code::invalidForm);
  Json list = Json::array();
  // Ranks 11 to 20 become limit 10 and offset 10. The account settles what score and early leave
  // equal; otherwise neighbouring ranges could order such rows differently and show one twice.
  const auto found = db_.Run(
      "select score, extra from score where board=$1 and round=$2 order by score desc, early desc, account desc"
      " limit $3 offset $4",
      {board, round, last - first + 1, first - 1});
  // The size is read before the row is added, so the first one gets the rank "first" itself.
  for (const auto& row : found.rows)
    list.push_back(
        {{"rank", first + static_cast<int64_t>(list.size())}, {"score", std::stoll(row[0])}, {"user_data", row[1]}});
  const Json mine = OwnRecord(call, board, round);
  return {{"result_code", Code::success},
          {"rank_data", {{"rank_list", list}, {"rank_info", mine.is_null() ? Json::array() : mine}}}};
}

void Leaderboards::TidyUp(int64_t now) {
  const int64_t round = RoundAt(now);
  // A call drops at most one round of each board. The round is marked only when nothing was left,
  // so until then the next call goes on.
  if (tidied_ != round && ForgetOldest(round) == 0) tidied_ = round;  // to count the rounds takes a while
  for (int64_t board = 1; board <= count; ++board) ranking_.Renew(board, round);
}

/// One round of each board at a time, as others wait meanwhile. They are counted, too: this clock may be years ahead
/// for a while.
int64_t Leaderboards::ForgetOldest(int64_t round) {
  // In round 2810 a board loses its oldest round only if that is below 2753 and the board holds
  // more than 57. When the clock is far ahead the first condition holds for every round, and the
  // second still keeps the newest 57.
  int64_t gone = 0;
  for (int64_t board = 1; board <= count; ++board)
    gone += db_.Run(
                   "delete from score where board=$1 and round=(select min(round) from score where board=$1)"
                   " and round<$2 and $3<(select count(distinct round) from score where board=$1)",
                   {board, round - roundsKept, roundsKept})
                .changed;
  return gone;
}

}  // namespace backend
