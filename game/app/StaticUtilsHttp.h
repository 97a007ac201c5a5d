#pragma once
#include <optional>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Task.h"

/// The few requests that the game makes. An error status throws as an unreachable host does.
namespace StaticUtils {

struct HttpGetResult {
  std::string url;
  std::optional<std::string> resultAsText, resultAsBinary;  // what was asked for
};

/// Its message is the answer's body, or what went wrong when there is none.
struct HttpPostException : std::runtime_error {
  HttpPostException(const std::string& message, bool available)
      : std::runtime_error(message), isHostAvailable(available) {}
  bool isHostAvailable;
};

Task<HttpGetResult> GetHttpRequest(std::string url, bool returnText);
/// Any kind of picture, as a PNG.
Task<HttpGetResult> GetImageHttpRequest(std::string url);
Task<std::string> PostHttpRequest(std::string url, std::vector<std::pair<std::string, std::string>> form);
/// Sent by PUT.
Task<std::string> PostHttpRequest(std::string url, std::string json);

}  // namespace StaticUtils
