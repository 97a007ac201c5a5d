#pragma once
#include <deque>
#include <string>
#include <vector>

/// When the blows of a character land, as shares of its attack.
struct ScriptableImpact {
  struct ScriptableImpactData {
    std::string name;
    std::vector<float> values, valuesActive;
    float delayStartActiveSkill = 0;  // seconds
  };
  std::deque<ScriptableImpactData> datas;

  static ScriptableImpact Read(const std::string& address);
  /// A character without an entry gets one with these values.
  ScriptableImpactData& GetData(const std::string& name, const std::vector<float>& values = {});
  /// Those of the active skill when they are asked for and there are some.
  const std::vector<float>& GetValue(const std::string& name, bool isActiveImpact = false,
                                     bool immediateGetValueActive = false);
  void SetValue(const std::string& name, std::vector<float> values, std::vector<float> valuesActive);
  void Save(const std::string& address, const std::string& name);
  float GetDelayStartSkill(const std::string& name) { return GetData(name).delayStartActiveSkill; }
};
