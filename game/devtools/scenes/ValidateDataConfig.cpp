/*
 * Loads CSV sheets as plain text into one map keyed by sheet name. Initialize reads the sheet of
 * types first, then goes down its TABLE column and reads each sheet named there.
 * ConvertTableNameToDevNameConfig turns a sheet's name into a file's name, and ReadDataCsv splits
 * the text into headers and rows.
 */
#include "game/devtools/scenes/ValidateDataConfig.h"

#include <algorithm>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/serialization/Csv.h"

COMPONENT(ValidateDataConfig);

namespace {

constexpr const char* name_table_type_define = "TypeDefine";

/// Of the sheets whose name isn't that of the table.
const OrderedMap<std::string, std::string> formatTableName = {
    {"TypeDefine", "TypeDefine"},
    {"ITEMSummary", "Item"},
    {"ITEMSkillGroup", "ItemSkillGroup"},
    {"ITEMRandombox", "RandomBox"},
    {"UnitLevel", "UnitLevel"},
    {"UnitAlly", "UnitAlly"},
    {"UnitEnemy", "UnitEnemy"},
    {"TowerBaseLevel", "TowerBaseLevel"},
    {"UnitSkill", "UnitSkill"},
    {"BattleSkill", "BattleSkillLevel"},
    {"STAGEPart", "StagePart"},
    {"STAGEChapter", "StageChapter"},
    {"STAGEStage", "Stage"},
    {"STAGEMonGroup", "StageMonGroup"},
    {"STAGEStageMercenary", "StageMercenary"},
    {"StatDetail", "StatDetail"},
    {"BuffTreasure", "TreasureBuff"},
    {"SummonDetail", "SummonDetail"},
    {"SummonLevel", "SummonLevel"},
    {"SummonItem", "SummonItem"},
    {"MODEInfinity", "ModeInfinity"},
    {"SHOP", "Shop"},
    {"GrowPass", "GrowthPass"},
    {"ContentsOpen", "Content"},
    {"Mission", "Mission"},
    {"BuffShop", "BuffShop"},
    {"StatContentsDetail", "StatContentDetail"},
};

std::filesystem::path FileOf(const std::string& sheet) {
  return ValidateDataConfig::Folder() / (ValidateDataConfig::ConvertTableNameToDevNameConfig(sheet) + ".csv");
}

}  // namespace

std::filesystem::path ValidateDataConfig::Folder() {
  const auto exported = Files::Data() / "../GameConfig";
  return exists(exported) ? exported : Files::Content() / "tables";
}

int ValidateDataConfig::DataCsv::GetIndexHeader(const std::string& name) const {
  auto found = std::find(headers.begin(), headers.end(), name);
  return found == headers.end() ? -1 : static_cast<int>(found - headers.begin());
}

// Joins the parts with their first letters raised and looks the result up: "ITEM_skill_group"
// becomes "ITEMSkillGroup", then "ItemSkillGroup", then "ItemSkillGroupConfig". The other letters
// keep their case, so the keys of the map have to match it.
std::string ValidateDataConfig::ConvertTableNameToDevNameConfig(const std::string& table_name) {
  std::string sheet;
  for (std::string part : StaticUtils::Split(table_name, '_')) {
    if (!part.empty() && StaticUtils::IsLowercaseAlphabetCharacter(part[0]))
      part[0] = static_cast<char>(part[0] - 'a' + 'A');
    sheet += part;
  }
  const std::string* table = formatTableName.Find(sheet);
  if (!table) throw Error("no table comes from the sheet \"{}\"", table_name);
  return *table + "Config";
}

ValidateDataConfig::DataCsv ValidateDataConfig::ReadDataCsv(LineReader stream) {
  DataCsv data;
  CsvReader reader(stream);
  // An empty text has no first record; the headers are then empty and GetIndexHeader finds
  // nothing.
  data.headers = reader.ReadRecord().value_or(std::vector<std::string>());
  // A quoted header may run over several lines, and GetIndexHeader compares whole names, so the
  // breaks have to go.
  for (std::string& header : data.headers) std::erase(header, '\n');
  while (auto record = reader.ReadRecord()) data.csvDatas.push_back(std::move(*record));
  return data;
}

void ValidateDataConfig::Initialize() {
  dicDataCsv.Clear();
  auto list = Files::Read(FileOf(name_table_type_define));
  if (!list) throw Error("there is no {}", FileOf(name_table_type_define).string());
  const DataCsv types = ReadDataCsv(LineReader(*list));
  dicDataCsv.Set(name_table_type_define, types);
  // Without a TABLE column the -1 becomes the largest size_t, and `at` below throws on the first
  // row.
  auto column = static_cast<size_t>(types.GetIndexHeader("TABLE"));
  for (const auto& row : types.csvDatas) {
    const std::string& sheet = row.at(column);
    // Several rows may name the same sheet, which is read once. The sheet of types is already in.
    if (dicDataCsv.Contains(sheet)) continue;
    // Only a missing file is logged; a name that the map doesn't know throws out of FileOf and
    // ends the loading.
    if (auto text = Files::Read(FileOf(sheet)))
      dicDataCsv.Set(sheet, ReadDataCsv(LineReader(*text)));
    else
      LogError("table: {} filename: {} not existed", sheet, ConvertTableNameToDevNameConfig(sheet));
  }
}
