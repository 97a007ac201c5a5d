/*
 * Hands each log line to one exchangeable sink; setting an empty one brings back standard error.
 */
#include "engine/base/Log.h"

#include <cstdio>

namespace {

void ToStandardError(LogLevel level, const std::string& line) {
  // Indexed by LogLevel, so the order must match its members.
  constexpr const char* marks[] = {"", "warning: ", "error: "};
  std::fprintf(stderr, "%s%s\n", marks[static_cast<int>(level)], line.c_str());
}

LogSink& Sink() {
  // Made on first use, so that logging works during static initialization too.
  static LogSink sink = ToStandardError;
  return sink;
}

}  // namespace

LogSink SetLogSink(LogSink sink) { return std::exchange(Sink(), sink ? std::move(sink) : LogSink(ToStandardError)); }

void Log(LogLevel level, const std::string& line) { Sink()(level, line); }
