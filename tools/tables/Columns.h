#pragma once
#include <string>
#include <vector>

#include "engine/base/Enum.h"

class IBaseConfig;

/// One column of a table's source.
struct SourceColumn {
  std::string name;   // with the records that it stands in: attributes.rewards[2].reward_item_ref
  std::string kind;   // truth, whole, real, text, date or choice
  EnumType choices;   // of a choice
  std::string usual;  // what a new row holds there
  bool repeats;       // in a list: each line of the row holds another element
};

/// In the order in which a row reads them.
std::vector<SourceColumn> ColumnsOf(const IBaseConfig& table);
