/*
 * Reads the command line, opens the database and then either serves the games until SIGTERM or
 * SIGINT, or carries out one command and ends. While serving, each request comes from a worker
 * thread of HttpServer through Answer to the one Backend, and another thread tidies up and ends
 * slow connections. Errors at the start or in a command travel as exceptions to main, which prints
 * them and returns 1; those of a request stay in Answer.
 */
#include <signal.h>

#include <charconv>
#include <chrono>
#include <iostream>
#include <thread>

#include "backend/Events.h"
#include "backend/HttpServer.h"
#include "backend/Rewards.h"
#include "backend/Services.h"
#include "engine/base/Log.h"

using namespace backend;

namespace {

constexpr const char* usage = R"(serve [--dev] [--data DIR] [--port N] [--database ADDRESS]
    answers the games. ADDRESS is a PostgreSQL server's (postgresql://...); otherwise a file in DIR holds everything.
    With --dev it is one for developers, beside that for players: they may cheat on its boards.
serve [...] ban ID [DAYS [REASON]]    keeps a player out and off the boards; 0 days let him in again
serve [...] gift ID ITEM AMOUNT       a present that waits in the player's settings
serve [...] set NAME TEXT             what the games ask for: config.game_version, data.*
serve [...] events [DAYS]             prints what the games told of the last days, or of all: a line of JSON each
docs/backend.md tells of copies, newer versions, other machines and the disk.
)";

struct Options {
  std::filesystem::path data;
  // Empty without --port. That differs from 0, which asks for any free one.
  std::optional<uint16_t> port;
  std::string database;
  std::vector<std::string> command;
  bool isDev = false;
};

// Wall-clock time, since it is stored with scores and bans and must mean the same after a restart.
int64_t Now() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

// The whole text must be a number from 0 up: "7d", "-1", an empty text and what overflows are
// refused.
int64_t Number(const std::string& text) {
  int64_t number = 0;
  const char* end = text.data() + text.size();
  const auto read = std::from_chars(text.data(), end, number);
  if (read.ec != std::errc{} || read.ptr != end || number < 0) throw Error("\"{}\" is no number", text);
  return number;
}

std::filesystem::path DefaultFolder(bool isDev) {
  const char* name = isDev ? "keepwarden-backend-dev" : "keepwarden-backend";
  // An empty variable counts as unset. Without HOME as well, the folder lies below the current
  // one.
  if (const char* data = getenv("XDG_DATA_HOME"); data && *data) return std::filesystem::path(data) / name;
  const char* home = getenv("HOME");
  return std::filesystem::path(home ? home : ".") / ".local/share" / name;
}

Options Read(int count, char** arguments) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string argument = arguments[i];
    if (!argument.starts_with("--")) {
      // The first word without "--" takes all the rest along, so options must stand before the
      // command.
      options.command.assign(arguments + i, arguments + count);
      break;
    }
    if (argument == "--dev") {
      options.isDev = true;
      continue;
    }
    const std::string value = i + 1 < count ? arguments[++i] : "";
    if (value.empty()) throw Error("{}", usage);
    // A port above 65535 fails its condition and ends in the last branch like an unknown option,
    // so the cast cuts nothing off.
    if (argument == "--data")
      options.data = value;
    else if (argument == "--database")
      options.database = value;
    else if (argument == "--port" && Number(value) <= 65535)
      options.port = static_cast<uint16_t>(Number(value));
    else
      throw Error("{}", usage);
  }
  // Only after the loop, as --dev may come last and changes the folder, and the default database
  // lies in that folder.
  if (options.data.empty()) options.data = DefaultFolder(options.isDev);
  options.data = std::filesystem::absolute(options.data);
  if (options.database.empty()) options.database = options.data / "backend.sqlite";
  return options;
}

