#pragma once
#include "game/data/BaseConfig.h"
#include "game/data/ConfigReadWriteManager.h"

/// The tables of one test, empty at first. While it lives, GetConfig<...>() finds them everywhere.
///
///   TestTables tables;
///   tables.Add(ItemConfigItem{.index_name = "item_resource_gem", .item_type = ItemType::resource, .amount_max = 999});
class TestTables {
 public:
  TestTables() { SetCurrentConfigs(&configs_); }
  ~TestTables() { SetCurrentConfigs(nullptr); }

  template <class Row>
  const Row& Add(Row row) {
    for (const auto& config : configs_.listConfigs)
      if (auto* table = dynamic_cast<BaseConfig<Row>*>(config.table.get())) return table->Add(std::move(row));
    throw Error("no table has such rows");
  }
  /// A setting of GeneralConfig.
  void Set(const std::string& key, const std::string& value);
  /// Rows as they stand in content/tables: Read("StageConfig", "index_num,index_name\n1,meadow_1\n2,meadow_2\n").
  void Read(const std::string& table, const std::string& source);
  /// All tables that the game ships with.
  void ReadShipped();

  ConfigReadWriteManager& All() { return configs_; }

 private:
  ConfigReadWriteManager configs_;
};
