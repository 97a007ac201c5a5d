// How much there is of everything, so that a thin table shows.
#include <map>

#include "game/data/BaseConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/StageChapterConfig.h"
#include "game/data/StagePartConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/data/UnitEnemyConfig.h"
#include "tools/tables/Check.h"
#include "tools/texts/WrittenTexts.h"

namespace {

using Numbers = std::map<std::string, int>;

// Gives "Rows: a 3, b 5", sorted by name as the map is. The last character is cut off: normally
// the comma behind the last number, and with no numbers the colon, which leaves the bare title.
std::string Line(const std::string& title, const Numbers& numbers) {
  std::string line = title + ":";
  for (const auto& [name, number] : numbers) line += fmt::format(" {} {},", name, number);
  line.pop_back();
  return line;
}

// Adds up, for each part, the sizes of the chapters it refers to. A reference that leads to no
// chapter is passed over, and a part without a single chapter found doesn't appear in the line.
std::string CountStages() {
  Numbers stages;
  for (const StagePartConfigItem& part : GetConfig<StagePartConfig>())
    for (const auto& entry : part.attributes)
      if (const auto* chapter = GetConfig<StageChapterConfig>().GetConfig(entry.chapter_ref))
        stages[part.index_name] += static_cast<int>(chapter->attributes.size());
  return Line("Stages", stages);
}

// Starts from the unit cards among the items, not from the table of allies, because the rank
// stands on the item. An ally without such a card is therefore not counted, and one that two cards
// name counts twice.
void CountUnits(Report& report) {
  Numbers classes, ranks, elements, enemies;
  for (const ItemConfigItem* item : GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, ItemType::unitcard)) {
    const UnitAllyConfigItem* unit = GetConfig<UnitAllyConfig>().GetConfig(item->ally_unit_detail_ref);
    // Skipped before the first increment, so that the sums of classes, ranks and elements stay
    // equal.
    if (!unit) continue;
    ++classes[EnumName(unit->class_type)];
    ++ranks[EnumName(item->rank)];
    ++elements[EnumName(unit->elemental_type)];
  }
  for (const UnitEnemyConfigItem& enemy : GetConfig<UnitEnemyConfig>()) ++enemies[EnumName(enemy.character_type)];
  report.counts.push_back(Line("Units by class", classes));
  report.counts.push_back(Line("Units by rank", ranks));
  report.counts.push_back(Line("Units by element", elements));
  report.counts.push_back(Line("Enemies", enemies));
}

}  // namespace

// Takes the row numbers from the tables passed in, while stages and units are looked up through
// GetConfig.
void CountContent(const ConfigReadWriteManager& tables, Report& report) {
  Numbers rows, languages;
  for (const auto& config : tables.listConfigs) rows[config.name] = static_cast<int>(config.table->size());
  for (const auto& text : ReadWrittenTexts().texts)
    for (const auto& [code, words] : text.in) ++languages[code];
  report.counts.push_back(Line("Rows", rows));
  report.counts.push_back(CountStages());
  CountUnits(report);
  report.counts.push_back(Line("Texts", languages));
}
