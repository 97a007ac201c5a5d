/*
 * Finds the detail that applies to a wave, lists the monsters in it and works out which waves a
 * group spans.
 */
#include "game/data/StageMonGroupConfig.h"

#include "game/data/Match.h"

using Detail = StageMonGroupConfigItem::GroupDetail;

std::vector<const StageMonGroupConfigItem::GroupMonster*> Detail::GetGroupMonsters() const {
  std::vector<const GroupMonster*> monsters;
  for (const GroupMonster& monster : groups)
    if (monster.mon_item_ref != NONE_STR) monsters.push_back(&monster);
  return monsters;
}
// Adds up every slot, also those that GetGroupMonsters leaves out; an untouched slot adds 0.
int32_t Detail::TotalMonsterMaxLimit() const {
  int32_t total = 0;
  for (const GroupMonster& monster : groups) total += monster.mon_max_limit;
  return total;
}

const Detail* StageMonGroupConfigItem::GetDetail(int32_t wave) const {
  // Searching from the back lets a later detail override an earlier one. With details for waves 1
  // to 10 and 5 to -1, wave 7 gets the second and wave 3 the first.
  auto last = std::find_if(groupDetails.rbegin(), groupDetails.rend(), [&](const GroupDetail& detail) {
    return detail.unit_group_min <= wave && (detail.unit_group_max >= wave || detail.unit_group_max == -1);
  });
  // Null when no detail covers the wave, so callers have to check.
  return last == groupDetails.rend() ? nullptr : &*last;
}
int32_t StageMonGroupConfigItem::MIN_GROUP() const {
  return RangeOf(groupDetails, index_name, std::mem_fn(&GroupDetail::unit_group_min)).first;
}
int32_t StageMonGroupConfigItem::MAX_GROUP() const {
  return RangeOf(groupDetails, index_name, std::mem_fn(&GroupDetail::unit_group_max)).second;
}
