/*
 * Saves and loads the player's uses of castle skills and their purchase state, and makes sure that
 * each skill on sale has a record. Records are created on demand by GetSkillAttribute, which
 * searches the list by name.
 */
#include "game/state/BattleSkillModel.h"

#include "game/data/BattleSkillLevelConfig.h"
#include "game/data/ConfigReadWriteManager.h"

void BattleSkillModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "BattleSkillModel invalid version {0}");
  stream.ReadOrWriteListObj(skills, "skills");
  // The model and its records count their versions separately: this one is at 2 while the records
  // are at 3.
  if (version >= 2) stream.ReadOrWriteDateTime(timeRefresh, "timeRefresh");
}

void BattleSkillModel::BattleSkillModelAttribute::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "BattleSkillModel invalid version {0}");
  stream.ReadOrWriteString(index_name, "index_name");
  stream.ReadOrWriteRxInt(useAmountRx, "useAmountRx");
  if (version < 2) return;
  stream.ReadOrWriteRxInt(purchaseIndexRx, "purchaseIndexRx");
  stream.ReadOrWriteRxInt(purchaseMaxRx, "purchaseMaxRx");
  if (version < 3) return;
  stream.ReadOrWriteRxInt(useAmountRx_V3, "useAmountRx_V3");
}

void BattleSkillModel::OnModelLoaded() {
  for (const BattleSkillLevelConfigItem* skill :
       GetConfig<BattleSkillLevelConfig>().GetConfigs(ContentType::battle_skill_sale))
    GetSkillAttribute(skill->index_name);
}

BattleSkillModel::BattleSkillModelAttribute& BattleSkillModel::GetSkillAttribute(const std::string& indexSkill) {
  for (BattleSkillModelAttribute& skill : skills)
    if (skill.index_name == indexSkill) return skill;
  const auto& row = GetRow<BattleSkillLevelConfig>(indexSkill);
  // The row is looked up first, so a lookup that throws leaves no half-filled record behind.
  // Appending to a deque keeps references to the earlier records valid.
  BattleSkillModelAttribute& skill = skills.emplace_back();
  skill.index_name = indexSkill;
  skill.useAmountRx_V3 = row.start_use_amount;
  return skill;
}
