/*
 * Looks up treasure buffs, within one group or over the whole table. The lookups over the table
 * rest on two helpers: First stops at the first match and gives null without one, while Buffs
 * collects every match. Both walk the groups and their buffs in table order, so that order decides
 * when several buffs match.
 */
#include "game/data/TreasureBuffConfig.h"

#include "game/data/Match.h"

using Buff = TreasureBuffConfigItem::BuffAttribute;

const Buff* TreasureBuffConfigItem::GetAttribute(int32_t indexBuff) const {
  return FirstWhere(buffAttributes, [&](const Buff& buff) { return buff.buff_index_num == indexBuff; });
}
const Buff* TreasureBuffConfigItem::GetAttribute(const std::string& item_ref) const {
  return FirstWhere(buffAttributes, [&](const Buff& buff) {
    // Places without a treasure hold NONE_STR, so a search for NONE_STR would find the first buff
    // that has such a place.
    return std::any_of(buff.items.begin(), buff.items.end(), [&](auto& item) { return item.item_ref == item_ref; });
  });
}

template <class Test>
std::vector<const Buff*> TreasureBuffConfig::Buffs(Test test) const {
  std::vector<const Buff*> found;
  for (const Item& item : *this)
    for (const Buff& buff : item.buffAttributes)
      if (test(buff)) found.push_back(&buff);
  return found;
}
template <class Test>
const Buff* TreasureBuffConfig::First(Test test) const {
  for (const Item& item : *this)
    if (const Buff* found = FirstWhere(item.buffAttributes, test)) return found;
  return nullptr;
}

const TreasureBuffConfigItem* TreasureBuffConfig::GetConfig(int32_t page) const {
  // The page is written on the buffs and not on the group, so a group is found as soon as one of
  // its buffs lies on that page.
  for (const Item& item : *this)
    if (FirstWhere(item.buffAttributes, [&](const Buff& buff) { return buff.page == page; })) return &item;
  return nullptr;
}
const Buff* TreasureBuffConfig::GetAttribute(int32_t indexBuff) const {
  return First([&](const Buff& buff) { return buff.buff_index_num == indexBuff; });
}
const Buff* TreasureBuffConfig::GetAttribute(int32_t page, RankType rankType) const {
  return First([&](const Buff& buff) { return buff.page == page && buff.rankType == rankType; });
}
const Buff* TreasureBuffConfig::GetAttribute(RankType rankType) const {
  return First([&](const Buff& buff) { return buff.rankType == rankType; });
}
std::vector<const Buff*> TreasureBuffConfig::GetAttributes(int32_t page) const {
  return Buffs([&](const Buff& buff) { return buff.page == page; });
}

const Buff& TreasureBuffConfig::GetBuffAttribute(int32_t part, int32_t chapter) const {
  const Buff* found = First([&](const Buff& buff) { return buff.part == part && buff.chapter == chapter; });
  // A reference cannot be null, so a caller that must know whether the chapter has a buff has to
  // compare part and chapter of the result.
  return found ? *found : listConfigItems.at(0).buffAttributes.at(0);
}
std::vector<const Buff*> TreasureBuffConfig::GetBuffAttributes(int32_t part, int32_t chapter) const {
  return Buffs([&](const Buff& buff) { return buff.part == part && buff.chapter == chapter; });
}

std::pair<int32_t, int32_t> TreasureBuffConfig::Pages() const {
  // The range is taken over a single list, so the buffs of all groups are gathered first.
  std::vector<const Buff*> all = Buffs([](const Buff&) { return true; });
  return RangeOf(all, "TreasureBuffConfig", [](const Buff* buff) { return buff->page; });
}
