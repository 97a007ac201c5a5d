#pragma once
#include "engine/base/OrderedMap.h"
#include "game/data/BaseConfig.h"
#include "game/data/ItemTypeExtensions.h"

/// The rank that a grade pick-up favours today, and by how many percent. Other offers favour none.
struct PickupGrade {
  RankType rank = RankType::none;
  int32_t percent = 0;
};

/// The levels of a kind of summon, with what they give and how likely.
struct SummonLevelConfigItem {
  static constexpr int COUNT = 4, REWARD_COUNT = 3;

  /// Rates and weights of the ranks common, rare, legend, superlegend.
  using Rates = std::array<float, COUNT>;
  /// How many of each rank came since the counts last started over.
  using Drawn = std::array<int32_t, COUNT>;

  struct GroupProbability {
    float unitcard_group_rate = 0, unitpiece_group_rate = 0;
    Rates detail_rates{};
    COLUMNS(unitcard_group_rate, unitpiece_group_rate, detail_rates)

    float TotalProbability() const;
    float GetGroupProbability(bool isCard) const { return isCard ? unitcard_group_rate : unitpiece_group_rate; }
    Rates GetProbabilities(int32_t summon_count_level_up, const Drawn& lSummoned) const;
    /// The rates with today's favour; their sum stays the same.
    Rates GetBaseProbabilitiesWithPickupGradeChanges(const PickupGrade& today) const;
    Rates GetProbabilitiesWithGradeChanges(const PickupGrade& today, int32_t summon_count_level_up,
                                           const Drawn& lSummoned) const;
  };
  struct SummonLevelReward {
    std::array<std::string, REWARD_COUNT> summon_level_rewards = Nones<REWARD_COUNT>();
    std::array<int32_t, REWARD_COUNT> summon_level_reward_counts{};
    COLUMNS_IN_TURN(REWARD_COUNT, summon_level_rewards, summon_level_reward_counts)
  };
  struct AttributeLevel {
    int32_t level = 0;
    int32_t level_upgrade_count = 0;
    GroupProbability group_probability;
    SummonLevelReward reward;
    OutputDataType output_csv_data = OutputDataType::output;
    COLUMNS(level, level_upgrade_count, group_probability, reward, output_csv_data)

    static RankType GetRankByIndex(int32_t index);
    static int32_t GetIndexByRank(RankType type);
    float GetProbabilityByRank(RankType rankType) const;
    float GetProbabilityByGradeChanges(const PickupGrade& today, RankType rankType) const;

    // The draws follow the rates closely: what came before lowers the chance of the same.
    ItemType GetItemTypeByChance(int32_t summon_count_level_up, const OrderedMap<ItemType, int32_t>& dicSummoned) const;
    RankType GetRankByChance(int32_t summon_count_level_up, const Drawn& lSummoned) const;
    RankType GetRankByChangeWithGradeChange(const PickupGrade& today, int32_t summon_count_level_up,
                                            const Drawn& lSummoned) const;
  };

  int32_t index_num = 0;
  std::string index_name;
  SummonType summon_level_type = {};
  std::vector<AttributeLevel> _attributes;
  COLUMNS(index_num, index_name, summon_level_type, _attributes)

  /// The levels that the game uses.
  std::vector<const AttributeLevel*> attributes() const;
  int32_t MIN_LEVEL() const { return Levels().first; }
  int32_t MAX_LEVEL() const { return Levels().second; }
  std::pair<int32_t, int32_t> Levels() const;
  const AttributeLevel* GetAttributeLevelByLevel(int32_t level) const;
  /// The level after that many summons.
  const AttributeLevel& GetAttributeLevelByCount(int32_t amount) const;
  /// The summons it takes to reach the level.
  int32_t GetCountPrevLevel(int32_t level) const;
};

class SummonLevelConfig : public BaseConfig<SummonLevelConfigItem> {
 public:
  const Item* GetConfig(int32_t index_num) const { return byNumber_(*this, index_num); }
  const Item* GetConfig(const std::string& index_name) const { return byName_(*this, index_name); }
  const Item* GetConfig(SummonType type) const { return byType_(*this, type); }

 private:
  Finder<&Item::index_num> byNumber_;
  Finder<&Item::index_name> byName_;
  Finder<&Item::summon_level_type> byType_;
};
