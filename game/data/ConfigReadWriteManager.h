#pragma once
#include <memory>
#include <string>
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

  std::vector<Config> listConfigs;

 private:
  size_t PlaceOf(const std::type_info& type) const;
};
