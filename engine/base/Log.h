#pragma once
#include <fmt/format.h>

#include <functional>
#include <stdexcept>
#include <string>

enum class LogLevel { info, warning, error };

/// Where log lines go; standard error unless a test or the program chooses something else.
using LogSink = std::function<void(LogLevel, const std::string&)>;
LogSink SetLogSink(LogSink sink);  // returns the one before

void Log(LogLevel level, const std::string& line);

template <class... A>
void LogInfo(fmt::format_string<A...> format, A&&... arguments) {
  Log(LogLevel::info, fmt::format(format, std::forward<A>(arguments)...));
}
template <class... A>
void LogWarning(fmt::format_string<A...> format, A&&... arguments) {
  Log(LogLevel::warning, fmt::format(format, std::forward<A>(arguments)...));
}
template <class... A>
void LogError(fmt::format_string<A...> format, A&&... arguments) {
  Log(LogLevel::error, fmt::format(format, std::forward<A>(arguments)...));
}

/// An error whose text is put together on the spot: `throw Error("no stage {}", stage);`
struct Error : std::runtime_error {
  template <class... A>
  explicit Error(fmt::format_string<A...> format, A&&... arguments)
      : std::runtime_error(fmt::format(format, std::forward<A>(arguments)...)) {}
};
