/*
 * Groups chapters into parts and parts into modes, with the rewards and achievements of each
 * chapter. A row can be found by number, name, type, type with part number, or by a chapter it
 * contains. The last way uses a map that GetConfigByChapterRef fills when it finds it empty and
 * OnFilling clears. The map points into the rows, so it must be emptied whenever they are
 * replaced.
 */
#pragma once
#include <unordered_map>

#include "game/data/BaseConfig.h"

/// A part of a mode with its chapters.
struct StagePartConfigItem {
  static constexpr int REWARD_ITEM_TOTAL = 2, CHAPTER_ACHIEVEMENT_TOTAL = 5;

  struct RewardAttribute {
    RewardConditionType reward_condition_type = {};
    int32_t reward_condition_value = 0;
    std::string reward_item_ref = NONE_STR;
    int32_t reward_item_value = 0;
    int32_t reward_rate = 0;
    COLUMNS(reward_condition_type, reward_condition_value, reward_item_ref, reward_item_value, reward_rate)
  };
  struct ChapterAchievementAttribute {
    // Marks whether the slot is used: GetChapterAchievemntAttributesValid leaves out those whose
    // condition is none.
    ChapterAchieveConditionType chapter_achieve_condition = {};
    int32_t chapter_achieve_condition_value = 0;
    AchieveAdditionalRewardPaymentType chapter_achieve_reward_payment_type = {};
    std::string chapter_achieve_reward_item_ref = NONE_STR;
    int32_t chapter_achieve_reward_count = 0;
    COLUMNS(chapter_achieve_condition, chapter_achieve_condition_value, chapter_achieve_reward_payment_type,
            chapter_achieve_reward_item_ref, chapter_achieve_reward_count)

    bool IsBox() const { return chapter_achieve_reward_payment_type == AchieveAdditionalRewardPaymentType::select_box; }
  };
  /// A chapter.
  struct Attribute {
    // Serves as the key in partOfChapter_ and leads to the chapter's row in StageChapterConfig.
    std::string chapter_ref = NONE_STR;
    std::array<RewardAttribute, REWARD_ITEM_TOTAL> rewards;
    std::array<ChapterAchievementAttribute, CHAPTER_ACHIEVEMENT_TOTAL> chapterAchievements;
    COLUMNS(chapter_ref, rewards, chapterAchievements)

    /// The last achievement of that kind and its place, or null and -1.
    const ChapterAchievementAttribute* GetChapterAchievement(ChapterAchieveConditionType type, int32_t& index) const;
    std::vector<const ChapterAchievementAttribute*> GetChapterAchievemntAttributesValid() const;
  };

  int32_t index_num = 0;
  std::string index_name;
  PartType part_type = {};
  std::vector<Attribute> attributes;
  std::string name_text = NONE_STR, tooltip_text = NONE_STR;
  COLUMNS(index_num, index_name, part_type, attributes, name_text, tooltip_text)

  int32_t Part() const { return index_num % 100; }
};

class StagePartConfig : public BaseConfig<StagePartConfigItem> {
 public:
  std::vector<const Item*> GetConfigs(PartType type) const;
  int32_t GetMaxPart(PartType type) const;
  /// Where the mode begins.
  int32_t GetFirstLocation(PartType type) const;
  int32_t GetMinPart(PartType type) const;
  const Item* GetConfig(int32_t index_num) const { return byNumber_(*this, index_num); }
  const Item* GetConfig(const std::string& index_name) const { return byName_(*this, index_name); }
  const Item* GetConfig(PartType partType) const { return byType_(*this, partType); }
  const Item* GetConfigByPart(PartType part_type, int32_t part) const { return byPart_(*this, part_type, part); }
  const Item* GetConfigByChapterRef(const std::string& chapter_ref) const;

 private:
  // Drops the old pointers and keys; the next GetConfigByChapterRef builds the map again from the
  // rows of that time.
  void OnFilling() override { partOfChapter_.clear(); }

  Finder<&Item::index_num> byNumber_;
  Finder<&Item::index_name> byName_;
  Finder<&Item::part_type> byType_;
  // Part is a method here, so the key is the worked-out part number and not a stored column.
  Finder<&Item::part_type, &Item::Part> byPart_;
  // The keys are views of the chapter_ref texts inside the rows, not copies, so changing or moving
  // those strings breaks the map as much as removing a row does. It is mutable because a const
  // lookup fills it.
  mutable std::unordered_map<std::string_view, const Item*> partOfChapter_;
};
