/*
 * Sends requests by action name and text fields to a backend held in the test, and judges it by
 * the `result_code` and data that come back. A sign-in yields a token, which later requests carry;
 * the tests turn the backend's clock by hand, so months pass at once. Where an answer can't show
 * enough, they read or fill the database directly or call `TidyUp` themselves. A second group
 * makes service settings in a folder of its own, then reads, spoils and reopens the files there.
 */
#include <gtest/gtest.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <sys/stat.h>
#include <unistd.h>

#include <chrono>
#include <sstream>
#include <thread>

#include "backend/Events.h"
#include "backend/Rewards.h"
#include "backend/Services.h"
#include "engine/base/Files.h"
#include "engine/test/TestWorld.h"
#include "game/services/ServerAPIConfig.h"
#include "tests/backend/TestBackend.h"

using backend::day, backend::Json;

namespace {

// Each test starts with its own `server`, so accounts, clock and address don't carry over from one
// test to the next.
class BackendTest : public testing::Test {
 protected:
  using Fields = std::vector<std::pair<std::string, std::string>>;

  // `more` is a copy, so a caller can send the same fields again without collecting a second
  // `user_token` in them.
  Json Ask(const std::string& action, const std::string& token, Fields more = {}) {
    more.emplace_back("user_token", token);
    return server.Ask(action, std::move(more));
  }
  // `at` throws when an answer has no `result_code`, so a malformed answer fails the test instead
  // of passing for some number.
  int Code(const std::string& action, const std::string& token, Fields more = {}) {
    return Ask(action, token, std::move(more)).at("result_code");
  }
  // Leaves every field to the caller, so that a wrong secret or a wrong key can be tried.
  // `server.SignIn` is the short way that returns a token.
  Json SignIn(const std::string& name, const std::string& secret, const std::string& auth) {
    return server.Ask("user/info", {{"auth_code", auth}, {"user_id", name}, {"secret", secret}});
  }
  // Each upload is announced as three parts, so a caller must send three different ones under the
  // same `upload` before any of them shows: three models, or two models and a coin.
  void Save(const std::string& token, const std::string& model, const std::string& text, const std::string& upload) {
    EXPECT_EQ(
        Code("game/save", token, {{"game_key", model}, {"game_data", text}, {"upload", upload}, {"upload_size", "3"}}),
        1);
  }

  // Declared before `server`, so it is built first and destroyed last.
  TestWorld world;
  TestBackend server;
};

// Gives each test an empty place for its settings, and puts back the process-wide file mask
// afterwards, which other tests in the same program would otherwise inherit.
class Services : public testing::Test {
 protected:
  // The body runs before the members are destroyed, so `folder` and `rights_` can still be used
  // here.
  ~Services() override {
    std::filesystem::remove_all(folder);
    umask(rights_);
  }

  // The process number keeps two test programs that run at the same time out of each other's
  // files. Tests within one program share the name, which is why each removes the folder at its
  // end.
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("services-{}", getpid());

 private:
  // `umask` sets the new mask and returns the former one, so this one line does both. With 077,
  // new files get no rights for the group or others.
  const mode_t rights_ = umask(077);  // which it keeps to itself
};

}  // namespace

TEST_F(BackendTest, OnlyTheCodeOpensAnAccount) {
  server.SignIn("ann");
  EXPECT_EQ(SignIn("ann", "guess", server.AuthCode()).at("result_code"), -98);
  EXPECT_EQ(SignIn("ann", "ann", "no key").at("result_code"), -98);
  EXPECT_EQ(SignIn("ann", "ann", server.AuthCode()).at("result_code"), 1);
  EXPECT_EQ(Code("game/get", "no token", {{"game_key", "A"}}), -21);
  EXPECT_EQ(server.Ask("user/info", {{"game_code", "another"}}).at("result_code"), -9);
}

// The first check comes 29 days after the sign-in and the second after 29 + 2 = 31, so the end
// lies between them. The request on day 29 must not prolong the sign-in, or the second would
// succeed.
TEST_F(BackendTest, ASignInEndsAfterAMonth) {
  const std::string ann = server.SignIn("ann");
  server.now += 29 * day;
  EXPECT_EQ(Code("game/get", ann, {{"game_key", "A"}}), 1);
  server.now += 2 * day;
  EXPECT_EQ(Code("game/get", ann, {{"game_key", "A"}}), -21);
}

