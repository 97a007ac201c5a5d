/*
 * Turns the texts of the settings table into numbers, pairs, rules and prices. The getters build
 * or pick a key and pass it to Read, directly or through small readers such as Whole, Pair and
 * ReadRule, which finds the row, parses it and adds the key to an error. Choices that have no
 * setting fall back to a neutral value, such as 0 or a factor of 1, in the getter itself. Most
 * texts are parsed again at each call; a few values are kept in mutable members after the first
 * successful read.
 */
#include "game/data/GeneralConfig.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/Formula.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/StagePoint.h"

int32_t KeyValueConfigItem::IntVal() const { return StaticUtils::StringToInt(val); }
int64_t KeyValueConfigItem::LongVal() const { return StaticUtils::StringToLong(val); }
float KeyValueConfigItem::FloatVal() const { return StaticUtils::StringToFloat(val); }
double KeyValueConfigItem::DoubleVal() const { return StaticUtils::StringToDouble(val); }
bool KeyValueConfigItem::BoolVal() const { return StaticUtils::StringToBool(val); }

// The return type is deduced from the body, so this has to stand above the readers that use it.
template <class F>
auto GeneralConfig::Read(const std::string& key, F read) const {
  const Item* item = GetCfg(key);
  // Thrown outside the try block, so a missing key isn't reported as a bad value.
  if (!item) throw Error("the settings have no \"{}\"", key);
  try {
    return read(*item);
  } catch (const std::exception& error) {
    throw Error("the setting \"{}\" can't be \"{}\": {}", key, item->val, error.what());
  }
}

const std::string& GeneralConfig::Text(const std::string& key) const {
  // Read returns by value, so the lambda hands out a pointer; the reference then leads to the
  // row's own text instead of a copy that is gone.
  return *Read(key, [](const Item& item) { return &item.val; });
}
int32_t GeneralConfig::Whole(const std::string& key) const { return Read(key, std::mem_fn(&Item::IntVal)); }
float GeneralConfig::Real(const std::string& key) const { return Read(key, std::mem_fn(&Item::FloatVal)); }
double GeneralConfig::Precise(const std::string& key) const { return Read(key, std::mem_fn(&Item::DoubleVal)); }
Vec2 GeneralConfig::Pair(const std::string& key) const { return Place(key, 0); }
Vec2 GeneralConfig::Place(const std::string& key, size_t first) const {
  return Read(key, [first](const Item& item) {
    // Asks for as many parts as it will index. With `first` = 1 that is three: part 0 is skipped,
    // and parts 1 and 2 become x and y.
    auto parts = ParseList(item.val, first + 2);
    return Vec2{StaticUtils::StringToFloat(parts[first]), StaticUtils::StringToFloat(parts[first + 1])};
  });
}
std::pair<std::string, int32_t> GeneralConfig::NameAndCount(const std::string& key) const {
  return Read(key, [](const Item& item) {
    auto parts = ParseList(item.val, 2);
    return std::pair(parts[0], StaticUtils::StringToInt(parts[1]));
  });
}
GeneralConfig::Rule GeneralConfig::ReadRule(const std::string& key) const {
  return Read(key, [](const Item& item) {
    // The text holds the name of a ResetType first and the count second.
    auto parts = ParseList(item.val, 2);
    return Rule(StaticUtils::StringToEnum<ResetType>(parts[0]), StaticUtils::StringToInt(parts[1]));
  });
}

// An element that is neither superior nor inferior to the target leaves the damage as it is.
float GeneralConfig::GetElementalMultiply(ElementalType casterType, ElementalType targetType) const {
  if (ElementalTypeExt::IsSuperior(casterType, targetType)) return elemental_advantage_damage_multiply();
  if (ElementalTypeExt::IsInferior(casterType, targetType)) return elemental_disadvantage_damage_multiply();
  return 1;
}

