/*
 * Keeps one table of each config class in a fixed list and moves their rows between memory and a
 * binary bundle or a comma-separated source. The bundle is one run of tables without names, so
 * reader and writer depend on the same list order. Lookups by type find a table's place in that
 * list. A separate pointer names the manager that the rest of the game reads; it has to be set
 * before CurrentConfigs is called.
 */
#include "game/data/ConfigReadWriteManager.h"

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "game/data/AttendanceConfig.h"
#include "game/data/BattleSkillLevelConfig.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/CastleSkillEnums.h"
#include "game/data/ContentConfig.h"
#include "game/data/ContentsOpenTimeConfig.h"
#include "game/data/GeneralConfig.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/InformationConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/ItemStatGroupConfig.h"
#include "game/data/MissionConfig.h"
#include "game/data/ModeEndlessRewardConfig.h"
#include "game/data/ModeInfinityConfig.h"
#include "game/data/ModeInfinityRewardConfig.h"
#include "game/data/RandomBoxConfig.h"
#include "game/data/ShopConfig.h"
#include "game/data/StageChapterConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StageMercenaryConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "game/data/StagePartConfig.h"
#include "game/data/StatContentDetailConfig.h"
#include "game/data/StatDetailConfig.h"
#include "game/data/SummonDetailConfig.h"
#include "game/data/SummonItemConfig.h"
#include "game/data/SummonLevelConfig.h"
#include "game/data/TooltipConfig.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/data/TreasureBuffConfig.h"
#include "game/data/TutorialConfig.h"
#include "game/data/TutorialCustomConfig.h"
#include "game/data/TutorialScriptConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/data/UnitLevelConfig.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/data/UnitSkillConfig.h"
#include "game/data/UnitSkillStatusEffectConfig.h"
#include "game/serialization/FileStreamBinary.h"
#include "game/serialization/FileStreamCsv.h"

ConfigReadWriteManager::ConfigReadWriteManager(){
// The order of the bundle: it never changes.
#define ADD_CONFIG(T) listConfigs.push_back({#T, std::make_unique<T>()});
    // The macro stores each class name as text next to its new table, so the first entry is named
    // GeneralConfig. Inserting or moving a class shifts the tables behind it, and a bundle written
    // in the old order would be read into the wrong ones.
    FOR_EACH(ADD_CONFIG, GeneralConfig, BattleSkillLevelConfig, ItemConfig, TowerBaseLevelConfig, StatDetailConfig,
             ItemSkillGroupConfig, UnitLevelConfig, StagePartConfig, StageChapterConfig, StageConfig,
             StageMonGroupConfig, TreasureBuffConfig, UnitEnemyConfig, UnitAllyConfig, UnitSkillConfig,
             SummonDetailConfig, SummonLevelConfig, SummonItemConfig, ShopConfig, RandomBoxConfig, ModeInfinityConfig,
             GrowthPassConfig, ContentConfig, MissionConfig, BuffShopConfig, StatContentDetailConfig,
             StageMercenaryConfig, AttendanceConfig, TutorialConfig, TutorialScriptConfig, TutorialCustomConfig,
             ModeInfinityRewardConfig, UnitSkillStatusEffectConfig, ContentsOpenTimeConfig, ModeEndlessRewardConfig,
             InformationConfig, TooltipConfig, UnitPromotionConfig, ItemStatGroupConfig)}

// Defined here because the header only declares IBaseConfig, and unique_ptr needs the whole class
// to delete a table.
ConfigReadWriteManager::~ConfigReadWriteManager() = default;

// Compares the table's actual class, so asking for a base class finds nothing and throws.
// GetConfig keeps the result in a static that is shared by all managers; this works because each
// constructor fills the list in the same order.
size_t ConfigReadWriteManager::PlaceOf(const std::type_info& type) const {
  for (size_t i = 0; i < listConfigs.size(); ++i) {
    const IBaseConfig& table = *listConfigs[i].table;
    if (typeid(table) == type) return i;
  }
  throw Error("there's no {} in listConfigs", TypeName(type));
}

// Always throws. If the table itself isn't in the list, the error from PlaceOf comes instead.
void ConfigReadWriteManager::RefuseNoRow(const std::type_info& table, const std::string& key) const {
  throw Error("{} has no \"{}\"", listConfigs[PlaceOf(table)].name, key);
}

namespace {

void LogFailure(const std::string& name) { LogError("[Config] read config {} failed", name); }

// Not owned: whoever sets it must clear it before the manager goes away.
const ConfigReadWriteManager* currentConfigs;

}  // namespace

// One stream runs through all tables, so each must read exactly what was written for it. After a
// failure the start of the next table is unknown, which is why the loop stops instead of skipping
// one.
void ConfigReadWriteManager::ReadConfig_bundle(std::string_view bytes) {
  FileStream_binaryReader stream(bytes);
  for (const Config& config : listConfigs) {
    try {
      // The row count stands before the rows of each table.
      int32_t count = 0;
      stream.ReadOrWriteInt(count);
      config.table->Read(stream, count);
    } catch (const std::exception& error) {
      LogFailure(config.name);
      throw Error("{}: {}", config.name, error.what());  // the player may see it
    }
  }
}

// Walks the same list as the reader. Each table's Write has to put its row count first, since
// ReadConfig_bundle expects it there.
std::string ConfigReadWriteManager::WriteConfig_bundle() const {
  std::string bytes;
  FileStream_binaryWriter stream(bytes);
  for (const Config& config : listConfigs) config.table->Write(stream);
  return bytes;
}

// Const although it fills the table, because only the pointer in config is const, not what it
// points to.
void ConfigReadWriteManager::LoadCfgFromStream(std::string_view source, const Config& config) const {
  try {
    FileStream_csvReader stream(source);
    config.table->Read(stream, stream.NumItems());
    // After the last row the reader must stand at the start of a row; anything else means cells
    // were left over. Thrown inside the try, so it is logged like the other failures.
    if (!stream.IsAtRowStart()) throw Error("the source has more columns than the table");
  } catch (...) {
    LogFailure(config.name);
    // Passes the error on unchanged, whereas the bundle reader puts the table's name in front.
    throw;
  }
}

// Throws instead of returning null, so callers need no check of their own.
const ConfigReadWriteManager& CurrentConfigs() {
  if (!currentConfigs) throw Error("there are no tables yet");
  return *currentConfigs;
}
void SetCurrentConfigs(const ConfigReadWriteManager* configs) { currentConfigs = configs; }
