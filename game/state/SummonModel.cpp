/*
 * Counts what was drawn by item type and by rank, and stores it with the adverts, periods and
 * rewards of each kind of summon. The counting lives in SummonedInLevel, which both the whole
 * model and each SummonModelItem inherit; it has no ReadOrWrite, so both of them store its two
 * members themselves. OnModelLoaded completes a save from the config.
 */
#include "game/state/SummonModel.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/SummonDetailConfig.h"
#include "game/data/SummonLevelConfig.h"

void SummonModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model SummonModel has invalid version={0}");
  stream.ReadOrWriteDicIntObj(dicSummonCounts, "dicSummonCounts");
  if (version < 2) return;
  stream.ReadOrWriteRxInt(countRx, "countRx");
  stream.ReadOrWriteRxInt(rewardReceiveRx, "rewardReceiveRx");
  stream.ReadOrWriteDicEnumObj(dicItemTypeSummoned, "dicItemTypeSummoned");
  stream.ReadOrWriteObj(rankSummonCount, "rankSummonCount");
}

// Saves before version 3 hold no drawn counts for a single kind, so these start empty; the claimed
// rewards came with version 4 and the pick-up with version 5.
void SummonModelItem::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model SummonCountModelItem has invalid version={0}");
  stream.ReadOrWriteRxInt(countRx, "countRx");
  stream.ReadOrWriteRxInt(adSummonLeftRx, "adSummonLeftRx");
  stream.ReadOrWriteRxDateTime(lastTimeReceiveAdSummonRx, "lastTimeReceiveAdSummonRx");
  stream.ReadOrWriteRxInt(rewardReceiveRx, "rewardReceiveRx");
  if (version < 2) return;
  stream.ReadOrWriteRxDateTime(periodTimeRx, "periodTimeRx");
  if (version < 3) return;
  stream.ReadOrWriteDicEnumObj(dicItemTypeSummoned, "dicItemTypeSummoned");
  stream.ReadOrWriteObj(rankSummonCount, "rankSummonCount");
  if (version < 4) return;
  stream.ReadOrWriteRxListInt(fixedRewardsClaimed, "fixedRewardsClaimed");
  if (version < 5) return;
  stream.ReadOrWriteRxDateTime(pickUpDayResetRx, "pickUpDayResetRx");
  stream.ReadOrWriteRxInt(pickUpStepRx, "pickUpStepRx");
}

void RankSummonCount::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model RankSummonCount has invalid version={0}");
  stream.ReadOrWriteDicEnumObj(dicRankSummoned, "dicRankSummoned");
}

void IntObject::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model IntObject has invalid version={0}");
  stream.ReadOrWriteInt(value, "value");
}

void SummonModel::OnModelLoaded() {
  const SummonLevelConfig& levels = GetConfig<SummonLevelConfig>();
  for (const SummonDetailConfigItem* summon : GetConfig<SummonDetailConfig>().GetConfigs()) {
    // Contains has to be asked first, because GetSummon creates the record. Only a new kind gets
    // the full number of adverts; a known one keeps what is left, even 0.
    if (!dicSummonCounts.Contains(summon->index_num))
      GetSummon(summon->index_num).adSummonLeftRx = summon->summon_ad_limit_count;
    // 0 means that no level has been set yet. The first kind whose level is found supplies the
    // lowest one, and the rest are skipped; a kind with an unknown level is logged and the next
    // one is tried.
    if (rewardReceiveRx.Get() != 0) continue;
    const SummonLevelConfigItem* level = levels.GetConfig(summon->summon_level_ref);
    if (level)
      rewardReceiveRx = level->MIN_LEVEL();
    else
      LogError("SummonLevelConfig has no \"{}\", which {} names", summon->summon_level_ref, summon->index_name);
  }
}

void SummonedInLevel::AddSummonned(ItemType itemType, RankType rankType, int count) {
  // Both tallies grow by the same count, so their totals agree; a type or rank not drawn before
  // starts at 0.
  dicItemTypeSummoned[itemType].value += count;
  rankSummonCount.Add(rankType, count);
}

// Adds up all item types: 6 of one and 4 of another reach 10 but not 11.
bool SummonedInLevel::IsReachCount(int count) const {
  int drawn = 0;
  for (const auto& [type, number] : dicItemTypeSummoned) drawn += number.value;
  return drawn >= count;
}

void SummonedInLevel::ClearSummonData() {
  dicItemTypeSummoned.Clear();
  rankSummonCount.Clear();
}

OrderedMap<ItemType, int> SummonedInLevel::GetDictItemTypeSummoned() const {
  OrderedMap<ItemType, int> drawn;
  for (const auto& [type, number] : dicItemTypeSummoned) drawn.Add(type, number.value);
  return drawn;
}

// Not const, because looking up a rank that was never drawn adds it with 0. The list therefore has
// a number for each of the four: 3 rare and 1 legend give 0, 3, 1, 0.
std::vector<int> SummonedInLevel::GetListRankSummoned() {
  std::vector<int> drawn;
  for (RankType rank : {RankType::common, RankType::rare, RankType::legend, RankType::superlegend})
    drawn.push_back(rankSummonCount.dicRankSummoned[rank].value);
  return drawn;
}