Vec2 GeneralConfig::GetRecognitionRange() const {
  // Parsed once and kept, so a later change of the text has no effect on this object. When the
  // read throws, nothing is kept and the next call tries again.
  if (!recognitionRange_) recognitionRange_ = Pair("unit_recognition_range_x_y");
  return *recognitionRange_;
}

Vec2 GeneralConfig::GetCollisionSize(UnitType unitType) const {
  // Every type besides large and medium gets the small box, from
  // "unit_small_collision_box_size_x_y".
  const char* size = unitType == UnitType::unit_large    ? "large"
                     : unitType == UnitType::unit_medium ? "medium"
                                                         : "small";
  return Pair(fmt::format("unit_{}_collision_box_size_x_y", size));
}

float GeneralConfig::GetZoom(ZoomType zoomType) const {
  if (zoomType == ZoomType::closer) return Real("battle_ui_setting_zoom_button_01");
  if (zoomType == ZoomType::normal) return Real("battle_ui_setting_zoom_button_02");
  return 1;
}

// Other modes get 0 without a look at the settings.
int32_t GeneralConfig::GetEntriesMaxLimit(PartType part_type) const {
  if (part_type == PartType::mode_infinite) return mode_infinity_setting_enter_limit();
  if (part_type == PartType::event_normal) return mode_event_normal_setting_enter_limit();
  if (part_type == PartType::event_frozen) return mode_event_frozen_setting_enter_limit();
  if (part_type == PartType::mode_endless) return mode_endless_setting_enter_limit();
  return 0;
}

GeneralConfig::Rule GeneralConfig::GetEntriesResetValue(PartType part_type) const {
  if (part_type == PartType::mode_endless) return ReadRule("mode_endless_setting_enter_recovery");
  if (part_type == PartType::mode_infinite) return ReadRule("mode_infinity_setting_enter_recovery");
  return {ResetType::none, 0};
}

int32_t GeneralConfig::GetScoreMonsterKillEndlessMode(UnitType unitType) const {
  if (UnitTypeExt::IsSmallType(unitType)) return Whole("mode_endless_small_monster_kill_score_stack_count");
  if (UnitTypeExt::IsMediumType(unitType)) return Whole("mode_endless_medium_monster_kill_score_stack_count");
  if (UnitTypeExt::IsLargeType(unitType)) return Whole("mode_endless_large_monster_kill_score_stack_count");
  return 0;
}

// Difficulties count from 1 to 3. Any other gives 1, which leaves a multiplied score unchanged,
// whereas an unknown unit type above scores 0.
int32_t GeneralConfig::GetScoreMultiplyEndlessMode(int32_t difficult) const {
  if (difficult == 1) return Whole("mode_endless_easy_score_stack_count");
  if (difficult == 2) return Whole("mode_endless_normal_score_stack_count");
  if (difficult == 3) return Whole("mode_endless_hard_score_stack_count");
  return 1;
}

// Only the archer's name is compared. Any other name gets the cannon's number, also one that is no
// cannon.
int32_t GeneralConfig::GetLimitUnitInstall(const std::string& index_name) const {
  auto archer = NameAndCount("mode_infinity_install_archer_tower_card_appear_num");
  return archer.first == index_name ? archer.second
                                    : NameAndCount("mode_infinity_install_cannon_tower_card_appear_num").second;
}

std::string GeneralConfig::fix_install_archer_index() const {
  return NameAndCount("mode_infinity_install_archer_tower_card_appear_num").first;
}

Vec2 GeneralConfig::GetInstallUnitPos(const std::string& index_name, int32_t posCannon) const {
  const std::string archer = "mode_infinity_install_archer_tower_position_01";
  // The value starts with the tower's name and goes on with x and y, so the place is read from
  // part 1. For a cannon, posCannon = 2 reads the key that ends in "_02", and its name isn't
  // compared.
  if (ParseList(Text(archer), 1)[0] == index_name) return Place(archer, 1);
  return Place(fmt::format("mode_infinity_install_cannon_tower_position_{:02}", posCannon), 1);
}

float GeneralConfig::GetAdsMultiply() const { return Real("story_battle_setting_ad_watch_multiply"); }