void Obey(Database& db, std::vector<std::string> command) {
  const std::string name = command.front();
  const size_t words = command.size();
  // A missing REASON is now an empty text instead of an access beyond the end; "words" still tells
  // how many were given.
  command.resize(4);
  if (name == "ban" && words >= 2 && words <= 4) {
    // A hundred years, both without DAYS and at most: the limit keeps the product below from
    // overflowing.
    const int64_t days = std::min<int64_t>(words > 2 ? Number(command[2]) : 36'500, 36'500);
    const auto done = db.Run("update account set ban_end=$2, ban_reason=$3, token=null where user_id=$1",
                             {command[1], Now() + days * day, command[3]});
    if (done.changed == 0) throw Error("there is no such player");
    // With 0 days the ban ends at this very moment, and the scores stay.
    if (days > 0) db.Run("delete from score where account=(select id from account where user_id=$1)", {command[1]});
  } else if (name == "gift" && words == 4) {
    Rewards::Give(db, command[1], command[2], Number(command[3]), Now());
  } else if (name == "set" && words == 3 && (command[1].starts_with("config.") || command[1].starts_with("data."))) {
    db.Run("insert into setting values($1, $2) on conflict(name) do update set value=excluded.value",
           {command[1], command[2]});
  } else if (name == "events" && words <= 2) {
    Events::Print(db, words == 2 ? Now() - std::min<int64_t>(Number(command[1]), 36'500) * day : 0, std::cout);
  } else {
    throw Error("{}", usage);
  }
}

// Runs on the workers of HttpServer, which catch nothing: an exception that got out would end the
// whole process. The game learns only the status, the log gets the reason.
HttpReply Answer(Backend& backend, const std::string& action, const std::string& body, const std::string& address) {
  try {
    return {200, backend.Answer(action, Form(body), address).dump()};
  } catch (const DatabaseError& error) {
    LogError("{}: {}", action, error.what());
    return {error.kind == DatabaseError::Kind::other ? 500u : 503u, "{}"};
  } catch (const std::exception& error) {
    LogError("{}: {}", action, error.what());
    return {500, "{}"};
  }
}

void Serve(const Options& options, Services& services, Database& db) {
  const Certificate certificate = services.ForThisMachine();
  sigset_t ends;  // held back before the first thread begins, so that they arrive below
  sigemptyset(&ends);
  sigaddset(&ends, SIGTERM);
  sigaddset(&ends, SIGINT);
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);
  Backend backend(db, services.Settings(), Now);
  const uint16_t usualPort = services.IsDev() ? 8141 : 8140;
  const uint16_t lastPort = services.Port();
  // The port is that of --port, else the stored one unless it is 0, else the usual one. With a
  // certificate the server listens on all addresses with TLS, without one only on this machine
  // with plain HTTP.
  HttpServer server({.port = options.port.value_or(lastPort ? lastPort : usualPort),
                     .isForAll = !certificate.text.empty(),
                     .certificate = certificate.text,
                     .key = certificate.key,
                     .workers = options.database.starts_with("postgres") ? 16u : 32u},
                    [&](const std::string& action, const std::string& body, const std::string& address) {
                      return Answer(backend, action, body, address);
                    });
  // Asked of the server, since with port 0 the system has chosen it.
  services.SetPort(server.Port());
  std::cout << "The backend answers on port " << server.Port()
            << ". To play against it:\n\n  KEEPWARDEN_SERVICES=" << services.File() << " ./play"
            << (services.IsDev() ? " --developer" : "") << "\n\nOn another computer too, with a copy of that file."
            << std::endl;

  const std::jthread tidier([&](const std::stop_token& stop) {
    while (!stop.stop_requested()) {
      try {
        // A failure is caught inside the loop, so the next turn tries again.
        backend.TidyUp();
      } catch (const std::exception& error) {
        LogError("tidying up: {}", error.what());
      }
      // Five seconds in short steps, so that the end needn't wait for a whole pause.
      for (int i = 0; i < 50 && !stop.stop_requested(); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
      server.EndSlowOnes();
    }
  });
  int which = 0;
  // Afterwards the locals end in reverse order, and this matters: first the tidier, which uses
  // server and backend, then the server, which waits for requests that still use backend, then
  // backend.
  sigwait(&ends, &which);
}

}  // namespace

int main(int count, char** arguments) try {
  // Writing to a closed connection or pipe then fails with an error instead of ending the process.
  signal(SIGPIPE, SIG_IGN);

  const Options options = Read(count, arguments);
  Services services(options.data, options.isDev);
  Database db(options.database);
  // Before either way, as a command may be the first to open a new database.
  PrepareTables(db);
  if (options.command.empty())
    Serve(options, services, db);
  else
    Obey(db, options.command);
  return 0;
} catch (const std::exception& error) {
  std::cerr << error.what() << std::endl;
  return 1;
}
