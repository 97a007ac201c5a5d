#pragma once
#include <memory>
#include <vector>

#include "game/app/CoolDown.h"
#include "game/data/UnitSkillConfig.h"

class UnitBase;

namespace UnitSkillTypeExt {
bool IsBasic(UnitSkillType type);
bool IsActive(UnitSkillType type);
}  // namespace UnitSkillTypeExt

/// One skill of a unit in this battle.
struct UnitSkillBaseData {
  static constexpr int INFINITE_USE = -1;

  explicit UnitSkillBaseData(const UnitSkillConfigItem& row) : cfg(&row), useCountMax(row.use_battle_limit) {}
  bool IsUseCountAvailable() const { return useCount < useCountMax || useCountMax == INFINITE_USE; }

  const UnitSkillConfigItem* cfg;
  int useCount = 0, useCountMax;
  std::unique_ptr<ICoolDown> cooldown;
};

/// The skills that a unit may use, in the order of its rows, and the one it uses next.
class UnitSkillBase {
 public:
  using Rows = std::vector<const UnitSkillConfigItem*>;

  virtual ~UnitSkillBase() = default;
  /// Chooses the next one, which is `current_skill` from then on.
  virtual UnitSkillBaseData* PickSkill() = 0;
  /// Starts over for a new life. Rows that are missing or not open at this level are left out.
  void InitSkill(int newLevel, const Rows& rows, UnitBase& owner);
  /// For each hit. The next state picks a skill anew.
  void UseSkill(const std::string& index_sk, bool restartCooldown);

  // The first of that name, or null.
  UnitSkillBaseData* GetSkill(const std::string& index_sk);
  ICoolDown* GetCooldown(const std::string& index_sk);
  /// The first one of its family, or null.
  UnitSkillBaseData* GetBasicSkill();
  UnitSkillBaseData* GetActiveSkill();

  UnitBase* caster = nullptr;
  int level = 0;
  std::vector<UnitSkillBaseData> skills;
  UnitSkillBaseData* current_skill = nullptr;
};
