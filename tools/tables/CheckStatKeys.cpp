// A stat's key holds one value. So what comes and goes in a battle needs keys of its own: it would take the place of
// what lasts, and leave nothing behind when it ends.
#include <map>

#include "game/data/BattleSkillLevelConfig.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/CastleSkillEnums.h"
#include "game/data/EffectEnums.h"
#include "game/data/Match.h"
#include "game/data/StatDetailConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/UnitSkillStatusEffectConfig.h"
#include "tools/tables/Check.h"

namespace {

class KeyHolders {
 public:
  explicit KeyHolders(Report& report) : report_(report) {}

  /// The rows of one `source` may share a key: they are never held together, or meant to.
  void Add(StatType key, const std::string& source, const std::string& table, const std::string& row) {
    if (key == StatType::none) return;
    auto [holder, isNew] = holders_.try_emplace(key, Holder{source, row});
    if (!isNew && holder->second.source != source)
      report_.Wrong(table, row, "stat_type", "{} belongs to {}, \"{}\"", EnumName(key), holder->second.source,
                    holder->second.row);
  }

 private:
  struct Holder {
    std::string source, row;
  };
  Report& report_;
  std::map<StatType, Holder> holders_;
};

/// The others only use their stats to work something out.
bool ChangesStats(SkillStatusEffectType type) {
  using enum SkillStatusEffectType;
  return IsOneOf(type, {slow, recovery, cooldown, buff, debuff});
}

}  // namespace

void CheckStatKeys(Report& report) {
  KeyHolders keys(report);
  for (const auto& row : GetConfig<StatDetailConfig>())
    for (const auto& stat : row.stats) keys.Add(stat.stat_type, "what lasts", "StatDetailConfig", row.index_name);
  for (const auto& row : GetConfig<UnitSkillStatusEffectConfig>())
    for (const auto& effect : row.attributes)
      if (ChangesStats(effect.status_effect_type))
        for (const auto& stat : effect.stats)
          keys.Add(stat.stat_type, "the skills of units", "UnitSkillStatusEffectConfig", row.index);
  for (const auto& row : GetConfig<BattleSkillLevelConfig>())
    if (IsOneOf(row.skill_type, {SkillType::buff, SkillType::debuff}))
      keys.Add(row.stat_type, "the skills of castles", "BattleSkillLevelConfig", row.index_name);
  for (const auto& row : GetConfig<BuffShopConfig>())
    for (const auto& option : row.attributes)
      for (const auto& stat : option.stats)
        keys.Add(stat.stat_type, EnumName(row.buff_type), "BuffShopConfig", row.index_name);
}
