/*
 * Fetches the CSV sources of the tables from a host, tries each one by reading it, and then writes
 * them to the content folder. The work runs in coroutines, which DownloadSources drives by turning
 * the main loop until they are done.
 */
#include "tools/tables/Download.h"

#include <chrono>
#include <thread>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/core/Loop.h"
#include "engine/net/Http.h"
#include "game/data/BaseConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "tools/tables/Source.h"

namespace {

// Host and table come by value, since a coroutine may still need them after the caller's arguments
// are gone.
Task<std::string> Download(std::string host, std::string table) {
  std::string url = fmt::format("{}/GameConfig/{}.csv", host, table);
  HttpAnswer answer = co_await Send({.url = url});
  if (answer.IsGood()) co_return answer.body;
  LogError("[SERVER] Download config cfg {}", table);
  LogError("[SERVER] Download config url {}", url);
  throw Error("{} can't be had: {} {}", url, answer.status, answer.error);
}

Task<> DownloadAll(std::string host, bool* isDone) {
  ConfigReadWriteManager tables;
  std::vector<Task<std::string>> downloads;
  for (const auto& config : tables.listConfigs) downloads.push_back(Download(host, config.name));
  // From here on, sources[i] is taken to belong to listConfigs[i].
  std::vector<std::string> sources = co_await All(std::move(downloads));
  // A host may answer with something else: nothing here is replaced by that.
  for (size_t i = 0; i < sources.size(); ++i) {
    // These tables serve only as a trial. What gets written later is the source as it came, not
    // the completed one.
    try {
      ReadSource(tables, tables.listConfigs[i], sources[i]);
    } catch (const std::exception& error) {
      throw Error("{}/GameConfig/{}.csv is no such table: {}", host, tables.listConfigs[i].name, error.what());
    }
  }
  for (size_t i = 0; i < sources.size(); ++i)
    Files::Write(Files::Content() / "tables" / (tables.listConfigs[i].name + ".csv"), sources[i]);
  *isDone = true;
}

}  // namespace

bool DownloadSources(const std::string& host) {
  // Set only behind the last write, so an error on the way leaves it false. The loop below keeps
  // it alive while the coroutine holds its address.
  bool isDone = false;
  Task<> download = DownloadAll(host, &isDone);
  while (!download.IsDone()) {
    Loop::Frame();
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  return isDone;
}
