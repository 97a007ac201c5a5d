/*
 * Finds the blow times of a character by name in a plain list. Reading, writing and saving all go
 * through GetData, so asking for an unknown name adds an entry to datas.
 */
#include "game/battle/view/ScriptableImpact.h"

#include <algorithm>

#include "game/data/AssetJson.h"

SAVED_FIELDS(ScriptableImpact::ScriptableImpactData, name, values, valuesActive, delayStartActiveSkill)
ASSET(ScriptableImpact, datas)

ScriptableImpact::ScriptableImpactData& ScriptableImpact::GetData(const std::string& name,
                                                                  const std::vector<float>& values) {
  auto found = std::find_if(datas.begin(), datas.end(), [&](auto& data) { return data.name == name; });
  if (found != datas.end()) return *found;
  // The given values count only for a new entry. A deque that grows at its end leaves references
  // to its elements valid, so results handed out earlier can still be used.
  return datas.emplace_back(ScriptableImpactData{.name = name, .values = values});
}

const std::vector<float>& ScriptableImpact::GetValue(const std::string& name, bool isActiveImpact,
                                                     bool immediateGetValueActive) {
  ScriptableImpactData& data = GetData(name);
  // Without active values the ordinary ones stand in, unless immediateGetValueActive is set: then
  // the empty list itself is returned.
  bool active = isActiveImpact && (immediateGetValueActive || !data.valuesActive.empty());
  return active ? data.valuesActive : data.values;
}

void ScriptableImpact::SetValue(const std::string& name, std::vector<float> values, std::vector<float> valuesActive) {
  ScriptableImpactData& data = GetData(name);
  data.values = std::move(values);
  data.valuesActive = std::move(valuesActive);
}

void ScriptableImpact::Save(const std::string& address, const std::string& name) {
  SaveEntry(address, "datas", name, GetData(name));
}
