/*
 * Holds the help pages by topic, with one row for each topic and its entries in a list, and finds
 * a row by its topic.
 */
#pragma once
#include "game/data/BaseConfig.h"
#include "game/data/GuideEnums.h"

/// The help pages on a topic.
struct InformationConfigItem {
  struct InformationAttribute {
    int32_t page_num = 1;
    std::string main_title_text = NONE_STR, image_resource_ref = NONE_STR, sub_title_text = NONE_STR;
    std::string info_text = NONE_STR;
    LinkButtonType link_button_type = {};
    OutputDataType output_csv_data = OutputDataType::output;
    COLUMNS(page_num, main_title_text, image_resource_ref, sub_title_text, info_text, link_button_type, output_csv_data)
  };
  using Entries = std::vector<const InformationAttribute*>;

  InformationIndexType index = {};
  // Holds hidden entries too; readers go through attributes(), which leaves them out.
  std::vector<InformationAttribute> _attributes;
  COLUMNS(index, _attributes)

  /// Those that are shown.
  Entries attributes() const;
  // Each call filters the entries anew, so take Pages() when both ends are needed.
  int32_t pageMin() const { return Pages().first; }
  int32_t pageMax() const { return Pages().second; }
  std::pair<int32_t, int32_t> Pages() const;
  Entries GetAttributes(int32_t page) const;
};

class InformationConfig : public BaseConfig<InformationConfigItem> {
 public:
  const Item* GetConfig(InformationIndexType index) const { return byIndex_(*this, index); }

 private:
  Finder<&Item::index> byIndex_;
};
