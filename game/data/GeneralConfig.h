#pragma once
#include <limits>
#include <map>
#include <optional>
#include <utility>

#include "engine/base/Geometry.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/data/BaseConfig.h"

struct KeyValueConfigItem {
  std::string key, val;
  COLUMNS(key, val)

  int32_t IntVal() const;
  int64_t LongVal() const;
  float FloatVal() const;
  double DoubleVal() const;
  bool BoolVal() const;
  const std::string& StringVal() const { return val; }
  template <NamedEnum E>
  E EnumVal() const {
    return StaticUtils::StringToEnum<E>(val);
  }
};

// Settings that are one number under the getter's own name.
#define WHOLE_SETTINGS                                                                                                 \
  tower_ally_index_num_init, change_name_cost, min_length_character_name, max_length_character_name,                   \
      mode_infinity_setting_enter_limit, mode_event_normal_setting_enter_limit, mode_event_frozen_setting_enter_limit, \
      mode_endless_setting_enter_limit, mode_infinity_setting_start_unit_limit,                                        \
      mode_infinity_setting_maximum_unit_limit, story_battle_setting_maximum_unit_limit,                               \
      mode_infinity_card_start_battle_select_page_num, mode_infinity_card_start_battle_type_add_unit_num,              \
      mode_infinity_card_select_page_card_appear_num, battle_setting_number_sweep_per, deck_page_max_count,            \
      deck_page_start_open_count, default_deck_slot_count, battleskill_refresh_time_limit,                             \
      battleskill_refresh_gem_count, buffshop_adshop_refresh_time_limit, buffshop_adshop_refresh_gem_count,            \
      battle_x3_speed_ad_apply_start_amount, exchange_max_count
#define REAL_SETTINGS                                                                                  \
  knockback_power, knockback_duration, freeze_knockback_power, freeze_knockback_time, freeze_duration, \
      elemental_advantage_damage_multiply, elemental_disadvantage_damage_multiply, mode_infinity_food_init_first_wave

/// The values that tune the whole game. They are texts; each getter reads its own. A key that is missing or a text that
/// doesn't parse throws an error that names the key.
class GeneralConfig : public BaseConfig<KeyValueConfigItem> {
 public:
  /// When something starts anew, and how many there are then.
  using Rule = std::pair<ResetType, int32_t>;

  const KeyValueConfigItem* GetCfg(const std::string& key) const { return byKey_(*this, key); }

#define WHOLE_SETTING(name) \
  int32_t name() const { return Whole(#name); }
#define REAL_SETTING(name) \
  float name() const { return Real(#name); }
  FOR_EACH(WHOLE_SETTING, WHOLE_SETTINGS)
  FOR_EACH(REAL_SETTING, REAL_SETTINGS)
#undef WHOLE_SETTING
#undef REAL_SETTING

  const std::string& first_battle_tutorial_index() const { return Text("first_battle_tutorial_index"); }
  const std::string& tutorial_select_stage_index() const { return Text("tutorial_select_stage_index"); }

  // Battle
  float GetElementalMultiply(ElementalType casterType, ElementalType targetType) const;
  float limit_combat_y_min() const { return Kept(limitMin_, "limit_combat_y_min"); }
  float limit_combat_y_max() const { return Kept(limitMax_, "limit_combat_y_max"); }
  /// Half the width and height of the oval in which a unit steers toward its target.
  Vec2 GetRecognitionRange() const;
  Vec2 GetCollisionSize(UnitType unitType) const;
  float GetZoom(ZoomType zoomType) const;

  // Modes
  int32_t GetEntriesMaxLimit(PartType part_type) const;
  /// When entries are refilled, and with how many.
  Rule GetEntriesResetValue(PartType part_type) const;
  int32_t GetScoreMonsterKillEndlessMode(UnitType unitType) const;
  int32_t GetScoreMultiplyEndlessMode(int32_t difficult) const;
  /// How often the card of a placed tower may appear.
  int32_t GetLimitUnitInstall(const std::string& index_name) const;
  std::string fix_install_archer_index() const;
  /// Cannons have a place each, counted from 1; the archer has one.
  Vec2 GetInstallUnitPos(const std::string& index_name, int32_t posCannon) const;
  float GetAdsMultiply() const;

  // Deck
  std::vector<std::string> GetDefaultDeckItems() const;
  /// The item and the price that open this page of the deck; pages count from 1.
  std::pair<std::string, double> GetDeckUnlockItem(int32_t deckLock) const;

  // Economy
  Rule GetRefreshLimitBoosterCount() const;
  Rule battle_x3_speed_ad_apply_limit_count() const;
  /// `hour` counts 60 minutes each, anything else minutes.
  Rule battle_x3_speed_ad_apply_limit_time() const;
  /// Gems for one piece.
  int32_t GetUnitPiecePerGem(RankType type) const;
  int32_t GetUnitSharedPiecePerGem(RankType type) const { return GetUnitPiecePerGem(type); }
  struct Exchange {
    int32_t piecesPaid = 0, piecesGot = 0;
    std::string item_ref;
  };
  Exchange GetExchangeSharedUnitPiece(RankType rank) const;
  int32_t GetExchangeUnitPiecePerGold(RankType rank) const;

 private:
  static constexpr int UNLOCK_RANGE_TOTAL = 2;
  static constexpr float unread = std::numeric_limits<float>::lowest();

  /// Reads the value of `key` with `read`; an error says which key it was.
  template <class F>
  auto Read(const std::string& key, F read) const;
  const std::string& Text(const std::string& key) const;
  int32_t Whole(const std::string& key) const;
  float Real(const std::string& key) const;
  double Precise(const std::string& key) const;
  Vec2 Pair(const std::string& key) const;
  /// The two numbers from part `first` on.
  Vec2 Place(const std::string& key, size_t first) const;
  std::pair<std::string, int32_t> NameAndCount(const std::string& key) const;
  Rule ReadRule(const std::string& key) const;
  float Kept(float& value, const char* key) const { return value == unread ? value = Real(key) : value; }

  Finder<&KeyValueConfigItem::key> byKey_;
  mutable float limitMin_ = unread, limitMax_ = unread;
  mutable std::optional<Vec2> recognitionRange_;
  mutable std::map<int32_t, std::vector<int32_t>> cacheDeckPageRange_;
};
