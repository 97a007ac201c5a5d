#pragma once
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"
#include "game/serialization/LineReader.h"

/// Loads the sheets that fill the tables, as texts, to look at them from a developers' scene. A sheet of types lists
/// them.
class ValidateDataConfig : public Component {
 public:
  struct DataCsv {
    std::vector<std::string> headers;  // without line breaks
    std::vector<std::vector<std::string>> csvDatas;

    /// -1 when there is none.
    int GetIndexHeader(const std::string& name) const;
  };

  /// Anew each time. A listed sheet without a file is only logged.
  void Initialize();
  /// The game's own sheets; where somebody has laid others beside the saves, those.
  static std::filesystem::path Folder();
  /// "STAGE_stage" is "StageConfig". Throws for a sheet that no table comes from.
  static std::string ConvertTableNameToDevNameConfig(const std::string& table_name);
  static DataCsv ReadDataCsv(LineReader stream);

  OrderedMap<std::string, DataCsv> dicDataCsv;  // by the sheets' names
};
