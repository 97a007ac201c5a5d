#pragma once
#include <deque>
#include <string>

#include "engine/base/Json.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"

/// What the makers are told, on its way to the backend: in batches, and again until it has arrived, over restarts too.
/// A script sends nothing; there the file is complete.
class EventOutbox : public SceneSingleton<EventOutbox> {
 public:
  /// Where it waits, below the folder of saves: a line of JSON each.
  static constexpr const char* fileName = "events.jsonl";

  /// The player has agreed to it, and the saves are this game's alone. Without a backend it stays closed.
  void Open();
  static bool IsOpen() { return instance && instance->isOpen_; }
  /// The record gets an id and its time. False when it is closed or full: what must not be lost is told again then.
  static bool Take(Json record);

 private:
  void Read();
  bool Add(const std::string& line);
  Task<> SendAll();
  Task<bool> SendBatch();
  void Forget(size_t count);

  bool isOpen_ = false;
  std::deque<std::string> waiting_;  // as in the file
  size_t bytes_ = 0;
};
