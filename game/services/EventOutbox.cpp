#include "game/services/EventOutbox.h"

#include <algorithm>
#include <sstream>

#include "engine/app/Program.h"
#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "game/app/StaticUtilsHttp.h"
#include "game/services/ServerAPIConfig.h"
#include "game/services/ServerAPIController.h"
#include "game/services/TrustedClock.h"

COMPONENT(EventOutbox);

namespace {

constexpr size_t mostBytes = 8 << 20;     // some days of play without a network
constexpr size_t batchBytes = 512 << 10;  // of one request
constexpr double secondsToCollect = 20, secondsAfterFailure = 60, longestPause = 1800;

std::filesystem::path File() { return Files::Data() / EventOutbox::fileName; }

Task<ServerAPIResponseStatus> Post(std::string events) {
  const ServerAPIConfig& config = ServerAPIConfig::instance();
  const std::string answer = co_await StaticUtils::PostHttpRequest(
      config.host() + "/event/log", {{"game_code", config.gameCode},
                                     {"auth_code", ServerAPIController::GenerateAuthCode()},
                                     {"events", std::move(events)}});
  co_return FromJson<ServerAPIResponse>(answer).result_code;
}

}  // namespace

void EventOutbox::Open() {
  if (isOpen_ || !ServerAPIConfig::instance().IsSet()) return;
  Read();
  isOpen_ = true;
  if (!Program::IsScripted()) SendAll().Detach();
}

void EventOutbox::Read() try {
  // In a folder that somebody sent it could lead to any file of the player's, which a backend of theirs would get.
  if (std::filesystem::is_symlink(File())) std::filesystem::remove(File());
  const std::string text = Files::Read(File()).value_or("");
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) {
    if (!Json::accept(line)) continue;
    bytes_ += line.size();
    waiting_.push_back(std::move(line));
  }
  if (!text.empty() && text.back() != '\n') Forget(0);  // a crash has cut the last line
} catch (const std::exception& error) {
  LogWarning("what the backend wasn't told yet: {}", error.what());
}

bool EventOutbox::Take(Json record) {
  if (!IsOpen()) return false;
  // The backend has the ids of all players.
  Json whole{{"id", Crypto::ToHex(Crypto::Random(10))}, {"time", TrustedClock::UtcNow().unixSeconds}};
  whole.update(record);
  return instance->Add(whole.dump(-1, ' ', false, Json::error_handler_t::replace));
}

bool EventOutbox::Add(const std::string& line) try {
  if (line.size() > batchBytes || bytes_ + line.size() > mostBytes) return false;
  Files::Append(File(), line + "\n");
  bytes_ += line.size();
  waiting_.push_back(line);
  return true;
} catch (const std::exception& error) {
  LogWarning("the backend can't be told: {}", error.what());
  return false;
}

Task<> EventOutbox::SendAll() {
  double pause = secondsToCollect;
  while (true) {
    co_await Until([this] { return !waiting_.empty(); });
    co_await Seconds(pause);
    if (co_await SendBatch())
      pause = bytes_ > batchBytes ? 0 : secondsToCollect;
    else
      pause = std::clamp(pause * 2, secondsAfterFailure, longestPause);
  }
}

/// A batch that was sent twice counts once: the backend knows the ids.
Task<bool> EventOutbox::SendBatch() {
  std::string batch = "[";
  size_t count = 0;
  for (; count < waiting_.size() && (count == 0 || batch.size() + waiting_[count].size() < batchBytes); ++count)
    batch += (count == 0 ? "" : ",") + waiting_[count];
  try {
    const auto status = co_await Post(batch + "]");
    // What it can't read today it can't read tomorrow.
    if (status != ServerAPIResponseStatus::success && status != ServerAPIResponseStatus::invalid_request_parameter)
      throw ServerRefusal(status);
  } catch (const std::exception& error) {
    LogWarning("{} events wait for the backend: {}", waiting_.size(), error.what());
    co_return false;
  }
  Forget(count);
  co_return true;
}

void EventOutbox::Forget(size_t count) try {
  std::string rest;
  for (; count > 0; --count) {
    bytes_ -= waiting_.front().size();
    waiting_.pop_front();
  }
  for (const std::string& line : waiting_) rest += line + "\n";
  Files::Write(File(), rest);
} catch (const std::exception& error) {  // they are sent again after the next start, and count once
  LogWarning("the list of events: {}", error.what());
}
