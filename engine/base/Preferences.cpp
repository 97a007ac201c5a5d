/*
 * Keeps named numbers in one JSON file and nothing in memory: Get reads the whole file, and Set
 * reads it, changes one entry and writes all back. Errors end as warnings.
 */
#include "engine/base/Preferences.h"

#include "engine/base/Files.h"
#include "engine/base/JsonRecord.h"

namespace {

using Numbers = OrderedMap<std::string, int>;

std::filesystem::path File() { return Files::Data() / "preferences.json"; }

Numbers All() try {
  const auto text = Files::Read(File());
  // When Read gives nothing, the set is empty without a warning. After a broken file, the next Set
  // writes over it.
  return text ? FromJson<Numbers>(*text) : Numbers();
} catch (const std::exception& error) {
  LogWarning("preferences.json can't be read and begins anew: {}", error.what());
  return {};
}

}  // namespace

int Preferences::Get(const std::string& name, int otherwise) {
  const Numbers all = All();
  const int* known = all.Find(name);
  return known ? *known : otherwise;
}

void Preferences::Set(const std::string& name, int value) try {
  Numbers all = All();
  all.Set(name, value);
  Files::Write(File(), ToJson(all).dump(1) + "\n");
} catch (const std::exception& error) {
  LogWarning("{} can't be kept: {}", name, error.what());
}
