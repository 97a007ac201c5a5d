#include <iterator>
#include <thread>

#include "backend/Database.h"
#include "engine/base/Log.h"

namespace backend {

namespace {

/// Each entry once, in this order. New ones go to the end; those that were shipped stay as they are.
const char* const steps[] = {
    "create table account(id bigint primary key,"               // random: the databases count in different ways
    " user_id text not null unique, secret text not null,"      // secret: the hash of the player's code
    " token text unique, token_end bigint not null default 0,"  // the hash of the last sign-in's token
    " device text not null default '', saver text not null default '',"  // the one signed in, the save that came last
    " nickname text not null default '', made bigint not null,"
    " ban_end bigint not null default 0, ban_reason text not null default '',"
    " out_asked bigint not null default 0, out_time bigint not null default 0)",
    "create table model(account bigint not null, name text not null, day bigint not null, data text not null,"
    " primary key(account, name))",
    // The last text of each of five earlier days.
    "create table model_old(account bigint not null, name text not null, day bigint not null, data text not null,"
    " primary key(account, name, day))",
    // Uploads of which not everything has arrived.
    "create table draft(account bigint not null, upload bigint not null, name text not null, data text not null,"
    " primary key(account, upload, name))",
    "create table coin(account bigint not null, code text not null, amount bigint not null,"
    " primary key(account, code))",
    // early: minus the time in ms, so that the better place is the greater one in every column.
    "create table score(board bigint not null, round bigint not null, account bigint not null, score bigint not null,"
    " early bigint not null, extra text not null, primary key(board, round, account))",
    "create unique index score_rank on score(board, round, score, early, account)",
    "create index score_account on score(account)",
    "create table reward(account bigint not null, code text not null, items text not null, taken_by text,"
    " primary key(account, code))",
    // What games tell of how they are played. time: when it came, in ms; place: in its batch; text: the whole event.
    "create table event(id text primary key, time bigint not null, place bigint not null, name text not null,"
    " user_id text not null, text text not null)",
    "create index event_time on event(time)", "create index event_user on event(user_id)",
    "create table purchase(account bigint not null, id text not null, product text not null, made bigint not null,"
    " done bigint not null, primary key(account, id))",
    // next: when it is paid for again, in ms since 1970.
    "create table subscription(account bigint not null, product text not null, next bigint not null,"
    " primary key(account, product))",
    // The name of the save that is signed in.
    "alter table account add column save text not null default ''",
    // Whether the cloud's save has it, once somebody has taken it.
    "alter table reward add column kept bigint not null default 1",
    "create index account_out on account(out_time) where out_time<>0",  // few ever ask to go
};

}  // namespace

/// Several copies may start on the same empty database; then one of them fails and looks again.
void PrepareTables(Database& database) {
  for (int tries = 20;; --tries) {
    try {
      database.Run("create table if not exists setting(name text primary key, value text not null)");
      database.Transact([](Connection& connection) {
        connection.Run("insert into setting values('schema', '0') on conflict do nothing");
        // Whoever writes first here holds the others back until it is done.
        connection.Run("update setting set value=value where name='schema'");
        const int64_t done = connection.Run("select value from setting where name='schema'").Int(0, 0);
        const int64_t all = std::size(steps);
        if (done > all) throw std::runtime_error("a newer backend has written this database");
        for (int64_t step = done; step < all; ++step) connection.Run(steps[step]);
        const std::string number = std::to_string(all);
        connection.Run("update setting set value=$1 where name='schema'", {number});
      });
      return;
    } catch (const DatabaseError& error) {
      if (tries == 0) throw;
      if (error.kind == DatabaseError::Kind::lost) LogWarning("the database doesn't answer yet: {}", error.what());
      std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
  }
}

}  // namespace backend