// Keys run from "basic_unit_deck_01" up to the slot count. A missing one throws, so the list is
// never shorter than the count.
std::vector<std::string> GeneralConfig::GetDefaultDeckItems() const {
  std::vector<std::string> items;
  for (int slot = 1; slot <= default_deck_slot_count(); ++slot)
    items.push_back(Text(fmt::format("basic_unit_deck_{:02}", slot)));
  return items;
}

// Ranges are tried in order, so a page listed in both takes the item and price of the first. The
// price grows with the page number itself, not with the place in the range: init 100 and add 50
// make page 3 cost 3 * 50 + 100 = 250.
std::pair<std::string, double> GeneralConfig::GetDeckUnlockItem(int32_t deckLock) const {
  for (int range = 1; range <= UNLOCK_RANGE_TOTAL; ++range) {
    // The look-up creates an empty list, which marks a range as not read yet. If reading throws,
    // it stays empty and is read again next time.
    auto& pages = cacheDeckPageRange_[range];
    if (pages.empty())
      pages = Read(fmt::format("deck_page_unlock_range_{:02}", range), [](const Item& item) {
        // The length of the list is free, so the count to ask for comes from the text: "2,3,4" has
        // two commas and thus three numbers.
        return ParseInts(item.val, static_cast<size_t>(std::count(item.val.begin(), item.val.end(), ',')) + 1);
      });
    if (!Contains(pages, deckLock)) continue;
    double init = Precise(fmt::format("deck_page_unlock_item_init_value_{:02}", range));
    double add = Precise(fmt::format("deck_page_unlock_item_add_value_{:02}", range));
    return {Text(fmt::format("deck_page_unlock_item_{:02}", range)), Formula::GetInitAddValue(init, add, deckLock)};
  }
  // Reached when no range lists the page; there is no default price.
  throw Error("the settings don't say what opens page {} of the deck", deckLock);
}

GeneralConfig::Rule GeneralConfig::GetRefreshLimitBoosterCount() const {
  return ReadRule("buffshop_adshop_refresh_limit");
}
GeneralConfig::Rule GeneralConfig::battle_x3_speed_ad_apply_limit_count() const {
  return ReadRule("battle_x3_speed_ad_apply_limit_count");
}
GeneralConfig::Rule GeneralConfig::battle_x3_speed_ad_apply_limit_time() const {
  return ReadRule("battle_x3_speed_ad_apply_limit_time");
}

// The key holds the rank's enum name, so a renamed rank needs a renamed setting. Ranks that units
// don't have give 0 instead of an error.
int32_t GeneralConfig::GetUnitPiecePerGem(RankType type) const {
  return RankTypeExtensions::IsUnitRank(type)
             ? Whole(fmt::format("acquisition_unitpiece_{}_price_per_gem", EnumName(type)))
             : 0;
}

GeneralConfig::Exchange GeneralConfig::GetExchangeSharedUnitPiece(RankType rank) const {
  if (!RankTypeExtensions::IsUnitRank(rank)) return {};
  // The highest rank's key lacks a word.
  const char* per = rank == RankType::superlegend ? "" : "per_";
  std::string key = fmt::format("upgrade_unitpiece_{}_combine_price_{}share_unitpiece", EnumName(rank), per);
  return Read(key, [](const Item& item) {
    // An empty text is allowed and means no exchange: zero pieces and no item, the same as for a
    // rank that units don't have.
    if (item.val.empty()) return Exchange{};
    auto parts = ParseList(item.val, 3);
    // The order in the text is pieces paid, pieces got, then the item.
    return Exchange{StaticUtils::StringToInt(parts[0]), StaticUtils::StringToInt(parts[1]), parts[2]};
  });
}

int32_t GeneralConfig::GetExchangeUnitPiecePerGold(RankType rank) const {
  return RankTypeExtensions::IsUnitRank(rank)
             ? Whole(fmt::format("upgrade_unitpiece_{}_combine_price_per_gold", EnumName(rank)))
             : 0;
}
