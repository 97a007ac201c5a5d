#pragma once
#include <fmt/format.h>

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

class IBaseConfig;

/// All tables, empty at first, in the order in which the bundle holds them.
class ConfigReadWriteManager {
 public:
  struct Config {
    std::string name;  // of its class, which is also that of its source
    std::unique_ptr<IBaseConfig> table;
  };

  ConfigReadWriteManager();
  ~ConfigReadWriteManager();
  ConfigReadWriteManager(const ConfigReadWriteManager&) = delete;

  template <class T>
  T& GetConfig() const {
    static const size_t place = PlaceOf(typeid(T));
    return static_cast<T&>(*listConfigs[place].table);
  }

  [[noreturn]] void RefuseNoRow(const std::type_info& table, const std::string& key) const;

  std::vector<Config> listConfigs;

  // Each logs the name of the table that fails, and fails with its error. Tables behind it stay as they were.
  /// From the whole bundle in memory.
  void ReadConfig_bundle(std::string_view bytes);
  std::string WriteConfig_bundle() const;
  /// One table from its comma-separated source, with every column in its place.
  void LoadCfgFromStream(std::string_view source, const Config& config) const;

 private:
  size_t PlaceOf(const std::type_info& type) const;
};

/// The tables of the running game; empty ones until they are loaded.
const ConfigReadWriteManager& CurrentConfigs();
void SetCurrentConfigs(const ConfigReadWriteManager* configs);

/// `GetConfig<StageConfig>().GetConfig(index_name)`.
template <class T>
const T& GetConfig() {
  return CurrentConfigs().GetConfig<T>();
}

/// The row, for those who can't do without it: an error names table and key when there is none.
template <class T, class Key>
const typename T::Item& GetRow(const Key& key) {
  if (const auto* row = GetConfig<T>().GetConfig(key)) return *row;
  CurrentConfigs().RefuseNoRow(typeid(T), fmt::format("{}", key));
}
