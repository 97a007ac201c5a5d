/*
 * Narrows a topic's entries to those flagged for output, and further to one page or to their range
 * of pages, as pointers into the topic's own list.
 */
#include "game/data/InformationConfig.h"

#include "game/data/Match.h"

InformationConfigItem::Entries InformationConfigItem::attributes() const {
  Entries shown;
  for (const InformationAttribute& entry : _attributes)
    if (entry.output_csv_data == OutputDataType::output) shown.push_back(&entry);
  return shown;
}
InformationConfigItem::Entries InformationConfigItem::GetAttributes(int32_t page) const {
  Entries shown = attributes();
  std::erase_if(shown, [&](const InformationAttribute* entry) { return entry->page_num != page; });
  return shown;
}
std::pair<int32_t, int32_t> InformationConfigItem::Pages() const {
  // Only shown entries count, so a hidden one doesn't widen the range.
  return RangeOf(attributes(), EnumName(index), [](const InformationAttribute* entry) { return entry->page_num; });
}
