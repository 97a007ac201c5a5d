#include "engine/base/Json.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"

Json ReadJsonContent(const std::string& file) {
  std::string text = Files::ReadContent(file);
  try {
    return Json::parse(text, nullptr, true, true);
  } catch (const Json::exception& error) {
    throw Error("{}: {}", file, error.what());
  }
}