TEST_F(BackendTest, AnUploadCountsWholeOrNotAtAll) {
  const std::string ann = server.SignIn("ann");
  // Puts models and coins into one text, so that one comparison shows whether both changed
  // together. Something without entries is written as `[]`, not `{}`, hence `[][]` for a new
  // account.
  const auto held = [&](const std::string& token) {
    return Ask("game/get", token, {{"game_key", "Heroes,Castle"}}).at("game_data").dump() +
           Ask("coin/get", token, {{"coin_code", "gem"}}).at("coin_data").dump();
  };
  // `had` is what the game believes it holds and `change` what it adds. The backend compares `had`
  // with its own amount before it accepts the change.
  auto coin = [&](const std::string& token, int had, int change, const std::string& upload) {
    return Code("coin/save", token,
                {{"coin_code", "gem"},
                 {"coin_amount", std::to_string(had)},
                 {"change_coin", std::to_string(change)},
                 {"upload", upload}});
  };
  EXPECT_EQ(coin(ann, 0, 50, "1"), 1);
  Save(ann, "Heroes", "one", "1");
  // The coin and one model are two parts of three, so neither can be seen yet. The third part
  // below makes all of them appear.
  EXPECT_EQ(held(ann), "[][]");
  Save(ann, "Castle", "one", "1");
  const std::string first = R"({"Heroes":"one","Castle":"one"}{"gem":50})";
  EXPECT_EQ(held(ann), first);

  // The account holds 50 by now, so a change that starts from 0 is refused. Upload 2 therefore
  // lacks its coin, and the model that follows must stay hidden.
  EXPECT_EQ(coin(ann, 0, 50, "2"), -9) << "a difference to an amount that isn't there";
  Save(ann, "Heroes", "two", "2");
  EXPECT_EQ(held(ann), first);
  // A new sign-in ends the one before it: the old token gets -21 from here on, and the new one
  // sees the last whole upload, without the unfinished second one.
  const std::string elsewhere = server.SignIn("ann");
  EXPECT_EQ(Code("game/save", ann, {{"game_key", "Castle"}, {"game_data", "late"}}), -21);
  EXPECT_EQ(held(elsewhere), first);
}

TEST_F(BackendTest, BadNamesAreNotOnTheBoards) {
  const std::string ann = server.SignIn("ann");
  // The score rises with each call, because a score that isn't better may leave the entry as it
  // was. `ann` is alone on this board, so the first row is hers.
  auto shown = [&, score = 0](const std::string& data) mutable {
    Ask("leaderboard/save", ann, {{"lb_code", "2"}, {"score", std::to_string(++score)}, {"user_data", data}});
    const Json board = Ask("leaderboard/range", ann, {{"lb_code", "2"}, {"rank_start", "1"}, {"rank_end", "50"}});
    return board.at("rank_data").at("rank_list").at(0).at("user_data").get<std::string>();
  };
  // The Latin word counts only where it stands by itself: a capital letter or a digit marks a
  // border, so `BigTurnip` is starred, while `Turnipson` and `Saturnip` stay. The Korean one is
  // also found inside a longer word. Its two syllables are six bytes in UTF-8 and become six
  // stars, like the six Latin letters.
  const std::pair<const char*, const char*> names[] = {
      {"BigTurnip", "Big******"}, {"TURNIP2", "******2"},   {"Éturnip", "É******"}, {"큰순무다", "큰******다"},
      {"Turnipson", "Turnipson"}, {"Saturnip", "Saturnip"}, {"Ann", "Ann"}};
  for (const auto& [name, starred] : names) {
    // A name that comes back unchanged in the table must be accepted as a nickname, and one with
    // stars must be refused with -3. So both ways to show a name follow the same rule.
    EXPECT_EQ(Code("user/nick", ann, {{"nickname", name}}), std::string(name) == starred ? 1 : -3) << name;
    EXPECT_EQ(shown(Json{{"n", name}, {"d", "u01"}}.dump()), (Json{{"n", starred}, {"d", "u01"}}).dump());
  }
  EXPECT_EQ(shown(R"({"n":"\u0074urnip"})"), R"({"n":"******"})");
  EXPECT_EQ(shown("[turnip"), "[turnip") << "which no game can read";
}

TEST_F(BackendTest, OnlyWhatAPlayerCanHoldIsGiven) {
  const std::string ann = server.SignIn("ann");
  // In the other tests the last argument comes back as the present's `reward_code`. Counting the
  // clock up gives each present a number of its own.
  auto give = [this](const char* player, const char* item, int64_t amount) {
    backend::Rewards::Give(server.db, player, item, amount, ++server.now);
  };
  const char* const gems = "100001";
  const char* const squire = "200001";
  // Each refusal has one cause: a player without an account, no amount, far too many gems, too
  // many of one squire, and then items that can't be given at all.
  EXPECT_ANY_THROW(give("ben", gems, 5));
  EXPECT_ANY_THROW(give("ann", gems, 0));
  EXPECT_ANY_THROW(give("ann", gems, 99'999'999'999));
  EXPECT_ANY_THROW(give("ann", squire, 1000));
  EXPECT_ANY_THROW(give("ann", "999999", 1));
  EXPECT_ANY_THROW(give("ann", "100009", 1)) << "food";
  EXPECT_ANY_THROW(give("ann", "400001", 1)) << "a box";
  EXPECT_ANY_THROW(give("ann", "500001", 1)) << "a castle";
  // Besides throwing, a refused present must leave nothing behind that the player could find.
  EXPECT_EQ(Ask("game/reward", ann).at("reward_data").size(), 0u);
  // Two thousand million still fits into a signed 32-bit number, whose largest value is
  // 2,147,483,647; the refused amount above is far beyond it. The two gifts stay two presents, so
  // the first lists gems only.
  give("ann", gems, 2'000'000'000);
  give("ann", squire, 1);
  EXPECT_EQ(Ask("game/reward", ann).at("reward_data").at(0).at("reward_data").dump(),
            R"([{"reward_code":"100001","reward_amount":2000000000}])");
}

// Taking a present and saving what it gave are separate requests. If the device that took it never
// saves again and another goes on from the older save, the content would be lost, so the present
// has to wait once more.
TEST_F(BackendTest, WhatAnOlderGameTookWaitsAgainWhenItsSaveWasLeft) {
  server.SignIn("ann");
  for (int present : {1, 2}) backend::Rewards::Give(server.db, "ann", "100001", 1, present);
  // Signs in under a device name. The backend has to tell two devices of one player apart, since
  // taking the same present twice is answered differently for each.
  auto on = [&](const std::string& device) -> std::string {
    return server
        .Ask("user/info", {{"auth_code", server.AuthCode()}, {"user_id", "ann"}, {"secret", "ann"}, {"device", device}})
        .at("user_data")
        .at("user_token");
  };
  auto take = [&](const std::string& token, const char* present) {
    return Code("game/receive", token, {{"reward_code", present}});
  };
  const std::string old = on("old");
  for (int i : {1, 2}) EXPECT_EQ(take(old, "1"), 1) << "the first answer may be lost, " << i;
  // Three models complete the upload, so present 1 is now part of a save. Present 2 is taken only
  // afterwards, and the old device saves nothing more.
  for (const char* model : {"A", "B", "C"}) Save(old, model, "with the first", "1");
  EXPECT_EQ(take(old, "2"), 1);
  const std::string fresh = on("new");
  // Until the new device has saved, both presents count as taken, so it can't get either a second
  // time.
  for (const char* present : {"1", "2"}) EXPECT_EQ(take(fresh, present), -9);
  // This whole upload replaces the save. Present 1 was already in the save it continues from, but
  // present 2 wasn't, so only the latter comes back.
  for (const char* model : {"A", "B", "C"}) Save(fresh, model, "without the second", "2");
  const Json waiting = Ask("game/reward", fresh).at("reward_data");
  ASSERT_EQ(waiting.size(), 1u);
  EXPECT_EQ(waiting[0].at("reward_code"), "2");
}

// Tries each way in which one account could make tables grow: many parts in one upload, many
// uploads, many models and many coins. The answers aren't checked, as only what stays in the
// database matters.
TEST_F(BackendTest, NobodyFillsTheDisk) {
  const std::string ann = server.SignIn("ann");
  // A table name can't be passed as a parameter of a query, so it is put into the text. That is
  // fit for the fixed names used here.
  auto kept = [&](const char* table) { return server.db.Run(std::string("select count(*) from ") + table).Int(0, 0); };
  const std::string large(1'000'000, 'x');
  for (int part = 0; part < 15; ++part) {
    const std::string name = "L" + std::to_string(part);
    // One upload of a hundred announced parts that never becomes whole. Fifteen parts of 1,000,000
    // bytes are sent, and at most 9,000,000 bytes may wait.
    Ask("game/save", ann, {{"game_key", name}, {"game_data", large}, {"upload", "1"}, {"upload_size", "100"}});
  }
  EXPECT_LE(server.db.Run("select sum(length(data)) from draft").Int(0, 0), 9'000'000);
  for (int part = 0; part < 300; ++part) {
    const std::string name = std::to_string(part);
    Ask("game/save", ann, {{"game_key", "M" + name}, {"game_data", "x"}, {"upload", "1"}, {"upload_size", "100"}});
    // Each number begins another upload of two parts and leaves it at the first, so the drafts
    // would pile up by their uploads instead of by their names.
    Ask("game/save", ann, {{"game_key", "A"}, {"game_data", "x"}, {"upload", name}, {"upload_size", "2"}});
    // Without `upload` a model isn't part of any set. The first 20 are large, which makes
    // 20,000,000 bytes against the limit of size, and the tiny ones after them go against the
    // limit of number.
    Ask("game/save", ann, {{"game_key", "N" + name}, {"game_data", part < 20 ? large : "x"}});
    Ask("coin/save", ann, {{"coin_code", "C" + name}, {"coin_amount", "0"}, {"change_coin", "1"}});
  }
  EXPECT_LE(kept("draft"), 100);
  EXPECT_LE(kept("model"), 100);
  EXPECT_LE(kept("coin"), 100);
  EXPECT_LE(server.db.Run("select sum(length(data)) from model").Int(0, 0), 9'000'000);
  EXPECT_EQ(Code("game/save", ann, {{"game_key", "N0"}, {"game_data", "smaller"}}), 1) << "what is there still changes";
}

// For each kind of addition there must be room for a busy household behind one address, yet an end
// to it. The end may not touch players who are known already, other addresses or the next day.
TEST_F(BackendTest, NobodyAddsMoreInADayThanWhoeverPlaysALot) {
  const std::string ann = server.SignIn("ann"), ben = server.SignIn("ben"), cat = server.SignIn("cat");
  // A JSON list with nothing in it but 2,000,000 spaces: it counts by its size, and no event has
  // to be stored for it.
  const std::string batch = "[" + std::string(2'000'000, ' ') + "]";
  int number = 0;
  struct Case {
    const char* what;
    // The limit itself isn't fixed here, only its range: at least `usual` additions must succeed
    // in a day and at most `most`.
    int usual, most;
    std::function<int()> add;
  };
  const Case cases[] = {
      {"new accounts", 100, 1000,
       [&] { return SignIn("new" + std::to_string(++number), "x", server.AuthCode()).at("result_code").get<int>(); }},
      {"MB of events, by two", 10, 100,
       [&] {
         return server.Ask("event/log", {{"auth_code", server.AuthCode()}, {"events", batch}})
             .at("result_code")
             .get<int>();
       }},
      {"purchases", 500, 5000,
       [&] {
         // The buyer changes with the address, so neither a limit by account nor one by address
         // that `ann` has reached may stop `ben`.
         return Code("store/buy", server.address == "here" ? ann : ben,
                     {{"purchase", std::to_string(++number)}, {"product", "keepwarden.gem_package_1"}});
       }},
  };
  for (const auto& [what, usual, most, add] : cases) {
    SCOPED_TRACE(what);
    server.address = "here";
    // The loop stops at `most` + 1, so a limit that doesn't work ends in a failed check below and
    // not in an endless test.
    int added = 0;
    while (added <= most && add() > 0) ++added;
    EXPECT_GE(added, usual);
    EXPECT_LE(added, most);
    EXPECT_EQ(add(), -91);
    EXPECT_EQ(SignIn("cat", "cat", server.AuthCode()).at("result_code"), 1) << "whom it knows, it knows";
    server.address = "elsewhere";
    EXPECT_GT(add(), 0);
    server.address = "here";
    // Also gives the next case a fresh day. The three cases take three days in all, so the tokens
    // from the start of the test remain valid.
    server.now += day;
    EXPECT_GT(add(), 0);
  }
}

// Two uploads on each of nine days: the even ones write `morning`, the odd ones the number of the
// day, 0 to 8. The last state of a day is what should be kept, so `morning` may not turn up among
// the older ones.
TEST_F(BackendTest, FiveOlderDaysAreKept) {
  const std::string ann = server.SignIn("ann");
  for (int upload = 0; upload < 18; ++upload) {
    const std::string number = std::to_string(upload), last = upload % 2 == 0 ? "morning" : std::to_string(upload / 2);
    Save(ann, "A", last, number);
    Save(ann, "B", "the same", number);
    Save(ann, "C", last, number);
    if (upload % 2 == 1) server.now += day;
  }
  // Day 8 is still the current save and not an older one. Before it the last states were 0 to 7,
  // of which the five newest remain: 3, 4, 5, 6 and 7.
  std::string days;
  for (const auto& row : server.db.Run("select data from model_old where name='A' order by day").rows) days += row[0];
  EXPECT_EQ(days, "34567");
  // `B` had the same text in every upload, so there was no older state to keep. A result without
  // rows counts as false.
  EXPECT_FALSE(server.db.Run("select data from model_old where name='B'"));
}

TEST_F(BackendTest, ADeletedAccountCanComeBackForAWhile) {
  const std::string ann = server.SignIn("ann");
  Save(ann, "A", "mine", "1");
  EXPECT_EQ(Code("user/out", ann, {{"delay_day", "30"}}), 1);
  EXPECT_EQ(Code("game/save", ann, {{"game_key", "A"}, {"game_data", "late"}}), -21);
  // Tidying up within the 30 days must leave the account alone, or the cancelling below would find
  // nothing.
  server.answers->TidyUp();
  const Json refusal = SignIn("ann", "ann", server.AuthCode());
  EXPECT_EQ(refusal.at("result_code"), -19);
  // The clock stands still between the two requests, so the difference is exact. Both times are in
  // seconds: 30 * 86,400 = 2,592,000.
  EXPECT_EQ(refusal.at("out_time").get<int64_t>() - refusal.at("request_time").get<int64_t>(), 30 * 86'400);
  auto cancel = [&](const std::string& secret) {
    return server.Ask("user/cancel", {{"auth_code", server.AuthCode()}, {"user_id", "ann"}, {"secret", secret}})
        .at("result_code")
        .get<int>();
  };
  EXPECT_EQ(cancel("guess"), -98);
  EXPECT_EQ(cancel("ann"), 1);
  EXPECT_EQ(SignIn("ann", "ann", server.AuthCode()).at("result_code"), 1);

  // Once the delay is over, the account must be gone for its player whether or not `TidyUp` has
  // run. Without it the row is still in the table, and yet cancelling fails and a sign-in begins a
  // new account, which is told by 2 instead of 1.
  for (bool isTidiedUp : {false, true}) {
    EXPECT_EQ(Code("user/out", server.SignIn("ann"), {{"delay_day", "30"}}), 1);
    server.now += 31 * day;
    if (isTidiedUp) server.answers->TidyUp();
    EXPECT_EQ(server.db.Run("select * from account").rows.size(), isTidiedUp ? 0u : 1u);
    EXPECT_EQ(cancel("ann"), -98) << "too late";
    EXPECT_EQ(SignIn("ann", "ann", server.AuthCode()).at("result_code"), 2);
    EXPECT_FALSE(server.db.Run("select * from model"));
  }
}

TEST_F(BackendTest, WhatOnePlayerDoesChangesNothingOfAnothers) {
  // Lets a player do on each day nearly everything that writes to the database, and returns the
  // token of the last day. A sign-in per day keeps the token from running out.
  auto play = [&](const std::string& name, int days) {
    std::string player;
    for (int today = 1; today <= days; ++today) {
      server.now += day;
      player = server.SignIn(name);
      // One coin is added each day, so the amount before today's change is yesterday's number: on
      // day 3 the game says it holds 2 and adds 1.
      const std::string number = std::to_string(today), held = std::to_string(today - 1);
      Fields coin{{"coin_code", "gem"}, {"coin_amount", held}, {"change_coin", "1"}};
      EXPECT_EQ(Code("coin/save", player, coin), 1);
      EXPECT_EQ(Code("coin/save", player, coin), -9) << "sent again, because the answer was lost";
      // The gold belongs to the day's upload and is its third part beside the models `A` and `B`.
      // The gems above were sent without an upload and count at once.
      coin[0].second = "gold";
      coin.emplace_back("upload", number);
      EXPECT_EQ(Code("coin/save", player, coin), 1);
      for (const char* model : {"A", "B"}) Save(player, model, number, number);
      // Begins tomorrow's upload and leaves it unfinished, so that `draft` has a row of this
      // player as well.
      Save(player, "A", "of the next upload", std::to_string(today + 1));
      EXPECT_EQ(Code("leaderboard/save", player, {{"lb_code", "2"}, {"score", number}, {"user_data", "{}"}}), 1);
      EXPECT_EQ(Code("leaderboard/user_data", player, {{"lb_code", "2"}, {"user_data", number}}), 1);
      EXPECT_EQ(Code("user/nick", player, {{"nickname", name}}), 1);
      backend::Rewards::Give(server.db, name, "100001", 1, today);
      EXPECT_EQ(Code("game/receive", player, {{"reward_code", number}}), 1);
      for (const std::string what : {"monthly_gems", "gem_package_1"})
        EXPECT_EQ(Code("store/buy", player, {{"purchase", what + number}, {"product", "keepwarden." + what}}), 1);
    }
    return player;
  };
  // Day 0 of the clock was a Thursday, so day 4 was a Monday, and this moves on to the next one.
  // `ben` then plays on Tuesday and Wednesday and `ann` from Thursday, which leaves her four days
  // in the same week.
  server.now += 7 * day - (server.now - 4 * day) % (7 * day);  // a Monday: both stand on the same boards
  play("ben", 2);
  backend::Rewards::Give(server.db, "ben", "100001", 1, 3);  // waits
  // `ben` is the only account so far, so the first row is his. After `ann` has joined, this query
  // could find either.
  const int64_t ben = server.db.Run("select id from account").Int(0, 0);
  // Writes all rows of `ben` from nine tables into one text, in a fixed order, so that any change
  // shows in a comparison. Each table must have a row of his, since an empty one would prove
  // nothing.
  auto his = [&] {
    std::string all;
    for (const std::string table :
         {"account", "model", "model_old", "draft", "coin", "score", "reward", "purchase", "subscription"}) {
      const std::string owner = table == "account" ? "id" : "account";
      const auto found = server.db.Run("select * from " + table + " where " + owner + "=$1 order by 1, 2, 3", {ben});
      EXPECT_TRUE(found) << table;
      for (const auto& row : found.rows) all += fmt::format("{}: {}\n", table, fmt::join(row, " "));
    }
    return all;
  };
  const std::string before = his();
  // Eight days are more than the five older ones that are kept, so old saves of `ann` are dropped
  // meanwhile, and those of `ben` must stay.
  std::string ann = play("ann", 8);
  EXPECT_EQ(his(), before);
  EXPECT_TRUE(Ask("game/reward", ann).at("reward_data").empty());
  EXPECT_EQ(Code("store/done", ann, {{"purchase", "gem_package_11"}}), 1);
  server.now += 60 * day;
  ann = server.SignIn("ann");
  // Eight days with two purchases make 16, less the one that is done makes 15, and the
  // subscription adds two in the 60 days: 17.
  EXPECT_EQ(Ask("store/open", ann).at("purchases").size(), 17u) << "two months more";
  EXPECT_EQ(Code("store/cancel", ann, {{"product", "keepwarden.monthly_gems"}}), 1);
  EXPECT_EQ(his(), before);
  // Without a delay the account can be removed by the very next `TidyUp`, which must find the rows
  // of `ann` alone.
  EXPECT_EQ(Code("user/out", ann, {{"delay_day", "0"}}), 1);
  server.answers->TidyUp();
  EXPECT_EQ(his(), before);
}

TEST_F(BackendTest, RanksAreRightOnALargeBoardToo) {
  const std::string ann = server.SignIn("ann");
  // Gives 0 when the player isn't on the board, which no real rank can be, as ranks begin at 1.
  auto place = [&](const std::string& round = "") {
    Fields fields{{"lb_code", "2"}};
    if (!round.empty()) fields.emplace_back("round", round);
    const Json answer = Ask("leaderboard/get", ann, fields);
    return answer.contains("rank_info") ? answer.at("rank_info").at("rank").get<int>() : 0;
  };
  auto post = [&](int score) {
    return Code("leaderboard/save", ann, {{"lb_code", "2"}, {"score", std::to_string(score)}, {"user_data", "[7]"}});
  };
  EXPECT_EQ(place(), 0);
  const int64_t round = Ask("leaderboard/info", ann, {{"lb_code", "2"}}).at("lb_data").at("round");
  // Players 1 to 3500 get `i/2*10` in whole numbers: 0 for the first, 10 for 2 and 3, and so on up
  // to 17,490 for 3498 and 3499 and 17,500 for 3500 alone. Rows that leaked in from the other
  // board or week would double the ranks.
  for (int64_t other : {0, 1})  // the same players stand on another board, and stood there a week ago
    for (int64_t earlier : {0, 1})
      server.db.Run(
          "insert into score with recursive n(i) as (select 1 union all select i+1 from n where i<3500)"
          " select cast($1 as bigint), cast($2 as bigint), i, i/2*10, -1, '{}' from n",
          {2 + other, round - earlier});
  server.answers->TidyUp();
  EXPECT_EQ(post(5), 1);
  // All but the player with 0 have more than 5, so 3499 are ahead. For 5005 below it is those from
  // 5010 on, players 1002 to 3500, which are 2499.
  EXPECT_EQ(place(), 3500);
  // A score below the player's best is answered with 0 and leaves the rank alone.
  EXPECT_EQ(post(4), 0);
  EXPECT_EQ(post(5005), 1);
  EXPECT_EQ(place(), 2500);
  EXPECT_EQ(post(17'500), 1);
  EXPECT_EQ(place(), 2) << "of equal scores the earlier is the better";
  EXPECT_EQ(post(17'490), 0);
  std::string best;
  const Json first = Ask("leaderboard/range", ann, {{"lb_code", "2"}, {"rank_start", "1"}, {"rank_end", "4"}});
  for (const Json& one : first.at("rank_data").at("rank_list"))
    best += fmt::format("{} {}; ", one.at("score").get<int>(), one.at("user_data").get<std::string>());
  EXPECT_EQ(best, "17500 {}; 17500 [7]; 17490 {}; 17490 {}; ");
  EXPECT_FALSE(Ask("leaderboard/get", ann, {{"lb_code", "3"}}).contains("rank_info"));
  EXPECT_EQ(Code("leaderboard/info", ann, {{"lb_code", "7"}}), -2);

  // A week later another round is running, where nobody stands yet. The former one can still be
  // asked for by its number.
  server.now += 7 * day;
  EXPECT_EQ(place(), 0);
  EXPECT_EQ(place(std::to_string(round)), 2);
  const Json board = Ask("leaderboard/range", ann, {{"lb_code", "2"}, {"rank_start", "1"}, {"rank_end", "50"}});
  EXPECT_EQ(board.at("rank_data").dump(), R"({"rank_list":[],"rank_info":[]})");
}

TEST_F(BackendTest, OfEqualScoresTheOneThatWasReachedFirstLeads) {
  const std::string ann = server.SignIn("ann"), ben = server.SignIn("ben");
  // The clock moves before each post, so no two scores are reached at the same time and the order
  // is certain.
  auto post = [&](const std::string& player, const char* name, const char* score) {
    server.now += 1000;
    Ask("leaderboard/save", player, {{"lb_code", "2"}, {"score", score}, {"user_data", name}});
  };
  auto rank = [&](const std::string& player) {
    return Ask("leaderboard/get", player, {{"lb_code", "2"}}).at("rank_info").at("rank").get<int>();
  };
  server.now += 7 * day - (server.now - 4 * day) % (7 * day);  // a Monday: no round ends meanwhile
  post(ann, "Ann", "3");
  post(ben, "Ben", "7");
  post(ann, "Ann", "7");
  post(ben, "Ben", "7");  // as each sign-in from a ranking does
  const Json board = Ask("leaderboard/range", ann, {{"lb_code", "2"}, {"rank_start", "1"}, {"rank_end", "50"}});
  EXPECT_EQ(board.at("rank_data").at("rank_list").at(0).at("user_data"), "Ben");
  EXPECT_EQ(rank(ben), 1);
  EXPECT_EQ(rank(ann), 2);
}

TEST_F(BackendTest, OldRoundsGoButNeverAllOfThem) {
  const int64_t round = Ask("leaderboard/info", server.SignIn("ann"), {{"lb_code", "2"}}).at("lb_data").at("round");
  // One row in each of the 60 rounds before the current one, and none in the current one itself.
  server.db.Run(
      "insert into score with recursive n(i) as (select 1 union all select i+1 from n where i<60)"
      " select 2, cast($1 as bigint)-i, 1, 1, -1, '{}' from n",
      {round});
  // The first pass removes three of the 60 rows. Three years later all the rest are old too, but
  // the same 57 must stay, the newest round among them, however often `TidyUp` runs.
  for (int years : {0, 3}) {
    server.now += years * 365 * day;
    for (int i = 0; i < 5; ++i) server.answers->TidyUp();
    const auto left = server.db.Run("select count(*), max(round) from score");
    EXPECT_EQ(left.Int(0, 0), 57) << years;
    EXPECT_EQ(left.Int(0, 1), round - 1) << years;
  }
}

TEST_F(BackendTest, WhatTheGamesTellIsKeptOnceAndGoesWithItsPlayer) {
  auto tell = [this](const std::string& auth, const std::string& events) {
    return server.Ask("event/log", {{"auth_code", auth}, {"events", events}}).at("result_code").get<int>();
  };
  auto told = [this](int64_t since) {
    std::ostringstream lines;
    backend::Events::Print(server.db, since, lines);
    return lines.str();
  };
  const std::string first = R"({"id":"b","name":"money","user_id":"ann"})", second = R"({"id":"a","name":"funnel"})";
  EXPECT_EQ(tell("no key", "[" + first + "]"), -98);
  EXPECT_EQ(tell(server.AuthCode(), "[" + first), -9);
  // The number 7 and the event whose id holds a zero character are skipped, and the two good
  // events beside them are kept.
  EXPECT_EQ(tell(server.AuthCode(), "[" + first + R"(,7,{"id":"\u0000"},)" + second + "]"), 1);
  server.now += 1000;
  // A game that got no answer sends its events again. They are known by their ids, so neither
  // their order nor their time changes, and nothing is found from the new time on.
  EXPECT_EQ(tell(server.AuthCode(), "[" + second + "," + first + "]"), 1);
  EXPECT_EQ(told(0), first + "\n" + second + "\n");
  EXPECT_EQ(told(server.now), "");
  // A reader that calls itself for each of the 900,000 open brackets would run out of stack and
  // end the whole program. The id is one that is known already, so nothing is added.
  const std::string deep(900'000, '[');
  EXPECT_EQ(tell(server.AuthCode(), R"([{"id":"a","parameters":)" + deep + std::string(deep.size(), ']') + "}]"), 1);

  EXPECT_EQ(Code("user/out", server.SignIn("ann"), {{"delay_day", "0"}}), 1);
  server.answers->TidyUp();
  // The first event names `ann` as its player and goes with her account. The second names nobody
  // and stays.
  EXPECT_EQ(told(0), second + "\n");
}

/// With several backends on one server: else his requests hang at each of the others, until they answer nobody.
TEST_F(BackendTest, WhatAMachineThatIsGoneHadLockedIsFreeSoon) {
  const char* address = std::getenv("DATABASE");
  if (!address) GTEST_SKIP() << "a file's locks end with the program";
  server.SignIn("ann");
  // A connection of its own beside that of the server. It stays open until the end of the test, so
  // the lock can't vanish just because the connection is closed.
  const auto gone = backend::ToPostgres(address)();
  // The transaction is never finished, as if its machine had stopped in the middle, and so it
  // holds the row that it changes next.
  gone->Begin();
  gone->Run("update account set nickname='half'");
  auto isFree = [&] {
    try {
      // With `nowait` the database reports an error at once when the row is locked, instead of
      // waiting for it. That error is the sign looked for here.
      return bool(server.db.Run("select id from account for update nowait"));
    } catch (const backend::DatabaseError&) {
      return false;
    }
  };
  EXPECT_FALSE(isFree());
  // Waits for 150 * 100 ms, that is 15 seconds, at most.
  for (int i = 0; i < 150 && !isFree(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(100));
  EXPECT_TRUE(isFree());
}

TEST_F(BackendTest, WhatCannotBeMeantSoIsRefused) {
  const std::string ann = server.SignIn("ann");
  // In turn: no data, a path as name, SQL as name, a zero byte, a byte that can't occur in UTF-8,
  // and a size that isn't written in plain digits. The length 3 is needed, as the string would
  // otherwise end at its zero byte.
  for (const Fields& fields : {Fields{{"game_key", "A"}},
                               {{"game_key", "../A"}, {"game_data", "1"}},
                               {{"game_key", "A'; drop table account; --"}, {"game_data", "1"}},
                               {{"game_key", "A"}, {"game_data", std::string("a\0b", 3)}},
                               {{"game_key", "A"}, {"game_data", "\xff"}},
                               {{"game_key", "A"}, {"game_data", "1"}, {"upload", "1"}, {"upload_size", "1e9"}}})
    EXPECT_EQ(Code("game/save", ann, fields), -9);
  // Ranks begin at 1, the last may not come before the first, and one request may not ask for
  // thousands.
  for (const auto& [first, last] : {std::pair("0", "50"), {"7", "6"}, {"1", "5000"}})
    EXPECT_EQ(Code("leaderboard/range", ann, {{"lb_code", "2"}, {"rank_start", first}, {"rank_end", last}}), -9);
  for (const char* days : {"-1", "366"}) EXPECT_EQ(Code("user/out", ann, {{"delay_day", days}}), -9);
  EXPECT_EQ(Code("user/nick", ann, {{"nickname", "SuperTurnip"}}), -3);
  EXPECT_EQ(Code("user/nick", ann, {{"nickname", "Ann"}}), 1);
  EXPECT_EQ(Code("no/such", ann), -9);
  // The refused nickname has left no trace, and the accepted one comes back with the next sign-in.
  EXPECT_EQ(SignIn("ann", "ann", server.AuthCode()).at("user_data").at("nickname"), "Ann");
}

TEST_F(BackendTest, OnlyAReceiptOfTheStoreForThisAccountCounts) {
  const std::string ann = server.SignIn("ann"), ben = server.SignIn("ben"), product = "keepwarden.gem_package_1";
  const Fields purchase{{"purchase", "p1"}, {"product", product}};
  EXPECT_EQ(Code("store/buy", ann, {{"purchase", "p2"}, {"product", "keepwarden.unknown"}}), -9);
  for (int i = 0; i < 2; ++i) EXPECT_EQ(Code("store/buy", ann, purchase), 1);
  const Json open = Ask("store/open", ann).at("purchases");
  ASSERT_EQ(open.size(), 1u) << "asked twice, paid once";
  // The signature that `store/open` hands out is tried with another product, another signature and
  // another account. Only the unchanged combination may count.
  auto check = [&](const std::string& token, const std::string& what, const std::string& signature) {
    return Code("store/check", token, {{"purchase", "p1"}, {"product", what}, {"signature", signature}});
  };
  const std::string signature = open[0].at("signature");
  EXPECT_EQ(check(ann, product, signature), 1);
  EXPECT_EQ(check(ann, "keepwarden.gem_package_6", signature), -98);
  EXPECT_EQ(check(ann, product, std::string(64, '0')), -98);
  EXPECT_EQ(check(ben, product, signature), -98);
  EXPECT_EQ(Code("store/done", ann, {{"purchase", "p1"}}), 1);
  EXPECT_TRUE(Ask("store/open", ann).at("purchases").empty());
  // `ann` now has the same product open under another purchase, and `ben` has the same purchase
  // name. Neither may bring her used signature back to life.
  EXPECT_EQ(Code("store/buy", ann, {{"purchase", "p2"}, {"product", product}}), 1);
  EXPECT_EQ(Code("store/buy", ben, purchase), 1);
  EXPECT_EQ(check(ann, product, signature), -98) << "used up, whatever else is open";
}

TEST_F(Services, OneForDevelopersStaysApartFromThatForPlayers) {
  // Goes through the steps of a first start and then reads the settings from the file, so the
  // checks see what has really been written.
  auto config = [&](const char* name, bool isDev) {
    backend::Services services(folder / name, isDev);
    services.ForThisMachine();
    services.SetPort(8140);
    return FromJson<ServerAPIConfig>(*Files::Read(services.File()));
  };
  for (bool isDev : {false, true}) {
    const ServerAPIConfig made = config(isDev ? "dev" : "live", isDev);
    EXPECT_EQ(made.isDev, isDev);
    EXPECT_TRUE(made.host().ends_with(":8140"));
    EXPECT_FALSE(made.auth_key().empty() || made.GetLeaderboardId(LeaderboardType::endless_mode).empty());
  }
  // A folder remembers what it was made for. Opened without the wish for a developers' one it
  // stays what it is, but one for players can't be opened for developers.
  EXPECT_TRUE(config("dev", false).isDev);
  EXPECT_ANY_THROW(config("live", true));
}

TEST_F(Services, WhoHasChangedTheFileLearnsThatItCannotBeRead) {
  const std::filesystem::path file = backend::Services(folder, false).File();
  // An empty file, JSON of the wrong kind, an object without its entries, and a host whose port is
  // no number.
  for (const char* text : {"", "[]", "{}", R"({"liveHost": "https://me:port"})"}) {
    Files::Write(file, text);
    try {
      backend::Services services(folder, false);
      ADD_FAILURE() << text;
    } catch (const std::exception& error) {
      // The message has to begin with the path, so that whoever edited the file knows which one is
      // meant.
      EXPECT_TRUE(std::string(error.what()).starts_with(file.string())) << error.what();
    }
  }
}

TEST_F(Services, ANameInPlaceOfTheNumberStaysAndIsProvedOnAnyDay) {
  const std::string name = "castle.example", host = "https://" + name + ":8140";
  std::string proof;
  // The first pass finds the host that the backend chose itself and writes the name over it. The
  // second must keep that name, and `proof` then holds the certificate made for it.
  for (bool isNamed : {false, true}) {
    backend::Services services(folder, false);
    const backend::Certificate own = services.ForThisMachine();
    proof = own.text;
    Files::Write(folder / "certificate.key", own.key);  // as older ones did
    services.SetPort(8140);
    std::string file = *Files::Read(services.File());
    const std::string known = FromJson<ServerAPIConfig>(file).host();
    EXPECT_EQ(known == host, isNamed) << known;
    Files::Write(services.File(), file.replace(file.find(known), known.size(), host));
  }
  // With -1 the length is taken up to the ending zero. The bytes are read where they are and not
  // copied, so `proof` has to outlive this.
  const std::unique_ptr<BIO, decltype(&BIO_free)> text(BIO_new_mem_buf(proof.data(), -1), BIO_free);
  const std::unique_ptr<X509, decltype(&X509_free)> certificate(
      PEM_read_bio_X509(text.get(), nullptr, nullptr, nullptr), X509_free);
  EXPECT_EQ(X509_check_host(certificate.get(), name.data(), name.size(), 0, nullptr), 1);
  // One second after the start of 1970, and a moment in the year 2286: the certificate must be
  // valid at both, so a wrong clock does no harm. `X509_cmp_time` returns 0 for an error, which
  // fails both checks.
  for (time_t clock : {time_t{1}, time_t{10'000'000'000}}) {
    EXPECT_LT(X509_cmp_time(X509_get0_notBefore(certificate.get()), &clock), 0);
    EXPECT_GT(X509_cmp_time(X509_get0_notAfter(certificate.get()), &clock), 0);
  }
}

TEST_F(Services, AnOlderOneKeepsTheCertificateThatItsPlayersHave) {
  backend::Services services(folder, false);
  const backend::Certificate made = services.ForThisMachine();
  services.SetPort(8140);
  // Takes away the newer kind of file and leaves only `certificate.key`, which is how the folder
  // of an older backend looks.
  for (const auto& file : std::filesystem::directory_iterator(folder))
    if (file.path().filename().string().starts_with("certificate-")) std::filesystem::remove(file);
  Files::Write(folder / "certificate.key", made.key);
  // Twice, because the first start may rewrite the files, and the second has to find the same
  // certificate and key in what it left.
  for (int start = 0; start < 2; ++start) {
    const backend::Certificate known = backend::Services(folder, false).ForThisMachine();
    EXPECT_EQ(known.text, made.text);
    EXPECT_EQ(known.key, made.key);
  }
}
